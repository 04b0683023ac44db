#include "game/tools/drive/network_words.h"

#include <curl/curl.h>

#include <algorithm>
#include <cstdlib>

#include "engine/app/pending.h"
#include "engine/data/settings.h"
#include "game/backend/client/exchange.h"
#include "game/tools/drive/drive.h"

namespace drive {
namespace {

std::string holding_server;  // where its controls are; empty while replies come as they are made

size_t Append(char* data, size_t, size_t size, void* text) {
  static_cast<std::string*>(text)->append(data, size);
  return size;
}

// Not by way of the game's own exchanges, whose places may all be taken by what is held.
std::string AskControls(const char* line) {
  std::string answer;
  CURL* call = curl_easy_init();
  curl_easy_setopt(call, CURLOPT_URL, holding_server.c_str());
  curl_easy_setopt(call, CURLOPT_POSTFIELDS, line);
  curl_easy_setopt(call, CURLOPT_NOPROXY, "*");
  curl_easy_setopt(call, CURLOPT_WRITEFUNCTION, Append);
  curl_easy_setopt(call, CURLOPT_WRITEDATA, &answer);
  curl_easy_perform(call);
  curl_easy_cleanup(call);
  return answer;
}

void SwitchNetwork(const Words& words) {
  bool there = words.at(0) != "off";
  engine::settings::Set("network", there ? "true" : "false");
  SetNetwork(there);
}

}  // namespace

bool AllRepliesHeld() {
  if (holding_server.empty()) return false;
  return std::atoi(AskControls("held").c_str()) >= std::min(engine::replies::InFlight(), kExchangesAtOnce);
}

void AddNetworkWords() {
  AddCommand("network", SwitchNetwork);
  // The driver says these when a script holds the server's replies, or lets them go.
  AddCommand("held", [](const Words& w) { holding_server = "http://127.0.0.1:" + w.at(0); });
  AddCommand("free", [](const Words&) { holding_server.clear(); });
}

}  // namespace drive
