/*
 * Shows lives, coins and the portrait, and keeps them current while bound. Bind sets the numbers
 * at once and registers for events; after that a change of a resource comes in as an event and
 * goes through AnimateCounter to Roll. Each counter remembers the number on show, from which the
 * next roll starts. TickLifeTimer works apart from the events and asks for the times itself.
 */
#include "game/widgets/top_widget.h"

#include <algorithm>
#include <cmath>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/common_texts.h"
#include "game/core/event_system.h"
#include "game/core/localization.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/res_mgr.h"
#include "game/core/sound_mgr.h"
#include "game/state/economy.h"
#include "game/state/item_mgr.h"
#include "game/state/timed_privilege.h"

// --- Coming and going ------------------------------------------------------------------------------------------------

void Orvane_UITopWidget::ShowPortrait(bool show) {
  portrait_root_go()->SetActive(show);
  // The portrait is made when it is first wanted. A bar that shows coins only never has one, which
  // is why the refresh methods test for it.
  if (!show || portrait_) return;
  portrait_ = MakeWidget<Orvane_UIPortraitNode>(m_UI_PORTRAIT_NODE, portrait_root_go_portrait_rect());
}

void Orvane_UITopWidget::ShowCoinsOnly() {
  ShowPortrait(false);
  life_rect()->SetActive(false);
}

void Orvane_UITopWidget::RefreshTexts() {
  auto& texts = LocalizationMgr::GetInstance();
  constexpr int kFont = LocalizationMgr::kDescription;
  texts.SetLocalizedText(&life_rect_life_full_cg_life_full_txt().text(), "LifeFullHintDesc", kFont);
  texts.SetLocalizedText(&life_rect_life_life_time_full_txt().text(), "LifeFullDesc", kFont);
}

void Orvane_UITopWidget::Bind() {
  // A roll still running would write over the numbers set below.
  lives_.roll.Kill();
  coins_.roll.Kill();
  lives_.shown = ResourceMgr::GetCount(fr_Life);
  coins_.shown = ResourceMgr::GetCount(fr_Coin);
  life_rect_life_life_go_life_txt().text().SetText(std::to_string(lives_.shown));
  coin_rect_coin_coin_txt().text().SetText(std::to_string(coins_.shown));
  // Taking the old registrations away first keeps a repeated Bind from handling an event twice.
  Listen(false);
  Listen(true);
  RefreshFreeLifeHint();
  RefreshPortrait();
  RefreshGoldFrame();
}

void Orvane_UITopWidget::Unbind() {
  Listen(false);
  full_hint_.Kill();
  // A killed fade stops where it is, so the hint has to be hidden by hand.
  life_rect_life_full_cg().group().SetAlpha(0);
}

// The handlers hold a plain pointer to this widget, so none may outlast it, even if Unbind was not
// called.
void Orvane_UITopWidget::Destroyed() { Listen(false); }

void Orvane_UITopWidget::Listen(bool on) {
  if (!on) return ZEventSystem::UnregisterAll(this);
  ZEventSystem::Register(bw_OnAddProp, this, [this](const Args& args) {
    GameLog::Log("OnAddProp");
    // The second argument is used as the new total, not as the amount added.
    AnimateCounter(args.Enum(0, fr_None), args.Int(1));
  });
  ZEventSystem::Register(bw_OnRefreshFreeLife, this, [this](const Args&) { RefreshFreeLifeHint(); });
  ZEventSystem::Register(bw_OnPortraitChange, this, [this](const Args&) { RefreshPortrait(); });
  ZEventSystem::Register(bw_OnGoldPortraitChange, this, [this](const Args&) { RefreshGoldFrame(); });
}

void Orvane_UITopWidget::RefreshFreeLifeHint() {
  int waiting = Orvane_BackendMgr::Instance().GetMailCount(HaldorDefine::EmailType::TeamGiveLife);
  life_rect_life_free_life_hint_go_free_life_hint_txt().text().SetText(std::to_string(waiting));
  life_rect_life_free_life_hint_go()->SetActive(waiting > 0);
}

void Orvane_UITopWidget::RefreshPortrait() {
  if (portrait_) portrait_->SetPortrait(PrefsStore::GetInt(cv_Z4K9PortraitId));
}

void Orvane_UITopWidget::RefreshGoldFrame() {
  if (portrait_) portrait_->SetGoldFrame(Orvane_GoldPortraitPrivilege::GetInstance().IsActive());
}

// --- Lives -----------------------------------------------------------------------------------------------------------

void Orvane_UITopWidget::TickLifeTimer() {
  if (!look_.Due() || !life_rect()->Active()) return;
  auto& items = Orvane_ItemMgr::GetInstance();
  float endless = items.GetInfinitySeconds(fr_InfinityLife), next = items.GetLifeRecoverTime();
  // Endless lives go first: while they last, their sign replaces the number and the countdown
  // shows their end. Otherwise the time to the next life is shown, and when there is none either,
  // the lives count as full.
  life_rect_life_life_go()->SetActive(endless <= 0);
  life_rect_life_infinity_life_go()->SetActive(endless > 0);
  engine::Text& time = life_rect_life_life_time_txt().text();
  if (endless > 0) {
    CommonUtil::ShowCountdown(&time, endless);
  } else if (next > 0) {
    time.SetText(CommonUtil::FormatMinutesSeconds(next));
  }
  bool full = endless <= 0 && next <= 0;
  life_rect_life_life_time_txt()->SetActive(!full);
  life_rect_life_life_time_full_txt()->SetActive(full);
}

void Orvane_UITopWidget::ShowLifeFullHint() {
  // Ends an earlier fade, which would otherwise go on dimming the hint that is shown anew.
  full_hint_.Kill();
  engine::CanvasGroup& hint = life_rect_life_full_cg().group();
  hint.SetAlpha(1);
  engine::Sequence fade;
  fade.Insert(1.6, engine::Fade(&hint, 0, 1));
  full_hint_ = fade;
}

// --- Counters --------------------------------------------------------------------------------------------------------

void Orvane_UITopWidget::Roll(Counter& counter, UIElement text, int target) {
  counter.roll.Kill();
  int start = counter.shown;
  // A tenth of a second for each unit, up to 0.6: from 10 to 13 takes 0.3 seconds, from 10 to 500
  // takes 0.6.
  double seconds = std::min(std::abs(target - start) * 0.1, 0.6);
  // The counter is a member and is changed through the reference; the text is a parameter and has
  // to be copied, because the tween runs on after Roll returns.
  auto show = [&counter, text](int value) {
    text.text().SetText(std::to_string(value));
    counter.shown = value;
  };
  counter.roll = engine::FromTo(0, 1, seconds, [=](float t) {
    // Rounding up makes a rising number move at once: from 10 to 13, a tenth of the way is 10.3
    // and shows 11. A falling one waits until a whole unit is gone.
    int value = static_cast<int>(std::ceil(static_cast<float>(start) + static_cast<float>(target - start) * t));
    if (value != start) show(value);
  });
  // The end is written from the whole number, so rounding of the float cannot leave the counter
  // beside its target. It also writes the text when start and target are equal, where the steps
  // above show nothing.
  counter.roll.SetTarget(this).OnComplete([=] { show(target); });
}

void Orvane_UITopWidget::AnimateCounter(ResKind kind, int count) {
  if (kind == fr_Coin) Roll(coins_, coin_rect_coin_coin_txt(), count);
  if (kind == fr_Life) Roll(lives_, life_rect_life_life_go_life_txt(), count);
}

void Orvane_UITopWidget::AnimateCoinTo(ResKind kind, int amount) {
  // The amount is added to the number on show, while AnimateCounter takes a total: 120 on show and
  // 5 landing roll to 125.
  if (kind == fr_Coin) AnimateCounter(kind, coins_.shown + amount);
}

void Orvane_UITopWidget::Shake(Counter& counter, UIElement area) {
  // Completing the old shake puts the area back in its place first. If it were only killed, the
  // next shake would start from a shifted position and the area would wander.
  counter.shake.Complete();
  counter.shake = engine::Shake(&area.rect(), 0.2, 3, 50);
}

void Orvane_UITopWidget::OnResourceArrive(ResKind kind) {
  if (kind == fr_Coin) {
    SoundMgr::GetInstance().PlaySound(o_SOUND_COIN_REACH, 0.01f, 1);
    Shake(coins_, coin_rect());
  } else if (kind == fr_Life) {
    Shake(lives_, life_rect());
  }
}
