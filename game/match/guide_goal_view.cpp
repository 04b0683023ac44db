/*
 * Holds a speech bubble at the first goal node of the level's screen and hides the clock
 * meanwhile. Follow does the placing, once when the view is shown and then every frame. The first
 * finished pick starts a fade, and the end of that fade closes the view, which brings the clock
 * back.
 */
#include "game/match/guide_goal_view.h"

#include <algorithm>

#include "game/core/localization.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/match/game_view.h"

void Orvane_UIGuideGoalView::Refresh() {
  Orvane_UIGuideGoalViewBinding::Refresh();
  LocalizationMgr::GetInstance().SetLocalizedText(&guide_pos_rect_desc_rect_desc_txt().text(), "GuideGoalDesc",
                                                  LocalizationMgr::kDescription);
}

// The clock stands still, and the words need its place.
void Orvane_UIGuideGoalView::ShowClock(bool on) {
  if (auto* hud = UIMgr::GetInstance().GetOpenView<Orvane_UIGameView>(dz_Game)) hud->ShowClock(on);
}

void Orvane_UIGuideGoalView::OnClose() {
  fading_.Kill();
  ShowClock(true);
}

void Orvane_UIGuideGoalView::OnShow() {
  ShowClock(false);
  // An earlier showing may have ended faded out.
  guide_pos_rect().group().SetAlpha(1);
  if (!Follow()) {
    UIMgr::GetInstance().CloseView(dz_GuideGoal);
    return;
  }
  CommonUtil::PlayPopIn(&guide_pos_rect().rect());
}

bool Orvane_UIGuideGoalView::Follow() {
  constexpr float kEdge = 24;
  auto* hud = UIMgr::GetInstance().GetOpenView<Orvane_UIGameView>(dz_Game);
  Orvane_UIGameGoalNode* goal = hud ? hud->GetFirstGoalNode() : nullptr;
  // Without the level's screen this is true and the view stays open; false means the screen is
  // there but has no goal node.
  if (!goal) return !hud;
  glm::vec2 place = engine::canvases::ToLocal(*GetRect(), CommonUtil::GetScreenPoint(goal->bottom_pos_rect().rect()));
  guide_pos_rect().rect().SetAnchoredPosition(place);
  // The bubble stays on the screen; its tail stays at the goal.
  engine::Rect& bubble = guide_pos_rect_desc_rect().rect();
  float room = std::max(0.0f, (GetRect()->Width() - bubble.Width()) / 2 - kEdge);
  // The bubble hangs below the moved anchor, so place.x is taken off again. In a view 1080 wide
  // with a bubble of 600, room is 216; a goal at -400 gives the bubble an offset of 184, which
  // puts it at -216.
  bubble.SetAnchoredPosition({std::clamp(place.x, -room, room) - place.x, bubble.AnchoredPosition().y});
  return true;
}

void Orvane_UIGuideGoalView::OnPickEntityOver() {
  // Further picks during the fade must not start it over, or closing would be put off each time.
  if (fading_.Running()) return;
  fading_ = engine::Fade(&guide_pos_rect().group(), 0, 0.5).SetEase(engine::Ease::kInSine).OnComplete([] {
    UIMgr::GetInstance().CloseView(dz_GuideGoal);
  });
}
