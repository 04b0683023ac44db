// The bank that won levels fill with coins, and that is sold when it is full. The publisher offers it, keeps its coins,
// and counts down the time in which a full one can be bought.
#pragma once

#include "game/core/prefs_store.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

namespace publisher {
struct Item;
}

class Orvane_PiggyBankMgr final : public Singleton<Orvane_PiggyBankMgr>, public GameEvent {
 public:
  int ShownCoins = -1;  // what home showed last; below 0: nothing yet

  void Start() override;
  void LevelWon(const WonLevel& level) override;

  bool GetPiggyBankState() const { return PrefsStore::GetBool(cv_Z4K9PiggyBankState); }
  int GetPiggyBankCoinAdd() const { return PrefsStore::GetInt(cv_Z4K9PiggyBankCoinAdd); }
  int GetPiggyBankMax() const { return PrefsStore::GetInt(cv_Z4K9PiggyBankMax); }
  int GetPiggyBankMin() const { return PrefsStore::GetInt(cv_Z4K9PiggyBankMin); }  // to be sold; −1: only when full
  int GetPiggyBankParam() const;                                                   // the coins in it
  int64_t GetPiggyBankEndTime() const;  // seconds left to buy a full one; −1 when nobody offers it
  bool IsOffered() const { return GetPiggyBankState() && GetPiggyBankEndTime() >= 0; }
  bool IsFull() const { return GetPiggyBankParam() >= GetPiggyBankMax(); }

  void RefreshOpsItem();  // when home opens
  void StartPiggyBank();
  void AddPiggyBankCoins(int amount);
  void EndPiggyBank();
};
