/*
 * Shows the bank on home by ShownCoins, which may lag behind the coins really saved. Earned hands
 * home the difference as a flight of coins, and ShowEarned then brings the number up to date.
 */
#include "game/shop/piggy_bank/piggy_bank_entry.h"

#include "game/shop/piggy_bank/piggy_bank_mgr.h"

namespace {

Orvane_PiggyBankMgr& Bank() { return Orvane_PiggyBankMgr::GetInstance(); }

}  // namespace

UIViewId PiggyBankEntry::View() const { return Bank().IsOffered() ? dz_PiggyBank : dz_None; }

void PiggyBankEntry::Opened() { Bank().RefreshOpsItem(); }

void PiggyBankEntry::Refresh() {
  bool full = Bank().ShownCoins >= Bank().GetPiggyBankMax();
  bg_entry_desc_bg_piggy_bank_txt()->SetActive(!full);
  bg_entry_desc_bg_piggy_bank_full_txt()->SetActive(full);
  // ShownCoins is -1 before anything was shown, which must not appear as a number.
  if (!full) bg_entry_desc_bg_piggy_bank_txt().text().SetText(std::to_string(std::max(0, Bank().ShownCoins)));
}

ReturnFlight PiggyBankEntry::Earned() {
  if (!Bank().GetPiggyBankState()) return {};
  // With 50 saved and 30 shown, 20 coins fly.
  return {Bank().GetPiggyBankParam() - Bank().ShownCoins, q_UI_ICON_COMMON_PROP_COIN, 1, {-150, 0}, [this] {
            return ShowEarned();
          }};
}

engine::Task PiggyBankEntry::ShowEarned() {
  Bank().ShownCoins = Bank().GetPiggyBankParam();
  Refresh();
  co_return;
}
