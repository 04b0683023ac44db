// The ranking of the group that the player races in; his own row is always in sight.
//
//   list_ = MakeWidget<Orvane_UICommonGroupRankWidget>(m_UI_COMMON_GROUP_RANK_WIDGET, rank_rect());  // it fills that
//   list_->Init<Orvane_UICupRankNode>(Orvane_BackendMgr::kCupRace, m_UI_CUP_RANK_NODE);
//   list_->SetBelow(GetBottomInset());
//   list_->RefreshRows();
//   co_await list_->Enter();
//
// The row's widget (game/widgets/rank_row.h) has SetRank(int place, const HaldorDefine::RankField& rank).
#pragma once

#include "game/backend/wrapper/haldor_define.h"
#include "game/core/row_list.h"
#include "ui/group_rank_binding.h"

class Orvane_UICommonGroupRankWidget final : public Orvane_UICommonGroupRankWidgetBinding {
 public:
  template <class Row>
  void Init(int group, Orvane_PrefabName row) {
    Init(group, row, [](int place, const HaldorDefine::RankField& rank, engine::Object& widget) {
      widget.Get<Row>()->SetRank(place, rank);
    });
  }
  void SetBelow(float room);           // that the device or a bar takes at the lower edge
  void RefreshRows(bool show = true);  // false: nobody, while the group is asked for

  engine::Task Enter() { return rows_.Enter(); }
  bool Entering() const { return rows_.Entering(); }  // what arrives then is shown later

 private:
  using Fill = std::function<void(int place, const HaldorDefine::RankField& rank, engine::Object& widget)>;
  void Init(int group, Orvane_PrefabName row, Fill fill);

  int group_ = 0;
  Orvane_PrefabName row_{};
  Fill fill_;
  std::vector<HaldorDefine::RankField> ranks_;  // as shown, whatever the backend says meanwhile
  RowList rows_;
};
