// The real program: killed in the middle of writing, and with many clients at once.
#include <fcntl.h>
#include <gmock/gmock.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <thread>

#include "tests/unit/server/caller.h"

class Program {
 public:
  explicit Program(const std::string& home) {
    int in[2], out[2];
    if (pipe2(in, O_CLOEXEC) != 0 || pipe2(out, O_CLOEXEC) != 0) std::abort();
    child_ = fork();
    if (child_ == 0) {
      dup2(in[0], STDIN_FILENO);
      dup2(out[1], STDOUT_FILENO);
      std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "quorynth-server";
      execl(program.c_str(), program.c_str(), "--home", home.c_str(), nullptr);
      _exit(127);
    }
    close(in[0]);
    close(out[1]);
    in_ = in[1];
    FILE* lines = fdopen(out[0], "r");
    if (std::fscanf(lines, "port %d control %*d", &port_) != 1) port_ = 0;
    std::fclose(lines);
  }
  ~Program() { End(SIGKILL); }

  int Port() const { return port_; }
  // Its exit status, or minus the signal that ended it.
  int End(int signal) {
    if (child_ <= 0) return 0;
    if (signal) kill(child_, signal);
    close(in_);
    int status = 0;
    waitpid(child_, &status, 0);
    child_ = 0;
    return WIFEXITED(status) ? WEXITSTATUS(status) : -WTERMSIG(status);
  }

 private:
  pid_t child_ = 0;
  int in_ = -1, port_ = 0;
};

TEST(ProgramTest, EndsWhenItsInputClosesOrItIsAsked) {
  Folder home;
  EXPECT_EQ(Program(home.Path()).End(0), 0);
  EXPECT_EQ(Program(home.Path()).End(SIGTERM), 0);
}

// Each client writes one value after the other and adds points; what was confirmed has to be there after the kill.
TEST(ProgramTest, NothingConfirmedIsLostByAKill) {
  Folder home;
  constexpr int kClients = 8;
  std::atomic<int> confirmed[kClients] = {}, sent[kClients] = {};
  for (int round = 0; round < 4; ++round) {
    Program program(home.Path());
    ASSERT_GT(program.Port(), 0);
    std::atomic<int> all = 0;
    std::string users[kClients];
    for (int i = 0; i < kClients; ++i) users[i] = Caller(program.Port()).Login("device-" + std::to_string(i));
    std::vector<std::thread> clients;
    for (int i = 0; i < kClients; ++i) {
      clients.emplace_back([&, i] {
        Caller caller(program.Port());
        while (true) {
          std::string members = "\"Star\":" + std::to_string(++sent[i]);
          httplib::Result reply = caller.Post(
              "v2/userSaveData", Body().Text(users[i]).Text("{\"userData\":{" + members + "}}").Int(2).Bytes());
          if (!reply || reply->status != 200) return;
          confirmed[i] = sent[i].load();
          ++all;
        }
      });
    }
    while (all < 200 + 50 * round) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(program.End(SIGKILL), -SIGKILL);
    for (std::thread& client : clients) client.join();

    Program again(home.Path());
    Caller caller(again.Port());
    for (int i = 0; i < kClients; ++i) {
      json saved = caller.Saved(users[i]);
      int star = saved.is_null() ? 0 : saved["Star"].get<int>();
      EXPECT_GE(star, confirmed[i]);
      EXPECT_LE(star, sent[i]);
    }
  }
}

TEST(ProgramTest, FiftyClientsAtOnceLoseNoUpdate) {
  Folder home;
  Program program(home.Path());
  constexpr int kClients = 50, kCalls = 40;
  std::string ann = Caller(program.Port()).Login("device-1");
  std::vector<std::thread> clients;
  for (int i = 0; i < kClients; ++i) {
    clients.emplace_back([&] {
      Caller caller(program.Port());
      for (int call = 0; call < kCalls; ++call) {
        EXPECT_EQ(caller.Save(ann, "\"CRScore\":1"), json({200, nullptr}));
      }
    });
  }
  for (std::thread& client : clients) client.join();
  Caller caller(program.Port());
  json rank = caller.Call("v1/queryCycleTopInfo", Body().Text(ann).Int(1));
  EXPECT_EQ(json::parse(rank[1][2][0][3].get<std::string>())["score"], kClients * kCalls);
}
