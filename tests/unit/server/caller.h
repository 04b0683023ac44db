// Speaks to the server as the game does, byte by byte, sharing no code with either of them.
#pragma once

#include <gtest/gtest.h>
#include <httplib.h>

#include <cstdint>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>

#include "outside/server/backend.h"
#include "outside/server/service.h"

using nlohmann::json;

constexpr int64_t kMinutes = 60'000, kHours = 60 * kMinutes, kDays = 24 * kHours;
constexpr int64_t kTuesday = 1773133200000;  // 2026-03-10 09:00:00 UTC

// A request: values one after another, no array around them, whole numbers always in full width.
class Body {
 public:
  explicit Body(const std::string& project = "Quorynth") { Text(project); }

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
  Body& Int(int32_t number) {
    bytes_ += '\xd2';
    return BigEndian(static_cast<uint32_t>(number), 4);
  }
  Body& Long(int64_t number) {
    bytes_ += '\xd3';
    return BigEndian(static_cast<uint64_t>(number), 8);
  }
  Body& Array(int count) {
    bytes_ += static_cast<char>(0x90 + count);
    return *this;
  }
  Body& Raw(const std::string& bytes) {
    bytes_ += bytes;
    return *this;
  }
  const std::string& Bytes() const { return bytes_; }

 private:
  Body& BigEndian(uint64_t number, int bytes) {
    for (int i = bytes - 1; i >= 0; --i) bytes_ += static_cast<char>(number >> 8 * i & 0xff);
    return *this;
  }
  std::string bytes_;
};

inline std::string Scrambled(std::string bytes) {
  for (char& byte : bytes) byte = static_cast<char>(byte ^ 90);
  return bytes;
}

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
    if (!result || result->status != 200) return nullptr;
    return json::from_msgpack(Scrambled(result->body), true, false);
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
    return reply.is_array() && reply[0] == 200 ? reply[1][0].get<std::string>() : "";
  }
  json Save(const std::string& user, const std::string& members) {
    return Call("v2/userSaveData", Body().Text(user).Text("{\"userData\":{" + members + "}}").Int(2));
  }
  json Saved(const std::string& user) {
    json reply = Call("v2/queryUserData", Body().Text(user).Int(2));
    return reply[1][1].is_null() ? json() : json::parse(reply[1][1].get<std::string>())["userData"];
  }

 private:
  httplib::Client client_;
};

// An empty folder that goes away with the test.
class Folder {
 public:
  Folder() {
    static int count = 0;
    path_ = std::filesystem::temp_directory_path() /
            ("quorynth-server-" + std::to_string(getpid()) + "-" + std::to_string(++count));
    std::filesystem::remove_all(path_);
    std::filesystem::create_directories(path_);
  }
  ~Folder() { std::filesystem::remove_all(path_); }
  std::string Path() const { return path_.string(); }

 private:
  std::filesystem::path path_;
};

// The server in this process, at a time that stands still until the test moves it.
class ServerTest : public testing::Test {
 protected:
  ServerTest() { Start(); }

  void Start() {
    caller_.reset();
    service_.reset();
    backend_.reset();
    backend_ = std::make_unique<server::Backend>(folder_.Path(), server::Rules(), 7);
    service_ = std::make_unique<server::Service>(*backend_);
    caller_ = std::make_unique<Caller>(service_->Port());
    if (now_ == 0) SetTime(kTuesday);
  }
  std::string Control(const std::string& line) {
    httplib::Client control("127.0.0.1", service_->ControlPort());
    httplib::Result result = control.Post("/", line, "text/plain");
    return result ? (result->status == 200 ? "" : "refused: ") + result->body : "no answer";
  }
  void SetTime(int64_t now) {
    now_ = now;
    Control("clock stop " + std::to_string(now));
  }
  void Pass(int64_t time) { SetTime(now_ + time); }

  Caller& Game() { return *caller_; }

  Folder folder_;
  int64_t now_ = 0;
  std::unique_ptr<server::Backend> backend_;
  std::unique_ptr<server::Service> service_;
  std::unique_ptr<Caller> caller_;
};
