// A pack, sold on a few days of the month, with which things to collect count twice for two days.
#pragma once

#include <vector>

#include "game/core/prop_config.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

class Orvane_DoubleCollectMgr final : public Singleton<Orvane_DoubleCollectMgr>, public GameEvent {
 public:
  static constexpr int OpenLevel = 2147483647;               // nobody gets there: for now it is not offered
  static const std::vector<Orvane_PropConfig>& GiftItems();  // the first one is what it is about

  void Start() override;

  bool GetDoubleCollectState() const { return PrefsStore::GetBool(cv_Z4K9DoubleCollectState); }
  Ticks GetDoubleCollectTimeLeft() const {
    return PrefsStore::GetTime(cv_Z4K9DoubleCollectEndTime) - TimeUtil::GetUtcNow();
  }
  bool IsDoubleCollectExpired() const { return GetDoubleCollectTimeLeft() <= Ticks(0); }
  void CheckDoubleCollectOpen();
  void CheckDoubleCollectEnd();
};
