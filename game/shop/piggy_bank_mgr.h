// The bank that won levels fill with coins, and that is sold when it is full.
#pragma once

#include "game/core/singleton.h"
#include "game/state/prefs_store.h"

class Orvane_PiggyBankMgr final : public Singleton<Orvane_PiggyBankMgr> {
 public:
  bool GetPiggyBankState() const { return PrefsStore::GetBool(cv_Z4K9PiggyBankState); }
  int GetPiggyBankCoinAdd() const { return PrefsStore::GetInt(cv_Z4K9PiggyBankCoinAdd); }
  void AddPiggyBankCoins(int amount) {}
};
