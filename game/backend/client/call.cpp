/*
 * Decides whether a Call may be sent and logs why not; Post looks at refused_ first and asks
 * Started only after it.
 */
#include "game/backend/client/call.h"

namespace HaldorSdk {

Call& Call::Needs(bool given, const std::string& complaint) {
  if (!given && !refused_) Log(complaint);
  refused_ |= !given;
  return *this;
}

Call& Call::NeedsText(const Text& text, const char* what) {
  return Needs(text && !text->empty(), "### " + std::string(what) + " could not to be null or empty string");
}

bool Call::Started() const {
  if (!IsInit()) {
    Log("### SDK is not init.Please call HaldorSdk.init() when launch application");
    return false;
  }
  Log("### " + std::string(request_) + " Serialize");
  return true;
}

const SdkConfig& Settings() {
  // Static, because the function returns a reference, which must outlive the call.
  static const SdkConfig none;
  const auto config = GetSDKConfig();
  return config ? *config : none;
}

}  // namespace HaldorSdk
