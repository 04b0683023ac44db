// Servers that are down, slow, broken or busy; and archives.
#include <filesystem>
#include <fstream>

#include "game/backend/client/account.h"
#include "game/backend/client/http_tools.h"
#include "game/backend/client/teams.h"
#include "tests/unit/backend_client/fake_server.h"
#include "tests/unit/backend_client/raw_server.h"
#include "tests/unit/folder.h"

namespace backend_test {
namespace {

using namespace HaldorSdk;

class Exchanges : public Client {};

TEST_F(Exchanges, ARecordComesWithTheNextReplies) {
  reply_ = A(2) + I(403) + kNil;
  // The reply holds a code and no value. A refusal such as 403 is still a record, unlike a failed
  // exchange, which gives null.
  auto leave = TeamLeave("u");
  EXPECT_TRUE(leave.Running());
  ASSERT_TRUE(engine::replies::WaitForPost(5));
  // The reply has been posted, but the operation stays running until Deliver is called, which
  // Settle does.
  EXPECT_TRUE(leave.Running());
  Settle();
  ASSERT_TRUE(leave.Value());
  EXPECT_EQ(leave.Value()->code, 403);
  EXPECT_NE(log_.find("### Req_TeamLeave Serialize\n### Res_TeamLeave Deserialize\n"), log_.npos);
}

TEST_F(Exchanges, WhatIsNoReplyIsNoRecord) {
  struct Case {
    int status;
    std::string reply;
    bool logged;
  };
  // An HTTP error yields no record and no network line, even with a well-formed body. With status
  // 200 the body is judged: empty, one field short, text instead of an array, and 5 MiB of empty
  // arrays each end in null and are logged.
  for (const Case& c : {Case{500, reply_, false},
                        {404, reply_, false},
                        {200, "", true},
                        {200, A(1) + I(200), true},
                        {200, S("text"), true},
                        {200, std::string(5 << 20, '\x90'), true}}) {
    status_ = c.status;
    reply_ = c.reply;
    // Cleared for each case, so that a line logged by an earlier one can't satisfy the check.
    log_.clear();
    auto user = UserLogin("u");
    Settle();
    EXPECT_TRUE(user.Done());
    EXPECT_EQ(user.Value(), nullptr);
    EXPECT_EQ(log_.find("### Network is disable:") != log_.npos, c.logged) << log_;
  }
}

TEST_F(Exchanges, ADeadServerEndsWithoutARecord) {
  server_.stop();
  thread_.join();
  // TearDown joins thread_ again, and joining a thread that was already joined throws, so an empty
  // one takes its place.
  thread_ = std::thread([] {});
  auto time = QueryServerTime();
  Settle();
  EXPECT_TRUE(time.Done());
  EXPECT_EQ(time.Value(), nullptr);
  EXPECT_NE(log_.find("### Network is disable:"), log_.npos);
}

// Those under way, those that wait for their turn, and those that come later.
TEST_F(Exchanges, WithoutANetworkEveryRequestEndsAtOnce) {
  const int silent = socket(AF_INET, SOCK_STREAM, 0);  // takes connections and never answers
  sockaddr_in place{};
  // The port stays 0, so the system picks a free one, which getsockname then tells.
  place.sin_family = AF_INET;
  socklen_t size = sizeof place;
  bind(silent, reinterpret_cast<sockaddr*>(&place), size);
  listen(silent, 8);
  getsockname(silent, reinterpret_cast<sockaddr*>(&place), &size);
  config_->port = ntohs(place.sin_port);
  // Each change of the port in these tests is followed by this call before the next request is
  // made.
  config_->RefreshRequestUrl();

  std::vector<engine::Pending<Res_TeamLeave>> asked;
  for (int i = 0; i < 8; ++i) asked.push_back(TeamLeave("u"));
  // Nothing may come back within 50 ms, which shows that the eight requests really are held up
  // when the network goes away.
  EXPECT_FALSE(engine::replies::WaitForPost(0.05));
  SetNetwork(false);
  // Asked while the network is off; it has to end like the eight before it.
  asked.push_back(TeamLeave("u"));
  Settle();
  for (const auto& leave : asked) EXPECT_TRUE(leave.Done() && !leave.Value());

  SetNetwork(true);
  close(silent);
  // Back to the fixture's own server, to show that requests work again after the outage.
  config_->port = port_;
  config_->RefreshRequestUrl();
  auto leave = TeamLeave("u");
  Settle();
  EXPECT_TRUE(leave.Value());
}

TEST_F(Exchanges, ABrokenConnectionIsNoRecordAndNoSecondRequest) {
  const std::string head = "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\n";
  // The connection closes after nothing, within the status line, after the headers, and after 7 of
  // the 100 promised bytes.
  for (const std::string& answer : {""s, "HTTP/1.1 2"s, head, head + reply_}) {
    RawServer server(answer);
    config_->port = server.Port();
    config_->RefreshRequestUrl();
    auto chat = TeamLeave("u");
    Settle();
    EXPECT_TRUE(chat.Done());
    EXPECT_EQ(chat.Value(), nullptr);
    // One recorded connection means that the client did not ask again after the failure.
    EXPECT_EQ(server.Stop().size(), 1u);
  }
}

TEST_F(Exchanges, ASlowServerHoldsUpNobody) {
  config_->requestTimeOutSecond = 1;
  // Makes the server hold the next request it receives. The loop below waits until the server has
  // taken it, so that the quick request can't be the one that is held.
  dozes_ = true;
  auto slow = UserLogin("u");
  while (dozes_) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  // Raised for the quick request. The slow one is never answered while Settle waits, so its own
  // one-second limit has to end it.
  config_->requestTimeOutSecond = 60;
  auto quick = TeamLeave("u");
  while (quick.Running()) engine::replies::WaitForPost(1), engine::replies::Deliver();
  EXPECT_TRUE(quick.Value());
  Settle();
  EXPECT_TRUE(slow.Done());
  EXPECT_EQ(slow.Value(), nullptr);
  // The server's handler still waits for this promise. Without it, stopping the server in TearDown
  // would never finish.
  wake_.set_value();
}

TEST_F(Exchanges, HundredsAtOnceAreAllAnswered) {
  std::vector<engine::Pending<Res_TeamLeave>> all;
  for (int i = 0; i < 300; ++i) all.push_back(TeamLeave("u"));
  Settle();
  for (const auto& one : all) ASSERT_TRUE(one.Value());
  // Exactly 300 also shows that no request was lost or sent twice.
  EXPECT_EQ(TakeAsked().size(), 300u);
}

class Archives : public Client {
 protected:
  // Archives travel unscrambled and their results come in response headers, so this replaces the
  // scrambling answer of the base class.
  void Answer(const httplib::Request& request, const std::string& body, httplib::Response& response) override {
    std::lock_guard lock(mutex_);
    asked_.push_back({request.path, body, request.get_header_value("Content-Type")});
    for (const auto& [name, value] : headers_) response.set_header(name, value);
    response.status = status_;
    response.set_content(reply_, "text/plain");
  }
  std::string Read(const std::string& name) {
    std::ifstream file(folder_ + name, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
  }

  const Folder place_;
  // Names are appended directly, hence the slash at the end. It is built from place_, which must
  // be declared first.
  const std::string folder_ = place_.Path() + "/";
  httplib::Headers headers_;
};

TEST_F(Archives, AreUploadedAsAForm) {
  // The line break, the dashes and the zero byte look like form syntax or an end of text, and must
  // arrive unchanged. The s suffix keeps the zero byte in the string.
  const std::string content = std::string(300'000, 'x') + "\r\n--end\0"s;
  std::ofstream(folder_ + "a\"b", std::ios::binary) << content;
  // The answer is a code, then # and an upload code that ends at the line break. A 200 without an
  // upload code, an unreadable answer and an empty one are all reported as 100.
  const std::vector<std::tuple<std::string, int, wire::Text>> answers = {
      {"200#abc\r\nmore", 200, "abc"}, {"500", 500, {}}, {"200", 100, {}}, {"what", 100, {}}, {"", 100, {}}};
  for (const auto& [line, code, upload_code] : answers) {
    // There is no Content-Length, so the answer ends where the connection closes.
    RawServer server("HTTP/1.1 200 OK\r\n\r\n" + line);
    config_->port = server.Port();
    config_->RefreshRequestUrl();
    auto upload = UploadArchive("u", folder_, "a\"b", "old");
    Settle();
    ASSERT_TRUE(upload.Value());
    EXPECT_EQ(upload.Value()->code, code);
    EXPECT_EQ(upload.Value()->uploadCode, upload_code);

    const std::string asked = server.Stop().at(0), head = "multipart/form-data; boundary=";
    ASSERT_NE(asked.find(head), asked.npos);
    const size_t from = asked.find(head) + head.size();
    // The client picks the boundary itself, so it is taken from the request header before the
    // expected form is put together.
    const std::string boundary = asked.substr(from, asked.find("\r\n", from) - from);
    const std::string part = "--" + boundary + "\r\nContent-Disposition: form-data; name=";
    // The quote in the file name is sent as %22, so it can't end the quoted name early. The
    // archive comes first, the plain fields follow, and nothing comes after the closing boundary.
    EXPECT_TRUE(asked.ends_with("\r\n\r\n" + part + "\"file\"; filename=\"a%22b\"\r\n\r\n" + content + "\r\n" + part +
                                "\"userId\"\r\n\r\nu\r\n" + part + "\"projectId\"\r\n\r\nP\r\n" + part +
                                "\"uploadCode\"\r\n\r\nold\r\n--" + boundary + "--"));
  }
  auto missing = UploadArchive("u", folder_, "none", "");
  Settle();
  // A file that can't be read makes the operation fail, which differs from ending with a null
  // record.
  EXPECT_TRUE(missing.Failed());
}

TEST_F(Archives, AreReplacedByADownload) {
  std::ofstream(folder_ + "save") << "old";
  auto download = [&](const char* code, const std::string& body) {
    headers_ = {{"code", code}, {"uploadCode", "abc"}};
    reply_ = body;
    auto result = DownloadArchive("user\"7", folder_, "save");
    Settle();
    return result;
  };
  auto refused = download("403", "no");
  EXPECT_EQ(refused.Value()->code, 403);
  EXPECT_TRUE(download("what", "no").Failed());
  // Neither the refusal nor the unreadable code may touch the archive that is already there.
  EXPECT_EQ(Read("save"), "old");

  EXPECT_EQ(download("200", "a longer archive").Value()->uploadCode, "abc");
  EXPECT_EQ(Read("save"), "a longer archive");
  download("200", "new");
  // The new archive is shorter than the one before it, so a leftover tail would show here.
  EXPECT_EQ(Read("save"), "new");
  EXPECT_EQ(TakeAsked().back().body, R"({"projectId":"P","userId":"user\"7"})");
  // The body escapes the quote in the user id, and that escaped form must not turn up in the log.
  EXPECT_EQ(log_.find("user\\\"7"), log_.npos);
  // Only the archive remains in the folder; no helper file of a download is left behind.
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder_), {}), 1);
}

TEST_F(Archives, PlainRequestsWaitForTheirAnswer) {
  reply_ = "done";
  const std::string url = "http://127.0.0.1:" + std::to_string(port_) + "/x";
  EXPECT_EQ(HttpTools::HttpPost(url, "{}"), "done");
  // The content type is matched without regard to case or outer spaces. A value that is valid JSON
  // is embedded as such, so {"b":1} becomes an object, while a lone { stays a string.
  EXPECT_EQ(HttpTools::HttpRequest("POST", url, {}, {{"a", "{\"b\":1}"}, {"c", "{"}}, " Application/JSON ").body,
            "done");
  EXPECT_EQ(TakeAsked().back().body, R"({"a":{"b":1},"c":"{"})");
  EXPECT_EQ(HttpTools::FormatPostParameters({}, "application/json"), "{}");
  EXPECT_EQ(HttpTools::FormatPostParameters({{"a", "1 &2"}, {"b", ""}}, ""), "a=1%20%262&b=");
  EXPECT_EQ(HttpTools::FormatGetParametersToUrl("u?x", {{"a", "1"}, {"b", "2"}}), "u?xa=1&b=2");
  EXPECT_THROW(HttpTools::HttpGet(url), std::runtime_error);  // there is no GET
  // An empty address is reported as a bad argument, not as the missing GET.
  EXPECT_THROW(HttpTools::HttpRequest("GET", "", {}, {}), std::invalid_argument);
}

}  // namespace
}  // namespace backend_test
