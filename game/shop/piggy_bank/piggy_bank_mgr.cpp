#include "game/shop/piggy_bank/piggy_bank_mgr.h"

void Orvane_PiggyBankMgr::LevelWon(const WonLevel&) {
  if (GetPiggyBankState() && GetPiggyBankCoinAdd() > 0) AddPiggyBankCoins(GetPiggyBankCoinAdd());
}
