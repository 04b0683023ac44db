// dz_SlotActivity: the slot machine, over the whole screen. A spin's cost and prize are stored before the reels turn;
// nobody gets more or less by what he does to this view.
#pragma once

#include <vector>

#include "game/core/motions.h"
#include "game/core/ui_mgr.h"
#include "game/events/slot_machine/slot_reels.h"
#include "game/events/slot_machine/slot_track.h"
#include "game/levelflow/show_fly.h"
#include "game/match/guide_view.h"
#include "game/widgets/show_coin.h"
#include "game/widgets/top_widget.h"

class Orvane_UISlotActivityView final : public Orvane_UISlotActivityViewBinding {
 public:
  void OnInit() override;
  void SetSize() override;
  void Refresh() override;
  void OnShow() override;
  void OnUpdate() override;
  void OnClose() override;

  void ChangeBet(int from, int to, bool by_player);
  void AddTokens(int count);  // to those that are shown

 private:
  void ListenToSpinButton(const UIElement& button);
  void ListenToOthers();

  bool Spinning() const { return spin_.Running(); }
  void StartSpin();
  void SetPressed(bool on);
  void SetAuto(bool on);
  void CheckLongPress();
  void ShowCharge(bool on);
  engine::Task Spin();
  SlotSpin Pay();
  engine::Task ShowPrize(SlotSpin spin);
  engine::Task ShowThreeOfAKind(SlotPrizeKind symbol);
  engine::Task FlyPoints(SlotSpin spin);
  std::shared_ptr<FlyHandle> FlyPointsFrom(int reel, int points, float delay);
  engine::Task FlyCoins(int coins);

  void RefreshSpinButton();
  void RefreshFreeSpins();
  void RefreshBet();
  void ShowTokenBubble(bool on);

  engine::Task Begin();
  engine::Task ShowGuides();
  engine::Task ShowLongPressGuide();
  engine::Task ShowGuide(Orvane_GuideParam guide, UIElement text_at);
  Orvane_GuideParam SpinGuide(const char* text);
  void Leave(bool give_up);

  SlotReels reels_{};
  SlotTrack track_;
  Orvane_UITopWidget* bar_ = nullptr;
  Orvane_UICommonShowCoin* coins_ = nullptr;
  Orvane_UISlotActivityMultipleSelect* bets_ = nullptr;
  Orvane_UISlotActivitySlotBubble* bubble_ = nullptr;
  WidgetList<Orvane_UISlotActivityPopCount> counts_;

  engine::TaskHost tasks_;  // all that ends with an opening
  engine::TaskHandle spin_, long_press_guide_;
  engine::Tween turn_, bubble_pop_, bets_leave_;
  Motions motions_;

  double pressed_at_ = 0;
  bool pressed_ = false, held_ = false;  // the spin button is; it was for long enough to spin on
  bool auto_ = false, auto_at_press_ = false;
  bool bet_pressed_ = false, bubble_shown_ = false, bubble_at_press_ = false;
  int tokens_ = 0;                         // as shown
  std::vector<Orvane_PropConfig> awards_;  // of stages that were completed since it opened
};

class Orvane_UISlotActivityViewCtrl final : public UIViewCtrl<Orvane_UISlotActivityView> {
 public:
  Orvane_UISlotActivityViewCtrl();
};
