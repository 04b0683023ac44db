/*
 * Shows a list of granted items with a title and a text, and animates their appearance. The
 * controller hands the arguments to SetAwards, which only stores them; Refresh then writes the
 * texts, and OnShow starts the items and the pulse of the closing hint. PlaceItems measures by the
 * stored items and text key, so these must be set before the view is shown.
 */
#include "game/levelflow/awards_view.h"

#include <algorithm>

#include "engine/ui/canvas.h"
#include "game/core/localization.h"
#include "game/core/sound_mgr.h"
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

void Orvane_UIAwardsView::OnShow() {
  GetObject().Get<engine::CanvasGroup>()->SetAlpha(1);
  RunTask(ShowItems());
  breath_ = engine::ScaleTo(close_txt(), 1.06f, 0.8).SetEase(Ease::kInOutSine);
  breath_.SetLoops(-1, engine::Loop::kThereAndBack);
}

engine::Task Orvane_UIAwardsView::Fade(float from, float to, double seconds) {
  auto* all = GetObject().Get<engine::CanvasGroup>();
  all->SetAlpha(from);
  co_await engine::Fade(all, to, seconds).SetEase(Ease::kLinear);
}

// Ends the repeating pulse begun in OnShow. It may stop at any size up to 1.06, so the scale goes
// back to 1 for the next opening.
void Orvane_UIAwardsView::OnClose() {
  breath_.Kill();
  close_txt()->SetLocalScale(1);
}

// As large as there is room for them.
void Orvane_UIAwardsView::PlaceItems() {
  // The tighter direction decides the scale, up to 1.8. Four items without a text make 3 columns
  // and 2 rows: 690 / 528 is about 1.31 and 740 / 392 about 1.89, so 1.31 is taken. The lower
  // bounds of 1 for columns and rows avoid a division by zero when the list is empty.
  constexpr int kColumns = 3;
  constexpr glm::vec2 kCell = {176, 196};
  const glm::vec2 room = {690, desc_key_.empty() ? 740 : 590};  // a text below them needs its own
  constexpr float kLargest = 1.8f;
  int count = static_cast<int>(items_.size()), rows = std::max(1, (count + kColumns - 1) / kColumns);
  glm::vec2 fits = room / (kCell * glm::vec2(std::clamp(count, 1, kColumns), rows));
  awards_rect()->SetLocalScale(std::min({kLargest, fits.x, fits.y}));
  PlaceInThrees(widgets_.Shown(), kCell);
}

// They pop up one after another; only then does a tap close the view.
engine::Task Orvane_UIAwardsView::ShowItems() {
  constexpr float kFullSize = 1.3f;
  // Held in the coroutine until the animation has been awaited, not just until the first
  // suspension.
  InputLock lock;
  ShowRewards(widgets_, items_);
  // Works on the shown widgets, so ShowRewards has to come first.
  PlaceItems();
  engine::Sequence all;
  for (size_t i = 0; i < items_.size(); ++i) {
    engine::Object* item = &widgets_.Shown()[i]->GetObject();
    item->SetLocalScale(0);
    double at = static_cast<double>(i) * 0.1;
    all.Insert(at, engine::ScaleTo(item, kFullSize, 0.3).SetEase(Ease::kOutBack));
    all.InsertCallback(at, [] { SoundMgr::GetInstance().PlaySound(o_SOUND_ENTRY_COLLECT_SHOW, 0.01f, 1); });
  }
  desc_txt().text().SetAlpha(0);
  all.Append(engine::Fade(&desc_txt().text(), 1, 0.2).SetEase(Ease::kInSine));
  co_await all;
}
