// A spin as the player sees it: the button, the reels, and how the prize gets to where it belongs.
#include "engine/data/clock.h"
#include "game/core/pop_param.h"
#include "game/core/sound_mgr.h"
#include "game/core/view_flow.h"
#include "game/events/slot_machine/slot_activity_view.h"
#include "game/events/slot_machine/slot_prize_view.h"

using engine::Ease;

namespace {

// The ring appears after 0.2 seconds, by then a fifth full, and automatic spins begin when it is
// full at 1.
constexpr double kChargeShows = 0.2, kSpinsOn = 1;  // seconds that the button is held

Orvane_SlotMachineMgr& Slot() { return Orvane_SlotMachineMgr::GetInstance(); }
void Play(Orvane_AudioName sound) { SoundMgr::GetInstance().PlaySound(sound); }

}  // namespace

// --- The button ------------------------------------------------------------------------------------------------------

void Orvane_UISlotActivityView::ListenToSpinButton(const UIElement& button) {
  button.button().OnMouseDown = [this] {
    pressed_at_ = engine::TheClock().Now();
    held_ = false;
    // Tells a tap that should end automatic spins from the release of the long press that has just
    // begun them.
    auto_at_press_ = auto_;
    SetPressed(true);
  };
  button.button().OnMouseUp = [this] { SetPressed(false); };
  button.button().OnClick = [this] {
    if (auto_ && auto_at_press_) return SetAuto(false);
    // The click that ends a long press must not start another spin, and while the guide asks for a
    // long press a short one does not count.
    if (held_ || long_press_guide_.Running()) return;
    Play(o_SOUND_SLOTMACHINE_START);
    StartSpin();
  };
}

void Orvane_UISlotActivityView::SetPressed(bool on) {
  pressed_ = on;
  RefreshSpinButton();
}

void Orvane_UISlotActivityView::SetAuto(bool on) {
  auto_ = on;
  RefreshSpinButton();
}

void Orvane_UISlotActivityView::RefreshSpinButton() {
  // Of the normal button's three pictures one is shown, automatic before pressed. The free one has
  // two and looks pressed for either.
  bool down = auto_ || pressed_;
  main_rect_spin_slot_img_spin_btn_spin_normal_go()->SetActive(!down);
  main_rect_spin_slot_img_spin_btn_spin_press_go()->SetActive(pressed_ && !auto_);
  main_rect_spin_slot_img_spin_btn_spin_long_press_go()->SetActive(auto_);
  main_rect_spin_slot_img_free_spin_btn_free_spin_normal_go()->SetActive(!down);
  main_rect_spin_slot_img_free_spin_btn_free_spin_press_go()->SetActive(down);
}

// A button that goes from under a finger hears no release.
void Orvane_UISlotActivityView::RefreshFreeSpins() {
  int spins = PrefsStore::GetInt(cv_Z4K9SlotActFreeTimes);
  bool free = spins > 0;
  UIElement button = main_rect_spin_slot_img_free_spin_btn();
  // Without this pressed_ would stay on after the change of buttons, and CheckLongPress would
  // count on to automatic spins with nobody pressing.
  if (free != button->ActiveSelf()) SetPressed(false);
  button->SetActive(free);
  main_rect_spin_slot_img_spin_btn()->SetActive(!free);
  main_rect_spin_slot_img().image().SetSprite(GetObject().Data(free ? "FreeSpinSlot" : "NormalSpinSlot"));
  for (const UIElement& count :
       {main_rect_spin_slot_img_free_spin_btn_free_spin_normal_go_free_spin_normal_times_count_txt(),
        main_rect_spin_slot_img_free_spin_btn_free_spin_press_go_free_spin_press_times_count_txt()}) {
    count.text().SetText(std::to_string(spins));
  }
}

// Runs at every update. With the button up the time held is 0, which hides the ring and empties
// it; after half a second of pressing it is half full.
void Orvane_UISlotActivityView::CheckLongPress() {
  double held = pressed_ ? engine::TheClock().Now() - pressed_at_ : 0;
  ShowCharge(held >= kChargeShows);
  main_rect_spin_slot_img_spin_pro_go_spin_pro().image().SetFillAmount(static_cast<float>(held / kSpinsOn));
  if (held < kSpinsOn) return;
  held_ = true;
  // Cleared so that one press gets here once. Should reels be turning already, StartSpin does
  // nothing and the running loop goes on because auto_ is set.
  pressed_ = false;
  SetAuto(true);
  PrefsStore::SetBool(cv_Z4K9SlotActHasGuideLongPress, true);
  StartSpin();
}

void Orvane_UISlotActivityView::ShowCharge(bool on) {
  UIElement ring = main_rect_spin_slot_img_spin_pro_go();
  // The call comes at every update, so the sound is started or stopped only when the ring changes.
  if (on == ring->ActiveSelf()) return;
  ring->SetActive(on);
  on ? Play(o_SOUND_SLOTMACHINE_AUTO) : SoundMgr::GetInstance().StopSound(o_SOUND_SLOTMACHINE_AUTO);
}

// --- One spin after another ------------------------------------------------------------------------------------------

void Orvane_UISlotActivityView::StartSpin() {
  if (!Spinning()) spin_ = tasks_.Start(Spin());
}

engine::Task Orvane_UISlotActivityView::Spin() {
  do {
    SlotSpin spin = Pay();
    // No result means that the track is complete or the tokens are too few; only the second gets a
    // hint. Automatic spins end either way.
    if (!spin.Result) {
      SetAuto(false);
      if (!Slot().IsSlotTrackComplete()) HintAt(nullptr, "SlotActCoinNotEnough");
      break;
    }
    // Kept in a member so that OnClose can kill the turn.
    turn_ = TurnReels(reels_, *spin.Result);
    co_await turn_;
    co_await ShowPrize(spin);
    // The track moves only after the prize has been shown, and the next automatic spin waits for
    // it.
    co_await track_.CatchUp();
  } while (auto_);
  // The spin just made may have been the one that the long press guide was waiting for.
  long_press_guide_ = tasks_.Start(ShowLongPressGuide());
}

// Automatic spins lower the bet until it can be paid.
SlotSpin Orvane_UISlotActivityView::Pay() {
  if (Slot().IsSlotTrackComplete()) return {};
  SlotSpin spin = Slot().SpinSlotMachine(awards_, auto_);
  // If bet index 2 cannot be paid, 1 is tried and then 0, until a spin succeeds or the lowest has
  // failed. A spin by hand is tried once, at the bet the player chose.
  while (auto_ && !spin.Result && Slot().GetSlotMultipleIndex() > 0) {
    Slot().SetSlotMultipleIndex(Slot().GetSlotMultipleIndex() - 1, false);
    spin = Slot().SpinSlotMachine(awards_, auto_);
  }
  return spin;
}

// --- The prize -------------------------------------------------------------------------------------------------------

engine::Task Orvane_UISlotActivityView::ShowPrize(SlotSpin spin) {
  // Three of a kind are presented before their prize flies. Coins are multiplied here, so an
  // amount of 50 at a bet of 3 flies as 150; FlyPoints multiplies its points itself.
  if (spin.Result->IsSpecial()) co_await ShowThreeOfAKind(spin.Result->Symbols[0]);
  if (spin.Result->Kind == SlotSpinKind::Collect) co_await FlyPoints(spin);
  if (spin.Result->Kind == SlotSpinKind::Coin) co_await FlyCoins(spin.Result->Amount * spin.Multiple);
  // Left until now so that the number of free spins does not tell the result before the prize is
  // shown.
  RefreshFreeSpins();
  RefreshBet();
}

engine::Task Orvane_UISlotActivityView::ShowThreeOfAKind(SlotPrizeKind symbol) {
  // Shared with the callback, because the prize view may still call it after this task has been
  // stopped. Waiting also ends if that view closes without calling.
  auto shown = std::make_shared<bool>(false);
  Orvane_SlotActivityShowPrizeParam param{
      .Symbol = symbol,
      .StartPoint = CommonUtil::GetScreenPoint(main_rect_slot_scroll_go().rect()),
      .EndPoint = CommonUtil::GetScreenPoint(main_rect_spin_slot_img_spin_btn().rect()),
      .OnShown = [shown] { *shown = true; }};
  if (!UIMgr::GetInstance().OpenView(dz_SlotActivityShowPrize, {Value::Of(param)})) co_return;
  while (!*shown && UIMgr::GetInstance().IsUIOpen(dz_SlotActivityShowPrize)) co_await engine::NextFrame{};
}

// Three of a kind pay together, others each for itself.
engine::Task Orvane_UISlotActivityView::FlyPoints(SlotSpin spin) {
  std::vector<std::shared_ptr<FlyHandle>> flights;
  float delay = 0;
  for (int reel = 0; reel < 3; ++reel) {
    int points = Orvane_SlotMachineMgr::GetSlotSymbolPoints(spin.Result->Symbols[reel]);
    // Three of a kind pay their one amount from the middle reel.
    if (spin.Result->IsSpecial()) points = reel == 1 ? spin.Result->Amount : 0;
    if (points <= 0) continue;
    flights.push_back(FlyPointsFrom(reel, points * spin.Multiple, delay));
    // Only reels that pay add to the delay. Points of 2, 0 and 3 at a bet of 2 send off 4 at once
    // and 6 after 0.1 seconds.
    delay += 0.1f;
  }
  // Finished flights, and those that never came about, are dropped at each frame before the list
  // is tested.
  while (std::erase_if(flights, [](const auto& flight) { return !flight || flight->Count == 0; }), !flights.empty()) {
    co_await engine::NextFrame{};
  }
}

std::shared_ptr<FlyHandle> Orvane_UISlotActivityView::FlyPointsFrom(int reel, int points, float delay) {
  engine::Rect& from = *reels_[reel]->GetRect();
  // The last child of the reel's place marks where the counter pops up; the points themselves fly
  // from the reel.
  engine::Rect& above = *from.GetObject().Parent()->Children().back()->GetRect();
  Orvane_UISlotActivityPopCount* count = &counts_.Take();
  engine::Object* object = &count->GetObject();
  auto* group = object->Get<engine::CanvasGroup>();
  count->SetCount(points);
  count->GetRect()->SetAnchoredPosition(
      engine::canvases::ToLocal(show_rect().rect(), engine::canvases::ToPixel(above)));
  object->SetLocalScale(0.5f);
  group->SetAlpha(0);
  // The counter grows in for 0.3 seconds, starts to leave 0.6 after its delay and is gone at 0.9.
  // Then it returns to the list it was taken from. motions_ keeps the sequence, so closing the
  // view completes it and the counter still gets back.
  engine::Sequence pop;
  pop.InsertCallback(delay, [] { Play(o_SOUND_SLOTMACHINE_TOUCHFEEDBACK_COVER); });
  pop.Insert(delay, engine::Fade(group, 1, 0.3).SetEase(Ease::kOutSine));
  pop.Insert(delay, engine::ScaleTo(object, 1, 0.3).SetEase(Ease::kOutBack));
  pop.Insert(delay + 0.6, engine::Fade(group, 0, 0.3).SetEase(Ease::kInSine));
  pop.Insert(delay + 0.6, engine::ScaleTo(object, 0.5f, 0.3).SetEase(Ease::kInBack));
  pop.OnComplete([this, count] { counts_.GiveBack(*count); });
  motions_.Keep(pop);

  return CommonUtil::FlyWithParam(
      {.icon = Orvane_ResMgr::GetInstance().GetSprite(q_UI_ICON_COMMON_SLOT_TYPE_DIAMOND),
       .count = points,
       .delay = delay,
       .from = glm::vec3(CommonUtil::GetScreenPoint(from), 0),
       .to = glm::vec3(CommonUtil::GetScreenPoint(main_rect_stage_go_stage_diamond_rect().rect()), 0),
       .onStart = [] { Play(o_SOUND_SLOTMACHINE_DIAMOND_FLY); },
       .onArrive = [] { Play(o_SOUND_SLOTMACHINE_DIAMOND_COLLECT); }});
}

// Their counter takes the place of the time.
engine::Task Orvane_UISlotActivityView::FlyCoins(int coins) {
  bar_->GetObject().SetActive(true);
  main_rect_time_left()->SetActive(false);
  // Gives the bar, active only since now, a frame before coins fly to it.
  co_await engine::NextFrame{};
  coins_->Play(GetCanvas().SortingLayer(), GetCanvas().SortingOrder(),
               CommonUtil::GetScreenPoint(*reels_[1]->GetRect()), coins, false);
  while (coins_->IsPlaying()) co_await engine::NextFrame{};
  // If the view closes during the flight these lines are not reached; OnShow sets both parts back
  // at the next opening.
  bar_->GetObject().SetActive(false);
  main_rect_time_left()->SetActive(true);
}
