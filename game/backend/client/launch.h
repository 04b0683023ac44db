// What a client may ask for at its start, all in one exchange, and configuration items by their digests.
#pragma once

#include "game/backend/client/account.h"
#include "game/backend/client/mail.h"
#include "game/backend/client/ranks.h"
#include "game/backend/client/senior_groups.h"

using ConfigMd5Dict = wire::Dictionary<int32_t, wire::Text>;  // category to the digest of what the client holds

struct LaunchParams {
  std::vector<int32_t> keyList;  // Constants::launch_key_*
  std::vector<int32_t> topCategoryList;
  ConfigMd5Dict configMd5Dict;
};

struct ConfigInfo {
  int32_t category = 0;  // Constants::config_category_*
  bool isUpdate = false;
  wire::Text md5;
  wire::Text value;

  void Deserialize(auto& r) { r(category, isUpdate, md5, value); }
};

// One strategy of the operators that is assigned to the user.
struct UserStrategy {
  wire::Text id;
  int32_t cycleIndex = 0;
  int64_t remainingTime = 0;
  int64_t createTime = 0;
  int64_t baseStartTime = 0;
  int64_t baseEndTime = 0;
  std::vector<wire::Text> strategyInfoList;  // JSON, each with its key as "_id"

  void Deserialize(auto& r) {
    r(id, cycleIndex, remainingTime, createTime, baseStartTime, baseEndTime, strategyInfoList);
  }
};

// What was not asked for, or not answered, is absent.
struct Res_Launch {
  int32_t code = 0;
  int64_t serverTime = 0;
  std::optional<std::vector<UserEmail>> userEmailsList;
  std::optional<TopInfoDictionary> topInfoDictionary;
  std::optional<TeamTopInfoDictionary> teamTopInfoDictionary;
  std::optional<std::vector<UserStrategy>> userStrategyList;
  int32_t refreshSecond = 0;
  std::optional<ServerUserInfo> serverUserInfo;
  wire::Text userTeamId;
  std::optional<std::vector<ConfigInfo>> configInfoList;
  std::optional<std::vector<SeniorGroupInfo>> seniorGroupInfoList;

  void Deserialize(auto& r) {
    for (uint32_t sections = r.Map(); sections > 0; --sections) {
      int32_t key = 0;
      r(key);
      switch (key) {
        case Constants::launch_key_1_server_time:
          r(serverTime);
          break;
        case Constants::launch_key_2_top:
          r(refreshSecond);
          ReadTops(r, topInfoDictionary.emplace(), teamTopInfoDictionary.emplace());
          break;
        case Constants::launch_key_3_email:
          r.Some(userEmailsList);
          break;
        case Constants::launch_key_4_strategy:
          r.Some(userStrategyList);
          break;
        case Constants::launch_key_5_user_data:
          r(serverUserInfo);
          break;
        case Constants::launch_key_6_team_info:
          r.Array(), r(userTeamId);
          break;
        case Constants::launch_key_7_config_info:
          r.Some(configInfoList);
          break;
        case Constants::launch_key_8_senior_group:
          r.Some(seniorGroupInfoList);
          break;
        default:
          r.Skip();
      }
    }
  }
};

struct Res_QueryConfigInfo {
  int32_t code = 0;
  std::vector<ConfigInfo> configInfoList;

  void Deserialize(auto& r) { r(configInfoList); }
};

namespace HaldorSdk {

engine::Pending<Res_Launch> Launch(const wire::Text& userId, const std::optional<LaunchParams>& launchParams);
engine::Pending<Res_QueryConfigInfo> QueryConfigInfo(const wire::Text& userId, const ConfigMd5Dict& configMd5Dict);

}  // namespace HaldorSdk
