/*
 * Builds the texts that the settings object derives from its fields: the root address, the JSON
 * line about the player, and the log lines.
 */
#include "game/backend/client/sdk_config.h"

#include "engine/data/settings.h"
#include "game/backend/client/haldor_sdk.h"
#include "game/backend/client/json_text.h"

// The cast keeps the low eight bits of the setting, so 300 would become 44.
SdkConfig::SdkConfig() : scramblingKey(static_cast<uint8_t>(engine::settings::Int("backend.scramblingKey"))) {}

// The address is stored, not computed on use: after a change of hostName or port this must be
// called again. InitHttpsProtocol does so itself.
void SdkConfig::RefreshRequestUrl() {
  requestUrl = requestProtocol + hostName + ":" + std::to_string(port) + "/haldorServer/";
}

void SdkConfig::InitHttpsProtocol(bool isHttps) {
  requestProtocol = isHttps ? "https://" : "http://";
  RefreshRequestUrl();
}

// Texts go through JsonText, which adds the quotation marks, while the platform stays a bare
// number. A missing userCategory is written as an empty text.
std::string SdkConfig::getBaseData() const {
  return "{\"version\":" + JsonText(version) + ",\"platform\":" + std::to_string(platformId) +
         ",\"userCategory\":" + JsonText(userCategory.value_or("")) + ",\"country\":" + JsonText(country) +
         ",\"origin\":" + JsonText(origin) + ",\"campaign\":" + JsonText(campaign) + "}";
}

void SdkConfig::PrintInfo() const {
  HaldorSdk::Log(std::string("### SdkVersion:") + SdkVersion);
  HaldorSdk::Log("### Request url:" + requestUrl);
  HaldorSdk::Log("### Project id:" + projectId);
  HaldorSdk::Log("### Game version:" + version);
  HaldorSdk::Log("### Language:" + language);
  HaldorSdk::Log("### Res version:" + resVersion);
  HaldorSdk::Log("### PlatformID:" + std::to_string(platformId) + ";ChannelID:" + std::to_string(channelId) +
                 ";UserCategory:" + userCategory.value_or(""));
}
