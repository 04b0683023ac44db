#include "game/state/honest_time.h"

#include <algorithm>
#include <cstdio>

#include "engine/data/store.h"
#include "engine/data/words.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"

namespace store = engine::store;
using engine::ReadNumber;

namespace HonestTime {
namespace {

constexpr char kNote[] = "HonestTime";  // boot, its running seconds, UTC in ticks, all seconds so far

std::string WithMillis(double seconds) {
  char text[40];
  std::snprintf(text, sizeof text, "%.3f", seconds);
  return text;
}

std::string WaitName(PrefKey end) { return PrefsStore::KeyName(end) + ".passed"; }

}  // namespace

double Seconds() {
  const engine::Clock& clock = engine::TheClock();
  std::string boot = clock.Boot().empty() ? "?" : clock.Boot();
  double running = clock.RunningSeconds(), seconds = 0;
  int64_t utc = clock.UtcTicks();
  if (auto note = engine::Words(store::Text(kNote)); note.size() == 4) {
    bool same = note[0] == boot && boot != "?";
    double passed = same ? running - ReadNumber<double>(note[1]).value_or(running)
                         : static_cast<double>(utc - ReadNumber<int64_t>(note[2]).value_or(utc)) /
                               static_cast<double>(engine::Clock::kTicksPerSecond);
    seconds = ReadNumber<double>(note[3]).value_or(0) + std::max(0.0, passed);
  }
  store::SetText(kNote, boot + " " + WithMillis(running) + " " + std::to_string(utc) + " " + WithMillis(seconds));
  return seconds;
}

// Beside the date there must have been time for a day. An hour less will do: so a day that began at a wrong midnight
// finds back to the right one within some days.
bool TakeNewDay(PrefKey checked, DateTime now, Ticks from) {
  constexpr double kDay = 86400, kLeast = kDay - 3600;
  auto day_of = [from](DateTime time) {
    return std::chrono::floor<std::chrono::days>(Ticks(time.ticks) - from).count();
  };
  int64_t today = day_of(now), day = day_of(PrefsStore::GetTime(checked));
  double into_day = std::chrono::duration<double>(Ticks(now.ticks) - from - std::chrono::days(today)).count();
  double passed = Seconds() + (now.kind == DateTime::Kind::kLocal ? engine::TheClock().ZoneSeconds() : 0);
  double began = passed - 2 * kDay;

  std::string name = PrefsStore::KeyName(checked) + ".day-" +
                     std::to_string(std::chrono::duration_cast<std::chrono::seconds>(from).count());
  auto note = engine::Words(store::Text(name));
  bool known = note.size() == 2 && ReadNumber<double>(note[1]).value_or(passed + 3 * kDay) < passed + 2 * kDay;
  if (known) {
    day = ReadNumber<int64_t>(note[0]).value_or(day);
    began = *ReadNumber<double>(note[1]);
  }
  bool begins = today != day && passed - began >= kLeast;
  if (begins || !known) {
    store::SetText(name, std::to_string(today) + " " + WithMillis(std::max(passed - into_day, began + kLeast)));
  }
  return begins;
}

void StartWait(PrefKey end, Ticks length) {
  PrefsStore::SetTime(end, TimeUtil::GetLocalNow() + length);
  store::SetFloat(WaitName(end), Seconds() + std::chrono::duration<double>(length).count());
}

double SecondsToWait(PrefKey end, Ticks longest) {
  double by_date = std::chrono::duration<double>(PrefsStore::GetTime(end) - TimeUtil::GetLocalNow()).count();
  std::string name = WaitName(end);
  double left = store::Has(name) ? store::Float(name) - Seconds() : by_date;
  if (left <= std::chrono::duration<double>(longest).count()) return left;
  StartWait(end, longest);
  return std::chrono::duration<double>(longest).count();
}

}  // namespace HonestTime
