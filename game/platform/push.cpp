/*
 * Works out when notifications are due and hands them to the publisher as delays in seconds. Seven
 * repeat weekly, one for each weekday at 19:55 local time; one comes once, when the lives are
 * full. Below level 10 neither function does anything.
 */
#include "game/platform/push.h"

#include <string>

#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"
#include "game/state/item_mgr.h"
#include "outside/publisher/publisher.h"

namespace PlatformMgr {
namespace {

constexpr int kFirstLevel = 10;
// In seconds: 7 * 86400.
constexpr int kWeek = 604800;

void Push(const std::string& node, int64_t seconds, int repeat) {
  publisher::Tell("PushAddNotific",
                  {{"node", node}, {"delay", std::to_string(seconds)}, {"repeat", std::to_string(repeat)}});
}

}  // namespace

void ScheduleWeeklyPushes() {
  if (PrefsStore::GetInt(cv_Z4K9CurLevel) < kFirstLevel) return;
  DateTime now = TimeUtil::GetLocalNow(), evening = TimeUtil::GetTodayAt(19, 55, 0);
  for (int day = 1; day <= 7; ++day) {  // Monday to Sunday
    // Days until that weekday, 0 to 6; the added 7 keeps the remainder from going negative. On a
    // Friday, Monday gives (1 - 5 + 7) % 7 = 3.
    int ahead = (day - TimeUtil::GetWeekdayNumber(now.Weekday()) + 7) % 7;
    DateTime time = evening + std::chrono::days(ahead);
    // Only today's push can be past: on a Friday at 20:00 the one for Friday moves on a week, as
    // its delay would be negative.
    if (time <= now) time = time + std::chrono::days(7);
    auto delay = std::chrono::duration_cast<std::chrono::seconds>(time - now).count();
    std::string node = "push_active_week_" + std::to_string(day);
    GameLog::LogFormat("push now {0} dow {1} pushTime {2} node {3} startTime {4}", now.ticks, day, time.ticks, node,
                       delay);
    Push(node, delay, kWeek);
  }
}

void ScheduleLifeFullPush() {
  if (PrefsStore::GetInt(cv_Z4K9CurLevel) < kFirstLevel) return;
  int seconds = static_cast<int>(Orvane_ItemMgr::GetInstance().GetSecondsToFullLives());
  if (seconds > 0) {
    Push("push_liveFull", seconds, 0);
  } else {
    // The lives are full already, so a push set earlier has nothing left to announce.
    publisher::Tell("PushCancelNotific", {{"node", "push_liveFull"}});
  }
}

}  // namespace PlatformMgr
