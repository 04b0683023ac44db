// HTTP beside the game: one worker thread carries all exchanges at once, so a slow or dead server never holds a frame.
//
// A request leaves once or not at all. No connection is kept for the next one: where a kept connection dies, a
// transport sends again, and a gift would be given twice.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

struct HttpReply {
  std::string error;  // why the exchange failed; empty when the server answered, whatever its status
  int status = 0;
  std::map<std::string, std::string> headers;  // names in lower case
  std::string body;
};

struct HttpCall {
  std::string url;
  std::string method = "POST";
  std::vector<std::string> headers;  // "Name: value"
  std::string body;
  int seconds = 0;  // for the whole exchange; 0 lets it run as long as bytes flow
  bool http_1_0 = false;

  // For what is too large to hold: gives `length` bytes in place of the body, or kGiveUp, and takes the reply's, or
  // returns false to end it.
  static constexpr size_t kGiveUp = 0x10000000;
  std::function<size_t(char* to, size_t room)> source;
  int64_t length = 0;
  std::function<bool(const HttpReply& so_far, std::string_view piece)> sink;
};

constexpr int kExchangesAtOnce = 6;  // further ones wait for their turn

// `done` runs on the worker, once, also when the program ends before the reply came.
void StartExchange(HttpCall call, std::function<void(HttpReply)> done);
HttpReply Exchange(HttpCall call);  // waits for the reply: never on the main thread of a running game

// While there is none, exchanges end at once, also those that are under way.
void SetNetwork(bool there);
