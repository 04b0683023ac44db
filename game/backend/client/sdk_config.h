// What the game tells the backend client about itself and its server. The client keeps the object, so a change is seen
// by the next request.
#pragma once

#include <cstdint>
#include <string>

#include "game/backend/client/wire.h"

struct SdkConfig {
  static constexpr char SdkVersion[] = "2.4.0";

  SdkConfig();  // takes the scrambling key from the settings

  std::string hostName;
  int32_t port = 0;
  std::string requestUrl;  // the root of every address, see RefreshRequestUrl
  std::string requestProtocol = "http://";
  int32_t requestTimeOutSecond = 15;  // 0 or less means 15
  uint8_t scramblingKey = 0;          // shared with the server
  std::string projectId;
  std::string version;
  std::string resVersion;  // only logged
  int32_t platformId = 0;  // Constants::platform_*
  int32_t channelId = 0;   // Constants::channel_*
  wire::Text userCategory;
  std::string country;
  std::string origin;
  std::string campaign;
  std::string language;
  std::string baseLabel;  // see getBaseData

  void RefreshRequestUrl();
  void InitHttpsProtocol(bool isHttps);
  void ResetHttpRequestTimeOutSecond() { requestTimeOutSecond = 15; }
  std::string getBaseData() const;  // who plays, as one line of JSON
  void PrintInfo() const;
};
