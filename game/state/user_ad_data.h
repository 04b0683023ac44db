// How many ads the player watched today: rewarded videos for each place that offers them, full-screen ones for each way
// in which a level ended.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/data/every.h"
#include "game/core/tick.h"
#include "game/ids/ads.h"

class UserAdData final : public UpdatableSingleton<UserAdData> {
 public:
  void Init() override;
  void CountRewardedVideo(AdPlacement placement) { CountUse(NameOf(placement)); }
  void CountInterstitial(InterstitialReason reason);
  int GetUseCount(std::string_view type) const;  // by the name of the placement or the reason
  static int GetInterstitialBlockReason();       // why none may play: 4, the publisher's services are not up; 0

 protected:
  void OnTick() override;

 private:
  void Load();
  void Save() const;
  void CountUse(std::string_view type);
  std::vector<std::pair<std::string, int>> counts_;  // in the order of their first use
  double last_interstitial_ = 0;                     // seconds since 0001-01-01, on the local clock
  engine::Every look_{1};
};
