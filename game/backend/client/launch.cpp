/*
 * Sends the launch request and the query for configuration items, reading platform, channel and
 * language from the settings at each call.
 */
#include "game/backend/client/launch.h"

#include "game/backend/client/call.h"

namespace HaldorSdk {

Pending<Res_Launch> Launch(const Text& userId, const std::optional<LaunchParams>& launchParams) {
  const SdkConfig& s = Settings();
  // Post's arguments are evaluated even when launchParams is absent, so empty lists must stand in
  // for it.
  const LaunchParams p = launchParams.value_or(LaunchParams{});
  return Call("Req_Launch", "v7/launch")
      .NeedsText(userId, "launch userId")
      .Needs(launchParams.has_value(), "### launchParams could not to be null")
      .Post<Res_Launch>(userId, s.language, s.platformId, s.channelId, p.keyList, p.topCategoryList, p.configMd5Dict);
}

Pending<Res_QueryConfigInfo> QueryConfigInfo(const Text& userId, const ConfigMd5Dict& configMd5Dict) {
  const SdkConfig& s = Settings();
  return Call("Req_QueryConfigInfo", "v1/queryConfigInfo")
      .Post<Res_QueryConfigInfo>(s.platformId, s.channelId, s.version, userId, s.language, configMd5Dict);
}

}  // namespace HaldorSdk
