/*
 * Asks for interstitials and counts those that begin. PlayInterstitial remembers the reason, and
 * the counting waits for OnInterstitialStart, so an ad that never starts changes no total. The
 * start event names the remembered reason, and a stored flag stays true until OnInterstitialEnd.
 */
#include "game/platform/interstitials.h"

#include "game/core/common_texts.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/platform/ads_wrapper.h"
#include "game/platform/day_properties.h"
#include "game/platform/platform_mgr.h"
#include "game/state/economy.h"
#include "game/state/timed_privilege.h"

void PlatformMgr::PlayInterstitial(InterstitialReason reason) {
  GameLog::LogFormat("PlayInterstitial {0}", NameOf(reason));
  CurInterstitialReason = reason;
  // The reason is already replaced here, even if the privilege then keeps the ad away.
  if (Orvane_AdsPrivilege::GetInstance().IsActive()) return;
  AdsWrapper::ShowInterstitial(std::string(CommonUtil::GetLevelEndInterstitialName(reason)));
}

void PlatformMgr::OnInterstitialStart() {
  int total = PrefsStore::GetInt(cv_Z4K9TotalInterstitialTimes) + 1;
  // Stored before ReportDayInterstitialCount, which reads the total back from the prefs store.
  PrefsStore::SetInt(cv_Z4K9TotalInterstitialTimes, total);
  PrefsStore::SetBool(cv_Z4K9IsPlayingInterstitial, true);
  PrefsStore::Raise(cv_Z4K9PlayInterstitialCountLogin, 1);
  ++ResourceMgr::interstitialsSinceOffer;
  ReportDayInterstitialCount();
  SetTa([&](Props& values) { values["interstitial_ad_count"] = total; });
  TrackTA("ad_start", [](Props& values) {
    values["ad_type"] = 1;
    values["view_reason"] = NameOf(CurInterstitialReason);
  });
}

void PlatformMgr::OnInterstitialEnd() { PrefsStore::SetBool(cv_Z4K9IsPlayingInterstitial, false); }
