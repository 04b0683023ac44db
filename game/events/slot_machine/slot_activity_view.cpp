/*
 * Runs the slot machine's view apart from the spin itself: building it, opening and closing, the
 * bet, the token bubble and the guides. OnShow puts everything back to a known state and starts
 * Begin, which lets the track catch up and then picks the guides or the last hint. Whatever may
 * wait runs in tasks_, which OnClose stops; only the awards and the exchange run outside it,
 * because they come after closing. The token count on screen is kept apart from the stored one and
 * changes through AddTokens.
 */
#include "game/events/slot_machine/slot_activity_view.h"

#include <algorithm>

#include "engine/draw/device.h"
#include "game/core/localization.h"
#include "game/core/sound_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/match/guide_view.h"
#include "game/platform/platform_mgr.h"
#include "game/state/economy.h"
#include "game/state/main_pop_entry.h"
#include "game/widgets/bubbles.h"
#include "game/widgets/time_left.h"

using engine::Ease;

namespace {

constexpr float kUsualShape = 16 / 9.0f, kTallest = 2.3f;  // height by width
// Counts twice: as spins already made, and as spins that the tokens must still pay for.
constexpr int kSpinsBeforeLongPress = 5;
constexpr double kBetsShow = 2;
constexpr int kArrow = 1, kHand = 2;  // of guides

Orvane_SlotMachineMgr& Slot() { return Orvane_SlotMachineMgr::GetInstance(); }
bool TimeIsUp() { return Slot().GetSlotMachineTimeLeft() <= Ticks(0); }

// Goes on after the machine has closed.
engine::Task ShowWhatWasWon(std::vector<Orvane_PropConfig> awards, SlotExchange exchange) {
  // Lives as long as this task, so the hold spans the awards, the pause and the opening of the
  // exchange. The awards come by value because the view may clear its own list in the meantime.
  QueueHold hold;
  if (!awards.empty()) {
    CommonUtil::MergeRewards(awards);
    UIMgr::GetInstance().OpenView(dz_Awards, {Value::Of(awards)});
    co_await CommonUtil::WaitViewClosed(dz_Awards);
  }
  if (exchange.Boosters <= 0) co_return;
  {
    // Keeps taps out of the gap between the two views. The block ends the lock before the exchange
    // opens, which needs input.
    InputLock lock;
    co_await CommonUtil::GetWait(500);
  }
  UIMgr::GetInstance().OpenView(dz_SlotActivityExchange, {exchange.Tokens, exchange.Boosters});
}

}  // namespace

Orvane_UISlotActivityViewCtrl::Orvane_UISlotActivityViewCtrl() {
  using View = Orvane_UISlotActivityView;
  Hear(bw_OnSlotActMultipleChange,
       [](View& view, const Args& args) { view.ChangeBet(args.Int(0), args.Int(1), args.Bool(2)); });
  // A cost arrives as a positive number and is taken from the count on screen.
  Hear(bw_OnSlotCoinCost, [](View& view, const Args& args) { view.AddTokens(-args.Int(0)); });
}

// --- Coming and going ------------------------------------------------------------------------------------------------

void Orvane_UISlotActivityView::OnInit() {
  Orvane_UISlotActivityViewBinding::OnInit();
  UIElement places[] = {main_rect_slot_scroll_go_slot_1_pos_rect(), main_rect_slot_scroll_go_slot_2_pos_rect(),
                        main_rect_slot_scroll_go_slot_3_pos_rect()};
  for (size_t i = 0; i < reels_.size(); ++i) {
    reels_[i] = MakeWidget<Orvane_UISlotActivitySlot>(m_UI_SLOT_ACTIVITY_SLOT, places[i]);
    // First among its siblings, the reel is drawn behind whatever else is in its place.
    // FlyPointsFrom looks for the last child there.
    reels_[i]->GetObject().SetSiblingIndex(0);
  }
  track_.Init(*this, [this](int count) { AddTokens(count); });
  bets_ = MakeWidget<Orvane_UISlotActivityMultipleSelect>(m_UI_SLOT_ACTIVITY_MULTIPLE_SELECT, main_rect());
  bar_ = MakeWidget<Orvane_UITopWidget>(m_UI_TOP_WIDGET, top_rect());
  bar_->ShowCoinsOnly();
  coins_ = MakeWidget<Orvane_UICommonShowCoin>(m_UI_COMMON_SHOW_COIN, show_rect());
  coins_->Init(bar_);
  bubble_ = MakeWidget<Orvane_UISlotActivitySlotBubble>(m_UI_SLOT_ACTIVITY_SLOT_BUBBLE, show_rect());
  counts_.Init(m_UI_SLOT_ACTIVITY_POP_COUNT, show_rect());
  FollowTimeLeft(main_rect_time_left_time_left_txt(), [] { return Slot().GetSlotMachineTimeLeft(); });

  // Both buttons share one set of handlers, as RefreshFreeSpins shows one of them at a time.
  ListenToSpinButton(main_rect_spin_slot_img_spin_btn());
  ListenToSpinButton(main_rect_spin_slot_img_free_spin_btn());
  ListenToOthers();
}

// Taller screens have it in their middle.
void Orvane_UISlotActivityView::SetSize() {
  // The share runs from 0 at 16:9 to 1 at a height of 2.3 widths. A screen of 1000 by 2039 is
  // halfway, so with 200 of room the machine is lifted by 100. A larger bottom inset wins, but the
  // lift never exceeds the room.
  glm::vec2 screen = engine::device::ScreenSize();
  float room = std::max(0.0f, main_rect_main_bg_rect().rect().Height() - main_rect().rect().Height());
  float share = (screen.y / screen.x - kUsualShape) / (kTallest - kUsualShape);
  float lift = std::clamp(std::max(GetBottomInset(), room * share), 0.0f, room);
  main_rect().rect().SetAnchoredPosition({0, lift});
}

void Orvane_UISlotActivityView::Refresh() {
  Orvane_UISlotActivityViewBinding::Refresh();
  auto& texts = LocalizationMgr::GetInstance();
  texts.SetText(&complete_hint_img_complete_txt_go_complete_desc_txt().text(),
                texts.GetText("SlotActivityCompleteDesc1") + "\n" + texts.GetText("SlotActivityCompleteDesc2"),
                LocalizationMgr::kDescription, true);
}

void Orvane_UISlotActivityView::OnShow() {
  bar_->Bind();
  bar_->GetObject().SetActive(false);
  main_rect_time_left()->SetActive(true);
  bets_->GetObject().SetActive(false);
  bubble_->GetObject().SetActive(bubble_shown_ = false);
  for (Orvane_UISlotActivitySlot* reel : reels_) reel->Reset();

  awards_.clear();
  // The track is shown before the stages are claimed; Begin lets it catch up afterwards. Awards
  // are cleared first, since the claim adds to them.
  track_.Show();
  Slot().ClaimSlotStages(awards_);
  // AddTokens adds to what is there, so the count has to start at zero or the last opening's would
  // stay in it.
  tokens_ = 0;
  AddTokens(ResourceMgr::GetCount(fr_SlotCoin));
  // The view may have closed under a finger or during automatic spins, and neither may carry over.
  pressed_ = auto_ = bet_pressed_ = false;
  RefreshFreeSpins();
  RefreshSpinButton();
  RefreshBet();

  PrefsStore::Raise(cv_Z4K9SlotActUIOpenTimes, 1);
  PrefsStore::Raise(cv_Z4K9SlotActUIOpenTimesDaily, 1);
  ZEventSystem::Dispatch(bw_OnRefreshSlotHint);
  PlatformMgr::HideBanner();
  tasks_.Start(Begin());
}

void Orvane_UISlotActivityView::OnUpdate() {
  CheckLongPress();
  // A press anywhere closes the bubble, except under a guide: ShowGuides opens the bubble itself
  // and needs it to stay.
  if (engine::input::PrimaryWentDown() && !UIMgr::GetInstance().IsUIOpen(dz_Guide)) ShowTokenBubble(false);
}

// Tasks stop first, so that none goes on from a motion ended below. Completing the motions, rather
// than killing them, runs their last callbacks, which give the point counters back. ShowCharge
// also ends the charging sound.
void Orvane_UISlotActivityView::OnClose() {
  tasks_.StopAll();
  turn_.Kill();
  ShowCharge(false);
  motions_.Complete();
  track_.Settle();
  coins_->CompleteAll();
  bar_->Unbind();
  PlatformMgr::BringBackBanner();
}

// Time that is over does not take the last tokens: the player decides.
void Orvane_UISlotActivityView::Leave(bool give_up) {
  auto& views = UIMgr::GetInstance();
  // Asks only when there is something to lose: time is up, the track is unfinished and tokens
  // remain.
  bool asks = !give_up && TimeIsUp() && !Slot().IsSlotTrackComplete() && ResourceMgr::GetCount(fr_SlotCoin) > 0;
  std::function<void()> quit = [this] { Leave(true); };
  // The answer comes back as Leave(true), which does not ask again. If the question cannot open,
  // leaving goes on without it.
  if (asks && views.OpenView(dz_SlotActivityQuit, {Value::Of(quit)})) return;
  // A view that does not close must not end the machine.
  if (!views.CloseView(dz_SlotActivity)) return;
  // Not in tasks_, which closing has just stopped. The awards are copied into the task.
  RunTask(ShowWhatWasWon(awards_, Slot().EndSlotMachine(give_up)));
}

// --- Buttons ---------------------------------------------------------------------------------------------------------

// While reels turn, a tap on any of them ends automatic spins instead.
void Orvane_UISlotActivityView::ListenToOthers() {
  auto on_tap = [this](const UIElement& button, std::function<void()> act) {
    // Spinning() lasts through the prize and the track's catching up, so until then none of these
    // buttons can leave, open a view or change the bet.
    OnTap(button, [this, act = std::move(act)] { Spinning() ? SetAuto(false) : act(); });
  };
  auto& views = UIMgr::GetInstance();
  on_tap(main_rect_close_btn(), [this] { Leave(false); });
  on_tap(main_rect_info_btn(), [&views] { views.OpenView(dz_SlotActivityInfo); });
  on_tap(main_rect_stage_go(), [&views] { views.OpenView(dz_SlotActivityShow); });
  on_tap(complete_hint_img(), [this] { Leave(false); });
  // OnUpdate closes the bubble at the press, before the tap arrives. Asking for the present state
  // would therefore open it again; the state noted at the press lets a second tap close it.
  on_tap(main_rect_coin_slot_go(), [this] { ShowTokenBubble(!bubble_at_press_); });
  main_rect_coin_slot_go().button().OnMouseDown = [this] { bubble_at_press_ = bubble_shown_; };

  UIElement bet = main_rect_multiple_slot_rect_multiple_btn();
  on_tap(bet, [] {
    SoundMgr::GetInstance().PlaySound(o_SOUND_SLOTMACHINE_ALLWIN);
    Slot().CycleSlotMultiple();
  });
  auto press = [this](bool on) {
    return [this, on] {
      bet_pressed_ = on;
      RefreshBet();
    };
  };
  bet.button().OnMouseDown = press(true);
  bet.button().OnMouseUp = press(false);
}

void Orvane_UISlotActivityView::ShowTokenBubble(bool on) {
  if (on == bubble_shown_) return;
  bubble_shown_ = on;
  bubble_pop_.Kill();
  engine::Object& bubble = bubble_->GetObject();
  bubble.SetActive(on);
  if (!on) return;
  bubble_->Refresh();
  // The bubble and the coin slot hang under different parents, so the point goes through screen
  // pixels.
  bubble_->GetRect()->SetAnchoredPosition(engine::canvases::ToLocal(
      show_rect().rect(), engine::canvases::ToPixel(main_rect_coin_slot_go_coin_slot_bubble_pos_rect().rect())));
  bubble.SetLocalScale(0.6f);
  bubble_pop_ = engine::ScaleTo(&bubble, 1, 0.3).SetEase(Ease::kOutBack);
}

void Orvane_UISlotActivityView::AddTokens(int count) {
  tokens_ += count;
  main_rect_coin_slot_go_slot_coin_txt().text().SetText(std::to_string(tokens_));
}

// Any change updates the label; the list of bets slides in only for one that the player made.
void Orvane_UISlotActivityView::ChangeBet(int from, int to, bool by_player) {
  RefreshBet();
  if (!by_player) return;
  engine::Object* bets = &bets_->GetObject();
  bets->SetActive(true);
  bets_->Slide(from, to);
  // Each tap starts the two seconds anew: after taps at 0 and 1.5 the list goes at 3.5, where the
  // first timer would have hidden it at 2.
  bets_leave_.Kill();
  bets_leave_ = engine::Wait(kBetsShow).SetTarget(bets).OnComplete([bets] { bets->SetActive(false); });
}

// Free spins keep the bet.
void Orvane_UISlotActivityView::RefreshBet() {
  std::string bet = "X" + std::to_string(Slot().GetSlotMultiple());
  // During free spins the button looks pressed all the time.
  bool down = bet_pressed_ || Slot().HasSlotFreeTimes();
  UIElement normal = main_rect_multiple_slot_rect_multiple_btn_multiple_normal_go(),
            pressed = main_rect_multiple_slot_rect_multiple_btn_multiple_press_go();
  normal->SetActive(!down);
  pressed->SetActive(down);
  main_rect_multiple_slot_rect_multiple_btn_multiple_normal_go_multiple_normal_txt().text().SetText(bet);
  main_rect_multiple_slot_rect_multiple_btn_multiple_press_go_multiple_press_txt().text().SetText(bet);
}

// --- First steps -----------------------------------------------------------------------------------------------------

// Whose time is up needs no lesson any more.
engine::Task Orvane_UISlotActivityView::Begin() {
  {
    InputLock lock;
    co_await track_.CatchUp();
  }
  if (TimeIsUp() || PrefsStore::GetBool(cv_Z4K9SlotActHasGuide)) {
    // The handle is kept because a plain click on the spin button does nothing while this guide
    // runs.
    long_press_guide_ = tasks_.Start(ShowLongPressGuide());
    while (long_press_guide_.Running()) co_await engine::NextFrame{};
  } else {
    // Stored before the guides start, so closing the view halfway does not bring them back.
    PrefsStore::SetBool(cv_Z4K9SlotActHasGuide, true);
    co_await ShowGuides();
  }
  // Asked again, since time may have run out during the guides.
  if (!TimeIsUp()) co_return;
  ShowBubbleParam hint{.target = &main_rect_time_left_time_left_bubble_pos_rect().rect(),
                       .direction = ly_Down,
                       .textKey = "SlotActivityLastHint"};
  UIMgr::GetInstance().OpenView(dz_ShowBubble, {Value::Of(hint)});
}

// A press closes a guide and goes on at its target; the next one waits until the finger has done its work there.
engine::Task Orvane_UISlotActivityView::ShowGuide(Orvane_GuideParam guide, UIElement text_at) {
  guide.TextScreenPos = glm::vec3(CommonUtil::GetScreenPoint(text_at.rect()), 0);
  UIMgr::GetInstance().OpenView(dz_Guide, {Value::Of(guide)});
  co_await CommonUtil::WaitViewClosed(dz_Guide);
  // At least one frame passes before touches are looked at, then it waits until no finger is down.
  do {
    co_await engine::NextFrame{};
  } while (!engine::input::Touches().empty());
}

Orvane_GuideParam Orvane_UISlotActivityView::SpinGuide(const char* text) {
  return {.ArrowDir = lp_T,
          .IndicatorKind = kHand,
          .Target = &main_rect_spin_slot_img_spin_btn().rect(),
          .ExtraRects = {&main_rect_spin_slot_img().rect(), &main_rect_slot_scroll_go().rect()},
          .TextKey = text};
}

engine::Task Orvane_UISlotActivityView::ShowGuides() {
  UIElement stage = main_rect_stage_go(), reels = main_rect_slot_scroll_go();
  co_await ShowGuide(SpinGuide("SlotActivityGuideSpin"), stage);
  while (Spinning()) co_await engine::NextFrame{};
  // By now the guide's press has made its spin and the reels are still. This press goes on to the
  // stage button, whose list is waited for next.
  co_await ShowGuide({.IndicatorKind = kArrow, .Target = &stage.rect(), .TextKey = "SlotActivityGuideStage"}, reels);
  do {  // the list of stages leads to the rules, and they lead back
    co_await CommonUtil::WaitViewsClosed(dz_SlotActivityShow, {dz_SlotActivityInfo});
  } while (QueueHold::Any());
  // Shown before the guide because its rectangle is handed over below. That guide has no text key.
  ShowTokenBubble(true);
  co_await ShowGuide({.Target = &main_rect_coin_slot_go().rect(), .ExtraRects = {bubble_->GetRect()}}, reels);
  co_await ShowGuide({.ArrowDir = lp_T,
                      .IndicatorKind = kArrow,
                      .Target = &main_rect_multiple_slot_rect_multiple_btn().rect(),
                      .ExtraRects = {&main_rect_multiple_slot_rect().rect()},
                      .TextKey = "SlotActivityGuideBet"},
                     reels);
}

// Again and again, until the player has held the button.
engine::Task Orvane_UISlotActivityView::ShowLongPressGuide() {
  // With a bet of 3 this needs 15 tokens, enough for five spins, besides five spins already made
  // and a track that is not complete.
  if (PrefsStore::GetInt(cv_Z4K9SlotActSpinTimesTotal) < kSpinsBeforeLongPress || Slot().IsSlotTrackComplete() ||
      ResourceMgr::GetCount(fr_SlotCoin) < kSpinsBeforeLongPress * Slot().GetSlotMultiple()) {
    co_return;
  }
  // CheckLongPress sets the flag once the button has been held long enough, and that ends the
  // loop; so does the end of the time.
  while (!TimeIsUp() && !PrefsStore::GetBool(cv_Z4K9SlotActHasGuideLongPress)) {
    co_await ShowGuide(SpinGuide("SlotActivityGuideLongPress"), main_rect_stage_go());
  }
}
