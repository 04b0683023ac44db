// The real program: killed in the middle of writing, and with many clients at once.
#include <gmock/gmock.h>

#include <atomic>
#include <csignal>
#include <thread>

#include "tests/unit/server/caller.h"

TEST(ProgramTest, EndsWhenItsInputClosesOrItIsAsked) {
  Folder home;
  // Both ways must lead to a regular exit with 0. End would give a negative number if a signal had
  // ended the program.
  EXPECT_EQ(Program(home.Path()).End(0), 0);
  EXPECT_EQ(Program(home.Path()).End(SIGTERM), 0);
}

// Each client writes one value after the other and adds points; what was confirmed has to be there after the kill.
TEST(ProgramTest, NothingConfirmedIsLostByAKill) {
  Folder home;
  constexpr int kClients = 8;
  // These live outside the rounds because the home folder does too: the numbers go on rising over
  // all four kills.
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
          // `sent` rises before the request and `confirmed` only after the reply, so whatever a
          // kill interrupts, the stored value must lie between them.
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
    // The kill has to come before the joins: the clients leave their loops only when a request
    // fails.
    EXPECT_EQ(program.End(SIGKILL), -SIGKILL);
    for (std::thread& client : clients) client.join();

    Program again(home.Path());
    Caller caller(again.Port());
    for (int i = 0; i < kClients; ++i) {
      json saved = caller.Saved(users[i]);
      // A user without any stored save counts as 0, which is right only if nothing was confirmed.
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
  // 50 clients with 40 calls of one point each make 2000. Two saves that read the same old score
  // would leave less.
  EXPECT_EQ(json::parse(rank[1][2][0][3].get<std::string>())["score"], kClients * kCalls);
}
