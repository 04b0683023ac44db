/*
 * Carries out the text commands by which a test steers the server: faults on the wire, the clock,
 * made-up players and a dump of the world. Do splits a line into words and lets the first one
 * choose. Fault words go to the fault list, and whatever touches the world runs inside
 * Backend::Change, alone and all or nothing for the store. Errors are thrown from any depth and
 * become the answer. Calls are counted beside this under a mutex of their own.
 */
#include "outside/server/controls.h"

#include <cstdlib>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "outside/server/backend.h"
#include "outside/server/faults.h"
#include "outside/server/mates.h"

namespace server {
namespace {

// Thrown for a line that cannot be understood. Do catches it and hands its text back as the
// answer.
struct Misuse : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Each row ties a command word to its fault. The amount holds unless the line gives a number:
// "fail" alone means 500, "fail 503" means 503.
constexpr struct {
  const char* word;
  Fault::Kind kind;
  double amount;  // when none is given
} kFaults[] = {
    {"delay", Fault::kDelay, 1},     {"fail", Fault::kFail, 500}, {"refuse", Fault::kRefuse, 500},
    {"drop", Fault::kDrop, 0},       {"lose", Fault::kLose, 0},   {"cut", Fault::kCut, 0},
    {"short", Fault::kShort, 0},     {"long", Fault::kLong, 0},   {"type", Fault::kType, 0},
    {"million", Fault::kMillion, 0},
};

// The words of a line; quotation marks hold several together.
std::vector<std::string> Words(const std::string& line) {
  std::vector<std::string> words;
  std::istringstream in(line);
  // Skipping blanks first lets blanks at the end of a line finish the loop instead of adding an
  // empty word. A line such as: mate "Big Joe" gives two words, the second with its blank and
  // without the marks.
  for (std::string word; in >> std::ws && !in.eof(); words.push_back(word)) {
    if (in.peek() != '"') {
      in >> word;
    } else {
      in.get();
      std::getline(in, word, '"');
    }
  }
  return words;
}

double Number(const std::string& word) {
  char* end = nullptr;
  double number = std::strtod(word.c_str(), &end);
  // The whole word has to be a number, so "5x" is refused rather than read as 5.
  if (end == word.c_str() || *end) throw Misuse(word + " is no number");
  return number;
}

// "+3d", "-301": a step in time, in seconds when no unit follows.
int64_t Step(std::string word) {
  // "+3d" loses its letter and gives 3 * 86400000 = 259200000 milliseconds. "-301" has no letter
  // and gives -301000. Fractions work too: "+1.5h" is 5400000.
  int64_t unit = kSecond;
  for (auto [letter, length] : {std::pair{'s', kSecond}, {'m', kMinute}, {'h', kHour}, {'d', kDay}}) {
    if (word.back() != letter) continue;
    unit = length;
    word.pop_back();
    break;
  }
  return static_cast<int64_t>(Number(word) * static_cast<double>(unit));
}

// The words act in their order, each on the clock that the one before left: "clock stop +1d" stops
// it and then moves it by a day. Without further words it only tells the time, in milliseconds.
std::string SetClock(World& world, const std::vector<std::string>& words) {
  for (size_t i = 1; i < words.size(); ++i) {
    const std::string& word = words[i];
    if (word == "stop") {
      world.clock.Stop();
    } else if (word == "run") {
      world.clock.Run();
    } else if (word[0] == '+' || word[0] == '-') {
      // The sign marks a step from the present time; a text without one is read as a date or as
      // milliseconds.
      world.clock.Set(world.clock.Now() + Step(word));
    } else if (std::optional<int64_t> time = ReadTime(word)) {
      world.clock.Set(*time);
    } else {
      throw Misuse(word + " is no time");
    }
  }
  // Stored so that a restart goes on with the same shift or stop.
  world.RememberClock();
  return std::to_string(world.clock.Now());
}

// Starts from the fault's default values and changes only what the line names, in whatever order:
// "delay 3 times 2" sets amount 3 and times 2. A "times" or "at" that ends the line has no value,
// is read as a number and so is refused.
Fault ReadFault(Fault fault, const std::vector<std::string>& words) {
  for (size_t i = 1; i < words.size(); ++i) {
    if (words[i] == "times" && i + 1 < words.size()) {
      fault.times = static_cast<int>(Number(words[++i]));
    } else if (words[i] == "at" && i + 1 < words.size()) {
      fault.at = words[++i];
    } else {
      fault.amount = Number(words[i]);
    }
  }
  return fault;
}

// Everything about real players, their teams and races. Ids by which somebody logs in stay out.
std::string Dump(World& world) {
  // One statement builds the whole answer, so its parts agree with each other. The score under
  // 'month' is that of the latest month, as the inner query takes the first row of a descending
  // order. An empty profile becomes {} because json() takes no empty text, and "FbId" is cut out
  // of profiles and racers' data.
  return world.store
      .One(R"sql(SELECT json_object(
      'now', ?1,
      'players', (SELECT json_group_array(json_object('hash', hash, 'country', country, 'month', (SELECT score FROM scores
          WHERE player = p.id ORDER BY month DESC), 'profile', json(CASE data WHEN '' THEN '{}' ELSE json_remove(data, '$.FbId') END)))
          FROM players p WHERE person = 0),
      'teams', (SELECT json_group_array(json_object('id', t.id, 'name', name, 'leader', leader.hash, 'members',
          (SELECT json_group_array(hash) FROM members m JOIN players p ON p.id = m.player WHERE m.team = t.id AND gone = 0)))
          FROM teams t JOIN players leader ON leader.id = t.leader WHERE lived > 0),
      'messages', (SELECT json_group_array(json_object('id', m.id, 'team', team, 'category', category, 'sender', nickname,
          'content', json(content), 'time', created)) FROM messages m),
      'mails', (SELECT json_group_array(json_object('id', m.id, 'player', hash, 'category', category, 'content', json(content),
          'status', status)) FROM mails m JOIN players p ON p.id = m.player),
      'points', (SELECT json_group_array(json_object('event', event, 'team', team, 'player', hash, 'points', points,
          'completed', completed)) FROM points JOIN players p ON p.id = player),
      'races', (SELECT json_group_array(json_object('id', r.id, 'category', category, 'level', level, 'racers',
          (SELECT json_group_array(json_object('player', hash, 'joined', joined, 'data', json(json_remove(x.data, '$.FbId'))))
          FROM racers x JOIN players p ON p.id = x.player WHERE race = r.id))) FROM races r)))sql",
           world.now)
      ->Text(0);
}

}  // namespace

// True with the result or "ok", false with the reason. No exception derived from std::exception
// leaves it, so a bad line cannot end the caller.
bool Controls::Do(const std::string& line, std::string* answer) {
  try {
    std::vector<std::string> words = Words(line);
    if (words.empty()) throw Misuse("say what to do");
    const std::string& word = words[0];
    *answer = "ok";
    // Fault words are tried before the others, so a new row in kFaults would hide a command of the
    // same name below.
    for (const auto& fault : kFaults) {
      if (word != fault.word) continue;
      faults_.Add(ReadFault({fault.kind, fault.amount}, words));
      return true;
    }
    if (word == "hold") {
      // Only the "at" part is used; a number or "times" is read and then ignored.
      faults_.Hold(ReadFault({}, words).at);
    } else if (word == "held") {
      *answer = std::to_string(faults_.Held());
    } else if (word == "go") {
      faults_.Go();
    } else if (word == "calm") {
      faults_.Clear();
    } else if (word == "calls") {
      *answer = Calls();
    } else if (word == "clock") {
      *answer = backend_.Change([&](World& world) { return SetClock(world, words); });
    } else if (word == "mate") {
      // The `true` is there because Change keeps the result of the work in a variable, which a
      // void call could not fill.
      backend_.Change([&](World& world) { return LetActMate(world, words), true; });
    } else if (word == "rival") {
      backend_.Change([&](World& world) { return LetScoreRival(world, words), true; });
    } else if (word == "dump") {
      *answer = backend_.Change(Dump);
    } else {
      throw Misuse("no such word: " + word);
    }
    return true;
  } catch (const std::exception& error) {
    *answer = error.what();
    return false;
  }
}

// Has its own lock, so counting a call does not wait for the request that holds the world.
void Controls::Count(const std::string& path) {
  std::lock_guard lock(mutex_);
  ++calls_[path];
}

// One line for each path that was called at least once, with its count after a blank. Holds the
// lock throughout, so no count moves while the text is built.
std::string Controls::Calls() {
  std::lock_guard lock(mutex_);
  std::string text;
  for (const auto& [path, count] : calls_) text += path + " " + std::to_string(count) + "\n";
  return text;
}

}  // namespace server
