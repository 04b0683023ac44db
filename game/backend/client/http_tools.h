// What travels to the backend: scrambled records, save archives, and plain requests for whoever needs one.
#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/app/pending.h"
#include "game/backend/client/exchange.h"
#include "game/backend/client/haldor_sdk.h"
#include "game/backend/client/wire.h"

namespace HttpTools {

// Posts a request and reads its reply. Whatever goes wrong on the way ends without a record.
template <class T>
engine::Pending<T> SendPost(const std::string& url, const std::string& bytes);

// Names and values in the order in which they are written.
using Parameters = std::vector<std::pair<std::string, std::string>>;

// Sends a file as a form. `done` gets the first line of the answer, empty after a failure, on the worker. False when
// there is no such file.
bool Upload_Request(const std::string& url, const std::string& filePath, const std::string& fileName,
                    const std::string& userId, const std::string& projectId, const std::string& uploadCode,
                    std::function<void(std::string)> done);

// Asks for an archive, whose bytes go to `sink`; `done` runs on the worker. An HTTP error is an answer too.
void Download_Archive(const std::string& url, const Parameters& param,
                      std::function<bool(const HttpReply&, std::string_view)> sink,
                      std::function<void(HttpReply)> done);

// A JSON object for "application/json", else a form. Values that are JSON objects themselves go in as they are.
std::string FormatPostParameters(const Parameters& parameters, const std::string& contentType);
std::string FormatGetParametersToUrl(const std::string& url, const Parameters& parameters);
std::string UrlEncoded(const std::string& text);

// These wait for their answer. Errors of the exchange are thrown, but for the last two, which return their text.
HttpReply HttpRequest(const std::string& getOrPost, const std::string& url, const Parameters& headers,
                      const Parameters& parameters, const std::string& contentType = "");
std::string HttpGet(const std::string& url);
std::string ALHttpGet(const std::string& url, const std::string& postVars);
std::string HttpPost(const std::string& url, const std::string& postDataStr);
std::string ALHttpRequest(const std::string& url, const std::string& verb, const std::string& postDataStr);

// ---- SendPost's inside
void Post(const std::string& url, const std::string& bytes, std::function<void(const std::string* reply)> done);
void LogDisabled(const std::string& why);

template <class T>
engine::Pending<T> SendPost(const std::string& url, const std::string& bytes) {
  engine::Promise<T> promise;
  Post(url, bytes, [promise](const std::string* reply) {
    std::optional<T> record;
    if (reply) {
      HaldorSdk::Log("### " + std::string(wire::NameOf<T>()) + " Deserialize");
      try {
        record = wire::ReadReply<T>(*reply);
      } catch (const wire::Error& error) {
        LogDisabled(std::string(wire::NameOf<T>()) + ": " + error.what());
      }
    }
    promise.Finish(std::move(record));
  });
  return promise.GetPending();
}

}  // namespace HttpTools
