/*
 * Brings the stored player data into a usable state at the start and reports the launch to
 * analytics. InitEarly has to run before InitOnLaunch, which reports the language and memory size
 * stored there. InitOnLaunch first grants what is lacking and mends bad values, then works out the
 * time since the last login, sends the launch event, and only then clears the counters of the last
 * run and stores the new login time. TrackLaunch also serves for a return to a running game.
 */
#include "game/state/launch.h"

#include <algorithm>
#include <cmath>

#include "engine/data/random.h"
#include "engine/data/utf8.h"
#include "game/core/common_texts.h"
#include "game/core/log.h"
#include "game/core/player_names.h"
#include "game/core/time_util.h"
#include "game/platform/day_properties.h"
#include "game/platform/device_services.h"
#include "game/platform/platform_mgr.h"
#include "game/state/economy.h"
#include "game/state/item_mgr.h"
#include "outside/publisher/publisher.h"

namespace PrefsStore {
namespace {

void Report(const char* property, Value value) {
  PlatformMgr::SetTa([&](auto& values) { values[property] = std::move(value); });
}

// A clock that went back gives 0.
float WholeHours(Ticks span) {
  // Begun hours don't count: 7199 seconds give 1.
  return std::max(0.0f, std::floor(std::chrono::duration<float, std::ratio<3600>>(span).count()));
}

// What everybody owns from the first start on. Later somebody lacks it only after a damage of the store: then he gets
// that again and keeps the rest.
constexpr PrefKey kOwned[] = {cv_Z4K9HasInit, cv_Z4K9AppInstallTime, cv_Z4K9CurLevel, cv_Z4K9Coin,
                              cv_Z4K9Life,    cv_Z4K9Prop1,          cv_Z4K9Prop2,    cv_Z4K9Prop3,
                              cv_Z4K9Prop4,   cv_Z4K9PreProp1,       cv_Z4K9PreProp2, cv_Z4K9RoundCompCnt};

void GreetNewPlayer() {
  auto grant = [](ResKind kind, int amount) {
    // Each key is asked for by itself, so after a partial loss a stock that is still there keeps
    // its amount.
    if (!HasKey(ResourceMgr::ResKey(kind))) GrantInitialResource(kind, amount);
  };
  if (!HasKey(cv_Z4K9AppInstallTime)) SetTime(cv_Z4K9AppInstallTime, TimeUtil::GetLocalNow());
  if (!HasKey(cv_Z4K9CurLevel)) SetInt(cv_Z4K9CurLevel, 1);
  Report("current_level", GetInt(cv_Z4K9CurLevel));
  grant(fr_Coin, 1000);
  grant(fr_Life, CommonUtil::GetMaxLives());
  for (ResKind booster : {fr_Prop1, fr_Prop2, fr_Prop3, fr_Prop4, fr_PreProp1, fr_PreProp2}) grant(booster, 3);
  Report("current_gold", GetInt(cv_Z4K9Coin));
  Report("game_prop1", GetInt(cv_Z4K9Prop1));
  Report("game_prop2", GetInt(cv_Z4K9Prop2));
  Report("game_prop3", GetInt(cv_Z4K9Prop3));
  Report("game_prop4", GetInt(cv_Z4K9Prop4));
  Report("front_prop1", GetInt(cv_Z4K9PreProp1));
  Report("front_prop2", GetInt(cv_Z4K9PreProp2));
  PlatformMgr::SetTAOnce(
      [](auto& values) { values["first_login_time"] = TimeUtil::ToUnixSeconds(TimeUtil::GetLocalNow()); });
  Report("language", NameOf(static_cast<Language>(GetInt(cv_Z4K9CurrentLanguage))));
  if (!HasKey(cv_Z4K9RoundCompCnt)) SetInt(cv_Z4K9RoundCompCnt, -1);
  // Written last: if a first start is cut short before this, the check of kOwned fails at the next
  // one and leads here again, where only the gaps are filled.
  SetInt(cv_Z4K9HasInit, 1);
}

void FillGaps() {
  // The flag lets the memory size go out only once.
  if (!GetBool(cv_Z4K9SystemMemoryUpload)) {
    Report("memory", GetInt(cv_Z4K9SystemMemory));
    SetBool(cv_Z4K9SystemMemoryUpload, true);
  }
  if (std::string name = GetString(cv_Z4K9Name); name.empty() || !engine::utf8::Valid(name)) {
    SetString(cv_Z4K9Name, PlayerNameGenerator::MakeDefaultName());
    SetInt(cv_Z4K9ChangeNameCount, 0);  // who lost his name may choose one again
    Report("user_name", GetString(cv_Z4K9Name));
  }
  // Only a higher version code starts these over: with 12 stored and 13 running they go back to 0,
  // and at the next start 13 is not below 13.
  if (int version = PlatformMgr::GetVersionCode(); GetInt(cv_Z4K9CurVersionCode) < version) {
    SetInt(cv_Z4K9GraduateActivityCycle, 0);
    SetInt(cv_Z4K9CurVersionCode, version);
    SetInt(cv_Z4K9UpdateShowTimes, 0);
  }
  if (!PlatformMgr::VibrationSupported && GetInt(cv_Z4K9DisableShake) == 0) {
    SetInt(cv_Z4K9DisableShake, 1);
    Report("is_shake", false);
  }
  if (int portrait = GetInt(cv_Z4K9PortraitId);
      !HasKey(cv_Z4K9PortraitId) || portrait < 0 || portrait >= PortraitTable::GetPortraitCount()) {
    SetInt(cv_Z4K9PortraitId, PortraitTable::GetRandomPortraitId());
  }
  if (int level = GetInt(cv_Z4K9CurLevel); GetInt(cv_Z4K9TotalStar) < level) {
    // Fewer stars than levels can't be right, so a likely total is drawn: at level 10 something
    // from 18 to 22. Even the lowest draw at level 1 gives 1, so the result passes this check next
    // time.
    SetInt(cv_Z4K9TotalStar, static_cast<int>(engine::TheRandom().Float(1.8f, 2.2999f) * static_cast<float>(level)));
  }
}

void ReportDays() {
  PlatformMgr::ReportDayPlayCount();
  PlatformMgr::ReportDayPlayTime();
  PlatformMgr::ReportDayPayCount();
  PlatformMgr::ReportDayPayAmount();
  PlatformMgr::ReportDayInterstitialCount();
  PlatformMgr::ReportDayInterstitialAmount();
  PlatformMgr::ReportDayVideoCount();
  PlatformMgr::ReportDayVideoAmount();
  PlatformMgr::ReportDayAllAdAmount();
}

}  // namespace

void InitEarly() {
  // What is already stored wins, so a language that was chosen is not replaced by that of the
  // system.
  if (!HasKey(cv_Z4K9CurrentLanguage)) SetInt(cv_Z4K9CurrentLanguage, CommonUtil::GetSystemLanguage());
  if (!HasKey(cv_Z4K9SystemMemory)) SetInt(cv_Z4K9SystemMemory, PlatformMgr::GetSystemMemory());
  if (HasKey(cv_Z4K9EnableLog)) GameLog::Enabled = GetBool(cv_Z4K9EnableLog);
}

void InitOnLaunch() {
  if (!std::ranges::all_of(kOwned, HasKey)) GreetNewPlayer();
  FillGaps();
  ResourceMgr::LastCrownLv = ResourceMgr::GetCrowns();

  // The old login time is read here because the last line of this function overwrites it, and both
  // the hours and the active day need it.
  DateTime now = TimeUtil::GetLocalNow(), login = GetTime(cv_Z4K9LoginTime);
  Report("last_login_time", TimeUtil::ToUnixSeconds(now));
  // Raised before TrackLaunch, so that the event counts this launch as well.
  Raise(cv_Z4K9OpenTimes, 1);
  ReportDays();
  // Without an earlier login the install time takes its place. GreetNewPlayer has just set that on
  // a first start, which gives 0 hours.
  HoursSinceLastLogin = WholeHours(now - (HasKey(cv_Z4K9LoginTime) ? login : GetTime(cv_Z4K9AppInstallTime)));
  LastLaunchPlayMinutes = std::floor(GetFloat(cv_Z4K9GameTimeLogin) / 60);
  // What the last run lived to see is counted already.
  DateTime counted = std::max(TimeUtil::GetDate(login), TimeUtil::GetDate(GetTime(cv_Z4K9TimeResetCheckTime)));
  if (TimeUtil::GetDate(now) > counted) Raise(cv_Z4K9ActiveDays, 1);

  // The counters still tell of the last launch.
  TrackLaunch(true);
  if (HasKey(cv_Z4K9PayTime)) {
    Report("dist_last_pay_time", static_cast<int>(WholeHours(now - GetTime(cv_Z4K9PayTime))));
  }
  Report("dist_last_play_time", HoursSinceLastLogin);
  for (PrefKey counter : {cv_Z4K9EnterLevelCountLogin, cv_Z4K9WinCountLogin, cv_Z4K9FailCountLogin,
                          cv_Z4K9PlayVideoCountLogin, cv_Z4K9PlayInterstitialCountLogin}) {
    SetInt(counter, 0);
  }
  // Until here these still hold what the last run left, and TrackLaunch has sent that.
  SetBool(cv_Z4K9IsPlayingVideo, false);
  SetBool(cv_Z4K9IsPlayingInterstitial, false);
  SetTime(cv_Z4K9LoginTime, now);
}

void CountActiveDay() {
  // The login time is not moved on here, so a second call on the same later day would count that
  // day again. The caller has to call this once a day.
  if (!TimeUtil::IsSameDay(TimeUtil::GetLocalNow(), GetTime(cv_Z4K9LoginTime))) Raise(cv_Z4K9ActiveDays, 1);
}

// The stored counters are read at the moment of the event, while the two values about the last
// launch come from InitOnLaunch. A hot start therefore sends the same two again.
void TrackLaunch(bool cold) {
  PlatformMgr::TrackTA("launch_custom", [cold](PlatformMgr::Props& values) {
    values["level_id"] = GetInt(cv_Z4K9CurLevel);
    values["activity_day"] = GetInt(cv_Z4K9ActiveDays);
    values["playgame_count"] = GetInt(cv_Z4K9OpenTimes);
    values["distance_last_launch"] = HoursSinceLastLogin;
    values["last_play_time"] = LastLaunchPlayMinutes;
    values["last_play_level_count"] = GetInt(cv_Z4K9EnterLevelCountLogin);
    values["last_win_count"] = GetInt(cv_Z4K9WinCountLogin);
    values["last_failed_count"] = GetInt(cv_Z4K9FailCountLogin);
    values["last_life_count"] = ResourceMgr::GetCount(fr_Life);
    values["last_is_play_video"] = GetBool(cv_Z4K9IsPlayingVideo);
    values["last_is_play_interstial"] = GetBool(cv_Z4K9IsPlayingInterstitial);
    values["last_play_video_count"] = GetInt(cv_Z4K9PlayVideoCountLogin);
    values["last_play_interstial_count"] = GetInt(cv_Z4K9PlayInterstitialCountLogin);
    values["launch_mode"] = cold ? "cold" : "hot";
  });
}

void GrantInitialResource(ResKind kind, int amount) {
  // This sets the stock and doesn't add to it, so the caller must first make sure that the player
  // has none; `grant` does so by the key. For the same reason the amount gained and the stock are
  // one number in the report.
  SetInt(ResourceMgr::ResKey(kind), amount);
  std::string stock = std::to_string(amount);
  publisher::Tell("onResGet", {{"resType", ResourceMgr::ResTypeName(kind, amount)},
                               {"resNode", std::string(NameOf(bi_init))},
                               {"resValue", stock},
                               {"resStock", stock}});
}

}  // namespace PrefsStore
