// Three packs for the weekend, each sold once, to players in a team. Who buys one also gives the whole team something:
// the store brings the buyer's goods, and the gift follows as soon as the backend takes it.
#pragma once

#include <vector>

#include "game/core/prop_config.h"
#include "game/core/shared_task.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

struct TeamGiftTier {
  ProductId Product = fp_None;
  int BuyLimit = 1;
  PrefKey BuyCountKey{};
  std::vector<Orvane_PropConfig> Items;
  WelfareKind Welfare{};

  bool IsBought() const { return PrefsStore::GetInt(BuyCountKey) >= BuyLimit; }
};

class Orvane_TeamGiftMgr final : public Singleton<Orvane_TeamGiftMgr>, public GameEvent {
 public:
  static const std::vector<TeamGiftTier>& Tiers();

  void Start() override;
  void CheckExpire() override;

  bool IsTeamGiftOpen() const { return IsActivityOpen(cv_Z4K9TeamGiftActivityState); }
  bool IsTeamGiftEnded() const {
    return IsActivityEnded(cv_Z4K9TeamGiftActivityState, cv_Z4K9TeamGiftActivityEndTime,
                           cv_Z4K9TeamGiftActivityStartTime);
  }
  bool IsAllTeamGiftBought() const;
  Ticks GetTeamGiftTimeLeft() const;
  void TryStartTeamGift();

 private:
  engine::Task GiveTeam();
  SharedTask giving_;
  double next_try_ = 0;
};
