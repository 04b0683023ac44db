/*
 * Plays a chain of icons that pop up and fly to their booster buttons in the open game view, then
 * closes its own view. The controller fills ClaimList, Claim lays every icon on one shared
 * sequence, and Land credits the booster when its icon arrives.
 */
#include "game/match/claim_prop_view.h"

#include "game/core/task_runner.h"
#include "game/core/ui_mgr.h"
#include "game/match/game_mgr.h"
#include "game/match/game_view.h"

using engine::Ease;

namespace {

Orvane_UIGamePropNode* FindButton(ResKind kind) {
  auto* hud = UIMgr::GetInstance().GetOpenView<Orvane_UIGameView>(dz_Game);
  return hud ? hud->GetPropNode(kind) : nullptr;
}

}  // namespace

void Orvane_UIGameClaimPropView::OnInit() {
  Orvane_UIGameClaimPropViewBinding::OnInit();
  icons_.Init(m_UI_GAME_CLAIM_PROP_NODE, show_rect());
}

void Orvane_UIGameClaimPropView::OnShow() { RunTask(Claim()); }

engine::Task Orvane_UIGameClaimPropView::Claim() {
  constexpr double kEach = 1.5;
  double at = 0;
  engine::Sequence claims;
  for (ResKind kind : ClaimList) {
    Orvane_UIGamePropNode* button = FindButton(kind);
    // Kinds without a button take no time; the others start at 0, 1.5, 3 and so on.
    if (!button) continue;
    AddClaim(claims, at, kind, *button);
    at += kEach;
  }
  if (at > 0) {
    co_await claims;
  } else {
    // An empty sequence is dropped instead of awaited, and the view closes at once.
    claims.Kill();
  }
  UIMgr::GetInstance().CloseView(dz_GameClaimProp);
}

void Orvane_UIGameClaimPropView::AddClaim(engine::Sequence& claims, double at, ResKind kind,
                                          Orvane_UIGamePropNode& button) {
  Orvane_UIGameClaimPropNode* icon = &icons_.Take();
  icon->SetClaimProp(kind);
  // Icons are reused after GiveBack, so scale and position are set anew.
  icon->GetObject().SetLocalScale(0);
  engine::Rect* rect = icon->GetRect();
  rect->SetAnchoredPosition({0, 0});

  // The button belongs to another view, so its place goes through screen pixels into this one's
  // coordinates.
  glm::vec2 pixel = engine::canvases::ToPixel(button.prop_pos_rect_prop_img().rect());
  glm::vec2 end = engine::canvases::ToLocal(show_rect().rect(), pixel);
  claims.Insert(at, engine::ScaleTo(&icon->GetObject(), 1, 0.5).SetEase(Ease::kOutBack));
  // Even speed sideways and growing speed in height bend the flight into a curve.
  claims.Insert(at + 1, engine::MoveX(rect, end.x, 0.5).SetEase(Ease::kLinear));
  claims.Insert(at + 1, engine::MoveY(rect, end.y, 0.5).SetEase(Ease::kInCubic));
  claims.Insert(at + 1, engine::ScaleTo(&icon->GetObject(), 0.45f, 0.5).SetEase(Ease::kInCubic));
  claims.InsertCallback(at + 1.5, [this, kind, icon] { Land(kind, *icon); });
}

void Orvane_UIGameClaimPropView::Land(ResKind kind, Orvane_UIGameClaimPropNode& icon) {
  Orvane_GameMgr::GetInstance().AddActiveProp(kind);
  // The button is looked up again because the game view may have closed during the flight; the
  // booster counts either way.
  if (Orvane_UIGamePropNode* button = FindButton(kind)) button->RefreshPropNode();
  icons_.GiveBack(icon);
}

void Orvane_UIGameClaimPropViewCtrl::OnOpen(const Args& args) {
  View->ClaimList.clear();
  if (const auto* list = args.Record<std::vector<ResKind>>(0)) {
    View->ClaimList = *list;
  } else {
    for (size_t i = 0; i < args.size(); ++i) View->ClaimList.push_back(args.Enum(i, fr_None));
  }
}
