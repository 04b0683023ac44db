/*
 * Holds the one config that requests read and passes log lines on to the registered handlers.
 * Until Init has been given a config, IsInit is false and GetSDKConfig returns null. Log prints on
 * the calling thread, but calls handlers directly only on the main one.
 */
#include "game/backend/client/haldor_sdk.h"

#include <atomic>
#include <cstdio>
#include <map>
#include <mutex>
#include <thread>

#include "engine/app/pending.h"
#include "game/backend/client/sdk_config.h"

namespace HaldorSdk {
namespace {

std::shared_ptr<SdkConfig> config;
std::atomic<bool> isLogPrint = true;
std::mutex handlers_mutex;
std::map<int, LogEventHandle> OnLogEvent;
// Set while the program's statics are built, so the thread that does this counts as the main one.
const std::thread::id main_thread = std::this_thread::get_id();

void Tell(const std::string& content) {
  std::unique_lock lock(handlers_mutex);
  const auto handlers = OnLogEvent;  // one of them may add or remove others
  // Released before the calls, because a handler that adds or removes one takes this same mutex.
  lock.unlock();
  for (const auto& [number, handler] : handlers) handler(content);
}

}  // namespace

void Init(std::shared_ptr<SdkConfig> sdkConfig) {
  if (!sdkConfig) return Log("### SDK config is null.Please set the config first.");
  // Stored first, since refreshSdkConfig works on the stored config.
  config = std::move(sdkConfig);
  refreshSdkConfig();
  config->RefreshRequestUrl();
  config->PrintInfo();
}

bool IsInit() { return config != nullptr; }

std::shared_ptr<SdkConfig> GetSDKConfig() { return config; }

void refreshSdkConfig() {
  if (config) config->baseLabel = config->getBaseData();
}

void Log(const std::string& content) {
  if (!isLogPrint) return;
  const std::string line = content + "\n";
  std::fwrite(line.data(), 1, line.size(), stdout);
  if (std::this_thread::get_id() == main_thread) {
    Tell(content);
  } else {
    engine::replies::Post([content] { Tell(content); });
  }
}

void SetLogStatus(bool isOn) { isLogPrint = isOn; }

int RegisterLogEventHandleFunc(LogEventHandle callback) {
  static int last = 0;
  std::lock_guard lock(handlers_mutex);
  // Numbers start at 1 and are not given out again, so removing an old one cannot hit a newer
  // handler.
  OnLogEvent.emplace(++last, std::move(callback));
  return last;
}

void RemoveLogEventHandleFunc(int number) {
  std::lock_guard lock(handlers_mutex);
  OnLogEvent.erase(number);
}

}  // namespace HaldorSdk
