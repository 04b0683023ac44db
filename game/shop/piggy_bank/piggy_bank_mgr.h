// The bank that won levels fill with coins, and that is sold when it is full.
#pragma once

#include "game/core/prefs_store.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

class Orvane_PiggyBankMgr final : public Singleton<Orvane_PiggyBankMgr>, public GameEvent {
 public:
  void LevelWon(const WonLevel& level) override;

  bool GetPiggyBankState() const { return PrefsStore::GetBool(cv_Z4K9PiggyBankState); }
  int GetPiggyBankCoinAdd() const { return PrefsStore::GetInt(cv_Z4K9PiggyBankCoinAdd); }
  void AddPiggyBankCoins(int amount) {}
};
