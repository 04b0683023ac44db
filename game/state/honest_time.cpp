#include "game/state/honest_time.h"

#include <algorithm>
#include <cstdio>
#include <iterator>
#include <string>

#include "engine/data/store.h"
#include "engine/data/words.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"

namespace store = engine::store;
using engine::ReadNumber;

namespace HonestTime {
namespace {

constexpr char kNote[] = "HonestTime";
constexpr double kHour = 3600, kDay = 24 * kHour;

// What is known of the last moment, in seconds.
struct Note {
  std::string boot = "?";
  double running = 0;  // since that boot
  double shown = 0;    // the date
  double due = 0;      // the date that a clock shows which nobody has set since the boot
  double passed = 0;   // all time so far
  double trusted = 0;  // when so much has passed, the date is believed again
};

std::string WithMillis(double seconds) {
  char text[40];
  std::snprintf(text, sizeof text, "%.3f", seconds);
  return text;
}

std::string WaitName(PrefKey end) { return PrefsStore::KeyName(end) + ".passed"; }

bool Read(Note* note) {
  auto words = engine::Words(store::Text(kNote));
  if (words.size() != 6) return false;
  note->boot = words[0];
  double* numbers[] = {&note->running, &note->shown, &note->due, &note->passed, &note->trusted};
  for (size_t i = 0; i < std::size(numbers); ++i) *numbers[i] = ReadNumber<double>(words[i + 1]).value_or(0);
  return true;
}

void Write(const Note& note) {
  std::string text = note.boot;
  for (double number : {note.running, note.shown, note.due, note.passed, note.trusted})
    text += " " + WithMillis(number);
  store::SetText(kNote, text);
}

}  // namespace

double Seconds() {
  const engine::Clock& clock = engine::TheClock();
  Note now;
  if (!clock.Boot().empty()) now.boot = clock.Boot();
  now.running = clock.RunningSeconds();
  now.shown = now.due = static_cast<double>(clock.UtcTicks()) / static_cast<double>(engine::Clock::kTicksPerSecond);
  if (Note last; Read(&last)) {
    now.passed = last.passed;
    now.trusted = last.trusted;
    if (last.boot == now.boot && now.boot != "?") {
      double ran = std::max(0.0, now.running - last.running);
      now.passed += ran;
      now.due = last.due + ran;
    } else {
      bool set_back = last.shown < last.due - kHour;  // either the clock was wrong then, or when the machine started
      if (!set_back && now.passed >= now.trusted)
        now.passed += std::max(0.0, now.shown - std::max(last.shown, last.due));
      if (now.shown < last.due - kHour) now.trusted = now.passed + kDay;
    }
  }
  Write(now);
  return now.passed;
}

// Beside the date there must have been time for a day. An hour less will do: so a day that began at a wrong midnight
// finds back to the right one within some days.
bool TakeNewDay(PrefKey checked, DateTime now, Ticks from) {
  constexpr double kLeast = kDay - kHour;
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
