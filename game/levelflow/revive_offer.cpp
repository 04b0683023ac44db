/*
 * Runs the offer that both revive views share. Init ties it to the parts of a view, and OnShow
 * then fills pages, buttons and cards and places the panel. Coins, a free turn, a video or a
 * season pass all end in Revive, which puts the level back on its feet; the cross ends in GiveUp
 * once no page is left to show. The flag decided_ stands between the two, so that the level takes
 * one way out per showing, however late a tap or an event comes.
 */
#include "game/levelflow/revive_offer.h"

#include <algorithm>

#include "game/core/localization.h"
#include "game/core/looks.h"
#include "game/core/prefs_store.h"
#include "game/core/task_runner.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/events/cup_race/cup_race_mgr.h"
#include "game/events/lava/lava_mgr.h"
#include "game/levelflow/difficulty_look.h"
#include "game/levelflow/revive_cards.h"
#include "game/match/game_mgr.h"
#include "game/platform/analytics_tracker.h"
#include "game/platform/platform_mgr.h"
#include "game/platform/video_entries.h"
#include "game/shop/gift_packages.h"
#include "game/state/economy.h"
#include "game/state/online_params.h"
#include "game/widgets/side_by_side.h"

using engine::Ease;

namespace {

// Heights of the panel; ShowButtons picks one and MakeRoom reckons with it.
constexpr float kHigh = 800, kLow = 660;  // with a video button, and without
constexpr float kCardGap = 30, kBuyGap = 10, kStripHeight = 120;
constexpr int kLavaStones = 7;

Orvane_GameMgr& Game() { return Orvane_GameMgr::GetInstance(); }

// Index 0 means that no multiplier is at stake, so the cup page is left out.
bool CupsAtStake() {
  return Orvane_CupRaceMgr::GetInstance().IsCupRaceOpen() && PrefsStore::GetInt(cv_Z4K9CupMultipleIndex) > 0;
}

}  // namespace

// Each stands in the folder of what it offers.
void AddWeekendGiftCard(std::vector<IHorizonScrollItem*>&, engine::Object*, PayScene);
void AddBuyPassCard(std::vector<IHorizonScrollItem*>&, engine::Object*, PayScene);
void AddGiftPackageCards(std::vector<IHorizonScrollItem*>&, engine::Object*, PayScene);
bool ShowStreakAtStake(engine::Object* place);

// The order is a precedence: ShowCards asks the rows one after another until the places are taken.
// The list is built at the first call and handed out by reference, so a change to it lasts.
std::vector<AddReviveCards>& ReviveCards() {
  static std::vector<AddReviveCards> rows = {AddWeekendGiftCard, AddBuyPassCard, AddGiftPackageCards};
  return rows;
}

// Call it once, before anything else. The offer keeps a pointer to the screen rectangle, and the
// taps hold this, so both the rectangle and the offer must stay where they are as long as the view
// lives.
void ReviveOffer::Init(const ReviveParts& parts, const engine::Rect& screen, std::function<void(StoreNode)> revive) {
  parts_ = parts;
  screen_ = &screen;
  revive_ = std::move(revive);
  cards_ = MakeWidget<Orvane_UIHorizonScrollWidget>(m_UI_HORIZON_SCROLL_WIDGET, parts_.panel);
  cards_->Init(screen);
  cards_->GetRect()->SetAnchoredPosition({0, -kCardGap});
  cups_ = MakeWidget<Orvane_UICommonCupRaceMultiperWidget>(m_UI_COMMON_CUP_RACE_MULTIPER_WIDGET, parts_.cup_place);
  cups_->SetMultipliers({Orvane_CupRaceMgr::CupMultiples.begin(), Orvane_CupRaceMgr::CupMultiples.end()});
  cups_->GetObject().SetLocalScale(0.78f);
  lost_.Init(m_UI_GAME_LOSE_NODE, parts_.lost_place);

  OnTap(parts_.close, [this] { OnCloseClick(); });
  // Both buttons lead to the same purchase; a free revive is one with a price of 0.
  for (const UIElement& button : {parts_.buy, parts_.free}) OnTap(button, [this] { OnBuyClick(); });
  OnTap(parts_.video, [this] { OnVideoClick(); });

  // The cross leads through the pages in the order in which they are added. The offer has no
  // condition; the others are left out when their event is closed or nothing is lost.
  pages_.AddHint(&parts_.offer_page.rect());
  pages_.AddHint(&parts_.lava_page.rect(), [] { return Orvane_LavaMgr::GetInstance().IsLavaOpen(); });
  pages_.AddHint(&parts_.lost_page.rect(), [this] { return !lost_.Shown().empty(); });
  pages_.AddHint(&parts_.cup_page.rect(), CupsAtStake);
}

// --- What it shows ---------------------------------------------------------------------------------------------------

void ReviveOffer::Refresh() {
  auto& texts = LocalizationMgr::GetInstance();
  texts.SetLocalizedFormat(&parts_.lava_text.text(), "LavaFailHint", LocalizationMgr::kTitle,
                           texts.GetText("LavaTittle"));
  cards_->LocalizeItems();
}

void ReviveOffer::OnShow() {
  // The view is shown again for later revives, so the decision of the last time must be forgotten.
  decided_ = false;
  Difficulty difficulty = Game().Difficulty;
  ShowDifficulty(difficulty, parts_.panel_image, parts_.plate, parts_.title);
  parts_.inner_image.image().SetSprite(
      Orvane_ResMgr::GetInstance().GetSprite(CommonUtil::GetDifficultyInnerBg(difficulty)));
  for (const UIElement& warning : {parts_.lost_text, parts_.lava_text}) {
    warning.text().SetColor(CommonUtil::GetDifficultyTextOutlineColor(difficulty));
  }
  ShowLosses();
  ShowButtons();
  ShowCards();
  // Comes last, since it needs the panel height from ShowButtons and the cards and the strip from
  // ShowCards.
  MakeRoom();
}

void ReviveOffer::ShowLosses() {
  auto losses = Game().GetCollectShowData(false);
  // The callback refers to the local list, so the nodes must be filled before this method returns.
  lost_.Show(losses.size(), [&](Orvane_UIGameLoseNode& node, size_t i) { node.SetData(losses[i]); });
  // One or two losses are drawn at 1.5 times their size; three or more need the room.
  parts_.lost_place->SetLocalScale(losses.size() > 2 ? 1 : 1.5f);
  parts_.lava_count.text().SetText(std::to_string(PrefsStore::GetInt(cv_Z4K9LavaActivityStage)) + "/" +
                                   std::to_string(kLavaStones));
  cups_->SelectMultiplier(PrefsStore::GetInt(cv_Z4K9CupMultipleIndex));
  // Only now, because the condition of the lost page looks at the nodes that were just filled.
  pages_.ResetHints();
}

void ReviveOffer::ShowButtons() {
  parts_.price.text().SetText(std::to_string(Game().GetRevivePrice()));
  PlaceSideBySide({parts_.buy_text, parts_.coin, parts_.price}, kBuyGap);
  // The count chooses the buttons: below 0 the revive is free, at 0 coins and perhaps a video are
  // offered, and from 1 on coins alone.
  int paid = Game().GetReviveCount();
  parts_.free->SetActive(paid < 0);
  parts_.buy->SetActive(paid >= 0);
  PlatformMgr::ShowVideoEntry(kind_.video);
  // The platform must have a video to offer as well; without one the button goes and the panel
  // shrinks from 800 to 660.
  bool video = paid == 0 && PlatformMgr::HasVideoEntry(kind_.video);
  parts_.video->SetActive(video);
  parts_.panel.rect().SetHeight(video ? kHigh : kLow);
  AnalyticsTracker::TrackRepeat("2_revive_page_imp");
  if (!video) return;
  AnalyticsTracker::TrackRepeat("2_revive_video_button_imp");
  PlatformMgr::TrackVideoButton(kind_.video);
}

void ReviveOffer::ShowCards() {
  std::vector<IHorizonScrollItem*> cards;
  if (CommonUtil::IsUnlocked("banner_remove_ads")) {
    for (AddReviveCards add : ReviveCards()) {
      // Checked before each row: with one card in place the next row is still asked, with two the
      // rest are passed over.
      if (cards.size() < MostReviveCards) add(cards, parts_.panel, kind_.cards);
    }
  }
  cards_->GetObject().SetActive(!cards.empty());
  cards_->SetItems(cards);
  cards_->LocalizeItems();
  strip_ = ShowStreakAtStake(parts_.bottom);
  // Cards and strip take the lower part of the screen, where the banner would be in their way.
  // OnClose brings it back.
  if (strip_ || !cards.empty()) PlatformMgr::HideBanner();
}

// The panel makes room for the cards below it, and these for the strip at the lower edge.
void ReviveOffer::MakeRoom() {
  engine::Rect& panel = parts_.panel.rect();
  // Hidden cards take no room, and neither does their gap.
  float cards = cards_->GetObject().Active() ? cards_->GetRect()->Height() + kCardGap : 0;
  // What stays free above and below when panel and cards are centred together.
  float left = (screen_->Height() - panel.Height() - cards) / 2;
  // Half the cards' room lifts the panel, and the strip adds what it lacks. On a screen of 1280
  // with a panel of 800 and cards of 300, the cards take 330 and 75 are left, so the panel rises
  // by 165 + 45 = 210.
  panel.SetAnchoredPosition({0, cards / 2 + (strip_ ? std::max(kStripHeight - left, 0.0f) : 0)});
}

void ReviveOffer::OnClose() {
  cards_->CloseItems();
  PlatformMgr::BringBackBanner();
}

// --- Playing on ------------------------------------------------------------------------------------------------------

void ReviveOffer::Revive(StoreNode how) {
  // Set before the calls below, so that whatever they set off finds the matter settled. The time
  // or the empty bar comes before the level resumes, and the view closes last.
  decided_ = true;
  revive_(how);
  Game().ResumeAfterRevive(how);
  UIMgr::GetInstance().CloseView(kind_.view);
}

void ReviveOffer::OnBuyClick() {
  if (decided_) return;
  int price = Game().GetRevivePrice();
  // Too few coins: the shop opens over the offer, and decided_ stays false, so the player can come
  // back and tap again.
  if (!ResourceMgr::AddResource(fr_Coin, -price, NameOf(kind_.spent), kind_.reason)) {
    UIMgr::GetInstance().OpenView(dz_Shop, {kind_.shop});
    Orvane_GiftPackageTable::ShowStore(bl_storeNode_reviveMain);
    return;
  }
  Game().TrackRevive(price, false);
  Revive(price > 0 ? bl_lvRevive_coin : bl_lvRevive_free);
  AnalyticsTracker::TrackOnce("1_revive_usecoin_buy");
  AnalyticsTracker::TrackRepeat("2_revive_usecoin_buy");
}

void ReviveOffer::OnVideoClick() {
  // Asked again, since the video that was there in OnShow may be gone by the time of the tap.
  if (decided_ || !PlatformMgr::HasVideoEntry(kind_.video)) return;
  AnalyticsTracker::TrackRepeat("2_revive_video_button_click");
  PlatformMgr::PlayRewardedVideo(kind_.video);
}

void ReviveOffer::OnVideoOver(AdPlacement place) {
  // The event comes for videos of other places too; only the one of this offer revives. The cards
  // hear of each one, as a card may have a video of its own.
  if (place == kind_.video && !decided_) {
    Game().TrackRevive(0, true);
    Revive(bl_lvRevive_video);
  }
  cards_->NotifyVideoOver(place);
}

void ReviveOffer::OnPaySuccess(ProductId product) {
  cards_->NotifyPaySuccess(product);
  // Of all products the season pass alone plays on at once; after another purchase the offer stays
  // open.
  if (product == fp_SeasonPass && !decided_) Revive(bl_lvRevive_buyPass);
}

void ReviveOffer::OnCardsEmpty(const Orvane_UIHorizonScrollWidget* cards) {
  // The event names the widget that ran empty, and it may belong to another view.
  if (cards != cards_) return;
  cards_->GetObject().SetActive(false);
  // With the cards gone the panel sinks back towards the middle.
  MakeRoom();
}

// --- Giving up -------------------------------------------------------------------------------------------------------

void ReviveOffer::OnCloseClick() {
  // ShowNextHint is true when it has turned to another page, so the level is given up at the first
  // tap that finds none left.
  if (decided_ || pages_.ShowNextHint()) return;
  decided_ = true;
  RunTask(GiveUp(kind_.view));
}

// Handed to pages_ as the way to turn a page. The lock spans both halves, 0.4 seconds in all, so a
// quick second tap on the cross can't start another turn in the middle.
engine::Task ReviveOffer::PassOn(engine::Ref<engine::Rect> from, engine::Ref<engine::Rect> to) {
  constexpr float kSmall = 0.6f;
  InputLock lock;
  co_await engine::ScaleTo(&from->GetObject(), kSmall, 0.2).SetEase(Ease::kInSine);
  from->GetObject().SetActive(false);
  to->GetObject().SetActive(true);
  to->GetObject().SetLocalScale(kSmall);
  co_await engine::ScaleTo(&to->GetObject(), 1, 0.2).SetEase(Ease::kOutBack);
}

// Static, with the view id by value: the coroutine goes on after the view has closed and must not
// lean on the offer.
engine::Task ReviveOffer::GiveUp(UIViewId view) {
  UIMgr::GetInstance().CloseView(view);
  co_await CommonUtil::WaitViewClosed(view);
  Game().FinishLevel(false, false);
}
