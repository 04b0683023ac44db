/*
 * Fills and animates four popups of the slot machine: its start, its rules, the choice to give up
 * leftover tokens, and their exchange for boosters. Opening arguments reach the last three through
 * their controllers, which store them in the view. The popups change no event data themselves;
 * giving up tokens is left to the callback that the opener passes in.
 */
#include "game/events/slot_machine/slot_popups.h"

#include "game/events/slot_machine/slot_machine_mgr.h"
#include "game/state/economy.h"
#include "game/widgets/joining.h"
#include "game/widgets/pop_in_turn.h"
#include "game/widgets/time_left.h"

using engine::Ease;
using engine::ScaleTo;

// --- A new week ------------------------------------------------------------------------------------------------------

void Orvane_UISlotActivityStartView::OnInit() {
  PopupView::OnInit();
  OnTap(main_rect_continue_btn(), [] {
    Close();
    UIMgr::GetInstance().OpenView(dz_SlotActivity);
  });
  // Passed as a function, so the time left can be asked for again while the popup is open.
  FollowTimeLeft(main_rect_cup_bg_time_left_time_left_txt(),
                 [] { return Orvane_SlotMachineMgr::GetInstance().GetSlotMachineTimeLeft(); });
}

// --- The rules -------------------------------------------------------------------------------------------------------

void Orvane_UISlotActivityInfoView::OnInit() {
  Orvane_UISlotActivityInfoViewBinding::OnInit();
  bg_close_go().button().OnClick = [this] { Close(); };
}

engine::Task Orvane_UISlotActivityInfoView::PlayOpenAnim() { co_await PopInSteps(*this); }

// The button and the back key both end here, so either way leads to the view named in Back.
void Orvane_UISlotActivityInfoView::Close() { OpenNext(dz_SlotActivityInfo, Back); }

bool Orvane_UISlotActivityInfoViewCtrl::OnBackKey(UIViewId) {
  View->Close();
  return true;
}

// --- Tokens are left -------------------------------------------------------------------------------------------------

void Orvane_UISlotActivityQuitView::OnInit() {
  PopupView::OnInit();
  bg_close_go().button().OnClick = [this] { Quit(); };
  // These two buttons, the one in the background and the back key all give the tokens up; only the
  // stay button closes without the callback.
  for (const UIElement& button : {main_rect_close_btn(), main_rect_quit_btn()}) {
    OnTap(button, [this] { Quit(); });
  }
  CloseOnTap(main_rect_stay_btn(), dz_SlotActivityQuit);
}

void Orvane_UISlotActivityQuitView::OnShow() {
  main_rect_lose_rect_token_count_txt().text().SetText(
      Orvane_PropConfig{fr_SlotCoin, ResourceMgr::GetCount(fr_SlotCoin)}.GetAmountText());
}

void Orvane_UISlotActivityQuitView::Quit() {
  Close();
  // Without a callback quitting just closes the popup.
  if (QuitCallback) QuitCallback();
}

void Orvane_UISlotActivityQuitViewCtrl::OnOpen(const Args& args) {
  const auto* quit = args.Record<std::function<void()>>(0);
  // Assigned even when there is no argument, so a callback from an earlier opening cannot run
  // again.
  View->QuitCallback = quit ? *quit : std::function<void()>();
}

bool Orvane_UISlotActivityQuitViewCtrl::OnBackKey(UIViewId) {
  View->Quit();
  return true;
}

// --- All stages are done ---------------------------------------------------------------------------------------------

void Orvane_UISlotActivityExchangeView::OnInit() {
  Orvane_UISlotActivityExchangeViewBinding::OnInit();
  main_rect().button().OnClick = [] { UIMgr::GetInstance().CloseView(dz_SlotActivityExchange); };
}

void Orvane_UISlotActivityExchangeView::SetExchange(int tokens, int boosters) {
  // Kept as the number from which PlayOpenAnim() counts down, so this has to be called before the
  // animation starts.
  tokens_ = tokens;
  ShowTokens(tokens);
  main_rect_award_rect_award_prop_txt().text().SetText("x" + std::to_string(boosters));
}

void Orvane_UISlotActivityExchangeView::ShowTokens(int count) {
  main_rect_slot_coin_rect_slot_coin_txt().text().SetText("x" + std::to_string(count));
}

// The tokens run out and shrink, and the boosters grow in their place.
engine::Task Orvane_UISlotActivityExchangeView::PlayOpenAnim() {
  constexpr float kSmall = 0.4f;
  UIElement tokens = main_rect_slot_coin_rect(), boosters = main_rect_award_rect(), close = main_rect_close_txt();
  // Everything is put back to its first state, because the animation leaves the tokens small and
  // hidden and the boosters shown at full size.
  tokens->SetActive(true);
  tokens->SetLocalScale(1);
  boosters->SetActive(false);
  boosters->SetLocalScale(kSmall);
  close->SetLocalScale(0);
  // The popup's own opening is awaited first, so the count does not start running before it is
  // done.
  co_await PopInView::PlayOpenAnim();

  engine::Sequence all;
  // Falls evenly and drops fractions: 250 tokens read x125 after 0.35 seconds and x0 after 0.7.
  all.Insert(0, engine::FromTo(static_cast<float>(tokens_), 0, 0.7, [this](float left) {
                  ShowTokens(static_cast<int>(left));
                }).SetEase(Ease::kLinear));
  all.Insert(0.7, ScaleTo(close, 1, 0.5).SetEase(Ease::kOutBack));
  all.Insert(0.7, ScaleTo(tokens, kSmall, 0.5).SetEase(Ease::kInBack));
  // The swap comes as the tokens finish shrinking, at 0.7 + 0.5 = 1.2. The boosters wait at the
  // same small scale, so one seems to turn into the other. Change these times together.
  all.InsertCallback(1.2, [tokens, boosters] {
    tokens->SetActive(false);
    boosters->SetActive(true);
  });
  all.Insert(1.2, ScaleTo(boosters, 1, 0.5).SetEase(Ease::kOutBack));
  co_await all;
}
