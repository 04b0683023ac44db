// A second kind of group, with a ranking and awards of its own.
#pragma once

#include "engine/app/pending.h"
#include "game/backend/client/account.h"
#include "game/backend/client/wire.h"

using TextDictionary = wire::Dictionary<std::string, wire::Text>;

// Arrives as one array in the order of Deserialize: seven plain fields, then three maps. A nil
// text leaves that Text missing, while a nil in place of a map throws.
struct SeniorGroup {
  wire::Text id;
  wire::Text code;
  int32_t category = 0;
  int32_t level = 0;
  int32_t maxMemberCount = 0;
  int32_t validTimeInSecond = 0;
  int32_t calculateTimeInSecond = 0;
  TextDictionary memberInfoDict;
  TextDictionary completedMemberInfoDict;
  TextDictionary groupAwardDict;

  void Deserialize(auto& r) {
    r(id, code, category, level, maxMemberCount, validTimeInSecond, calculateTimeInSecond);
    r(memberInfoDict, completedMemberInfoDict, groupAwardDict);
  }
};

// Deserialize follows the order of the wire, which is not that of the fields: awards first, then
// the ranking, then userTopIndex.
struct SeniorGroupTop {
  TextDictionary memberInfoDict;  // in the order of their places
  int32_t userTopIndex = 0;
  TextDictionary topAwardDict;

  void Deserialize(auto& r) {
    r(topAwardDict);
    // The ranking comes as an array of pairs, not as a map, so reading memberInfoDict directly
    // would throw. Each pair [member, info] is opened by hand and stored by Renew, which keeps the
    // order of arrival. A member that comes twice keeps its first place and takes the later info.
    r.Each([&] {
      std::string member;
      r.Array();
      r(member);
      r(memberInfoDict.Renew(member));
    });
    r(userTopIndex);
  }
};

struct Res_SeniorGroup {
  int32_t code = 0;
  std::optional<SeniorGroup> seniorGroup;
  std::optional<SeniorGroupTop> seniorGroupTop;

  void Deserialize(auto& r) {
    // Both parts lie in one more array inside the reply, which has to be opened first. Once read,
    // both optionals are set; they stay empty when the reply has a nil for data or a code other
    // than 200.
    r.Array();
    r(seniorGroup, seniorGroupTop);
  }
};

struct SeniorGroupAwardInfo {
  int32_t index = 0;
  wire::Text awardItemId;

  void Deserialize(auto& r) { r(index, awardItemId); }
};

struct Res_SeniorGroupAward {
  int32_t code = 0;
  wire::Dictionary<std::string, SeniorGroupAwardInfo> awardInfoDict;  // "group" and "top"

  void Deserialize(auto& r) {
    // The wire carries no names here, just two records in a row, so the order of this list decides
    // which becomes "group" and which "top". Without data neither key exists and Find returns
    // null.
    for (const char* award : {"group", "top"}) r(awardInfoDict.Renew(award));
  }
};

// A kind of senior group that the server offers, as the launch reply lists it.
struct SeniorGroupInfo {
  int32_t category = 0;
  wire::Text minVersion;
  wire::Text code;
  int32_t status = 0;
  int32_t validTimeInSecond = 0;
  int32_t calculateTimeInSecond = 0;

  void Deserialize(auto& r) { r(category, minVersion, code, status, validTimeInSecond, calculateTimeInSecond); }
};

namespace HaldorSdk {

// The category comes first here but last in the three calls below.
engine::Pending<Res_SeniorGroup> SeniorGroupJoin(int32_t category, const wire::Text& userId, const wire::Text& data);
engine::Pending<Res_SeniorGroup> SeniorGroupQuery(const wire::Text& userId, const wire::Text& groupId,
                                                  int32_t category);
engine::Pending<Res_OperationStatus> SeniorGroupSaveData(const wire::Text& userId, const wire::Text& groupId,
                                                         const wire::Text& data, int32_t category);
engine::Pending<Res_SeniorGroupAward> SeniorGroupAward(const wire::Text& userId, const wire::Text& groupId,
                                                       int32_t category);

}  // namespace HaldorSdk
