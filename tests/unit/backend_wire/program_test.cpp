// The game's client and the server as a program: its faults, thousands of requests at once, and its sudden end.
#include <gmock/gmock.h>

#include <chrono>
#include <csignal>
#include <thread>

#include "game/backend/client/account.h"
#include "game/backend/client/haldor_sdk.h"
#include "game/backend/client/http_tools.h"
#include "game/backend/client/mail.h"
#include "game/backend/client/ranks.h"
#include "game/backend/client/sdk_config.h"
#include "tests/unit/server/program.h"

using namespace HaldorSdk;
using engine::Pending;
using testing::HasSubstr;

// Here the server is a process of its own, so it can be killed. Tests steer its faults over a
// second port, while the client talks to the first.
class Wire : public testing::Test {
 protected:
  Wire() {
    SetLogStatus(false);  // thousands of lines
    config_->hostName = "127.0.0.1";
    config_->scramblingKey = 90;
    config_->projectId = "Quorynth";
    // Long enough that a slow machine is not mistaken for a fault; the test of the delays shortens
    // it for one case.
    config_->requestTimeOutSecond = 60;  // however busy the machine is
    config_->version = "1.0";
    config_->userCategory = "A";
    config_->country = config_->language = "en";
    Start();
  }

  // Also used to bring the server back after its end, on the same folder, so it finds its stored
  // data. The port may be another one then, which is why the client is initialised again.
  void Start() {
    server_ = std::make_unique<Program>(home_.Path());
    ASSERT_GT(server_->Port(), 0);
    config_->port = server_->Port();
    HaldorSdk::Init(config_);
  }
  // Posts directly, past the client under test. A line that the server does not confirm with "ok"
  // fails the test, so a misspelled fault cannot pass unnoticed.
  void Control(const std::string& line) {
    std::string answer = HttpTools::HttpPost("http://127.0.0.1:" + std::to_string(server_->Control()), line);
    EXPECT_THAT(answer, testing::StartsWith("ok")) << line;
  }

  // Waits for any end, with or without a record; the tests of faults need that, where Ask would
  // complain.
  template <class T>
  static void Wait(const Pending<T>& pending) {
    while (pending.Running()) engine::replies::WaitForPost(1), engine::replies::Deliver();
  }
  // The record, which has to come; with the code that is expected.
  template <class T>
  static T Ask(Pending<T> pending, int code = 200) {
    Wait(pending);
    EXPECT_TRUE(pending.Value()) << wire::NameOf<T>() << " " << pending.Error();
    // Falls back to an empty record, so that a missing one is reported and not dereferenced.
    T record = pending.Value() ? *pending.Value() : T{};
    EXPECT_EQ(record.code, code) << wire::NameOf<T>();
    return record;
  }
  static std::string Login(const std::string& device) {
    auto user = Ask(UserUidLogin(device, "deviceId")).serverUserInfo;
    return user ? user->userId.value_or("") : "";
  }
  static std::string Save(const std::string& members) { return "{\"userData\":{" + members + "}}"; }

  Folder home_;
  std::unique_ptr<Program> server_;
  std::shared_ptr<SdkConfig> config_ = std::make_shared<SdkConfig>();
};

// Whatever goes wrong on the way, the reply must end as Done without a record. A refusal with a
// code is different: it arrives as a record, as 1006 shows below.
TEST_F(Wire, FaultsOfTheServerAreNoRecord) {
  const std::string ann = Login("ann");
  for (const char* fault : {"fail 503", "drop", "lose", "cut", "short", "type", "delay 20"}) {
    Control(fault);
    // The server waits 20 seconds and the client gives up after one, so this case ends by the
    // client's own limit.
    config_->requestTimeOutSecond = fault == std::string("delay 20") ? 1 : 60;
    auto user = QueryUserData(ann);
    Wait(user);
    EXPECT_TRUE(user.Done() && !user.Value()) << fault;
  }
  config_->requestTimeOutSecond = 60;
  std::this_thread::sleep_for(std::chrono::milliseconds(200));  // for a moment after a silence nothing is sent
  Control("million");
  auto mails = EmailQuery(ann);
  Wait(mails);
  EXPECT_TRUE(mails.Done() && !mails.Value());
  Control("refuse 1006");
  Ask(QueryUserData(ann), 1006);
  Control("long");
  Ask(QueryUserData(ann));
}

TEST_F(Wire, TwoThousandRequestsOfFiftyPlayersAtOnce) {
  std::vector<Pending<Res_UserUidLogin>> logins;
  // The logins are all sent before the first one is awaited.
  for (int i = 0; i < 50; ++i) logins.push_back(UserUidLogin("device-" + std::to_string(i), "deviceId"));
  std::vector<std::string> users;
  for (auto& login : logins) users.push_back(*Ask(login).serverUserInfo->userId);

  const auto start = std::chrono::steady_clock::now();
  std::vector<Pending<Res_UserSaveData>> saves;
  for (int round = 0; round < 40; ++round) {
    // 40 rounds of 50 players make 2000 saves. Each adds one point, so a player must end with 40:
    // a lost save would leave fewer, one counted twice would give more.
    for (const std::string& user : users) saves.push_back(UserSaveData(user, Save("\"CRScore\":1")));
  }
  for (const auto& save : saves) Ask(save);
  const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  // The time is recorded and printed, not checked, so a slow machine does not fail the test.
  RecordProperty("seconds", std::to_string(seconds));
  std::printf("2000 requests in %.2f s\n", seconds);
  for (const std::string& user : users) {
    const auto mine = Ask(QueryCycleTopInfo(user, 1)).cycleTopInfo.globalMyCycleTopInfo;
    EXPECT_THAT(*mine->data, HasSubstr("\"score\":40"));
  }
}

// What the client was told is done is still done after the server was killed; the rest ends without a record, and the
// game goes on with the server that comes back.
TEST_F(Wire, AKilledServerLosesNothingThatItConfirmed) {
  const std::string ann = Login("ann");
  std::vector<Pending<Res_UserSaveData>> saves;
  for (int i = 0; i < 1000; ++i) saves.push_back(UserSaveData(ann, Save("\"CRScore\":1")));
  // Lets part of the saves come through before the kill, while many are still waiting. The two
  // checks on the count below need both kinds.
  Wait(saves[200]);
  server_->End(SIGKILL);
  int confirmed = 0;
  for (const auto& save : saves) {
    Wait(save);
    ASSERT_TRUE(save.Done());
    // A save counts as confirmed when its record came. The others have to end too, without one.
    confirmed += save.Value() != nullptr;
  }
  EXPECT_GT(confirmed, 0);
  EXPECT_LT(confirmed, 1000);

  Start();
  EXPECT_EQ(Login("ann"), ann);
  const std::string mine = *Ask(QueryCycleTopInfo(ann, 1)).cycleTopInfo.globalMyCycleTopInfo->data;
  // The 8 is the length of "score": with its quotes and colon, so the number starts right behind
  // it.
  const int score = std::stoi(mine.substr(mine.find("\"score\":") + 8));
  // Each confirmed save added one point, so fewer points would mean that a confirmed one was lost.
  // More are possible: a save can be stored while its answer dies with the server.
  EXPECT_GE(score, confirmed);
  EXPECT_LE(score, confirmed + 6);  // at most what was on its way
}
