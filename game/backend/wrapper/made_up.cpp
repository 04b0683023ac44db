// Made-up players, with whom testers fill the leaderboards and races of a test server.
#include "engine/data/random.h"
#include "game/backend/client/account.h"
#include "game/backend/client/constants.h"
#include "game/backend/client/groups.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/backend/wrapper/json_record.h"
#include "game/backend/wrapper/work.h"
#include "game/core/player_names.h"

using backend_work::CodeOf;
using backend_work::Log;
using engine::TheRandom;

namespace {

// He logs in as if from a device of his own. Without an id it went wrong.
engine::Task Enter(std::string device, wire::Text* user) {
  // The id travels as the device id of a device login, so the same text stands for the same device
  // on a later call.
  auto login = HaldorSdk::UserUidLogin(device, Constants::Uid_Category_Device);
  co_await login;
  // Leaving early keeps *user empty, which is how both callers learn that there is nobody to go on
  // with.
  if (CodeOf(login, "UserUidLogin") != 200) co_return;
  Log("使用假UID登录成功");
  if (login.Value()->serverUserInfo) *user = login.Value()->serverUserInfo->userId;
}

}  // namespace

engine::Task Orvane_BackendMgr::AddFakeData(int index) { return backend_work::Start(MakeUp(index), false); }

// Logs in first, then saves a random profile under the id it got. The index is part of the device
// name: 7 gives "fake_user_7", and calling again with 7 logs in with that device again instead of
// a further one.
engine::Task Orvane_BackendMgr::MakeUp(int index) {
  wire::Text user;
  co_await Enter("fake_user_" + std::to_string(index), &user);
  if (!user) co_return;
  HaldorData data;
  data.PortraitId = PortraitTable::GetRandomPortraitId();
  data.Name = PlayerNameGenerator::MakeDefaultName();
  // Each field gets a draw of its own; one draw for all three would make level, stars and score
  // equal.
  for (int* value : {&data.CurLevel, &data.Star, &data.CRScore}) *value = TheRandom().Int(1, 20);
  // A save wants the profile inside a "userData" object, unlike the join in MakeUpRival, which
  // takes the bare profile text.
  auto save = HaldorSdk::UserSaveData(user, "{\"userData\":" + json_record::ToJson(data) + "}");
  co_await save;
  if (CodeOf(save, "UserSaveData") == 200) Log("添加假数据成功");
}

engine::Task Orvane_BackendMgr::AddFakeDataOfGroup(int kind, DateTime start, DateTime end, int level) {
  return backend_work::Start(MakeUpRival(kind, start, end, level), false);
}

engine::Task Orvane_BackendMgr::MakeUpRival(int kind, DateTime start, DateTime end, int level) {
  wire::Text user;
  // A new GUID each time, so repeated calls fill a group with different players.
  co_await Enter(engine::NewGuid(), &user);
  if (!user) co_return;
  HaldorData data;
  // For other kinds the profile goes out with its default values; of the two named here, each
  // fills just the one count that belongs to it.
  if (kind == kGraduates || kind == kCupRace) {
    data.Name = PlayerNameGenerator::MakeDefaultName();
    (kind == kCupRace ? data.CupCnt : data.RoundCompCnt) = TheRandom().Int(1, 21);
  }
  auto join = HaldorSdk::GroupJoin(JoinGroupParams{user, HaldorDefine::DateTimeToServerTime(start),
                                                   HaldorDefine::DateTimeToServerTime(end), json_record::ToJson(data),
                                                   kind, level});
  co_await join;
  if (CodeOf(join, "GroupJoin") == 200) Log("加入小组成功");
}
