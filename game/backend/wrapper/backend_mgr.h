// The game's way to its online backend. Every call returns at once; what it starts runs by itself, and the task that
// some return only waits for it.
//
// Nothing is sent yet: the ids of groups and team are those that were stored, uploads go nowhere.
#pragma once

#include "engine/app/task.h"
#include "game/backend/wrapper/haldor_define.h"

namespace HaldorDefine {
struct UserTeamData;
}

class Orvane_BackendMgr {
 public:
  static Orvane_BackendMgr& Instance();

  engine::Task Login(HaldorDefine::LoginType type, bool showWaiting) { return {}; }
  engine::Task LoadStrategy(bool showWaiting) { return {}; }
  engine::Task QueryServerTime(bool showWaiting) { return {}; }
  engine::Task RefreshUserTeamData(bool showWaiting) { return {}; }
  const HaldorDefine::UserTeamData* GetUserTeamData() const { return nullptr; }  // none until it was asked for

  void SaveData(const HaldorDefine::DataFields& fields) {}
  void SaveDataWithCallback(const HaldorDefine::DataFields& fields) {}
  enum Group { kGraduates, kCupRace, kSkyRace, kSpaceMission };
  void SaveGroupData(int kind, const HaldorDefine::DataFields& fields) {}

  std::string GroupId(int kind) const;  // empty without a group, or a team
  std::string TeamId() const;
  std::string TeamName() const { return {}; }
};
