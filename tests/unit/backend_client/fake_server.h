// A server of the test's own, which notes what it is asked and says what it is told; and the started client.
#pragma once

#define CPPHTTPLIB_OPENSSL_SUPPORT
#define CPPHTTPLIB_ZLIB_SUPPORT
#define CPPHTTPLIB_BROTLI_SUPPORT
#include <gtest/gtest.h>
#include <httplib.h>

#include <atomic>
#include <chrono>
#include <future>
#include <mutex>
#include <thread>

#include "engine/app/pending.h"
#include "game/backend/client/haldor_sdk.h"
#include "game/backend/client/sdk_config.h"

namespace backend_test {

using namespace std::string_literals;

constexpr char kKey = 0x5a;

// XOR with the same key undoes itself, so this one function both reads requests and writes
// replies.
inline std::string Scrambled(std::string bytes) {
  for (char& byte : bytes) byte ^= kKey;
  return bytes;
}

// What requests and replies are made of, written down apart from the client's own codec.
inline std::string BigEndian(uint64_t value, int width) {
  // The highest byte goes first: 403 in 4 bytes becomes 00 00 01 93.
  std::string bytes;
  while (width-- > 0) bytes += static_cast<char>(value >> 8 * width);
  return bytes;
}
// Uses the 4-byte form even for small numbers, so the length of a test reply doesn't depend on its
// values.
inline std::string I(int32_t value) { return "\xd2" + BigEndian(static_cast<uint32_t>(value), 4); }
inline std::string L(int64_t value) { return "\xd3" + BigEndian(static_cast<uint64_t>(value), 8); }
// The length sits in the marker byte, so a text may have at most 31 bytes.
inline std::string S(const std::string& text) { return static_cast<char>(0xa0 + text.size()) + text; }
// The count shares a byte with the marker, for arrays and maps alike, so it may be at most 15.
inline std::string A(int count) { return std::string(1, static_cast<char>(0x90 + count)); }
inline std::string M(int count) { return std::string(1, static_cast<char>(0x80 + count)); }
inline const std::string kNil = "\xc0", kFalse = "\xc2", kTrue = "\xc3";

class Client : public testing::Test {
 protected:
  struct Asked {
    std::string path, body, type;
  };

  Client() {
    server_.Post(
        ".*", [this](const httplib::Request& request, httplib::Response& response, const httplib::ContentReader& read) {
          std::string body;
          // The body may come in pieces; returning true asks for the next one.
          read([&](const char* data, size_t size) { return body.append(data, size), true; });
          Answer(request, body, response);
        });
    server_.set_tcp_nodelay(true);
    // Binding happens before the thread starts, so the port is known when the client is
    // configured.
    port_ = server_.bind_to_any_port("127.0.0.1");
    thread_ = std::thread([this] { server_.listen_after_bind(); });
    while (!server_.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));

    config_->hostName = "127.0.0.1";
    config_->port = port_;
    config_->scramblingKey = kKey;
    config_->projectId = "P";
    config_->version = "1.2";
    config_->platformId = 2;
    config_->channelId = 1;
    config_->userCategory = "A";
    config_->country = "de";
    config_->origin = "o";
    config_->campaign = "c";
    config_->language = "DE";
    // The client gets the same shared object that the tests keep, so they can change the port or
    // the timeout later.
    HaldorSdk::Init(config_);
    hook_ = HaldorSdk::RegisterLogEventHandleFunc([this](const std::string& line) { log_ += line + "\n"; });
  }
  void TearDown() override {
    // The hook writes to log_, so it is removed before the fixture goes.
    HaldorSdk::RemoveLogEventHandleFunc(hook_);
    server_.stop();
    thread_.join();
  }

  // Frames go by until every request is answered.
  static void Settle() {
    while (engine::replies::InFlight() > 0) {
      engine::replies::WaitForPost(0.1);
      engine::replies::Deliver();
    }
    // Also runs when nothing was in flight on entry.
    engine::replies::Deliver();
  }

  std::vector<Asked> TakeAsked() {
    std::lock_guard lock(mutex_);
    return std::move(asked_);
  }

  virtual void Answer(const httplib::Request& request, const std::string& body, httplib::Response& response) {
    // exchange lets just one request sleep. It sleeps before taking the lock, so others are
    // answered meanwhile. The future can be fetched only once, so a test may use this once.
    if (dozes_.exchange(false)) wake_.get_future().wait();
    std::lock_guard lock(mutex_);
    asked_.push_back({request.path, Scrambled(body), request.get_header_value("Content-Type")});
    response.status = status_;
    response.set_content(Scrambled(reply_), "application/x-msgpack");
  }

  httplib::Server server_;
  int port_ = 0;
  std::thread thread_;
  std::shared_ptr<SdkConfig> config_ = std::make_shared<SdkConfig>();
  int hook_ = 0;
  std::string log_;

  std::mutex mutex_;
  std::vector<Asked> asked_;
  // A plain success: code 200 and no value. Answer scrambles it on its way out.
  std::string reply_ = A(2) + I(200) + kNil;
  int status_ = 200;
  std::atomic<bool> dozes_ = false;  // over the next request, until it is woken
  std::promise<void> wake_;
};

}  // namespace backend_test
