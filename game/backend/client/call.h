// One operation of the backend, written as one statement: the name of its request and where it goes, what must be
// given, and the values that follow the project id. Only for the files that define operations.
#pragma once

#include "game/backend/client/constants.h"
#include "game/backend/client/haldor_sdk.h"
#include "game/backend/client/http_tools.h"
#include "game/backend/client/sdk_config.h"
#include "game/backend/client/wire.h"

namespace HaldorSdk {

using engine::Pending;
using wire::Text;

class Call {
 public:
  Call(const char* request, const char* path) : request_(request), path_(path) {}

  // The first thing that is missing is logged, and nothing is sent.
  Call& Needs(bool given, const std::string& complaint);
  Call& NeedsText(const Text& text, const char* what);

  template <class Reply, class... Values>
  Pending<Reply> Post(const Values&... values) const {
    if (refused_ || !Started()) return Pending<Reply>::Ready(std::nullopt);
    const auto config = GetSDKConfig();
    wire::Writer body;
    try {
      body(config->projectId, values...);
    } catch (const wire::Error& error) {
      engine::Promise<Reply> failed;
      failed.Fail(std::string(request_) + ": " + error.what());
      return failed.GetPending();
    }
    return HttpTools::SendPost<Reply>(config->requestUrl + path_, body.Bytes());
  }

 private:
  bool Started() const;  // and says so in the log

  const char* request_;
  const char* path_;
  bool refused_ = false;
};

// The settings that requests carry; before the start, empty ones.
const SdkConfig& Settings();

}  // namespace HaldorSdk
