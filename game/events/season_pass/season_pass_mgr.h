// The season: a calendar month in which stars from won levels open stage after stage. Each stage has a free prize and
// one of the pass, which is sold. Stars after the last stage fill a bank of coins, which is the pass's too.
//
// What was reached and not claimed is paid when the season ends. A pass that is paid late counts for the season in
// which it arrives; if none runs, or that one has its pass, for the next.
#pragma once

#include <vector>

#include "game/core/prop_config.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

enum class SeasonAwardKind { Privilege, Prop, Box };

struct SeasonAward {
  SeasonAwardKind Kind = SeasonAwardKind::Privilege;
  std::vector<Orvane_PropConfig> Items;  // one for a Prop, none for a Privilege
  int BoxStyle = 0;                      // 1 to 6: the picture of a Box
};

struct SeasonStage {
  int Target = 0;  // stars
  SeasonAward FreeAward, PassAward;
  const SeasonAward& Award(bool free) const { return free ? FreeAward : PassAward; }
};

// How far a season has come: the stage that is being filled, from 1 on, its stars, and points in the bank.
struct SeasonProgress {
  int stage = 1, stars = 0, bank = 0;
  bool operator==(const SeasonProgress&) const = default;
};

class Orvane_SeasonPassMgr final : public Singleton<Orvane_SeasonPassMgr>, public GameEvent {
 public:
  static constexpr int kBankUnit = 100, kBankLimit = 10000;
  static const std::vector<SeasonStage>& Stages();

  void Start() override;
  EventGain Gain(const WonLevel& level) const override;
  void LevelWon(const WonLevel& level) override;

  bool IsSeasonOpen() const { return IsActivityOpen(cv_Z4K9SeasonState); }
  bool HasSeasonTimeLeft() const { return GetSeasonTimeLeft() > Ticks(0); }
  Ticks GetSeasonTimeLeft() const;
  bool HasPass() const { return PrefsStore::GetBool(cv_Z4K9SeasonPassState); }
  bool IsPassOnOffer() const;  // a season runs, and the player has not bought its pass yet

  SeasonProgress Reached() const;
  SeasonProgress Shown() const;  // as the player saw it last
  void SetShown(const SeasonProgress& shown);
  bool HasUnseenStage() const { return IsSeasonOpen() && Shown().stage < Reached().stage; }
  float GetSeasonProgress() const;  // 0 to 1, of the next stage or bank unit; 1 while there is something new to see
  int CountSeasonUnclaimed() const;
  int GetSeasonNewBankUnits() const;

  void CreditSeasonStars();  // those that levels brought since the last time
  bool CanClaim(int stage, bool free) const;
  bool ClaimSeasonAward(int stage, bool free);  // false: nothing to claim there

  void TryOpenSeason();
  std::vector<Orvane_PropConfig> EndSeason();  // when it is over: pays and gives what nobody claimed

 private:
  void PassPaid();
  void LookForPass();  // and put it in force
};
