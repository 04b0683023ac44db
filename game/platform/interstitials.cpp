#include "game/platform/interstitials.h"

#include "game/core/common_texts.h"
#include "game/core/log.h"
#include "game/platform/ads_wrapper.h"
#include "game/state/timed_privilege.h"

void PlatformMgr::PlayInterstitial(InterstitialReason reason) {
  GameLog::LogFormat("PlayInterstitial {0}", NameOf(reason));
  CurInterstitialReason = reason;
  if (Orvane_AdsPrivilege::GetInstance().IsActive()) return;
  AdsWrapper::ShowInterstitial(std::string(CommonUtil::GetLevelEndInterstitialName(reason)));
}
