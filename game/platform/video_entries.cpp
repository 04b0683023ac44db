/*
 * Ties places in the game to the publisher's video items and turns news about a video into
 * counters, analytics and events. PlayRewardedVideo calls ExpectVideo, which notes the place and
 * sets a flag; OnVideoEnd uses up that flag and leads to OnVideoFinished or OnVideoFailed. Place
 * and start time are shared by all of them, so the news is booked under the place that was asked
 * for last.
 */
#include "game/platform/video_entries.h"

#include <chrono>
#include <iterator>
#include <utility>

#include "engine/data/words.h"
#include "game/core/event_system.h"
#include "game/core/format.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"
#include "game/platform/ads_wrapper.h"
#include "game/platform/analytics_tracker.h"
#include "game/platform/day_properties.h"
#include "game/platform/platform_mgr.h"
#include "game/state/user_ad_data.h"
#include "outside/publisher/publisher.h"

namespace PlatformMgr {

namespace {
bool video_asked = false;  // a video pays once, however often it is said to have ended
}

std::string GetVideoNodeName(AdPlacement placement) {
  // Indexed by the value of AdPlacement. The assertion below notices a missing name but not two
  // that are swapped, so a new place needs its name at the same position.
  static constexpr const char* kNodes[] = {"",
                                           "ps_v_reviveClear",
                                           "ps_v_reviveAddTime",
                                           "ps_v_getLife",
                                           "ps_v_boxExtra",
                                           "ps_v_lvTools",
                                           "pop_v_lvToolsStart",
                                           "ps_v_sucTurntable",
                                           "ps_v_ladderCoin",
                                           "ps_v_turntable"};
  static_assert(std::size(kNodes) == AdPlacementCount);
  return placement >= 0 && placement < AdPlacementCount ? kNodes[placement] : "";
}

bool HasVideoEntry(AdPlacement placement) { return AdsWrapper::HasOpsItem(GetVideoNodeName(placement)); }

void ShowVideoEntry(AdPlacement placement) {
  if (HasVideoEntry(placement)) AdsWrapper::ShowOpsItem(GetVideoNodeName(placement));
}

void TrackVideoButton(AdPlacement placement) {
  TrackTA("ad_show_button", [=](Props& values) { values["view_reason"] = NameOf(placement); });
}

void PlayRewardedVideo(AdPlacement placement) {
  if (!HasVideoEntry(placement)) return;
  // Comes before the click, so that flag and place are set even if the answer arrives during
  // ClickOpsItem.
  ExpectVideo(placement);
  AdsWrapper::ClickOpsItem(GetVideoNodeName(placement));
}

void ExpectVideo(AdPlacement placement) {
  CurVideoPlacement = placement;
  video_asked = true;
  AdStartTime = TimeUtil::GetUtcNow();  // until the video says when it began
}

// --- What became of a video ------------------------------------------------------------------------------------------

bool OnVideoEnd(bool complete) {
  // Reads and clears the flag in one step: if the end is reported twice, the first report pays and
  // the second returns false.
  if (!std::exchange(video_asked, false)) {
    GameLog::Log("A video ended that nobody waits for");
    return false;
  }
  complete ? OnVideoFinished() : OnVideoFailed();
  return true;
}

void OnVideoStart(const std::string& network) {
  // Replaces the time of asking, so that ad_duration leaves out the wait before the video.
  AdStartTime = TimeUtil::GetUtcNow();
  PrefsStore::SetBool(cv_Z4K9IsPlayingVideo, true);
  PrefsStore::Raise(cv_Z4K9PlayVideoCountLogin, 1);
  if (network == "facebook" || network == "admob") AnalyticsTracker::TrackRepeat("2_" + network + "_video_imp");
  TrackTA("ad_start", [](Props& values) {
    values["ad_type"] = 2;
    values["view_reason"] = NameOf(CurVideoPlacement);
  });
}

void OnVideoFinished() {
  UserAdData::GetInstance().CountRewardedVideo(CurVideoPlacement);
  TrackAdEnd(true);
  PrefsStore::SetBool(cv_Z4K9IsPlayingVideo, false);

  int today = PrefsStore::GetInt(cv_Z4K9DailyVideoTimes) + 1;
  PrefsStore::SetInt(cv_Z4K9DailyVideoTimes, today);
  // Only these counts are reported: the third video of a day sends "1_watch3_video_act", the
  // fourth sends nothing.
  if (today == 1 || today == 3 || today == 5 || today == 10) {
    AnalyticsTracker::TrackDaily(FormatText("1_watch{0}_video_act", {today}));
  }
  int total = PrefsStore::GetInt(cv_Z4K9TotalVideoTimes) + 1;
  PrefsStore::SetInt(cv_Z4K9TotalVideoTimes, total);
  ReportDayVideoCount();
  SetTa([&](Props& values) { values["video_ad_count"] = total; });
  // Comes last, so that listeners find the counters already raised.
  ZEventSystem::Dispatch(bw_OnVideoAdOver, {CurVideoPlacement});
}

// Touches none of the counters for watched videos; only the end is tracked and the flag for a
// playing video cleared.
void OnVideoFailed() {
  TrackAdEnd(false);
  PrefsStore::SetBool(cv_Z4K9IsPlayingVideo, false);
  ZEventSystem::Dispatch(bw_OnVideoAdCancel, {CurVideoPlacement});
}

void TrackAdEnd(bool complete) {
  TrackTA("ad_end", [&](Props& values) {
    values["ad_duration"] = std::chrono::duration<double>(TimeUtil::GetUtcNow() - AdStartTime).count();
    values["view_reason"] = NameOf(CurVideoPlacement);
    values["view_complete"] = complete;
  });
}

// --- More of the publisher's items -----------------------------------------------------------------------------------

void TriggerAdLoad() {
  if (!AdsWrapper::HasOpsItem("ad_load")) return;
  AdsWrapper::ShowOpsItem("ad_load");
  AdsWrapper::ClickOpsItem("ad_load");
}

const std::array<int, 5>& GetLadderCoins(bool* found) {
  const publisher::Item* item = publisher::FindItem("ps_v_ladderCoin");
  if (found) *found = item != nullptr;
  for (size_t i = 0; item && i < LadderCoins.size(); ++i) {
    // Index 0 reads "coin1", index 4 reads "coin5". A missing or unreadable number becomes 0 and
    // does not keep the old value.
    LadderCoins[i] = engine::ReadNumber<int>(item->Info("coin" + std::to_string(i + 1))).value_or(0);
  }
  // This is the shared array itself: whoever holds the reference sees what a later call reads.
  return LadderCoins;
}

}  // namespace PlatformMgr
