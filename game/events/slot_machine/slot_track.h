// The stage on the slot machine's screen: how full its bar is, and what it gives. The manager has paid long before;
// this shows what was shown last and catches up.
#pragma once

#include <functional>

#include "game/core/motions.h"
#include "game/events/slot_machine/slot_machine_mgr.h"
#include "game/events/slot_machine/slot_widgets.h"

class SlotTrack {
 public:
  void Init(Orvane_UISlotActivityViewBinding& view, std::function<void(int)> tokens_landed);
  void Show();             // what is stored now
  engine::Task CatchUp();  // with what is stored now
  void Settle() { motions_.Complete(); }

 private:
  void ShowStage();
  void ShowProgress();
  void ShowAwards(const SlotStageConfig& stage);
  engine::Task Fill(int from, int to, int target);
  void GiveAwards();  // of the stage that shows; the next one's take their place
  void Float(const engine::Rect& from, const std::vector<Orvane_PropConfig>& awards);
  void FlyTokens(Orvane_UISlotActivityAward& award, int count);
  engine::Task Celebrate();
  glm::vec2 InShow(const engine::Rect& rect) const;

  Orvane_UISlotActivityViewBinding* view_ = nullptr;
  std::function<void(int)> tokens_landed_;
  int stage_ = 0, points_ = 0;  // as shown
  WidgetList<Orvane_UISlotActivityAward> awards_, flying_;
  WidgetList<engine::Rect> plus_signs_;
  WidgetList<Orvane_UISlotActivityFloatAward> floating_;
  Motions motions_;
};
