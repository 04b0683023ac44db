// quorynth-server: the online backend on the player's own machine. Prints its ports, one a line, and runs until its
// standard input closes or it is asked to end.
#include <malloc.h>
#include <poll.h>
#include <sys/signalfd.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>

#include "engine/data/paths.h"
#include "outside/server/backend.h"
#include "outside/server/rules.h"
#include "outside/server/service.h"

namespace {

constexpr char kUsage[] =
    "quorynth-server --home DIR [--from TIME] [--port N] [--control N] [--seed N] [--now TIME]\n"
    "  --home     where everything is kept\n"
    "  --from     the time to begin with; the system's when left out\n"
    "  --port     for the game, --control for tests; free ones when left out\n"
    "  --seed     makes the same ids every time, --now stops the clock at a time: for tests only\n";

// A port of 0 stands for one left out. ReadPort refuses 0, so it cannot come from the command
// line.
struct Choices {
  std::string home;
  int port = 0, control = 0;
  server::Script script;
};

// A word that is no number becomes 0 and fails the range check.
bool ReadPort(const char* word, int* port) {
  *port = std::atoi(word);
  return *port > 0 && *port < 65536;
}

bool ReadChoices(int count, char** words, Choices* choices) {
  // Names and values come in pairs, hence the step of two; a last name without its value is
  // refused.
  for (int i = 1; i < count; i += 2) {
    if (i + 1 == count) return false;
    const char *name = words[i], *value = words[i + 1];
    if (!std::strcmp(name, "--home")) {
      choices->home = value;
    } else if (!std::strcmp(name, "--port")) {
      if (!ReadPort(value, &choices->port)) return false;
    } else if (!std::strcmp(name, "--control")) {
      if (!ReadPort(value, &choices->control)) return false;
    } else if (!std::strcmp(name, "--seed")) {
      choices->script.seed = std::strtoull(value, nullptr, 10);
    } else if (!std::strcmp(name, "--now") || !std::strcmp(name, "--from")) {
      // Both options fill the same time, so the later one on the line wins. What differs is
      // whether the clock goes on from there or stands still.
      choices->script.now = server::ReadTime(value);
      choices->script.runs = !std::strcmp(name, "--from");
      if (!choices->script.now) return false;
    } else {
      return false;
    }
  }
  return !choices->home.empty();
}

// What comes on standard input is read and thrown away; only its end, a failed read or one of the
// signals returns. An interrupted poll is simply begun again.
void WaitForTheEnd(int signals) {
  pollfd ends[] = {{STDIN_FILENO, POLLIN, 0}, {signals, POLLIN, 0}};
  while (true) {
    if (poll(ends, 2, -1) < 0) continue;
    // Any event counts, not just POLLIN: a closed pipe may report only POLLHUP, and the read below
    // then gives 0.
    if (ends[1].revents) return;
    char words[256];
    if (ends[0].revents && read(STDIN_FILENO, words, sizeof words) <= 0) return;
  }
}

}  // namespace

int main(int count, char** words) {
  Choices choices;
  if (!ReadChoices(count, words, &choices)) {
    std::fputs(kUsage, stderr);
    return 2;
  }
  sigset_t ends;
  sigemptyset(&ends);
  sigaddset(&ends, SIGTERM);
  sigaddset(&ends, SIGINT);
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // before the first thread starts, so that all have it
  // The blocked signals stay pending and make this descriptor readable, so they end the wait in
  // poll instead of killing the process at once.
  int signals = signalfd(-1, &ends, SFD_CLOEXEC);

  mallopt(M_ARENA_MAX, 1);  // else each thread keeps the memory of the longest archive that it took
  try {
    engine::paths::SetHome(choices.home);
    server::Backend backend(engine::paths::Home(), server::ReadRules(), choices.script);
    server::Service service(backend, choices.port, choices.control);
    std::printf("port %d\ncontrol %d\n", service.Port(), service.ControlPort());
    // Output into a pipe is held back until the buffer is full, and _Exit does not write it out,
    // so whoever waits for the ports would never see them.
    std::fflush(stdout);
    WaitForTheEnd(signals);
    // _Exit runs no destructors, so the backend has to be closed by hand before it.
    backend.Close();
    std::_Exit(0);  // idle connections need no good-bye
  } catch (const std::exception& error) {
    std::fprintf(stderr, "quorynth-server: %s\n", error.what());
    return 1;
  }
}
