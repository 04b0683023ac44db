/*
 * Lays out a grid of all portraits and lets the player mark one and confirm it. A tap only moves
 * selected_; the stored portrait, and with it the player block, stays as it was until
 * ConfirmPortrait(). Saving a new id sends bw_OnPortraitChange, which refreshes the blocks that
 * show the player.
 */
#include "game/account/select_portrait_view.h"

#include <algorithm>

#include "game/core/player_names.h"
#include "game/core/prefs_store.h"

void Orvane_UISelectPortraitView::OnInit() {
  PopupView::OnInit();
  LayoutPortraitGrid();
  player_.Init({main_rect_player_info_rect_player_portrait_rect(), main_rect_player_info_rect_name_info_go(),
                main_rect_player_info_rect_name_info_go_player_name_txt(),
                main_rect_player_info_rect_name_info_go_player_gold_name_txt(),
                main_rect_player_info_rect_name_info_go_player_name_edit_btn()});
  OnTap(main_rect_confirm_btn(), [this] { ConfirmPortrait(); });
}

void Orvane_UISelectPortraitView::OnShow() {
  // No id matches -1, so SelectPortrait() cannot return early and the marks are set anew, even if
  // the stored id was the last one selected.
  selected_ = -1;
  SelectPortrait(PrefsStore::GetInt(cv_Z4K9PortraitId));
  player_.Refresh();
  ScrollToSelected();
}

// Centred from left to right, rows from the top.
void Orvane_UISelectPortraitView::LayoutPortraitGrid() {
  constexpr float kAbove = 25, kBelow = 25, kGapX = 23, kGapY = 17;
  const ObjectTemplate* node = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_PORTRAIT_NODE);
  engine::Rect& content = main_rect_portrait_sr_viewport_portrait_rect().rect();
  glm::vec2 cell = node->Size(), step = cell + glm::vec2(kGapX, kGapY);
  int count = PortraitTable::GetPortraitCount();
  // The last column needs no gap after it, hence the added kGapX: with cells 150 wide, a width of
  // 669 gives 692 / 173 = 4 columns. Rows round up: 10 portraits make 3.
  int columns = std::max(1, static_cast<int>((content.Width() + kGapX) / step.x)),
      rows = (count + columns - 1) / columns;
  float height = kAbove + kBelow + step.y * static_cast<float>(rows) - kGapY;
  content.SetHeight(height);
  for (int id = 0; id < count; ++id) {
    auto* portrait = node->Make<Orvane_UIPortraitNode>(main_rect_portrait_sr_viewport_portrait_rect());
    portrait->SetRaycast(true);
    portrait->SetPortrait(id);
    glm::vec2 place(id % columns, id / columns);
    // Places count from the middle of the content. With 4 columns and a step of 173, x runs from
    // -259.5 to 259.5.
    portrait->GetRect()->SetAnchoredPosition({(place.x - static_cast<float>(columns - 1) / 2) * step.x,
                                              height / 2 - kAbove - cell.y / 2 - place.y * step.y});
    OnTap(&portrait->GetObject(), [this, id] { SelectPortrait(id); });
    nodes_.push_back(portrait);
  }
}

void Orvane_UISelectPortraitView::SelectPortrait(int id) {
  if (id == selected_) return;
  selected_ = id;
  for (size_t i = 0; i < nodes_.size(); ++i) {
    nodes_[i]->SetSelected(static_cast<int>(i) == id);
    if (static_cast<int>(i) != id) nodes_[i]->SetGoldFrame(false);
  }
}

void Orvane_UISelectPortraitView::ConfirmPortrait() {
  Close();
  if (PrefsStore::GetInt(cv_Z4K9PortraitId) == selected_) return;
  PrefsStore::SetInt(cv_Z4K9PortraitId, selected_);
  ZEventSystem::Dispatch(bw_OnPortraitChange);
}

void Orvane_UISelectPortraitView::ScrollToSelected() {
  if (selected_ < 0 || selected_ >= static_cast<int>(nodes_.size())) return;
  float seen = main_rect_portrait_sr().rect().Height();
  float all = main_rect_portrait_sr_viewport_portrait_rect().rect().Height();
  // How far to scroll to bring the portrait to the middle of the viewport. With all = 534, seen =
  // 300 and y = 0 it is 117; the clamp keeps the first and last rows from scrolling past the ends,
  // here 0 and 234.
  float middle = all / 2 - seen / 2 - nodes_[selected_]->GetRect()->AnchoredPosition().y;
  main_rect_portrait_sr().scroll().StopMovement();
  main_rect_portrait_sr().scroll().SetPosition({0, std::clamp(middle, 0.0f, std::max(0.0f, all - seen))});
}
