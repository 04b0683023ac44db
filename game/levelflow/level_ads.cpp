/*
 * Puts a full-screen ad between a level and what follows. PlayLevelAd plays it directly or, after
 * a win, by way of an announcing pop-up whose closing it awaits. AfterLevelAd runs its callback
 * behind that, also when no ad came.
 */
#include "game/levelflow/level_ads.h"

#include "game/core/task_runner.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/platform/ads_wrapper.h"
#include "game/platform/interstitials.h"
#include "game/state/timed_privilege.h"

namespace {

constexpr char kLevelWon[] = "n_lvComplete", kAnnounced[] = "pop_n_lvComplete";

// A pop-up announces the ad after a win, plays it by itself, and pays for it. Whoever is free of ads hears of none.
bool OpenAnnouncement() {
  // A false from this function does not call the ad off: PlayLevelAd then asks for it without an
  // announcement.
  if (Orvane_AdsPrivilege::GetInstance().IsActive()) return false;
  UIMgr& views = UIMgr::GetInstance();
  if (!views.GetCtrl(dz_PopInterstitial) || !AdsWrapper::HasInterstitial(kLevelWon)) return false;
  if (!AdsWrapper::HasOpsItem(kAnnounced)) return false;
  AdsWrapper::ShowOpsItem(kAnnounced);
  std::function<void()> play = [] { PlatformMgr::PlayInterstitial(go_success); };
  return views.OpenView(dz_PopInterstitial, {kAnnounced, Value::Of(play)});
}

engine::Task GoAfterAd(InterstitialReason reason, std::function<void()> go) {
  co_await PlayLevelAd(reason);
  go();
}

}  // namespace

engine::Task PlayLevelAd(InterstitialReason reason) {
  // After a win the ops item decides whether there is an ad at all; other reasons pass this by.
  if (reason == go_success && !AdsWrapper::HasOpsItem(kLevelWon)) co_return;
  if (reason == go_success && OpenAnnouncement()) {
    co_await CommonUtil::WaitViewClosed(dz_PopInterstitial);
  } else {
    PlatformMgr::PlayInterstitial(reason);
  }
}

void AfterLevelAd(InterstitialReason reason, std::function<void()> go) { RunTask(GoAfterAd(reason, std::move(go))); }
