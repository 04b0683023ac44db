// Made-up players, with whom testers fill the leaderboards of a test server.
#include "engine/data/random.h"
#include "game/backend/client/account.h"
#include "game/backend/client/constants.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/backend/wrapper/json_record.h"
#include "game/backend/wrapper/work.h"
#include "game/core/player_names.h"

using backend_work::CodeOf;

engine::Task Orvane_BackendMgr::AddFakeData(int index) { return backend_work::Start(MakeUp(index), false); }

engine::Task Orvane_BackendMgr::MakeUp(int index) {
  auto login = HaldorSdk::UserUidLogin("fake_user_" + std::to_string(index), Constants::Uid_Category_Device);
  co_await login;
  if (CodeOf(login, "UserUidLogin") != 200 || !login.Value()->serverUserInfo) co_return;
  HaldorData data;
  data.PortraitId = PortraitTable::GetRandomPortraitId();
  data.Name = PlayerNameGenerator::MakeDefaultName();
  for (int* value : {&data.CurLevel, &data.Star, &data.CRScore}) *value = engine::TheRandom().Int(1, 20);
  auto save = HaldorSdk::UserSaveData(login.Value()->serverUserInfo->userId,
                                      "{\"userData\":" + json_record::ToJson(data) + "}");
  co_await save;
  CodeOf(save, "UserSaveData");
}
