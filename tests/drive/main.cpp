// quorynth-drive: plays the real game by script. docs/driving.md tells how.
//
// The game runs as a child without a window and takes the lines over a pipe; the local server runs beside it. Ends with
// status 1 and the line number at the first thing that does not hold.
#include <httplib.h>
#include <signal.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>

#include "engine/data/child.h"
#include "engine/data/clock.h"
#include "game/tools/drive/words.h"

namespace {

using drive::SplitWords;
using engine::Child;

constexpr char kUsage[] =
    "quorynth-drive [--home DIR] [--seed N] [--now \"2026-03-10 09:00:00\"] [--zone +02:00] [--size 720x1280]\n"
    "               [--server on|off] SCRIPT|-\n";

// Thrown for a line that does not hold; Play catches this type alone, to add the line's number.
struct Failure : std::runtime_error {
  using std::runtime_error::runtime_error;
};

struct Choices {
  std::string home, seed = "1", now = "2026-03-10 09:00:00", zone = "+00:00", size = "720x1280", script;
  bool server = true;
};

// Holds the two children and what must outlive them. The game gets its lines over a pipe and
// answers each, while the server is told over HTTP at its control port. A game that starts again
// gets its time, zone, boots and laid down lines from here.
class Driver {
 public:
  explicit Driver(Choices choices) : choices_(std::move(choices)) {
    // Both programs are looked for beside this one, wherever it is called from.
    folder_ = std::filesystem::read_symlink("/proc/self/exe").parent_path().string();
    if (choices_.home.empty()) {
      char name[] = "/tmp/quorynth-drive-XXXXXX";
      choices_.home = mkdtemp(name);
      // Only a home made here is removed at the end; one given by --home stays.
      own_home_ = true;
    }
  }
  ~Driver() {
    // Both children must be gone before their home is removed. The error code keeps remove_all
    // from throwing out of the destructor.
    game_.Kill();
    server_.End();
    std::error_code error;
    if (own_home_) std::filesystem::remove_all(choices_.home, error);
  }

  void Start() {
    // The server goes first, since the game is given its port at the start. Without a server the
    // port stays "1".
    if (choices_.server) StartServer();
    StartGame();
  }

  // Carries out one line. Words about the processes are handled here and all others go to the
  // game, whose refusal comes out of Ask as a Failure.
  void Do(const std::string& line) {
    std::vector<std::string> words = SplitWords(line);
    if (words.empty()) return;
    if (words[0] == "restart" || words[0] == "boot") {
      // A boot differs from a restart only in this count, which the next game gets as --boot.
      boots_ += words[0] == "boot";
      // Asks the game for its time, so it has to come before the game quits.
      Remember();
      Ask("quit");
      if (int status = game_.End()) throw Failure("the game ended with status " + std::to_string(status));
      StartAgain();
    } else if (words[0] == "kill") {
      Remember();
      game_.Kill();
      StartAgain();
    } else if (words[0] == "server") {
      // Passes on the rest of the line as it was written, with its blanks, and not the split
      // words.
      Script(words.size() > 1 ? words[1] : "", line.substr(line.find("server") + 6));
    } else if (words.size() == 5 && words[0] == "expect" && words[1] == "server" && words[3] == "=") {
      ExpectAtServer(words[2], words[4]);
    } else {
      Ask(line);
      // Noted after Ask, so that a line the game refused is not repeated to the next one.
      if (words[0] == "publisher" && words[1] != "says") laid_down_.push_back(line);
      if (words[0] == "date") laid_down_.push_back(line);
      if (words[0] == "zone") choices_.zone = words[1];
      // After these words the game's clock may have moved, and the server's is set to follow.
      bool time_passed = words[0] == "clock" || words[0] == "wait" || words[0] == "until" || words[0] == "frame" ||
                         words[0] == "backend";
      if (time_passed && server_.Running()) SetServerClock();
    }
  }

 private:
  void StartServer() {
    std::vector<std::string> command = {
        folder_ + "/quorynth-server", "--home", choices_.home, "--seed", choices_.seed, "--now", choices_.now};
    // A server that returns takes its old ports, so that a running game finds it where it was. At
    // the first start control_ is 0 and the server chooses.
    if (control_) command.insert(command.end(), {"--port", port_, "--control", std::to_string(control_)});  // as before
    server_.Start(command, false);
    std::string port, control;
    // The server's first line holds the port after five characters, the second the control port
    // after eight, so they are read in this order.
    if (!server_.Read(&port) || !server_.Read(&control)) throw Failure("the server did not start");
    port_ = port.substr(5);
    control_ = std::stoi(control.substr(8));
  }

  // Words about the server. Most are its own.
  void Script(const std::string& word, const std::string& line) {
    if (word == "dies") {
      server_.Kill();
    } else if (word == "returns") {
      StartServer();
      // The new process began at --now, so it must be brought to the game's present time.
      SetServerClock();
    } else {
      TellServer(line);
      // The line itself has set the clock; a bare "clock" reads it back. If it is 5000 ms past the
      // game's, ahead_ becomes 5000 and SetServerClock keeps that distance.
      if (word == "clock") ahead_ = std::stoll(TellServer("clock", true)) - UnixMillis();
      if (word == "hold" || word == "go") {
        holding_ = word == "hold";
        TellWhetherHeld();
      }
    }
  }
  // "players/0/month" of what the server has stored; a list counts as its length.
  void ExpectAtServer(const std::string& place, const std::string& wanted) {
    const nlohmann::json stored = nlohmann::json::parse(TellServer("dump", true));
    // A place that does not exist gives null, which a script can expect as the word null. A list
    // of three is "3", and a string comes without quotes.
    const nlohmann::json value = stored.value(nlohmann::json::json_pointer("/" + place), nlohmann::json());
    const std::string found = value.is_array()    ? std::to_string(value.size())
                              : value.is_string() ? value.get<std::string>()
                                                  : value.dump();
    if (found != wanted) throw Failure("it is " + found);
  }

  // A new game knows nothing of this, so StartGame repeats it each time.
  void TellWhetherHeld() { Ask(holding_ ? "held " + std::to_string(control_) : "free"); }

  // It goes with the game's, as far ahead as a script has set it.
  void SetServerClock() { TellServer("clock stop " + std::to_string(UnixMillis() + ahead_), true); }

  void StartGame() {
    std::vector<std::string> command = {
        folder_ + "/quorynth", "--home", choices_.home,           "--seed", choices_.seed,         "--now",
        choices_.now,          "--zone", choices_.zone,           "--size", choices_.size,         "--set",
        "backend.https=false", "--set",  "backend.port=" + port_, "--boot", std::to_string(boots_)};
    game_.Start(command, true);
    std::string line;
    // No line may be sent before the game has said that it is ready.
    if (!game_.Read(&line) || line != "ready") throw Failure("the game did not start");
    if (server_.Running()) SetServerClock();
    TellWhetherHeld();
  }

  // The publisher and a wrong date go on as the script had laid them down.
  void StartAgain() {
    StartGame();
    // Asked in their old order, so that a later line still overrides an earlier one.
    for (const std::string& line : laid_down_) Ask(line);
  }

  // Prints what the game prints, and fails when it says no.
  std::string Ask(const std::string& line, bool quiet = false) {
    // One line goes out, then answers are read until "ok" or "no" with a reason. All others are
    // text whose first two characters are a mark and are cut off; min keeps shorter lines from
    // throwing. The pieces are returned joined, without line breaks.
    game_.Write(line);
    std::string answer, printed;
    while (game_.Read(&answer)) {
      if (answer == "ok") return printed;
      if (answer.starts_with("no ")) throw Failure(answer.substr(3));
      printed += answer.substr(std::min<size_t>(2, answer.size()));
      if (!quiet) std::cout << answer.substr(std::min<size_t>(2, answer.size())) << std::endl;
    }
    // Reading stops without an "ok" when the game has gone, so its status is the reason given.
    throw Failure("the game ended with status " + std::to_string(game_.End()));
  }

  // "2026-03-10 09:00:00 ticks 639…": where the next game goes on.
  void Remember() { choices_.now = Ask("now", true).substr(0, 19); }
  int64_t UnixMillis() {
    std::string now = Ask("now", true);
    // A millisecond has 10,000 ticks, so 50,000 ticks after the Unix epoch are 5 ms.
    return (std::stoll(now.substr(now.find("ticks ") + 6)) - engine::Clock::kUnixEpochTicks) / 10'000;
  }

  std::string TellServer(const std::string& line, bool quiet = false) {
    if (!server_.Running()) throw Failure("there is no server");
    httplib::Client control("127.0.0.1", control_);
    auto answer = control.Post("/", line, "text/plain");
    // No answer at all means that no reply came back; a reply with another status than 200 carries
    // its reason in the body.
    if (!answer) throw Failure("the server does not answer");
    if (answer->status != 200) throw Failure("server: " + answer->body);
    if (!quiet && !answer->body.empty()) std::cout << answer->body << std::endl;
    return answer->body;
  }

  Choices choices_;
  std::string folder_, port_ = "1";
  std::vector<std::string> laid_down_;
  // control_ is 0 until a server has first started, and StartServer goes by that.
  int control_ = 0, boots_ = 0;
  int64_t ahead_ = 0;     // of the server's clock, in milliseconds
  bool holding_ = false;  // the server keeps its replies back
  bool own_home_ = false;
  Child game_, server_;
};

// 1 for a line that opens a block, -1 for one that closes it.
int Opens(const std::string& line) {
  // An empty line changes nothing; otherwise the two comparisons give 1, -1 or 0, which callers
  // add up to a depth.
  std::vector<std::string> words = SplitWords(line);
  return words.empty() ? 0 : (words[0] == "repeat") - (words[0] == "end");
}

// "repeat 30" … "end" may hold others; line numbers count from the file's first line.
void Play(Driver& driver, const std::vector<std::string>& lines, size_t first, size_t end) {
  for (size_t i = first; i < end; ++i) {
    std::vector<std::string> words = SplitWords(lines[i]);
    try {
      if (words.empty() || words[0] != "repeat") {
        driver.Do(lines[i]);
        continue;
      }
      size_t close = i + 1;
      // Looks for the "end" of this block. For repeat, a, repeat, b, end, end the depth runs 1, 2,
      // 2, 1, 0, so the last line closes it and the inner block stays whole. When the lines run
      // out, close equals end and the block is refused.
      for (int depth = 1; close < end && (depth += Opens(lines[close])) > 0;) ++close;
      if (words.size() != 2 || close == end) throw Failure("repeat N … end");
      // Passes the whole script with a range, so that line numbers stay right at any depth. With N
      // at 0 or below the block is skipped.
      for (int n = std::stoi(words[1]); n > 0; --n) Play(driver, lines, i + 1, close);
      i = close;
    } catch (const Failure& failure) {
      // Thrown as another type than Failure, so that the blocks around it let it pass and the
      // number is added once.
      throw std::runtime_error("line " + std::to_string(i + 1) + ": " + lines[i] + ": " + failure.what());
    }
  }
}

bool ReadChoices(int count, char** words, Choices* choices) {
  for (int i = 1; i < count; ++i) {
    std::string word = words[i];
    // A lone "-" does not begin with "--", so it counts as the script and means standard input. If
    // several are given, the last one holds.
    if (!word.starts_with("--")) {
      choices->script = word;
      continue;
    }
    // Every option takes a value, so one at the very end is an error.
    if (++i == count) return false;
    std::string value = words[i];
    if (word == "--home")
      choices->home = value;
    else if (word == "--seed")
      choices->seed = value;
    else if (word == "--now")
      choices->now = value;
    else if (word == "--zone")
      choices->zone = value;
    else if (word == "--size")
      choices->size = value;
    else if (word == "--server")
      choices->server = value == "on";
    else
      return false;
  }
  return !choices->script.empty();
}

}  // namespace

int main(int count, char** words) {
  // Writing to a game that has ended would otherwise end this program too, before it could report
  // the line.
  signal(SIGPIPE, SIG_IGN);
  Choices choices;
  if (!ReadChoices(count, words, &choices)) {
    std::fputs(kUsage, stderr);
    return 2;
  }
  std::ifstream file(choices.script);
  std::istream& in = choices.script == "-" ? std::cin : file;
  if (!in) {
    std::fprintf(stderr, "%s: cannot be read\n", choices.script.c_str());
    return 2;
  }
  // Copied before choices is moved into the driver, as the message below still needs it.
  std::string name = choices.script;
  try {
    // Lives inside the try, so that a failure also ends both children and clears the home before
    // the message is printed.
    Driver driver(std::move(choices));
    driver.Start();
    std::vector<std::string> lines;
    // Each line is carried out before the next is read, so a script can be typed or piped in step
    // by step. Earlier lines are kept, since their count gives the line numbers.
    for (std::string line; std::getline(in, line);) {  // as they come; a block when it is whole
      size_t first = lines.size();
      lines.push_back(line);
      for (int depth = Opens(line); depth > 0 && std::getline(in, line); depth += Opens(line)) lines.push_back(line);
      Play(driver, lines, first, lines.size());
    }
  } catch (const std::exception& e) {
    std::fprintf(stderr, "%s: %s\n", name.c_str(), e.what());
    return 1;
  }
  return 0;
}
