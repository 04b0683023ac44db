/*
 * Runs one bank at a time, from the publisher's offer to its end. The running flag, the coins per
 * win and the maximum are kept in the prefs, while the coins themselves are kept in the
 * publisher's item. StartPiggyBank copies the offer's numbers, LevelWon adds coins, filling the
 * bank starts the countdown, and EndPiggyBank closes it. Home hears of the start and the end
 * through bw_OnRefreshPiggyBank.
 */
#include "game/shop/piggy_bank/piggy_bank_mgr.h"

#include <algorithm>

#include "engine/data/words.h"
#include "game/core/event_system.h"
#include "game/core/product_tables.h"
#include "game/platform/ads_wrapper.h"
#include "game/platform/store.h"
#include "outside/publisher/publisher.h"

namespace {

constexpr char kItem[] = "ps_piggyBank";

// Unreadable and negative text both count as 0, so callers need only test for 0.
int Number(const std::string& text) { return std::max(0, engine::ReadNumber<int>(text).value_or(0)); }

// None when it is something else than a piggy bank.
const publisher::Item* FindBank() {
  const publisher::Item* item = publisher::FindItem(kItem);
  return item && item->Info("UI") == "piggy" ? item : nullptr;
}

}  // namespace

void Orvane_PiggyBankMgr::Start() {
  // The coins are read inside the function, so a sale brings what the bank holds when the store
  // asks, not what it held at start.
  PlatformMgr::Sell(fp_PiggyBank, {[this](PayScene) -> PlatformMgr::Sale {
                                     return {{{fr_Coin, GetPiggyBankParam()}}, bi_coin, fq_PiggyBank};
                                   },
                                   [this] {  // one that is paid late leaves the next bank alone, which still fills
                                     if (!FindBank() || IsFull()) EndPiggyBank();
                                   },
                                   kItem});
}

void Orvane_PiggyBankMgr::LevelWon(const WonLevel&) { AddPiggyBankCoins(GetPiggyBankCoinAdd()); }

int Orvane_PiggyBankMgr::GetPiggyBankParam() const {
  const publisher::Item* bank = FindBank();
  return bank ? Number(bank->extra) : 0;
}

int64_t Orvane_PiggyBankMgr::GetPiggyBankEndTime() const { return FindBank() ? publisher::SecondsLeft(kItem) : -1; }

void Orvane_PiggyBankMgr::RefreshOpsItem() {
  const publisher::Item* bank = FindBank();
  if (!bank) return;
  AdsWrapper::ShowOpsItem(kItem);
  CommonUtil::SetProductPrice(fp_PiggyBank, engine::ReadNumber<float>(bank->price).value_or(0));
  // Only a count that was never set is filled in. Overwriting a real one would lose the difference
  // that PiggyBankEntry::Earned still has to let fly.
  if (ShownCoins < 0) ShownCoins = GetPiggyBankParam();
}

// One that would never fill does not begin.
void Orvane_PiggyBankMgr::StartPiggyBank() {
  const publisher::Item* bank = FindBank();
  if (GetPiggyBankState() || !bank) return;
  int add = Number(bank->Info("coin_add")), max = Number(bank->Info("coin_max"));
  // Checked before the first write, so a refused offer leaves the prefs as they were.
  if (add == 0 || max == 0) return;
  PrefsStore::SetBool(cv_Z4K9PiggyBankState, true);
  PrefsStore::SetInt(cv_Z4K9PiggyBankCoinAdd, add);
  PrefsStore::SetInt(cv_Z4K9PiggyBankMax, max);
  PrefsStore::SetInt(cv_Z4K9PiggyBankMin, -1);
  ShownCoins = GetPiggyBankParam();
  ZEventSystem::Dispatch(bw_OnRefreshPiggyBank);
}

void Orvane_PiggyBankMgr::AddPiggyBankCoins(int amount) {
  if (amount <= 0 || !GetPiggyBankState() || !FindBank()) return;
  int before = GetPiggyBankParam(), max = GetPiggyBankMax();
  // The sum is made in 64 bits so that it cannot overflow before it is capped: 95 and 10 with a
  // maximum of 100 give 100.
  int after = static_cast<int>(std::min<int64_t>(static_cast<int64_t>(before) + amount, max));
  publisher::Keep(kItem, std::to_string(after));
  // Only the win that crosses the maximum starts the countdown. A later win finds before equal to
  // max, and so does not start it anew.
  if (before < max && after >= max) publisher::StartCountdown(kItem);
}

void Orvane_PiggyBankMgr::EndPiggyBank() {
  if (!GetPiggyBankState()) return;
  // The flag goes off before the event is sent, because PiggyBankEntry reads it again through View
  // when home refreshes.
  PrefsStore::SetBool(cv_Z4K9PiggyBankState, false);
  publisher::Close(kItem);
  ZEventSystem::Dispatch(bw_OnRefreshPiggyBank);
}
