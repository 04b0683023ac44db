#include "game/levelflow/awards_view.h"

#include <algorithm>

#include "engine/motion/tween.h"
#include "game/core/localization.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"

using engine::Ease;

void Orvane_UIAwardsViewCtrl::OnOpen(const Args& args) {
  const auto* items = args.Record<std::vector<Orvane_PropConfig>>(0);
  View->SetAwards(items ? *items : std::vector<Orvane_PropConfig>{}, args.Text(1), args.Text(2));
}

void Orvane_UIAwardsView::OnInit() {
  Orvane_UIAwardsViewBinding::OnInit();
  widgets_.Init(m_UI_PROP_QUAD_WIDGET, awards_rect());
  bg_close_go().button().OnClick = [] { UIMgr::GetInstance().CloseView(dz_Awards); };
}

void Orvane_UIAwardsView::SetAwards(std::vector<Orvane_PropConfig> items, std::string titleKey, std::string descKey) {
  items_ = std::move(items);
  title_key_ = std::move(titleKey);
  desc_key_ = std::move(descKey);
}

void Orvane_UIAwardsView::Refresh() {
  Orvane_UIAwardsViewBinding::Refresh();
  auto& texts = LocalizationMgr::GetInstance();
  texts.SetLocalizedText(&tittle_txt().text(), title_key_, LocalizationMgr::kTitle);
  texts.SetLocalizedText(&desc_txt().text(), desc_key_, LocalizationMgr::kDescription);
}

void Orvane_UIAwardsView::OnShow() { RunTask(ShowItems()); }

// They pop up one after another; only then does a tap close the view.
engine::Task Orvane_UIAwardsView::ShowItems() {
  constexpr int kColumns = 3, kRows = 2;  // that there is room for; more are drawn smaller
  constexpr float kFullSize = 1.3f;
  InputLock lock;
  ShowRewards(widgets_, items_);
  int rows = (static_cast<int>(items_.size()) + kColumns - 1) / kColumns;
  awards_rect()->SetLocalScale(std::min(1.0f, (kRows + 0.6f) / static_cast<float>(std::max(rows, 1))));

  engine::Sequence all;
  for (size_t i = 0; i < items_.size(); ++i) {
    engine::Object* item = &widgets_.Shown()[i]->GetObject();
    item->SetLocalScale(0);
    all.Insert(static_cast<double>(i) * 0.1, engine::ScaleTo(item, kFullSize, 0.3).SetEase(Ease::kOutBack));
  }
  desc_txt().text().SetAlpha(0);
  all.Append(engine::Fade(&desc_txt().text(), 1, 0.2).SetEase(Ease::kInSine));
  co_await all;
}
