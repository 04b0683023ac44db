// What the game does and says: views, states, stored values, events, sounds, the log and the clock.
#include "game/tools/drive/game_words.h"

#include <algorithm>
#include <cstdio>
#include <memory>
#include <optional>

#include "engine/app/app.h"
#include "engine/audio/audio.h"
#include "engine/data/clock.h"
#include "engine/data/words.h"
#include "game/core/date_time.h"
#include "game/core/event_system.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/start/game_state.h"
#include "game/tools/drive/drive.h"
#include "game/tools/drive/publisher_words.h"
#include "game/tools/drive/screen_words.h"
#include "game/tools/hands.h"
#include "game/tools/self_play.h"

namespace drive {
namespace {

// What was heard and seen since the last mark.
struct Bus {
  ZEventType event;
  Args payload;
};
std::vector<Bus> bus;
std::vector<std::string> log;
// The sound log belongs to the engine and is not emptied; a mark only moves this index to its end,
// and what lies before counts as not heard.
size_t first_sound = 0;

void Mark(const Words&) {
  bus.clear();
  log.clear();
  ForgetTold();
  first_sound = engine::audio::Log().size();
}

// The look of a word decides its type: true is a bool, dz_Quit a view id, 3 an integer, 3.0 a
// double, and what is left a text. A view that expects a double therefore needs the point written
// out.
Args ArgsOf(const Words& words, size_t first) {
  Args args;
  for (size_t i = first; i < words.size(); ++i) {
    const std::string& word = words[i];
    std::optional<double> number = engine::ReadNumber<double>(word);
    if (word == "true" || word == "false") {
      args.push_back(word == "true");
    } else if (word.starts_with("dz_")) {
      args.push_back(ViewNamed(word));
    } else if (!number) {
      args.push_back(word);
    } else if (word.find('.') != std::string::npos) {
      args.push_back(*number);
    } else {
      args.push_back(static_cast<int64_t>(*number));
    }
  }
  return args;
}

PrefKey KeyNamed(const std::string& word) {
  // The prefix may be left out: "cv_NAME" and "NAME" lead to the same key.
  auto key = PrefKeyFromName(word.starts_with("cv_") ? word.substr(3) : word);
  if (!key) throw Failure("no such value: " + word);
  return *key;
}

// Moments are written as a player reads them.
std::optional<DateTime> ReadMoment(const std::string& word) {
  int y = 0, m = 0, d = 0, h = 0, min = 0, s = 0;
  int read = std::sscanf(word.c_str(), "%d-%d-%d %d:%d:%d", &y, &m, &d, &h, &min, &s);
  // sscanf returns how many fields it filled. The date's three are required, and the missing parts
  // of the time stay 0, so "2026-03-10" is midnight and "2026-03-10 09" is nine o'clock.
  return read < 3 ? std::nullopt : std::optional(DateTime::Of(y, m, d, h, min, s));
}

Failure NoMoment(const std::string& word) { return Failure("no moment: " + word + " (2026-03-10 09:00:00)"); }

std::string Written(DateTime t) {
  char text[40];
  // Fractions of a second are cut off. 3725 seconds become 01:02:05: 3725 / 3600 is 1, 62 % 60 is
  // 2, and 5 are left.
  auto seconds = std::chrono::duration_cast<std::chrono::seconds>(t.TimeOfDay()).count();
  std::snprintf(text, sizeof text, "%04d-%02d-%02d %02d:%02d:%02d", t.Year(), t.Month(), t.Day(),
                static_cast<int>(seconds / 3600), static_cast<int>(seconds / 60 % 60), static_cast<int>(seconds % 60));
  return text;
}

// Gives the text that "get" prints and its condition compares, so a wanted moment has to be
// written in full, as Written does it. Floats keep six significant digits at most and lose
// trailing zeros: 0.50 reads as 0.5.
std::string ValueOf(PrefKey key) {
  char number[40];
  switch (KindOf(key)) {
    case PrefKind::kInt:
    case PrefKind::kBool:
      return std::to_string(PrefsStore::GetInt(key));
    case PrefKind::kFloat:
      std::snprintf(number, sizeof number, "%g", PrefsStore::GetFloat(key));
      return number;
    case PrefKind::kTime:
      return Written(PrefsStore::GetTime(key));
    default:
      return PrefsStore::GetString(key);
  }
}

void SetValue(const Words& words) {
  PrefKey key = KeyNamed(words.at(0));
  switch (KindOf(key)) {
    case PrefKind::kInt:
    case PrefKind::kBool:
      PrefsStore::SetInt(key, static_cast<int>(Number(words.at(1))));
      break;
    case PrefKind::kFloat:
      PrefsStore::SetFloat(key, static_cast<float>(Number(words.at(1))));
      break;
    case PrefKind::kTime:
      // Checked before the store is touched, so a word that is no moment leaves the old value in
      // place.
      if (!ReadMoment(words.at(1))) throw NoMoment(words[1]);
      PrefsStore::SetTime(key, *ReadMoment(words[1]));
      break;
    default:
      PrefsStore::SetString(key, words.at(1));
  }
}

// "+3d", "-2h", "+35m", "+10s"
int64_t TicksOf(const std::string& word) {
  double unit = word.ends_with('d') ? 86400 : word.ends_with('h') ? 3600 : word.ends_with('m') ? 60 : 1;
  return static_cast<int64_t>(std::atof(word.c_str()) * unit * engine::Clock::kTicksPerSecond);
}

// UtcTicks includes the error that the "date" command sets. SetClock adds to the time without it;
// otherwise each "clock +1h" would put the error in once more.
int64_t TrueTicks() { return engine::TheClock().UtcTicks() - engine::TheClock().WrongBy(); }

// Time passes, by so much or to a moment of the local clock.
void SetClock(const Words& words) {
  const std::string& word = words.at(0);
  if (word[0] == '+' || word[0] == '-') {
    engine::TheClock().SetUtcTicks(TrueTicks() + TicksOf(word));
  } else if (!SetLocalClock(word)) {
    throw NoMoment(word);
  }
}

bool HeardOnBus(const Words& words) {
  auto event = ZEventTypeFromName(words.at(0).starts_with("bw_") ? words[0].substr(3) : words[0]);
  if (!event) throw Failure("no such event: " + words[0]);
  return std::any_of(bus.begin(), bus.end(), [&](const Bus& heard) {
    // The words after the name have to match the start of the payload, and a longer payload still
    // fits: "bus NAME 3" finds an event with 3 and true. Since a heard payload must be at least as
    // long as the words, the index below stays in range.
    if (heard.event != *event || heard.payload.size() + 1 < words.size()) return false;
    for (size_t i = 1; i < words.size(); ++i) {
      if (heard.payload[i - 1].ToText() != words[i]) return false;
    }
    return true;
  });
}

// Counts lines, not occurrences: a line that holds the text twice counts once.
size_t TimesLogged(const std::string& part) {
  return static_cast<size_t>(
      std::count_if(log.begin(), log.end(), [&](const auto& line) { return line.find(part) != std::string::npos; }));
}

void Enter(const Words& words) {
  const std::string& state = words.at(0);
  if (state != "main" && state != "game" && state != "editor") throw Failure("enter main, enter game, enter editor");
  // Relies on the order of the states: whatever comes before gv_Main belongs to the start, and no
  // switch is asked for during it.
  if (GameStateMgr::CurrentState() < gv_Main) throw Failure("the game has not come to the main screen yet");
  // The editor is the game state entered with an extra argument.
  state == "editor" ? GameStateMgr::SwitchState(gv_Game, {true})
                    : GameStateMgr::SwitchState(state == "main" ? gv_Main : gv_Game);
}

// Taps its way to the main screen and closes each pop-up until nothing more comes, or the wanted one.
void GoHome(const Words& words) {
  const UIViewId wanted = words.empty() ? dz_None : ViewNamed(words[0]);
  constexpr const char* way[] = {"hand_pos_rect", "home_btn",  "quit_btn", "close_btn",
                                 "continue_btn",  "claim_btn", "open_btn", "refuse_txt"};
  constexpr const char* bubble[] = {"bubble_rect"};  // a touch goes on to what lies below it: only a lesson wants one
  constexpr const char* from_level[] = {"pause_btn"};
  constexpr const char* stay[] = {"stay_btn"};  // at home "quit" ends the game
  constexpr int kMost = 60 * 60, kRest = 15;    // frames
  int resting = 0, in_vain = 0;
  for (int frame = 0; resting < kRest; ++frame) {
    // 3600 frames are a minute of game time.
    if (frame == kMost) throw Failure("does not come home");
    PlayFrame();
    auto* root = Orvane_UIViewRoot::Instance();
    bool waits = GameStateMgr::IsSwitching() || GameStateMgr::CurrentState() < gv_Main || root->InputLockCount() > 0;
    bool home = GameStateMgr::CurrentState() == gv_Main && !hands::PopupInFront();
    // Home has to last 15 frames in a row, a quarter of a second, so that a pop-up which follows
    // shortly after the last one is still met. Each frame that waits or shows a pop-up starts the
    // count again.
    resting = !waits && home ? resting + 1 : 0;
    // Nothing is tapped during a switch or under an input lock. The wanted view is looked for only
    // after this, so it does not count while input is still locked.
    if (waits || home) continue;
    if (wanted != dz_None && UIMgr::GetInstance().IsUIOpen(wanted)) return;
    if (auto talk = hands::PopupInFront() ? hands::FindButton(bubble) : std::nullopt) {
      // A tap would go through the bubble to what lies below, so the back key is used unless it is
      // disabled.
      UIMgr::GetInstance().BackKeyDisabled ? Tap(*talk) : PressKey("escape");
      continue;
    }
    std::optional<glm::vec2> button;
    // This search has to come before the general one, since that list also holds quit_btn.
    if (UIMgr::GetInstance().IsUIOpen(dz_Quit)) button = hands::FindButton(stay);
    // With no pop-up in front the player is in a level, and the pause button brings up the pop-up
    // that leads out of it.
    if (!button) button = hands::PopupInFront() ? hands::FindButton(way) : hands::FindButton(from_level);
    const bool strange = !button && hands::PopupInFront();
    if (strange) button = hands::FindAnything();
    // in_vain grows only on frames where no known button was found. The first three such taps are
    // short; from the fourth on they are held.
    if (button) Tap(*button, strange && ++in_vain > 3 ? hands::kHold : 0);  // a lesson may want a long press
  }
  if (wanted != dz_None) throw Failure("did not open");
}

void AddCommands() {
  AddCommand("mark", Mark);
  AddCommand("enter", Enter);
  AddCommand("home", GoHome);
  // The lambda owns the player, so it lives on between commands. Any word but "on" lets go of it,
  // and a second "on" puts a new one in its place.
  AddCommand("play", [player = std::shared_ptr<SelfPlay>()](const Words& w) mutable {
    player = w.at(0) == "on" ? std::make_shared<SelfPlay>() : nullptr;
  });
  AddCommand("open", [](const Words& w) {
    if (GameStateMgr::CurrentState() == gv_Init) throw Failure("the game still starts: until main");
    // The words after the view's name become its arguments, typed by ArgsOf.
    if (!UIMgr::GetInstance().OpenView(ViewNamed(w.at(0)), ArgsOf(w, 1))) throw Failure("refused");
  });
  AddCommand("close", [](const Words& w) {
    if (!UIMgr::GetInstance().CloseView(ViewNamed(w.at(0)))) throw Failure("refused");
  });
  AddCommand("set", SetValue);
  AddCommand("get", [](const Words& w) { Print(ValueOf(KeyNamed(w.at(0)))); });
  AddCommand("clock", SetClock);
  // Sets the error outright: "date +3d" given twice leaves it at three days, while "clock +3d"
  // given twice moves on by six.
  AddCommand("date", [](const Words& w) { engine::TheClock().SetWrongBy(TicksOf(w.at(0))); });
  AddCommand("zone", [](const Words& w) {
    if (!SetZone(w.at(0))) throw Failure("no time zone: " + w[0] + " (+02:00)");
  });
  AddCommand("now", [](const Words&) {
    // Shows the local time without the error from "date", then the same moment in UTC ticks.
    Print(Written(DateTime{engine::TheClock().LocalTicks() - engine::TheClock().WrongBy()}) + " ticks " +
          std::to_string(TrueTicks()));
  });
  AddCommand("quit", [](const Words&) {
    engine::app::Quit();
    PlayFrame();
  });
  AddCommand("leave", [](const Words&) { engine::app::TellPause(true); });
  AddCommand("return", [](const Words&) { engine::app::TellPause(false); });
  AddCommand("views", [](const Words&) {
    for (UIViewId id : UIMgr::GetInstance().GetOpenViews()) Print("dz_" + std::string(NameOf(id)));
  });
  AddCommand("sounds", [](const Words&) {
    // Starts at the last mark, so sounds from before it are left out.
    for (size_t i = first_sound; i < engine::audio::Log().size(); ++i) {
      char time[20];
      std::snprintf(time, sizeof time, "%.2f ", engine::audio::Log()[i].time);
      Print(time + engine::audio::Log()[i].name + (engine::audio::Log()[i].muted ? " muted" : ""));
    }
  });
  AddCommand("record", [](const Words& w) {
    if (!engine::audio::Record(w.empty() ? "" : FileOf(w[0]))) throw Failure("cannot write " + w[0]);
  });
  AddCommand("log", [](const Words&) {
    for (const std::string& line : log) Print(line);
  });
}

void AddConditions() {
  AddCondition("open", [](const Words& w) { return UIMgr::GetInstance().IsUIOpen(ViewNamed(w.at(0))); });
  // A view without a controller counts as closed. One that has a controller must also have stopped
  // being busy, so this is stricter than "not open".
  AddCondition("closed", [](const Words& w) {
    UIViewCtrlBase* ctrl = UIMgr::GetInstance().GetCtrl(ViewNamed(w.at(0)));
    return !ctrl || (!ctrl->IsOpen && !ctrl->Busy);
  });
  // False during a switch, so "until main" waits until the switch is over and not just until the
  // state has its new value. The condition for the game works the same way.
  AddCondition("main",
               [](const Words&) { return GameStateMgr::CurrentState() == gv_Main && !GameStateMgr::IsSwitching(); });
  AddCondition("game",
               [](const Words&) { return GameStateMgr::CurrentState() == gv_Game && !GameStateMgr::IsSwitching(); });
  AddCondition("get", [](const Words& w) { return Compare(ValueOf(KeyNamed(w.at(0))), w.at(1), w.at(2)); });
  AddCondition("bus", HeardOnBus);
  AddCondition("sound", [](const Words& w) {
    const auto& sounds = engine::audio::Log();
    return std::any_of(sounds.begin() + static_cast<long>(first_sound), sounds.end(),
                       [&](const auto& sound) { return sound.name == w.at(0); });
  });
  AddCondition("log", [](const Words& w) { return TimesLogged(w.at(0)) > 0; });
  // "count log TEXT = 2" looks for one text, while "count told" passes on all words between "told"
  // and the sign. At least four words are required, which keeps the iterators and the last two
  // indices in range.
  AddCondition("count", [](const Words& w) {
    if (w.size() < 4 || (w[0] != "log" && w[0] != "told")) throw Failure("no such count: " + (w.empty() ? "" : w[0]));
    size_t times = w[0] == "log" ? TimesLogged(w[1]) : TimesTold(Words(w.begin() + 1, w.end() - 2));
    return Compare(std::to_string(times), w[w.size() - 2], w.back());
  });
}

}  // namespace

bool SetZone(const std::string& zone) {
  int hours = 0, minutes = 0;
  if (std::sscanf(zone.c_str(), "%d:%d", &hours, &minutes) < 1) return false;
  // The minutes take their sign from the text, because the hours of "-00:30" read as plain 0.
  // "-03:30" gives -10800 - 1800 = -12600 seconds; "+2" is enough for two full hours.
  engine::TheClock().SetZoneSeconds(hours * 3600 + (zone[0] == '-' ? -60 : 60) * minutes);
  return true;
}

bool SetLocalClock(const std::string& moment) {
  std::optional<DateTime> time = ReadMoment(moment);
  engine::Clock& clock = engine::TheClock();
  // The local clock reads UTC plus zone plus error, so both are taken off again: 09:00 in zone
  // +02:00 with no error is stored as 07:00. The zone has to be set first, since a later change
  // moves the local reading. A word that is no moment leaves the clock alone.
  if (time) clock.SetUtcTicks(time->ticks - clock.ZoneSeconds() * engine::Clock::kTicksPerSecond - clock.WrongBy());
  return time.has_value();
}

// Starts listening to events, the log and sounds, so what happened before this call cannot be
// asked for. The event and log lists grow until "mark" empties them.
void AddGameWords() {
  ZEventSystem::Watch([](ZEventType event, const Args& payload) { bus.push_back({event, payload}); });
  GameLog::Enabled = true;
  GameLog::SetSink([](GameLog::Level, const std::string& line) { log.push_back(line); });
  engine::audio::KeepLog();
  AddCommands();
  AddConditions();
}

}  // namespace drive
