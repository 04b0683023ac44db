// How many rewarded videos the player watched today, for each place that offers them.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/data/every.h"
#include "game/core/tick.h"
#include "game/ids/ads.h"

class UserAdData final : public UpdatableSingleton<UserAdData> {
 public:
  void Init() override;
  void CountRewardedVideo(AdPlacement placement);
  int GetUseCount(AdPlacement placement) const;

 protected:
  void OnTick() override;

 private:
  void Load();
  void Save() const;
  std::vector<std::pair<std::string, int>> counts_;  // by the placement's name, in the order of their first use
  double last_interstitial_ = 0;                     // seconds since 0001-01-01, on the local clock
  engine::Every look_{1};
};
