// The key hunt's strip on home, over the island. What levels brought flies into it, fills stage after
// stage, and hands out their prizes.
#pragma once

#include "game/events/collect_activity/collect_activity_mgr.h"
#include "game/events/collect_activity/collect_widgets.h"
#include "game/mainscreen/home/home_strip.h"
#include "ui/collect_strip_binding.h"

class CollectStrip final : public CollectStripBinding, public HomeStrip {
 public:
  ~CollectStrip() override;
  void Setup(std::function<void()> changed, engine::Rect& target) override;
  void Refresh() override;
  void Tick() override;
  engine::Task Greet(Pops* news) override;

 private:
  void SetupLocked();
  engine::Task Credit();  // all that was found since the last time, and prizes that nobody claimed yet
  void ShowStage(int stage, int found);
  void ShowFound(int found, int target);
  engine::Task Fly(int found);
  engine::Task Fill(CollectCredit credit);
  engine::Task SwapPrize(int stage);
  engine::Task HandOut(int stage, int found);
  engine::Task OpenClaim(int mode);

  std::function<void()> changed_;
  engine::Ref<engine::Rect> target_;
  engine::Ref<Orvane_UICollectActivityAward> award_;
  engine::Ref<Orvane_CollectActivityItem> item_, flying_;
  engine::Tween swap_;
};
