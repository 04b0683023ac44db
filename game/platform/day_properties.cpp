/*
 * Sets properties of the player such as "day_3_play_count", and only while he is in one of the
 * milestone days. Each reporter reads its running total from the prefs store and hands it to
 * ReportDayProperty, which drops it on other days. A caller must therefore store the new total
 * before it reports.
 */
#include "game/platform/day_properties.h"

#include <algorithm>

#include "game/core/format.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"
#include "game/platform/platform_mgr.h"

namespace PlatformMgr {
namespace {

constexpr int kDayMilestones[] = {1, 3, 5, 7, 15, 30};

// The day fills the {0}: on day 7 "day_{0}_pay_count" becomes "day_7_pay_count"; on day 6 nothing
// is sent.
void ReportDayProperty(const char* format, const Value& value) {
  int day = GetPlayerDay();
  if (std::ranges::find(kDayMilestones, day) == std::end(kDayMilestones)) return;
  SetTa([&](Props& values) { values[FormatText(format, {day})] = value; });
}

}  // namespace

// Both times are cut to their dates before the subtraction, so hours do not count: with an install
// at 23:50, ten minutes past midnight is already day 2. A clock set back before the install date
// gives 0 or less, which matches no milestone.
int GetPlayerDay() {
  DateTime installed = PrefsStore::GetTime(cv_Z4K9AppInstallTime);
  auto since = TimeUtil::GetDate(TimeUtil::GetLocalNow()) - TimeUtil::GetDate(installed);
  return static_cast<int>(std::chrono::duration_cast<std::chrono::days>(since).count()) + 1;
}

void ReportDayPlayCount() { ReportDayProperty("day_{0}_play_count", PrefsStore::GetInt(cv_Z4K9OpenTimes)); }
void ReportDayPlayTime() { ReportDayProperty("day_{0}_play_time", PrefsStore::GetFloat(cv_Z4K9GameTime)); }
void ReportDayPayCount() { ReportDayProperty("day_{0}_pay_count", PrefsStore::GetInt(cv_Z4K9PayCount)); }
void ReportDayPayAmount() { ReportDayProperty("day_{0}_pay_amount", PrefsStore::GetFloat(cv_Z4K9TotalPay)); }
void ReportDayInterstitialCount() {
  ReportDayProperty("day_{0}_interstitial_count", PrefsStore::GetInt(cv_Z4K9TotalInterstitialTimes));
}
void ReportDayInterstitialAmount() {
  ReportDayProperty("day_{0}_interstitial_amount", PrefsStore::GetFloat(cv_Z4K9InterstitialAdAmount));
}
void ReportDayVideoCount() { ReportDayProperty("day_{0}_video_count", PrefsStore::GetInt(cv_Z4K9TotalVideoTimes)); }
void ReportDayVideoAmount() { ReportDayProperty("day_{0}_video_amount", PrefsStore::GetFloat(cv_Z4K9VideoAdAmount)); }
void ReportDayAllAdAmount() { ReportDayProperty("day_{0}_all_ad_amount", PrefsStore::GetFloat(cv_Z4K9TotalAdAmount)); }

}  // namespace PlatformMgr
