/*
 * Checks how the server keeps players apart and their data whole, by real calls over its ports
 * while it runs inside the test process. Game() speaks as the game does and gets the reply as a
 * list with the status code first, while Control() gives orders to the server's second port, such
 * as moving the clock or spoiling replies. The fixture has started the server before a test
 * begins. Another Start() is a restart over the same folder, so what is still known afterwards was
 * stored there.
 */
#include <gmock/gmock.h>

#include <fstream>
#include <future>

#include "tests/unit/server/caller.h"

using testing::HasSubstr;
using testing::Not;

using AccountsTest = ServerTest;

TEST_F(AccountsTest, ADeviceIsTheSamePlayerEveryTimeAlsoAfterARestart) {
  std::string user = Game().Login("device-1");
  EXPECT_GE(user.size(), 32u);
  EXPECT_NE(user, Game().Login("device-2"));
  Start();
  // The country differs this time: the device alone decides who the player is.
  EXPECT_EQ(user, Game().Login("device-1", "DE"));
}

TEST_F(AccountsTest, SavedMembersReplaceTheOldOnesAndComeBackAtLogin) {
  std::string user = Game().Login("device-1");
  EXPECT_EQ(Game().Saved(user), json());
  // PortraitId comes twice in one save, and the last one counts.
  EXPECT_EQ(Game().Save(user, R"("PortraitId":1,"Name":"J\u00f6rg \"J\"","Star":3,"PortraitId":4)"),
            json({200, nullptr}));
  // Only members that are named get replaced, so PortraitId and Name stay. CRScore and BattleCnt
  // are accepted but do not come back with the saved data.
  EXPECT_EQ(Game().Save(user, R"("Star":5,"InfinityLife":1.5,"CRScore":2,"BattleCnt":3)"), json({200, nullptr}));
  EXPECT_EQ(Game().Saved(user), json::parse(R"({"PortraitId":4,"Name":"Jörg \"J\"","Star":5,"InfinityLife":1.5})"));
  // This text makes the whole upload unreadable, so it is refused and Star keeps its 5.
  EXPECT_EQ(Game().Save(user, "broken")[0], 400);
  EXPECT_EQ(Game().Saved(user)["Star"], 5);
}

TEST_F(AccountsTest, AnAccountIdBelongsToOnePlayer) {
  std::string first = Game().Login("device-1"), second = Game().Login("device-2");
  Game().Save(first, "\"Star\":1");
  auto bind = [&](const std::string& user) {
    return Game().Call("v1/userBind", Body().Text(user).Text("facebook").Text("fb-1").Text("1.0").Int(2).Int(1));
  };
  EXPECT_EQ(bind(first), json({200, nullptr}));
  EXPECT_EQ(bind(first), json({200, nullptr}));
  // The account is taken, so the second player gets code 100 with the id and the data of the
  // first. Binding it again to its owner was no conflict.
  EXPECT_EQ(bind(second), json({100, {first, R"({"userData":{"Star":1}})"}}));
}

TEST_F(AccountsTest, NobodyGetsInWithoutAnIdOfHisOwn) {
  std::string user = Game().Login("device-1");
  // An id has to match in full: one character less or a blank behind it is as wrong as none.
  for (std::string wrong : {std::string(), std::string("nobody"), user.substr(1), user + " "}) {
    EXPECT_EQ(Game().Save(wrong, "\"Star\":1"), json({403, nullptr})) << wrong;
  }
  EXPECT_EQ(Game().Call("v1/queryServerTime", Body("Elsewhere")), json({403, nullptr}));
  EXPECT_EQ(Game().Login(""), "");
}

TEST_F(AccountsTest, ADeletedPlayerIsGone) {
  std::string user = Game().Login("device-1");
  EXPECT_EQ(Game().Call("v2/deleteUser", Body().Text(user).Int(2)), json({200, nullptr}));
  EXPECT_EQ(Game().Save(user, "\"Star\":1")[0], 403);
  // The same device begins as a new player.
  EXPECT_NE(Game().Login("device-1"), user);
}

TEST_F(AccountsTest, TheClockIsTheTests) {
  EXPECT_EQ(Game().Call("v1/queryServerTime", Body()), json({200, kTuesday}));
  // A bare number moves the clock by seconds, while the answer is in milliseconds.
  EXPECT_EQ(Control("clock -301"), std::to_string(kTuesday - 301'000));
  // The date is read as UTC and the day is added to it: 14 March, 08:00. The restart below must
  // not set the clock back.
  EXPECT_EQ(Control("clock \"2026-03-13 08:00:00\" +1d"), "1773475200000");
  Start();
  EXPECT_EQ(Game().Call("v1/queryServerTime", Body())[1], 1773475200000);
}

TEST_F(AccountsTest, ARequestThatIsNotAsDescribedChangesNothing) {
  std::string user = Game().Login("device-1");
  // The last five bytes are the number 2: its type and four bytes. The compact case puts the
  // single byte 2 there, which is valid MessagePack but not the width that is asked for.
  const std::string good = Body().Text(user).Text("{\"userData\":{\"Star\":9}}").Int(2).Bytes();
  struct {
    const char* what;
    std::string body;
  } cases[] = {
      {"empty", ""},
      {"cut", good.substr(0, good.size() - 1)},
      {"with more", good + "\xc0"},
      {"compact number", good.substr(0, good.size() - 5) + "\x02"},
      {"text longer than all", Body().Raw("\xdb\xff\xff\xff\xff").Bytes()},
  };
  for (const auto& each : cases) {
    httplib::Result result = Game().Post("v2/userSaveData", each.body);
    ASSERT_TRUE(result) << each.what;
    EXPECT_EQ(result->status, 400) << each.what;
  }
  EXPECT_EQ(Game().Post("v9/unknown", good)->status, 404);
  EXPECT_EQ(Game().Saved(user), json());
}

// One player's greed must not cost the others their memory, their time or their ranks.
TEST_F(AccountsTest, NobodyTakesMoreThanHisShare) {
  std::string user = Game().Login("device-1");
  std::string piece = "\"CRScore\":1,\"Name\":\"Ann\",\"Key";
  int saves = 0;
  while (Game().Save(user, piece + std::to_string(saves) + "\":\"" + std::string(1000, 'x') + "\"")[0] == 200) ++saves;
  // Every save adds a new member of a good 1000 bytes. Eight fit, and the ninth is refused.
  EXPECT_EQ(saves, 8);
  // Two of the largest 64-bit numbers would overflow when added. The score stops at the largest
  // 32-bit number instead.
  Game().Save(user, "\"CRScore\":9223372036854775807");
  Game().Save(user, "\"CRScore\":9223372036854775807");
  json rank = Game().Call("v1/queryCycleTopInfo", Body().Text(user).Int(1));
  EXPECT_EQ(json::parse(rank[1][2][0][3].get<std::string>())["score"], 2147483647);

  // The same list is asked for three times and comes once.
  json tops = Game().Call("v4/queryTopInfo", Body().Text(user).Int(2).Array(3).Int(1).Int(1).Int(1));
  EXPECT_EQ(tops[2].size(), 1u);
  // One byte more than 64 KiB.
  EXPECT_EQ(Game().Post("v1/queryServerTime", std::string(65537, 'x'))->status, 413);
  httplib::Client client("127.0.0.1", service_->Port());
  const char* path = "/haldorServer/v1/queryServerTime";
  EXPECT_EQ(client.Post(path, {{"Content-Encoding", "gzip"}}, "x", "")->status, 413) << "packed";
  // Ends at once without a byte. It is refused because its length is not told beforehand, not
  // because it is long.
  auto endless = [](size_t, httplib::DataSink& sink) { return sink.done(), true; };
  EXPECT_EQ(client.Post(path, endless, "")->status, 413) << "of unknown length";
}

TEST_F(AccountsTest, AnUploadWithANumberCountsOnce) {
  std::string user = Game().Login("device-1");
  // 7 and 8 count once each, and 7 is still known after 8 came: 5 + 5 = 10. The two saves without
  // a number both count, which makes 12.
  for (const char* number : {"7", "7", "8", "7"}) {
    EXPECT_EQ(Game().Save(user, "\"CRScore\":5,\"Star\":1,\"UploadNo\":" + std::string(number)), json({200, nullptr}));
  }
  Game().Save(user, "\"CRScore\":1");
  Game().Save(user, "\"CRScore\":1");
  json rank = Game().Call("v1/queryCycleTopInfo", Body().Text(user).Int(1));
  EXPECT_EQ(json::parse(rank[1][2][0][3].get<std::string>())["score"], 12);
  EXPECT_EQ(Game().Saved(user), json({{"Star", 1}}));
}

TEST_F(AccountsTest, ADamagedWorldBeginsAnewWithTheSamePlayers) {
  std::string user = Game().Login("device-1"), file = folder_.Path() + "/server.sqlite";
  for (int damaged = 1; damaged <= 2; ++damaged) {
    // The server has to let go of the file before it is overwritten, and the service goes before
    // the backend that it uses.
    caller_.reset(), service_.reset(), backend_.reset();
    std::fstream bytes(file, std::ios::in | std::ios::out | std::ios::binary);
    // The first round spoils the beginning of the file, the second the middle, rounded down to a
    // multiple of 4096: a file of 20480 bytes is hit at 8192.
    if (damaged == 2) bytes.seekp(static_cast<std::streamoff>(std::filesystem::file_size(file)) / 2 / 4096 * 4096);
    bytes << std::string(5000, 'x');
    bytes.close();
    // With 0 the next Start sends the time again, as the clock may be lost with the file.
    now_ = 0;
    Start();
    EXPECT_EQ(Game().Login("device-1"), user);
    EXPECT_TRUE(std::filesystem::exists(file + ".damaged-" + std::to_string(damaged)));
  }
  EXPECT_EQ(std::filesystem::status(file).permissions(), std::filesystem::perms(0600));
}

TEST_F(AccountsTest, RepliesAreHeldUntilTheyMayGo) {
  Control("hold at queryServerTime");
  // Only the named call is held, so a login still gets through.
  EXPECT_NE(Game().Login("device-1"), "");
  // The held call blocks whoever makes it, so it runs in its own thread with its own connection.
  auto held = std::async([&] { return Caller(service_->Port()).Call("v1/queryServerTime", Body()); });
  while (Control("held") != "1") std::this_thread::yield();
  EXPECT_EQ(held.wait_for(std::chrono::milliseconds(20)), std::future_status::timeout);
  Control("go");
  EXPECT_EQ(held.get(), json({200, kTuesday}));
}

TEST_F(AccountsTest, ALineWithoutAnEndIsCutOff) {
  int line = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in place{};
  place.sin_family = AF_INET;
  place.sin_port = htons(static_cast<uint16_t>(service_->Port()));
  place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  ASSERT_EQ(connect(line, reinterpret_cast<sockaddr*>(&place), sizeof place), 0);
  const std::string endless(1 << 20, 'x');
  ssize_t sent = 0, more = 0;
  // MSG_NOSIGNAL turns a closed connection into a return value of -1, which ends the loop. Without
  // it SIGPIPE would end the whole test run.
  for (; sent < 64 << 20 && more >= 0; sent += more) more = send(line, endless.data(), endless.size(), MSG_NOSIGNAL);
  EXPECT_LT(sent, 64 << 20);
  close(line);
}

TEST_F(AccountsTest, APortIsNeverShared) {
  EXPECT_THROW(server::Service(*backend_, service_->Port()), std::runtime_error);
}

TEST_F(AccountsTest, FaultsHitTheCallsTheyAreMeantFor) {
  const std::string body = Body().Bytes();
  auto post = [&] { return Game().Post("v1/queryServerTime", body); };
  auto reply = [&] { return Scrambled(post()->body); };
  const std::string good = reply();

  // The login between does not use up one of the two failures, as it is another call. After two
  // the server answers as before.
  Control("fail 503 times 2 at queryServerTime");
  EXPECT_NE(Game().Login("device-1"), "");
  EXPECT_EQ(post()->status, 503);
  EXPECT_EQ(post()->status, 503);
  EXPECT_EQ(reply(), good);
  Control("drop");
  EXPECT_FALSE(post());
  Control("lose");
  EXPECT_FALSE(post());
  Control("cut");
  EXPECT_EQ(reply(), good.substr(0, good.size() / 2));
  Control("short");
  // A list of one with the number 200 (0x00c8): the code is there, the value behind it is missing.
  EXPECT_EQ(reply(), "\x91\xd1" + std::string("\0\xc8", 2));
  // The whole reply comes first, and whatever is added stands behind it.
  Control("long");
  EXPECT_EQ(reply().substr(0, good.size()), good);
  Control("refuse 403");
  EXPECT_EQ(Game().Call("v1/queryServerTime", Body()), json({403, nullptr}));
  Control("type");
  EXPECT_TRUE(Game().Call("v1/queryServerTime", Body())[1].is_object());
  // calm takes back the fault that was just ordered, before any call has met it.
  Control("fail");
  Control("calm");
  EXPECT_EQ(reply(), good);
  Control("million");
  // 0xdd starts a list with a four-byte length, here 0x000f4240, which is 1000000.
  EXPECT_THAT(reply(), HasSubstr(std::string("\xdd\x00\x0f\x42\x40", 5)));
  EXPECT_THAT(Control("nonsense"), HasSubstr("refused"));
}

// Whoever reads the files or the dump must not be able to log in as somebody else.
TEST_F(AccountsTest, NoIdThatProvesAPlayerIsKeptOrShown) {
  std::string user = Game().Login("secret-device");
  Game().Save(user, "\"FbId\":\"secret-account\",\"Star\":1");
  std::string dump = Control("dump");
  EXPECT_THAT(dump, HasSubstr("\"Star\":1"));
  EXPECT_THAT(dump, Not(HasSubstr("secret")));
  EXPECT_THAT(dump, Not(HasSubstr(user)));
  // Looks through the bytes of every file in the folder, not only the database.
  for (const auto& file : std::filesystem::directory_iterator(folder_.Path())) {
    std::ifstream in(file.path(), std::ios::binary);
    std::string all((std::istreambuf_iterator<char>(in)), {});
    EXPECT_EQ(all.find(user), std::string::npos) << file.path();
    EXPECT_EQ(all.find("secret-device"), std::string::npos) << file.path();
  }
}
