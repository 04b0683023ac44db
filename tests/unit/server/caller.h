// Speaks to the server as the game does, byte by byte, sharing no code with either of them.
#pragma once

#include <gtest/gtest.h>
#include <httplib.h>

#include <cstdint>
#include <nlohmann/json.hpp>
#include <string>

#include "outside/server/backend.h"
#include "outside/server/service.h"
#include "tests/unit/server/program.h"

using nlohmann::json;

constexpr int64_t kMinutes = 60'000, kHours = 60 * kMinutes, kDays = 24 * kHours;
constexpr int64_t kTuesday = 1773133200000;  // 2026-03-10 09:00:00 UTC

// A request: values one after another, no array around them, whole numbers always in full width.
class Body {
 public:
  // Every request starts with the project, so it is written before anything else can be added.
  explicit Body(const std::string& project = "Quorynth") { Text(project); }

  // Up to 31 bytes the length sits in the type byte: "Quorynth" has 8 and starts with 0xa8. Longer
  // texts always get four bytes of length, also where one would do. Bytes are counted, not
  // letters.
  Body& Text(const std::string& text) {
    if (text.size() < 32) {
      bytes_ += static_cast<char>(0xa0 + text.size());
    } else {
      bytes_ += '\xdb';
      BigEndian(text.size(), 4);
    }
    bytes_ += text;
    return *this;
  }
  // The cast keeps the bits of a negative number: -1 becomes d2 ff ff ff ff.
  Body& Int(int32_t number) {
    bytes_ += '\xd2';
    return BigEndian(static_cast<uint32_t>(number), 4);
  }
  Body& Long(int64_t number) {
    bytes_ += '\xd3';
    return BigEndian(static_cast<uint64_t>(number), 8);
  }
  // Only the head of the list, for at most 15 values. The caller must add exactly that many
  // afterwards.
  Body& Array(int count) {
    bytes_ += static_cast<char>(0x90 + count);
    return *this;
  }
  // Adds bytes as they are, for requests that are wrong on purpose.
  Body& Raw(const std::string& bytes) {
    bytes_ += bytes;
    return *this;
  }
  const std::string& Bytes() const { return bytes_; }

 private:
  Body& BigEndian(uint64_t number, int bytes) {
    // The highest byte goes first. The shift is by 8 * i and the mask comes last, so 2 in four
    // bytes is 00 00 00 02.
    for (int i = bytes - 1; i >= 0; --i) bytes_ += static_cast<char>(number >> 8 * i & 0xff);
    return *this;
  }
  std::string bytes_;
};

// Reads one value of a reply and takes it off the bytes. JSON names its members with texts, so a number as the key of a
// map becomes one: 4 is "4".
inline json TakeValue(std::string_view* bytes) {
  // Stops where the bytes end, so a reply that was cut gives a smaller number and nothing is read
  // beyond it.
  auto number = [&](size_t size) {
    uint64_t value = 0;
    for (; size > 0 && !bytes->empty(); --size, bytes->remove_prefix(1))
      value = value << 8 | static_cast<uint8_t>(bytes->front());
    return value;
  };
  auto text = [&](size_t size) {
    std::string value(bytes->substr(0, size));
    // substr shortens itself at the end of the bytes but remove_prefix does not, hence the min.
    bytes->remove_prefix(std::min(size, bytes->size()));
    return value;
  };
  auto list = [&](size_t size) {
    json value = json::array();
    // Ends with the bytes too: a list that claims a million values but holds three gives three.
    for (; size > 0 && !bytes->empty(); --size) value.push_back(TakeValue(bytes));
    return value;
  };
  auto map = [&](size_t size) {
    json value = json::object();
    for (; size > 0 && !bytes->empty(); --size) {
      // The key is taken in a statement of its own, because the right side of an assignment is
      // evaluated before the left and would take the key for the value.
      json key = TakeValue(bytes);
      value[key.is_string() ? key.get<std::string>() : key.dump()] = TakeValue(bytes);
    }
    return value;
  };
  // With no bytes left this is 0, so an empty reply reads as the number 0.
  uint8_t type = static_cast<uint8_t>(number(1));
  // Small numbers are their own type byte. The next three ranges carry their size in the low bits:
  // 0x93 is a list of 3.
  if (type < 0x80) return type;
  if (type < 0x90) return map(type & 15);
  if (type < 0xa0) return list(type & 15);
  if (type < 0xc0) return text(type & 31);
  switch (type) {
    case 0xc0:
      return nullptr;
    case 0xc2:
      return false;
    case 0xc3:
      return true;
    case 0xd1:
      return static_cast<int16_t>(number(2));
    case 0xd2:
      return static_cast<int32_t>(number(4));
    case 0xd3:
      return static_cast<int64_t>(number(8));
    case 0xd9:
      return text(number(1));
    case 0xda:
      return text(number(2));
    case 0xdb:
      return text(number(4));
    case 0xdc:
      return list(number(2));
    case 0xdd:
      return list(number(4));
    case 0xde:
      return map(number(2));
    case 0xdf:
      return map(number(4));
    default:
      // From 0xe0 on the byte is a number from -32 to -1. For an unknown type only the type byte
      // is taken, and the text in its place makes a comparison fail visibly.
      return type >= 0xe0 ? json(static_cast<int8_t>(type)) : json("a type that nobody reads");
  }
}

// XOR undoes itself, so the same function serves requests and replies.
inline std::string Scrambled(std::string bytes) {
  for (char& byte : bytes) byte = static_cast<char>(byte ^ 90);
  return bytes;
}

// Keeps one connection for its calls, so a test that needs two at a time makes a second Caller.
class Caller {
 public:
  explicit Caller(int port) : client_("127.0.0.1", port) {
    client_.set_keep_alive(true);
    client_.set_tcp_nodelay(true);
    client_.set_read_timeout(20);
  }

  httplib::Result Post(const std::string& path, const std::string& body) {
    return client_.Post("/haldorServer/" + path, Scrambled(body), "application/x-msgpack");
  }
  // The reply as one list; null when there was none that can be read.
  json Call(const std::string& path, const Body& body) {
    httplib::Result result = Post(path, body.Bytes());
    if (!result || result->status != 200) {
      ADD_FAILURE() << path << ": " << (result ? "status " + std::to_string(result->status) : "no reply");
      // Still a list with a code in front, so callers can look at reply[0] without a check of
      // their own.
      return json::array({0});
    }
    std::string bytes = Scrambled(result->body);
    std::string_view left = bytes;
    json reply = TakeValue(&left);
    EXPECT_TRUE(left.empty()) << path << " has more than one value";
    return reply;
  }

  std::string Login(const std::string& device, const std::string& country = "EN") {
    json reply = Call("v1/userUidLogin", Body()
                                             .Text(country)
                                             .Int(2)
                                             .Int(1)
                                             .Text("1.0")
                                             .Text(device)
                                             .Text("A")
                                             .Text("default")
                                             .Text("campaign_1")
                                             .Text("deviceId"));
    // An empty id stands for a refused login, which lets tests compare it directly.
    return reply.is_array() && reply[0] == 200 ? reply[1][0].get<std::string>() : "";
  }
  // members is the inside of a JSON object without its braces, and goes out as it is, also when it
  // is broken.
  json Save(const std::string& user, const std::string& members) {
    return Call("v2/userSaveData", Body().Text(user).Text("{\"userData\":{" + members + "}}").Int(2));
  }
  json Saved(const std::string& user) {
    json reply = Call("v2/queryUserData", Body().Text(user).Int(2));
    // A refused reply has null or nothing at these places. Indexing fills them with null here, so
    // the result is an empty json and not an error.
    return reply[1][1].is_null() ? json() : json::parse(reply[1][1].get<std::string>())["userData"];
  }

 private:
  httplib::Client client_;
};

// The server in this process, at a time that stands still until the test moves it.
class ServerTest : public testing::Test {
 protected:
  ServerTest() { Start(); }

  // Also serves as a restart. The old ones go in reverse order, since the service holds on to the
  // backend, and the folder is free before a new backend opens it.
  void Start() {
    caller_.reset();
    service_.reset();
    backend_.reset();
    server::Script script{7, {}};
    // The time is given only when now_ is 0. A later start leaves it out, so the clock goes on
    // from what the server has stored.
    if (now_ == 0) script.now = now_ = kTuesday;
    backend_ = std::make_unique<server::Backend>(folder_.Path(), server::Rules(), script);
    service_ = std::make_unique<server::Service>(*backend_);
    caller_ = std::make_unique<Caller>(service_->Port());
  }
  // A refused order is told by the text in front of the answer, so a test can see it without the
  // status.
  std::string Control(const std::string& line) {
    httplib::Client control("127.0.0.1", service_->ControlPort());
    httplib::Result result = control.Post("/", line, "text/plain");
    return result ? (result->status == 200 ? "" : "refused: ") + result->body : "no answer";
  }
  void SetTime(int64_t now) {
    now_ = now;
    Control("clock stop " + std::to_string(now));
  }
  // Counts from now_, which knows only of SetTime: a clock moved by Control directly is not
  // included.
  void Pass(int64_t time) { SetTime(now_ + time); }

  Caller& Game() { return *caller_; }

  // Members are destroyed from the last to the first, so the folder outlives the server that
  // writes into it.
  Folder folder_;
  int64_t now_ = 0;
  std::unique_ptr<server::Backend> backend_;
  std::unique_ptr<server::Service> service_;
  std::unique_ptr<Caller> caller_;
};
