// dz_EndlessTreasure2: the endless treasure in even weeks, six packs along a path of seven places. What is taken leaves
// at its beginning, and all others move on.
#pragma once

#include <array>

#include "game/core/widget_list.h"
#include "game/shop/endless_treasure/treasure_view.h"
#include "ui/endless_treasure_binding.h"

// An award, a pack that holds a list of them, and the view that holds a list of packs. The view
// hands its sequence to the nodes, which add their own part to it, so that claiming, unlocking and
// moving run on one clock.
class Orvane_UIEndlessTreasure2NodeAward final : public Orvane_UIEndlessTreasure2NodeAwardBinding {
 public:
  void SetProp(const Orvane_PropConfig& award) { ShowTreasureAward(entity_img(), count_txt(), award); }
};

class Orvane_UIEndlessTreasure2Node final : public Orvane_UIEndlessTreasure2NodeBinding {
 public:
  // Index in the pack table, not the place on the path; MoveOn finds the taken node by it.
  int Stage = 0;

  void SetPack(int stage, const EndlessTreasurePack& pack);
  void ShowState(int current);  // which pack is taken next
  // Both only add to the sequence they are given; the caller has to run it.
  void PlayClaim(engine::Sequence& with);
  void PlayUnlock(engine::Sequence& with, double at);
  const std::vector<Orvane_UIEndlessTreasure2NodeAward*>& Awards() const { return awards_.Shown(); }

 protected:
  void Attached() override;

 private:
  WidgetList<Orvane_UIEndlessTreasure2NodeAward> awards_;
};

class Orvane_UIEndlessTreasure2View final
    : public TreasureView<Orvane_UIEndlessTreasure2ViewBinding, dz_EndlessTreasure2> {
 public:
  void OnInit() override;
  engine::Task PlayOpenAnim() override { return CommonUtil::OpenAnimation(&bg_close_go_main_rect().rect()); }

 protected:
  void ShowPacks() override;
  void ShowTimeLeft() override;
  void PackTaken(int stage) override;

 private:
  static constexpr int kSeen = 6;
  void ShowPack(Orvane_UIEndlessTreasure2Node& node, int stage, size_t place);
  void RaiseAwards(engine::Sequence& with, const Orvane_UIEndlessTreasure2Node& node);
  engine::Task MoveOn(int stage);

  WidgetList<Orvane_UIEndlessTreasure2Node> nodes_;
  // One more than is seen: index kSeen is where the next pack waits before it moves in.
  std::array<glm::vec2, kSeen + 1> places_{};
};
