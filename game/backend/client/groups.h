// Groups: the players whom the backend gathers for one event of one kind, each with a text of data that all members
// see.
#pragma once

#include "engine/app/pending.h"
#include "game/backend/client/wire.h"

struct JoinGroupParams {
  wire::Text userId;
  int64_t startTime = 0;  // ms since 1970, UTC
  int64_t endTime = 0;
  wire::Text data;
  int32_t category = 0;
  int32_t level = 0;
};

struct QueryGroupByCodeParams {
  wire::Text userId;
  int64_t startTime = 0;
  int64_t endTime = 0;
  int32_t category = 0;
  int32_t level = 0;
};

struct Res_GroupInfo {
  int32_t code = 0;
  wire::Text groupId;
  std::optional<wire::Dictionary<std::string, wire::Text>> memberInfoDict;
  int32_t level = 0;

  void Deserialize(auto& r) { r(groupId, memberInfoDict, level); }
};

struct Res_GroupSaveData {
  int32_t code = 0;
};

namespace HaldorSdk {

engine::Pending<Res_GroupInfo> GroupJoin(const std::optional<JoinGroupParams>& joinGroupParams);
engine::Pending<Res_GroupInfo> GroupQuery(const wire::Text& groupId, int32_t category);
engine::Pending<Res_GroupInfo> GroupQueryByCode(const std::optional<QueryGroupByCodeParams>& queryGroupByCodeParams);
engine::Pending<Res_GroupSaveData> GroupSaveData(const wire::Text& userId, const wire::Text& groupId,
                                                 const wire::Text& data, int32_t category);

}  // namespace HaldorSdk
