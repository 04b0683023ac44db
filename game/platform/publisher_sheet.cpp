/*
 * Listens to what the game asks of the publisher, queues the calls it can show and answers sales
 * and videos through publisher::Say. SwitchOn installs the listener, Ask appends a call, and
 * ShowNext lays the sheet out as a page, a sale or a video. Whichever way a call ends, Close drops
 * it and shows the next. The front of waiting_ is the call on the screen and has to stay there
 * until it is answered.
 */
#include "game/platform/publisher_sheet.h"

#include "engine/ui/pointer.h"
#include "engine/ui/templates.h"
#include "game/core/localization.h"
#include "game/core/res_mgr.h"
#include "game/core/view_flow.h"
#include "game/platform/store.h"
#include "game/platform/video_entries.h"
#include "game/shop/gift_packages.h"

namespace {

constexpr double kVideoSeconds = 3;

// A missing detail and an empty one look the same to the callers.
std::string DetailOf(const publisher::Call& call, const char* name) {
  auto found = call.details.find(name);
  return found == call.details.end() ? "" : found->second;
}

bool IsSale(const publisher::Call& call) { return !DetailOf(call, "product").empty(); }

bool IsVideo(const publisher::Call& call) {
  std::string node = DetailOf(call, "node");
  for (const auto& [name, placement] : AdPlacementMembers()) {
    // The test for an empty node keeps a call without one from matching a placement whose node
    // name is empty.
    if (!node.empty() && node == PlatformMgr::GetVideoNodeName(placement)) return true;
  }
  return false;
}

// Serves as a test too: nullptr means that the call opens no page.
const char* PageKey(const publisher::Call& call) {
  static constexpr std::pair<const char*, const char*> kPages[] = {{"OPOpenPrivacy", "PublisherTermsDesc"},
                                                                   {"OPOpenTerms", "PublisherTermsDesc"},
                                                                   {"OPRate", "PublisherStoreDesc"},
                                                                   {"OPRateInGame", "PublisherStoreDesc"},
                                                                   {"AIHelpOpenRPA", "PublisherSupportDesc"}};
  for (auto [operation, key] : kPages) {
    if (call.operation == operation) return key;
  }
  return nullptr;
}

void SetText(engine::Text& text, const char* key) {
  LocalizationMgr::GetInstance().SetLocalizedText(&text, key, LocalizationMgr::kDescription);
}

}  // namespace

void PublisherSheet::SwitchOn() {
  static bool on = false;
  // std::exchange gives back the old value: false the first time, true from then on. A second
  // listener would queue each call twice.
  if (std::exchange(on, true)) return;
  publisher::Listen([](const publisher::Call& call) {
    bool asked = call.operation == "Purchase" || call.operation == "AdVideoShow" ||
                 (call.operation == "ActionClick" && (IsSale(call) || IsVideo(call)));
    // Other calls, such as analytics events, pass by without a sheet.
    if (!asked && !PageKey(call)) return;
    static engine::Ref<engine::Object> sheet;
    if (!sheet) sheet = engine::templates::Make("UI_PUBLISHER_SHEET", &Orvane_UIViewRoot::Instance()->GetObject());
    sheet->Get<PublisherSheet>()->Ask(call);
  });
}

void PublisherSheet::Ask(const publisher::Call& call) {
  waiting_.push_back(call);
  // Only a call that finds the row empty opens the sheet. With one on show the size is 2 or more,
  // and the new call waits for Close.
  if (waiting_.size() == 1) ShowNext();
}

void PublisherSheet::ShowNext() {
  GetObject().SetActive(!waiting_.empty());
  if (waiting_.empty()) return lock_.reset();
  // The lock is kept from one call to the next and let go only when the row is empty, so no tap
  // reaches the game in between.
  if (!lock_) lock_ = std::make_unique<InputLock>();
  const publisher::Call& call = waiting_.front();
  if (const char* key = PageKey(call)) return ShowPage(key);
  IsSale(call) ? ShowSale(call) : ShowVideo();
}

// Neither sale nor video means a page. A video swaps the whole row of buttons for the close
// button; a page keeps the row without its buy button.
void PublisherSheet::Show(bool sale, bool video, const char* key) {
  main_rect_goods_img()->SetActive(sale);
  main_rect_price_txt()->SetActive(sale);
  main_rect_btns_rect_buy_btn()->SetActive(sale);
  main_rect_video_img()->SetActive(video);
  main_rect_bar_rect()->SetActive(video);
  close_btn()->SetActive(video);
  main_rect_btns_rect()->SetActive(!video);
  main_rect_page_img()->SetActive(!sale && !video);
  SetText(main_rect_desc_txt().text(), key);
  SetText(main_rect_btns_rect_back_btn_back_txt().text(), "PublisherCancelBtn");
  SetText(main_rect_btns_rect_buy_btn_buy_txt().text(), "PublisherBuyBtn");
  CommonUtil::PlayPopIn(&main_rect().rect());
}

void PublisherSheet::ShowSale(const publisher::Call& call) {
  Show(true, false, "PublisherBuyDesc");
  // An unknown name becomes fp_None, and a package without an icon gets the coin below.
  ProductId product = ProductIdFromName(DetailOf(call, "product")).value_or(fp_None);
  const publisher::Item* item = publisher::FindItem(DetailOf(call, "node"));
  main_rect_price_txt().text().SetText(PlatformMgr::GetProductPriceText(product, item));
  Orvane_SpriteName icon = Orvane_GiftPackageTable::GetGiftPackage(product).Icon;
  if (icon == q_None) icon = q_UI_ICON_SIGN_COIN1;
  main_rect_goods_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(icon));

  auto answers = [this](const char* news) {
    return [this, news] {
      // The details of the request go back with the answer. Say has to come before Close, which
      // removes the call that holds them.
      publisher::Say(news, waiting_.front().details);
      Close();
    };
  };
  OnTap(main_rect_btns_rect_buy_btn(), answers("Paid"));
  CanLeave(main_rect_btns_rect_back_btn(), answers("Refused"));
}

void PublisherSheet::ShowVideo() {
  Show(false, true, "PublisherVideoDesc");
  // The start is told as soon as the sheet shows; the full bar or the close button then tells the
  // end.
  publisher::Say("VideoStart");
  auto end = [this](const char* complete) {
    publisher::Say("VideoEnd", {{"complete", complete}});
    Close();
  };
  engine::Image& bar = main_rect_bar_rect_bar_img().image();
  bar.SetFillAmount(0);
  // Linear, so the bar shows the share of time that has passed: half full after 1.5 of the 3
  // seconds.
  video_ = engine::FillTo(&bar, 1, kVideoSeconds).SetEase(engine::Ease::kLinear);
  video_.OnComplete([end] { end("1"); });
  CanLeave(close_btn(), [this, end] {
    // Stopped first: a bar that ran on would tell a second end, with "complete" as 1, and its
    // Close would drop the next call in the row.
    video_.Kill();
    end("0");
  });
}

void PublisherSheet::ShowPage(const char* key) {
  Show(false, false, key);
  CanLeave(main_rect_btns_rect_back_btn(), [this] { Close(); });
}

void PublisherSheet::CanLeave(engine::Object* button, std::function<void()> leave) {
  // The button gets a copy, so the move into leave_ has to come second; the other way round the
  // button would get an emptied function.
  OnTap(button, leave);
  leave_ = std::move(leave);
}

void PublisherSheet::Attached() {
  PublisherSheetBinding::Attached();
  // Update, which reads the back key, depends on this.
  WantUpdates(true);
}

void PublisherSheet::Update() {
  if (waiting_.empty() || !engine::input::KeyWentUp("escape")) return;
  // A copy, because leaving can lead through Close and ShowNext to CanLeave, which overwrites
  // leave_ while the function is still running.
  auto leave = leave_;  // the next one in the row lays down its own
  leave();
}

void PublisherSheet::Close() {
  waiting_.pop_front();
  ShowNext();
}
