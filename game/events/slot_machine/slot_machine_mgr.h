// The slot machine, every other week from Monday to Friday 08:00 UTC. Won levels bring tokens, more with every win in a
// row. Spins cost tokens and pay points, which open 30 stages of awards, one after another.
//
// A spin's cost, its prize and the stages that it completes are stored in one frame; views only show them. When time is
// up the machine runs on for who has tokens left, until he spends them or gives them up.
#pragma once

#include <array>
#include <vector>

#include "game/core/prop_config.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

enum class SlotPrizeKind { Rose, Piggy, Diamond, Coin, Free };  // what the reels show
enum class SlotSpinKind { None, Collect, Coin, Free };          // what a row pays: points, coins, free spins

struct SlotStageConfig {
  int Target = 0;  // points
  std::vector<Orvane_PropConfig> Awards;
  bool ShowAsBox = false;
};

struct SlotSpinResult {
  std::array<SlotPrizeKind, 3> Symbols{};
  SlotSpinKind Kind = SlotSpinKind::Collect;
  int Amount = 0;                                      // for a bet of 1
  int Weight = 0;                                      // by chance
  int SpecialStart = 0, SpecialPeriod = 0;             // without a period it comes once
  bool IsSpecial() const { return SpecialStart > 0; }  // comes with the player's nth spin at a bet, never by chance
};

struct SlotSpin {
  const SlotSpinResult* Result = nullptr;  // none: not enough tokens
  int Multiple = 0;
};

struct SlotExchange {
  int Tokens = 0, Boosters = 0;
};

class Orvane_SlotMachineMgr final : public Singleton<Orvane_SlotMachineMgr>, public GameEvent {
 public:
  EventGain Gain(const WonLevel& level) const override;
  void LevelWon(const WonLevel& level) override;
  void LevelLost() override;

  static constexpr std::array SlotMultiples = {1, 5, 10, 20, 50};   // tokens for a spin, and what it pays
  static constexpr std::array SlotWinStreakMultiples = {1, 5, 10};  // tokens for a level
  static const std::vector<SlotStageConfig>& GetSlotStages();
  static int GetSlotStageIndex();  // the present one
  static const std::vector<SlotSpinResult>& GetSlotSpinTable();
  static int GetSlotSymbolPoints(SlotPrizeKind symbol);

  bool GetSlotMachineState() const { return PrefsStore::GetBool(cv_Z4K9SlotActState); }
  Ticks GetSlotMachineTimeLeft() const;
  void TryStartSlotMachine();
  // Once all stages are done, or time is up and no token is left; `force` gives up those that are.
  SlotExchange EndSlotMachine(bool force);

  // Awards of stages, but for tokens, are added to the list as well.
  SlotSpin SpinSlotMachine(std::vector<Orvane_PropConfig>& awards, bool auto_spin);
  void ClaimSlotStages(std::vector<Orvane_PropConfig>& awards);
  const SlotStageConfig* GetSlotStage(int index) const;  // none outside the track
  bool IsSlotTrackComplete() const;

  int GetSlotMultipleIndex() const;
  int GetSlotMultiple() const { return SlotMultiples[GetSlotMultipleIndex()]; }
  void SetSlotMultipleIndex(int index, bool by_player);
  void CycleSlotMultiple();  // one up, from the last to the first; not while free spins are left
  bool HasSlotFreeTimes() const { return PrefsStore::GetInt(cv_Z4K9SlotActFreeTimes) > 0; }

  int GetSlotWinStreak(int streak) const;  // its place among the multiples
  int GetSlotWinStreakMultiple() const {
    return SlotWinStreakMultiples[GetSlotWinStreak(PrefsStore::GetInt(cv_Z4K9SlotActWinSteak))];
  }
  void ResetSlotWinStreak() { PrefsStore::SetInt(cv_Z4K9SlotActWinSteak, 0); }
};
