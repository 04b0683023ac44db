/*
 * Fills the badge window with one cell for each badge that the resource manager lists, marks the
 * present one and scrolls to it. The cells are made once in OnInit and OnShow only sets their
 * marks, so the order of Shown() has to match that of AllBadgets(). A tap goes to Choose, which
 * moves the mark, tells the caller and closes the window.
 */
#include "game/teams/select_badge_view.h"

#include <algorithm>

void Orvane_UIBadgeSelectNode::Attached() {
  Orvane_UIBadgeSelectNodeBinding::Attached();
  badge_ = MakeWidget<Orvane_UICommonTeamBadge>(m_UI_COMMON_TEAM_BADGE, badge_pos_rect());
}

void Orvane_UISelectBadgetView::OnInit() {
  PopupView::OnInit();
  cells_.Init(m_UI_BADGE_SELECT_NODE, main_rect_badge_rect_badget_sr_viewport_badge_content_rect());
  const std::vector<BadgeInfo>& badges = Orvane_ResMgr::GetInstance().AllBadgets();
  cells_.Show(badges.size(), [this, &badges](Orvane_UIBadgeSelectNode& cell, size_t i) {
    const std::string& id = badges[i].Name;
    cell.SetBadgeId(id);
    // The id is captured by value, so the handler owns its text when the tap comes.
    Orvane_ZEventListener::Get(&cell.GetObject())->OnClick = [this, &cell, id] { Choose(cell, id); };
  });
}

// The chosen one is the first in sight, as far as the list goes.
void Orvane_UISelectBadgetView::OnShow() {
  constexpr int kColumns = 4;
  constexpr float kMargin = 10;
  const std::vector<BadgeInfo>& badges = Orvane_ResMgr::GetInstance().AllBadgets();
  const float cell = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_BADGE_SELECT_NODE)->Size().y;
  // Rounded up to whole rows: 9 badges in 4 columns give (9 + 3) / 4 = 3.
  const int count = static_cast<int>(badges.size()), rows = (count + kColumns - 1) / kColumns;
  const float height = cell * static_cast<float>(rows) + 2 * kMargin;
  main_rect_badge_rect_badget_sr_viewport_badge_content_rect().rect().SetHeight(height);
  // Stays 0 if no badge has the given id: then nothing is marked and the list opens at its top.
  int chosen = 0;
  for (int i = 0; i < count; ++i) {
    const bool present = badges[static_cast<size_t>(i)].Name == Param.BadgeId;
    cells_.Shown()[static_cast<size_t>(i)]->SetSelected(present);
    if (present) chosen = i;
  }
  engine::ScrollView& list = main_rect_badge_rect_badget_sr().scroll();
  const float hidden = std::max(0.0f, height - list.GetRect()->Height());
  // The first row also shows the upper margin. Badge 9 is in row 2, so the list moves by 10 and
  // two cells.
  const float above = chosen < kColumns ? 0 : kMargin + cell * static_cast<float>(chosen / kColumns);
  // A glide left from before would carry the list away from the new position.
  list.StopMovement();
  // Near the end of the list the chosen row can't reach the top, so the offset stops at what is
  // hidden, which is 0 if everything fits.
  list.SetPosition({0, std::min(above, hidden)});
}

// It hops while the window closes.
void Orvane_UISelectBadgetView::Choose(Orvane_UIBadgeSelectNode& chosen, const std::string& id) {
  for (Orvane_UIBadgeSelectNode* cell : cells_.Shown()) cell->SetSelected(cell == &chosen);
  engine::Object* badge = &chosen.GetObject();
  engine::Sequence().Append(engine::ScaleTo(badge, 1.2f, 0.08)).Append(engine::ScaleTo(badge, 1, 0.12));
  if (Param.OnSelect) Param.OnSelect(id);
  Close();
}
