/*
 * Offers the win streak's screens and widgets, decides whether home should open its view unasked,
 * and shows the strip for a streak at stake.
 */
#include "game/core/offer.h"

#include "game/events/win_streak/win_streak_entry.h"
#include "game/events/win_streak/win_streak_strip.h"
#include "game/events/win_streak/win_streak_view.h"
#include "game/mainscreen/home/pops.h"

void OfferWinStreak() {
  OfferView<Orvane_UIWinStreakView, Orvane_UIWinStreakViewCtrl>(dz_WinStreak, "Orvane_UIWinStreakView");
  OfferWidget<Orvane_UIWinStreakLadder>("Orvane_UIWinStreakLadder");
  OfferWidget<Orvane_UIWinStreakNode>("Orvane_UIWinStreakNode");
  OfferWidget<Orvane_UIWinStreakBox>("Orvane_UIWinStreakBox");
  OfferWidget<Orvane_UIWinStreakLoseWidget>("Orvane_UIWinStreakLoseWidget");
  OfferWidget<Orvane_UIWinStreakLoseNodeWidget>("Orvane_UIWinStreakLoseNodeWidget");
  OfferWidget<WinStreakEntry>("WinStreakEntry");
}

// When a weekend begins, a box was won, or the player fell. Else it may be over.
void AddWinStreakPop(Pops& pops) {
  auto& streak = Orvane_WinStreakMgr::GetInstance();
  if (!streak.IsWinStreakOpen()) {
    // Whether a streak opens is known only after trying, so the question is asked a second time
    // before the view is queued.
    streak.TryOpenWinStreak();
    if (streak.IsWinStreakOpen()) pops.push_back(Pop(dz_WinStreak, {dz_Awards}, {true}));
    return;
  }
  // Step 0 with a ShownStep of 3 is such a fall; with both at 0 only owed boxes bring the view.
  if (streak.OwesBoxes() || (streak.Step() == 0 && streak.ShownStep() > 0)) {
    pops.push_back(Pop(dz_WinStreak, {dz_Awards}));
  } else {
    streak.RefreshWinStreak();
  }
}

// Stands under a level that is about to be lost with the streak.
bool ShowStreakAtStake(engine::Object* place) {
  bool at_stake = Orvane_WinStreakMgr::GetInstance().IsAtStake();
  auto strips = place->GetAllBelow<Orvane_UIWinStreakLoseWidget>();
  // Only an empty place returns here. A strip from an earlier call must still be reached below, to
  // be hidden when nothing is at stake.
  if (!at_stake && strips.empty()) return false;
  auto* strip =
      strips.empty() ? MakeWidget<Orvane_UIWinStreakLoseWidget>(m_UI_WIN_STREAK_LOSE_WIDGET, place) : strips.front();
  strip->GetObject().SetActive(at_stake);
  if (at_stake) strip->Show();
  return at_stake;
}
