/*
 * Shows the backend's team messages as a scrolling list and plays what the player gets from them.
 * Open and Tick start Ask; when bw_OnRefreshTeamMsg arrives, ShowRows copies the list into
 * messages_, and Fill hands each message to its row. BoardRules has paid before a show starts, so
 * a show that is cut short loses nothing. While a gift is shown, held_ keeps ShowRows from
 * touching the rows. Setup must come first, since the rest uses the canvases, badge and rows it
 * sets; Close takes back what Open registered.
 */
#include "game/teams/team_board/team_board.h"

#include <algorithm>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/common_texts.h"
#include "game/core/event_system.h"
#include "game/core/pop_param.h"
#include "game/core/res_mgr.h"
#include "game/core/time_util.h"
#include "game/core/typed_text.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/mainscreen/main_page.h"
#include "game/platform/platform_mgr.h"
#include "game/shop/gift_packages.h"
#include "game/state/economy.h"
#include "game/teams/team_board/board_rules.h"

using engine::Ease;
using Message = HaldorDefine::TeamMsg;  // TeamMsg is the backend's
using HaldorDefine::TeamMsgType;

namespace {

constexpr double kBetweenQuestions = 10;

Orvane_BackendMgr& Backend() { return Orvane_BackendMgr::Instance(); }

// Coins and lives show in the title's place as long as one of these lives.
struct TopBarShown {
  TopBarShown() { ZEventSystem::Dispatch(bw_OnRequestShowTeamTopWidget, {true}); }
  // Bound to the scope, so the title also returns when a show is stopped halfway.
  ~TopBarShown() { ZEventSystem::Dispatch(bw_OnRequestShowTeamTopWidget, {false}); }
  // A copy would send a second request to hide for a single one to show.
  TopBarShown(const TopBarShown&) = delete;
  TopBarShown& operator=(const TopBarShown&) = delete;
};

}  // namespace

void TeamBoard::Setup(const engine::Canvas& page, const UIElement& above, Orvane_UITopWidget& top) {
  page_ = &page;
  above_ = above;
  top_ = &top;
  DrawAbove(*team_chat_sr(), page, -8);  // name and bar cover its ends
  // Needed before rows_.Init, whose callback hands this canvas to gift rows.
  canvas_ = &team_chat_sr().part<engine::Canvas>();
  badge_ = MakeWidget<Orvane_UICommonTeamBadge>(m_UI_COMMON_TEAM_BADGE, team_info_go_my_team_badge_pos_rect());
  team_info_go_my_team_name_txt().text().SetOneLine(engine::Text::OneLine::kBeginning);
  coins_.Init(m_UI_MAIN_TEAM_SHOW_COIN_AWARD, above_);
  // The bar's height stays free below the last row, so that the newest line can be scrolled clear
  // of it.
  rows_.Init(team_chat_sr().scroll(), {.gap_after_last = true, .below = team_func_rect().rect().Height()},
             [this](engine::Object& row) {
               if (auto* help = row.Get<Orvane_UIMainTeamHelpNode>()) {
                 help->OnPaid = [this](glm::vec2 from) { ShowHelpCoins(from); };
               }
               if (auto* gift = row.Get<Orvane_UIMainTeamWelfareNode>()) {
                 gift->Init(*canvas_);
                 // The id comes as an argument because the callback belongs to the row object,
                 // which may show other messages later.
                 gift->OnTaken = [this](const std::string& message, Orvane_PropConfig share) {
                   shows_.Start(ShowGift(message, share));
                 };
               }
             });
  OnTap(team_info_go_my_team_info_btn(), [] { UIMgr::GetInstance().OpenView(dz_TeamInfo, {Backend().TeamId()}); });
  ListenToBar();
}

void TeamBoard::Layout(glm::vec2 page) {
  engine::Rect& board = team_chat_sr().rect();
  // With the board at y = -120, a page 1000 high leaves it 880. The rows are placed after that, as
  // they depend on its size.
  board.SetSize(page + glm::vec2(0, board.AnchoredPosition().y));
  rows_.Place();
}

void TeamBoard::ShowTeam() {
  badge_->SetBadgeId(Backend().TeamLogo());
  team_info_go_my_team_name_txt().text().SetText(Backend().TeamName());
}

void TeamBoard::Localize() {
  // Ids stay the same in another language but heights may not, so the known ones are dropped
  // before the rows are built again.
  heights_.clear();
  ShowRows();
}

void TeamBoard::Open() {
  ZEventSystem::Register(bw_OnRefreshTeamMsg, this, [this](const Args&) {
    // News puts off the next question by a full 10 seconds, whatever brought it.
    next_ask_ = engine::TheClock().Now() + kBetweenQuestions;
    ShowRows();
    BringBackUnsaid();
  });
  ZEventSystem::Register(bw_OnGiveTeamHelpOver, this, [this](const Args&) { ShowRows(); });
  // Set before ShowRows, so that lines already on the board don't grow; only those sent later do.
  newest_ = TimeUtil::GetUtcNow();
  ShowRows();
  // ShowRows follows only from near the end, while opening goes to the newest line in any case.
  GoToEnd();
  ShowRequestButton();
  BringBackUnsaid();
  if (!Backend().TeamId().empty()) asking_.Run(Ask(true));
}

void TeamBoard::Close() {
  ZEventSystem::UnregisterAll(this);
  shows_.StopAll();
  // Runs the motions to their end instead of dropping them, so that their OnComplete handlers give
  // back the coins and destroy the heart.
  flights_.Complete();
}

void TeamBoard::Tick(bool in_sight) {
  if (!in_sight || !GetObject().Active()) return;
  // Once a second is enough for a countdown and for the moment the button comes back.
  if (look_.Due()) ShowRequestButton();
  if (engine::TheClock().Now() >= next_ask_) asking_.Run(Ask(false));
}

// --- The bar below ---------------------------------------------------------------------------------------------------

void TeamBoard::ListenToBar() {
  const UIElement field = team_func_rect_team_msg_input();
  TypedText::Filter(field, true);
  field.input().on_end_edit = [this](const std::string& text) { Say(text); };
  OnTap(field, [] {});
  OnTap(team_func_rect_team_help_request_btn(), [this] {
    // With ten lives waiting in his mail he gets a hint, and no request is sent.
    if (Backend().GetMailCount(HaldorDefine::EmailType::TeamGiveLife) >= BoardRules::kMostMails) {
      return HintAt(nullptr, "LifeBoxFull", {BoardRules::kMostMails});
    }
    BoardRules::RequestLives();
    // A request under way counts as just made, so the button changes now and not at the next look.
    ShowRequestButton();
    GoToEnd();
  });
  OnTap(team_func_rect_team_help_request_disable_btn(), [] { HintAt(nullptr, "LifeRequestCd"); });
}

void TeamBoard::ShowRequestButton() {
  const double left = BoardRules::SecondsToNextRequest();
  team_func_rect_team_help_request_btn()->SetActive(left <= 0);
  team_func_rect_team_help_request_disable_btn()->SetActive(left > 0);
  if (left <= 0) return;
  CommonUtil::ShowCountdown(
      &team_func_rect_team_help_request_disable_btn_team_help_request_disable_btn_time_left_txt().text(), left);
}

void TeamBoard::Say(std::string text) {
  const UIElement field = team_func_rect_team_msg_input();
  field.input().SetText("");
  // For blanks alone the search gives npos, and npos + 1 is 0, so the whole text goes. "  hi "
  // becomes "  hi" here and "hi" on the next line.
  text.erase(text.find_last_not_of(' ') + 1);
  text.erase(0, text.find_first_not_of(' '));
  if (text.empty() || TypedText::HasListedWord(text, field, "TeamDescHasBadWord")) return;
  Backend().TeamChat(text, false);
  // He may have scrolled up to read, and then ShowRows alone wouldn't take him to his own line.
  GoToEnd();
}

// Unless he has begun something new.
void TeamBoard::BringBackUnsaid() {
  engine::InputField& field = team_func_rect_team_msg_input().input();
  const std::string text = Backend().TakeUnsaid();
  if (field.GetText().empty()) field.SetText(text);
}

// --- The board -------------------------------------------------------------------------------------------------------

engine::Task TeamBoard::Ask(bool sort) {
  // Set before the wait: Tick would otherwise ask again in every frame until the answer came.
  next_ask_ = engine::TheClock().Now() + kBetweenQuestions;
  co_await Backend().QueryTeamMsg(sort, false);
}

void TeamBoard::ShowRows() {
  // Nothing is lost by leaving: ShowGift calls this again once it has let go of the rows.
  if (held_ > 0) return;
  const engine::ScrollView& view = team_chat_sr().scroll();
  // How much lies below the view, measured before new lines lengthen the content. Content of 3000
  // at position 2200 in a view of 780 leaves 20, which no longer follows; 19 would.
  const float below = view.Content()->Height() - view.Position().y - view.GetRect()->Height();
  const bool follows = below < 20 && !view.Dragging();
  messages_.clear();
  for (const Message& message : Backend().GetTeamMsgList()) {
    if (RowOf(message) != m_None) messages_.push_back(message);
  }
  // The backend lists the newest first, the board shows it last. From here on the index of a
  // message is the index of its row, which RowAt relies on.
  std::reverse(messages_.begin(), messages_.end());
  auto kind = [this](int index) {
    const Message& message = messages_[static_cast<size_t>(index)];
    const auto known = heights_.find(message.Id);
    // 0 means that the height isn't known yet; Fill notes it once the row has its text.
    return RowKind{RowOf(message), known == heights_.end() ? 0 : known->second};
  };
  rows_.Show(static_cast<int>(messages_.size()), kind, [this](int index, engine::Object& row) { Fill(index, row); });
  if (follows) GoToEnd();
  // After the jump, because RowAt finds only rows in sight and the new lines are at the end.
  GrowNews();
}

// His own line has grown already when it arrives.
void TeamBoard::GrowNews() {
  for (size_t i = 0; i < messages_.size(); ++i) {
    const Message& message = messages_[i];
    if (message.SendTime <= newest_) continue;
    // Moving this along within the loop works because messages_ runs from old to new: from 10,
    // lines of 11 and 12 both grow. Lines out of sight count as seen too, so they don't grow when
    // he scrolls to them later.
    newest_ = message.SendTime;
    engine::Object* row = message.IsMe && !message.Id.empty() ? nullptr : RowAt(i);
    // A row without a main_rect simply appears.
    engine::Object* bubble = row ? row->Find("main_rect") : nullptr;
    if (!bubble) continue;
    bubble->SetLocalScale(0.4f);
    flights_.Keep(engine::ScaleTo(bubble, 1, 0.26).SetEase(Ease::kOutBack));
  }
}

void TeamBoard::Fill(int index, engine::Object& row) {
  const Message& message = messages_[static_cast<size_t>(index)];
  row.Get<IMainTeamMsgNode>()->SetData(message);
  // Messages without an id would all share the empty key and get each other's heights.
  if (!message.Id.empty()) heights_[message.Id] = row.GetRect()->Height();
}

// None when it is out of sight, or of another kind.
template <class Row>
Row* TeamBoard::RowOfMessage(const std::string& id) {
  const auto found = std::ranges::find(messages_, id, &Message::Id);
  // Without a match the index is one past the last message, which no row is named after; the next
  // line tests found before it uses the row.
  const engine::Object* row = RowAt(static_cast<size_t>(found - messages_.begin()));
  return found != messages_.end() && row ? row->Get<Row>() : nullptr;
}

engine::Object* TeamBoard::RowAt(size_t index) {
  // Rows are found by name, counted from 1: message 0 is in row "1".
  return team_chat_sr_viewport_team_chat_content_rect()->Find(std::to_string(index + 1));
}

void TeamBoard::Arrive() {
  if (GetObject().Active()) shows_.Start(TellGifts());
}

// Which gifts he sees, each once a minute at most.
engine::Task TeamBoard::TellGifts() {
  constexpr double kAgain = 60;
  // In the order of the kinds, like kLooks in message_rows.cpp.
  constexpr const char* kNames[] = {"Match Pass", "Gold Team Pouch", "Silver Team Pouch", "Bronze Team Pouch"};
  if (engine::TheClock().Now() >= next_ask_) co_await asking_.Run(Ask(false));
  // Read after the wait, which may have taken seconds and brought other messages. The loop itself
  // doesn't wait, so messages_ holds still under it.
  const double now = engine::TheClock().Now();
  for (const Message& message : messages_) {
    if (message.MsgType != TeamMsgType::Welfare) continue;
    const auto told = told_.find(message.Id);
    if (told != told_.end() && now < told->second) continue;
    // Noted by message, so coming back to the page within 60 seconds doesn't count the same gift
    // twice.
    told_[message.Id] = now + kAgain;
    PlatformMgr::TrackTA("team_awards_display", [&](PlatformMgr::Props& values) {
      // The lookup has a value here, as ShowRows leaves out gifts that RowOf has no row for.
      values["awards_type"] = kNames[*Orvane_WelfareTable::GetWelfareId(message.MsgParam.WelfareId)];
      values["is_claimed"] = message.IsMe || message.HasClaimed;
      values["rewards_source_username"] = message.SenderNickName;
      values["rewards_time"] = TimeUtil::ToUnixSeconds(message.SendTime);
      values["is_source_oneself"] = message.IsMe;
    });
  }
}

// --- What the player gets --------------------------------------------------------------------------------------------

engine::Sequence Orvane_UIMainTeamShowCoinAward::Rise(glm::vec2 from, int coins) {
  cnt_tmpu().text().SetText("+" + std::to_string(coins));
  GetRect()->SetAnchoredPosition(from);
  GetObject().SetLocalScale(1);
  engine::Sequence rise;
  rise.Insert(0, engine::ScaleTo(&GetObject(), 1.18f, 0.2).SetEase(Ease::kOutSine));
  rise.Insert(0.2, engine::ScaleTo(&GetObject(), 1, 0.15).SetEase(Ease::kInSine));
  rise.Insert(0.55, engine::MoveY(GetRect(), from.y + 100, 1).SetEase(Ease::kInQuart));
  for (engine::Graphic* part : GetObject().GetAllBelow<engine::Graphic>()) {
    part->SetAlpha(0);
    rise.Insert(0, engine::Fade(part, 1, 0.2).SetEase(Ease::kOutCubic));
    rise.Insert(0.65, engine::Fade(part, 0, 1).SetEase(Ease::kInQuart));
  }
  return rise;
}

void TeamBoard::ShowHelpCoins(glm::vec2 from) {
  // One for each rise, so that quick taps on several requests show side by side.
  Orvane_UIMainTeamShowCoinAward& award = coins_.Take();
  const glm::vec2 start = engine::canvases::ToLocal(above_.rect(), from) + glm::vec2(0, 100);
  engine::Sequence rise = award.Rise(start, BoardRules::kHelpCoins);
  // Given back only at the end, or the next Take could restart a widget that is still rising.
  rise.SetTarget(this).OnComplete([this, &award] { coins_.GiveBack(award); });
  flights_.Keep(rise);
}

// It is his already. The rows stand still until it has arrived.
engine::Task TeamBoard::ShowGift(std::string message, Orvane_PropConfig gift) {
  // Outlives the block below: the rows are free again when the gift has landed, while coins and
  // lives stay in view for another second.
  TopBarShown bar;
  {
    // A count and not a flag, so that of two shows at once the later one to end releases the rows.
    struct RowsHeld {
      explicit RowsHeld(int& count) : count(++count) {}
      ~RowsHeld() { --count; }
      int& count;
    } held(held_);
    // Looked up only once the rows are held, so that no refresh hands this row to another message
    // during the waits below. It is null when the gift is out of sight.
    auto* row = RowOfMessage<Orvane_UIMainTeamWelfareNode>(message);
    if (row) {
      // Taps are locked for the stamp alone, not for the flight after it.
      InputLock lock;
      co_await row->Stamp();
    }
    if (row && gift.type == fr_Coin) {
      // Shared with the callback, which may still be called after this task was stopped and its
      // locals are gone.
      auto landed = std::make_shared<bool>(false);
      const std::function<void()> done = [landed] { *landed = true; };
      const glm::vec2 from = engine::canvases::ToPixel(row->claim_rect().rect());
      ZEventSystem::Dispatch(bw_OnMainShopCoin, {page_->SortingLayer(), page_->SortingOrder() + 100, from, gift.count,
                                                 false, Value::Of(done)});
      co_await engine::Until{[landed] { return *landed; }};
    } else {
      if (row) co_await FlyHeart(row->claimed_rect().rect());
      // Carries the count he has now, not the share. Coins come this way too when their row is out
      // of sight, as there is no place to fly from.
      ZEventSystem::Dispatch(bw_OnAddProp, {gift.type, ResourceMgr::GetCount(gift.type)});
    }
  }
  // Catches up with what came meanwhile. Inside the block it would return at once, since held_ is
  // still above zero there.
  ShowRows();
  co_await engine::Seconds{1};
}

engine::Task TeamBoard::FlyHeart(engine::Rect& from) {
  const engine::Rect& space = above_.rect();
  const glm::vec2 start = engine::canvases::ToLocal(space, engine::canvases::ToPixel(from));
  // By way of pixels, because the life icon and the row lie in different spaces.
  const glm::vec2 end = engine::canvases::ToLocal(space, engine::canvases::ToPixel(top_->life_rect_life().rect()));
  // 1500 units a second within limits: 600 take 0.4 seconds, while 300 would take 0.2 and are
  // slowed to 0.3.
  const double seconds = std::clamp(glm::distance(start, end) / 1500, 0.3f, 0.5f);
  engine::Object& heart = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_MAIN_TEAM_SHOW_LIFE_AWARD)->MakeOrEnd(above_);
  DrawAbove(heart, *page_, 100);
  heart.GetRect()->SetAnchoredPosition(start);
  heart.SetLocalScale(0);
  engine::Sequence flight;
  flight.Insert(0, engine::ScaleTo(&heart, 1, 0.3).SetEase(Ease::kOutBack));
  // The heart is at full size after 0.3 seconds and rests until 0.5; moving and shrinking then
  // take equally long, so it arrives at its smallest.
  flight.Insert(0.5, engine::Move(heart.GetRect(), end, seconds).SetEase(Ease::kInSine));
  flight.Insert(0.5, engine::ScaleTo(&heart, 0.75f, seconds).SetEase(Ease::kInBack));
  // Also runs when Close completes the flights. The heart is gone after the wait below and must
  // not be used there.
  flight.SetTarget(&heart).OnComplete([&heart] { heart.Destroy(); });
  flights_.Keep(flight);
  co_await flight;
}
