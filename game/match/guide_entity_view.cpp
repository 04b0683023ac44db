/*
 * Keeps a hand on one floor entity with the wanted id and stretches a text panel over the lower
 * part of the screen. The controller stores the id and looks up the target before the view is
 * shown; each finished pick looks it up again. Every frame the panel is fitted anew and the hand
 * glides towards the target's place on the screen. The view closes itself when the floor holds no
 * entity with that id.
 */
#include "game/match/guide_entity_view.h"

#include <cmath>

#include "engine/data/clock.h"
#include "game/core/localization.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/match/game_mgr.h"
#include "game/match/game_view.h"

void Orvane_UIGuideEntityViewCtrl::OnOpen(const Args& args) {
  View->TargetId = args.Text(0);
  View->FindTarget();
}

void Orvane_UIGuideEntityView::OnInit() {
  Orvane_UIGuideEntityViewBinding::OnInit();
  hand_ = &Orvane_UIGuideHand::Make(hand_pos_rect(), GetCanvas());
}

void Orvane_UIGuideEntityView::Refresh() {
  Orvane_UIGuideEntityViewBinding::Refresh();
  LocalizationMgr::GetInstance().SetLocalizedText(&desc_rect_desc_txt().text(), "GuideEntityDesc",
                                                  LocalizationMgr::kDescription);
}

void Orvane_UIGuideEntityView::FindTarget() {
  // Cleared first, so that a search without a match leaves no old target behind; otherwise the
  // first match in floor order wins.
  target_ = nullptr;
  for (Orvane_MatchEntity* entity : Orvane_GameMgr::GetInstance().FloorEntities) {
    if (entity->Id != TargetId) continue;
    target_ = entity;
    return;
  }
}

void Orvane_UIGuideEntityView::OnShow() {
  if (!target_) {
    UIMgr::GetInstance().CloseView(dz_GuideEntity);
    return;
  }
  Cover();
  glm::vec2 place;
  // Set at once here, so the first target is not glided to; OnUpdate does the gliding from then
  // on.
  if (FindPlace(&place)) hand_pos_rect().rect().SetAnchoredPosition(place);
  hand_->SetVisible(!target_->FallsIn());
}

void Orvane_UIGuideEntityView::OnUpdate() {
  Cover();
  glm::vec2 place;
  // This also guards the next line: FindPlace returns true only with a target.
  if (!FindPlace(&place)) return;
  hand_->SetVisible(!target_->FallsIn());
  // Glides from one thing to the next.
  constexpr double kHaste = 14;  // a second
  engine::Rect& hand = hand_pos_rect().rect();
  // The exponential makes the glide independent of the frame rate: a frame of 1/60 s covers about
  // 21% of the way left, one of 1/30 s about 37%, the same as two short ones.
  auto share = static_cast<float>(1 - std::exp(-kHaste * engine::TheClock().Delta()));
  hand.SetAnchoredPosition(glm::mix(hand.AnchoredPosition(), place, share));
}

void Orvane_UIGuideEntityView::OnClose() { hand_->SetVisible(false); }

void Orvane_UIGuideEntityView::OnPickEntityOver() {
  FindTarget();
  if (!target_) UIMgr::GetInstance().CloseView(dz_GuideEntity);
}

// The words lie over the boosters.
void Orvane_UIGuideEntityView::Cover() {
  auto* hud = UIMgr::GetInstance().GetOpenView<Orvane_UIGameView>(dz_Game);
  if (!hud) return;
  glm::vec2 top = CommonUtil::GetScreenPoint(hud->bottom_rect_bottom_top_pos_rect().rect());
  // Local y is taken as measured from the middle, so half the height turns it into a distance from
  // the lower edge: in a view 1920 high, a point at y = -700 gives 260.
  float height = GetRect()->Height() / 2 + engine::canvases::ToLocal(*GetRect(), top).y;
  desc_rect().rect().SetSize({GetRect()->Width(), height});
  desc_rect().rect().SetAnchoredPosition({0, 0});
}

bool Orvane_UIGuideEntityView::FindPlace(glm::vec2* place) {
  const auto& board = Orvane_GameMgr::GetInstance().board;
  if (!target_ || !board) return false;
  *place = engine::canvases::ToLocal(*GetRect(), board->GameCamera->WorldToPixel(target_->GetObject().Position()));
  return true;
}
