// The event for players who have won every level: rounds of known levels, ranked in a group.
#pragma once

#include "game/core/singleton.h"
#include "game/state/prefs_store.h"

class Orvane_GraduateMgr final : public Singleton<Orvane_GraduateMgr> {
 public:
  bool IsGraduateOpen() const { return PrefsStore::GetInt(cv_Z4K9GraduateActivityState) > 0; }
};

namespace GraduateMgr {
inline bool IsGraduateOpen() { return Orvane_GraduateMgr::GetInstance().IsGraduateOpen(); }
}  // namespace GraduateMgr
