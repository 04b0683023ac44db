// Milestones that the attribution service counts: sent once ever, once a day, or every time. Those of play time are
// found here, once a second.
//
// A name that the service does not know is logged and not remembered.
#pragma once

#include <string>

#include "engine/data/every.h"
#include "game/core/tick.h"
#include "game/ids/products.h"

class AnalyticsTracker final : public UpdatableSingleton<AnalyticsTracker> {
 public:
  void Init() override;  // after the play time's own

  static void TrackOnce(const std::string& name);
  static void TrackDaily(const std::string& name);
  static void TrackRepeat(const std::string& name);
  static void TrackPurchase(ProductId product, PayScene scene);  // before its goods are given

 protected:
  void OnTick() override;

 private:
  float total_ = 0, today_ = 0;  // seconds played, as of the last check
  engine::Every look_{1};
};

namespace AnalyticsEventTable {
std::string GetAdjustId(const std::string& name);
}
