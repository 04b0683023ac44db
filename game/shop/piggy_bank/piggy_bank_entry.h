// The piggy bank's place on home: what it holds. Won coins fly into it.
#pragma once

#include "game/mainscreen/home/home_entry.h"
#include "ui/piggy_bank_entry_binding.h"

class PiggyBankEntry final : public PiggyBankEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override;
  void Opened() override;
  void Refresh() override;
  std::vector<ZEventType> Events() const override { return {bw_OnRefreshPiggyBank}; }
  ReturnFlight Earned() override;

 private:
  engine::Task ShowEarned();
};
