/*
 * Fills the board's rows from team messages. RowOf picks the template, and SetData of the class on
 * it writes texts, sizes and buttons; chat and notice rows also take their height from their text
 * there, because the board reads it right afterwards. Help and gift rows keep a copy of their
 * message for later taps, pay through BoardRules, and then report through OnPaid or OnTaken,
 * either of which may be unset. A row object can show one message after another, so SetData sets
 * again whatever an earlier message may have changed.
 */
#include "game/teams/team_board/message_rows.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/layout_group.h"
#include "game/backend/wrapper/haldor_define.h"
#include "game/core/localization.h"
#include "game/core/log.h"
#include "game/core/looks.h"
#include "game/core/particle_mgr.h"
#include "game/core/pop_param.h"
#include "game/core/text_effects.h"
#include "game/core/time_util.h"
#include "game/core/typed_text.h"
#include "game/core/view_flow.h"
#include "game/mainscreen/main_page.h"
#include "game/shop/gift_packages.h"
#include "game/teams/team_board/board_rules.h"
#include "game/widgets/side_by_side.h"
#include "game/widgets/time_left.h"

using Message = HaldorDefine::TeamMsg;  // TeamMsg is the backend's
using HaldorDefine::TeamMsgType;

namespace {

constexpr auto kText = LocalizationMgr::kDescription;

LocalizationMgr& Texts() { return LocalizationMgr::GetInstance(); }

// "5m 3s ", with a blank at its end.
std::string FormatMsgAge(int64_t seconds) {
  // Only the two largest units are shown: 90061 seconds give one day and 25 % 24 = 1 hour, so "1d
  // 1h ", and 3660 give "1h 1m ".
  const int64_t days = seconds / 86400, hours = seconds / 3600 % 24, minutes = seconds / 60 % 60;
  if (days > 0) return FormatText("{0}d {1}h ", {days, hours});
  if (hours > 0) return FormatText("{0}h {1}m ", {hours, minutes});
  return FormatText("{0}m {1}s ", {minutes, seconds % 60});
}

}  // namespace

Orvane_PrefabName RowOf(const Message& message) {
  switch (message.MsgType) {
    case TeamMsgType::Join:
    case TeamMsgType::Leave:
    case TeamMsgType::Kick:
      return m_UI_MAIN_TEAM_NOTICE_NODE;
    case TeamMsgType::Help:
      return message.IsMe ? m_UI_MAIN_TEAM_HELP_SELF_NODE : m_UI_MAIN_TEAM_HELP_NODE;
    case TeamMsgType::Chat:
      return message.IsMe ? m_UI_MAIN_TEAM_CHAT_SELF_NODE : m_UI_MAIN_TEAM_CHAT_NODE;
    case TeamMsgType::Welfare:
      // A gift whose id the table doesn't know gets no row and so never enters the board's
      // messages. TeamBoard::TellGifts relies on this when it looks the kind up again.
      return Orvane_WelfareTable::GetWelfareId(message.MsgParam.WelfareId) ? m_UI_MAIN_TEAM_WELFARE_NODE : m_None;
    default:
      return m_None;
  }
}

// --- Talk ------------------------------------------------------------------------------------------------------------

void Orvane_UIMainTeamChatNode::Attached() {
  Orvane_UIMainTeamChatNodeBinding::Attached();
  main_rect_name_txt().text().SetOneLine(engine::Text::OneLine::kBeginning);
  main_rect_content_txt().text().SetCutsWords(true);
}

void Orvane_UIMainTeamChatNode::SetData(const Message& message) {
  constexpr int kFresh = 60;
  main_rect_name_txt().text().SetText(message.SenderNickName);
  const auto age = std::chrono::duration_cast<std::chrono::seconds>(TimeUtil::GetUtcNow() - message.SendTime).count();
  engine::Text& time = main_rect_time_txt().text();
  // Up to 60 seconds, or with a clock that runs behind, no time is shown; 61 gives "1m 1s ". This
  // has to come before FitBubble, which leaves out the gap when the time is empty.
  age > kFresh ? Texts().SetLocalizedFormat(&time, "TeamMsgTime", kText, FormatMsgAge(age)) : time.SetText("");
  main_rect_sync_go()->SetActive(message.Id.empty());

  engine::Text& content = main_rect_content_txt().text();
  engine::Rect& place = main_rect_content_txt().rect();
  // What the row needs besides its text, read before either height changes. A row of 100 with a
  // text of 40 gives 60, so a text of 90 makes the row 150. Both heights change together, so the
  // difference holds when the row is used again.
  const float around = GetRect()->Height() - place.Height();
  content.SetText(TypedText::Beginning(message.Content, 150));
  // The width goes first: it decides where lines wrap, and so the preferred height asked for next.
  FitBubble(message.IsMe);
  place.SetHeight(content.PreferredHeight());
  GetRect()->SetHeight(around + place.Height());
}

// As wide as its text. His own hang from the right.
void Orvane_UIMainTeamChatNode::FitBubble(bool own) {
  constexpr float kLeast = 120, kWidest = 490, kTail = 36, kEdges = 70, kGap = 24;
  const engine::Text &name = main_rect_name_txt().text(), &time = main_rect_time_txt().text();
  const float head = name.PreferredWidth() + (time.GetText().empty() ? 0 : kGap + time.PreferredWidth());
  // Rounded up with one unit to spare, so that a line that just fits isn't wrapped by a rounding
  // error.
  const float room = std::ceil(std::max(head, main_rect_content_txt().text().PreferredWidth())) + 1;
  // A text 200 wide needs 201. For others it starts at 36; for his own at 36 - 70 - 201 = -235, so
  // that its right end stays at -34 whatever the width. Anything beyond 490 has to wrap.
  const float width = std::clamp(room, kLeast, kWidest), left = own ? kTail - kEdges - width : kTail;
  for (const UIElement& text : {main_rect_name_txt(), main_rect_time_txt(), main_rect_content_txt()}) {
    text.rect().SetAnchoredPosition({left, text.rect().AnchoredPosition().y});
  }
  main_rect_time_txt().rect().SetWidth(width);
  main_rect_content_txt().rect().SetWidth(width);
  main_rect_bg_img().rect().SetWidth(width + kEdges);
  // Just past the far side of the bubble: for a width of 201 that is 307, or -307 for his own.
  main_rect_sync_go().rect().SetAnchoredPosition({(own ? -1 : 1) * (width + kEdges + kTail), 0});
}

// --- Lives -----------------------------------------------------------------------------------------------------------

void Orvane_UIMainTeamHelpNode::Attached() {
  Orvane_UIMainTeamHelpNodeBinding::Attached();
  main_rect_name_txt().text().SetOneLine(engine::Text::OneLine::kBeginning);
  OnTap(main_rect_help_btn(), [this] { GiveHelp(); });
  OnTap(main_rect_help_disable_btn(), [this] { HintAt(&GetObject(), "TeamChatHelped"); });
}

void Orvane_UIMainTeamHelpNode::SetData(const Message& message) {
  constexpr float kWidestName = 220, kBlank = 5;
  // Kept for GiveHelp, which runs on a later tap.
  message_ = message;
  const UIElement name = main_rect_name_txt(), request = main_rect_request_desc_txt();
  name.text().SetText(message.SenderNickName);
  // The text must be set before its width is asked for. The request's words then follow 5 behind
  // the name's actual end: a name at 20 that is 100 wide puts them at 125, and a longer name is
  // held to 220.
  name.rect().SetWidth(std::min(name.text().PreferredWidth(), kWidestName));
  const glm::vec2 place = request.rect().AnchoredPosition();
  request.rect().SetAnchoredPosition({name.rect().AnchoredPosition().x + name.rect().Width() + kBlank, place.y});
  main_rect_sync_go()->SetActive(message.Id.empty());

  const int count = static_cast<int>(message.HelpCur.size()), most = message.HelpMax;
  // Two helpers of five fill 0.4. A limit of zero would divide by zero, so the bar is shown full
  // instead.
  main_rect_help_pro_bg_help_pro().image().SetFillAmount(most > 0 ? static_cast<float>(count) / static_cast<float>(most)
                                                                  : 1);
  main_rect_help_pro_bg_help_pro_txt().text().SetText(FormatText("{0}/{1}", {count, most}));
  // His own request shows neither button; on anybody else's exactly one of the two is active.
  main_rect_help_btn()->SetActive(!message.IsMe && !message.HasHelped);
  main_rect_help_disable_btn()->SetActive(!message.IsMe && message.HasHelped);
}

void Orvane_UIMainTeamHelpNode::GiveHelp() {
  // Judged by the copy from the last SetData. A request that is full ends here, with nothing paid
  // and the buttons unchanged.
  if (static_cast<int>(message_.HelpCur.size()) >= message_.HelpMax) return GameLog::LogError("已经达到上限");
  main_rect_help_btn()->SetActive(false);  // at once: the board may stand still while it shows a gift
  main_rect_help_disable_btn()->SetActive(true);
  // In pixels, because the coins rise in another space than the row's; TeamBoard::ShowHelpCoins
  // converts them.
  const glm::vec2 from = engine::canvases::ToPixel(main_rect_help_btn().rect());
  // No coins rise when the claim failed, though the button stays swapped until the row is filled
  // again.
  if (BoardRules::GiveLife(message_.Id) && OnPaid) OnPaid(from);
}

// --- Who came and went -----------------------------------------------------------------------------------------------

void Orvane_UIMainTeamNoticeNode::SetData(const Message& message) {
  const bool removed = message.MsgType == TeamMsgType::Kick;
  // A kick names the member who was removed, the other kinds name the sender. What is neither Kick
  // nor Join reads as leaving; RowOf lets only Leave come that far.
  const char* key = removed ? "TeamMsgKick" : message.MsgType == TeamMsgType::Join ? "TeamMsgJoin" : "TeamMsgLeave";
  const std::string& who = removed ? message.KickMemberNickName : message.SenderNickName;
  Texts().SetLocalizedFormat(&notice_txt().text(), key, kText, TypedText::Beginning(who, 30));
  GetObject().Get<engine::TextFrame>()->Follow();  // its height is asked for at once
}

// --- Gifts -----------------------------------------------------------------------------------------------------------

namespace {

// By kind of gift.
constexpr struct {
  const char *card, *gift;
  int ink;
  const char* key;
} kLooks[] = {{"treat_season", "gift_red", 0x7D1250, "SeasonWelfareDesc"},
              {"treat_gold", "gift_purple", 0x8F3F06, "TeamGift1WelfareDesc"},
              {"treat_silver", "gift_blue", 0x3A4A68, "TeamGift2WelfareDesc"},
              {"treat_bronze", "gift_green", 0x7A3A1C, "TeamGift3WelfareDesc"}};

}  // namespace

void Orvane_UIMainTeamWelfareNode::Attached() {
  Orvane_UIMainTeamWelfareNodeBinding::Attached();
  for (const UIElement& name : {name_rect_name_txt(), name_rect_gold_name_txt()}) {
    name.text().SetOneLine(engine::Text::OneLine::kBeginning);
  }
  // Left() reads message_ whenever it is called, so a row that is filled again counts down to the
  // new gift's end.
  FollowTimeLeft(claim_rect_time_left_go_time_left_txt(), [this] { return Left(); });
  OnTap(claim_rect_claim_btn(), [this] {
    // A copy, because the board may fill this row with another message while the gift is being
    // taken, and OnTaken must still get the right id.
    const std::string message = message_.Id;
    const Orvane_PropConfig gift = BoardRules::TakeGift(message);
    // fr_None means that nothing was paid, so there is nothing to show.
    if (gift.type != fr_None && OnTaken) OnTaken(message, gift);
  });
}

void Orvane_UIMainTeamWelfareNode::Init(const engine::Canvas& board) {
  const UIElement stamp = claimed_rect_claimed_img_rect();
  DrawAbove(*claimed_rect_claimed_img_rect_claimed_img(), board, 7);
  auto shine = ParticleMgr::GetInstance().Play(m_EFFECT_WELFARE_CLAIMED, 0, 0, 0, false, stamp);
  if (!shine) return;
  // Layer and order are handed over as plain numbers, so the board's own must be settled before
  // Init. TeamBoard::Setup sees to that before it sets up the rows.
  shine->SetSortingLayer(board.SortingLayer());
  shine->SetOrderFrom(board.SortingOrder() + 1);
}

// Negative once the gift has ended. Both sides are in UTC, so the device's time zone doesn't
// matter.
Ticks Orvane_UIMainTeamWelfareNode::Left() const {
  return HaldorDefine::ServerTimeToDateTime(message_.WelfareEndTime) - TimeUtil::GetUtcNow();
}

void Orvane_UIMainTeamWelfareNode::SetData(const Message& message) {
  message_ = message;
  // RowOf gives no row to an unknown id, so the fallback merely keeps the index into kLooks valid.
  const WelfareKind kind = Orvane_WelfareTable::GetWelfareId(message.MsgParam.WelfareId).value_or(wf_Season);
  // Indexed straight by the kind: kLooks must keep the order of the WelfareKind values, and a new
  // kind needs an entry there.
  const auto& look = kLooks[kind];
  bg_img().image().SetSprite(look.card);
  gift_img().image().SetSprite(look.gift);
  const UIElement name = name_rect_name_txt(), gold_name = name_rect_gold_name_txt();
  for (const UIElement& text : {name, gold_name, desc_txt(), gift_rect_award_desc_txt(), gift_rect_award_count_txt(),
                                claimed_rect_claimed_desc_rect_claimed_desc_txt()}) {
    text.text().SetOutlineColor(CommonUtil::ColorFromRgb(look.ink));
  }

  // Compared as server times. At the very second of GoldEndTIme the plain name is back.
  const bool gold = HaldorDefine::DateTimeToServerTime(TimeUtil::GetUtcNow()) < message.MsgParam.GoldEndTIme;
  name->SetActive(!gold);
  gold_name->SetActive(gold);
  const UIElement& shown = gold ? gold_name : name;
  shown.text().SetText(message.SenderNickName);
  const float width = std::min(shown.text().PreferredWidth(), name_rect().rect().Width());
  shown.rect().SetWidth(width);
  // Half the width to the left centres the name: 200 wide, it runs from -100 to 100. The width has
  // to be capped first, or a long name would start too far left.
  shown.rect().SetAnchoredPosition({-width / 2, 0});  // both hang from their left edge: the shine runs from there
  if (gold) gold_name->Get<Orvane_GoldName>()->SetName(message.SenderNickName);
  Texts().SetLocalizedText(&desc_txt().text(), look.key, kText);

  const Orvane_PropConfig reward = Orvane_WelfareTable::GetWelfareValue(kind);
  CommonUtil::ShowIcon(gift_rect_award_img(), reward.type, true);
  gift_rect_award_count_txt().text().SetText(reward.GetCountText());
  // Placed only now that the icon and the count are in, since the count's width differs from gift
  // to gift.
  PlaceSideBySide({gift_rect_award_desc_txt(), gift_rect_award_img(), gift_rect_award_count_txt()}, 10);
  PlaceSideBySide(
      {claimed_rect_claimed_desc_rect_claimed_flag_img(), claimed_rect_claimed_desc_rect_claimed_desc_txt()}, 10, 140);

  // His own gift has nothing for himself: its texts take the room.
  const bool waits = !message.IsMe && !message.HasClaimed;
  // Scales instead of SetActive, because Stamp moves these same two scales; setting both here also
  // undoes what a stamp left on a row that now shows another gift.
  claim_rect()->SetLocalScale(waits ? 1 : 0);
  claimed_rect()->SetLocalScale(waits ? 0 : 1);
  claimed_rect_claimed_desc_rect()->SetActive(!message.IsMe);
  gift_rect()->SetActive(!message.IsMe);
  // Without the gift line below them, his name and description move down by 28 and 31.
  name_rect().rect().SetAnchoredPosition({-44.4f, message.IsMe ? 34 : 62});
  desc_txt().rect().SetAnchoredPosition({-44.4f, message.IsMe ? -18 : 13});
  // Written at once, so that a row used again doesn't go on showing the time of its former gift.
  ShowTimeLeft(claim_rect_time_left_go_time_left_txt().text(), Left());
}

// The button shrinks for 0.3 seconds, then the claimed side grows for 0.1. It ends at the scales
// SetData gives a claimed gift, so filling the row afterwards causes no jump.
engine::Sequence Orvane_UIMainTeamWelfareNode::Stamp() {
  engine::Sequence stamp;
  stamp.Append(engine::ScaleTo(claim_rect(), 0, 0.3).SetEase(engine::Ease::kInSine));
  stamp.Append(engine::ScaleTo(claimed_rect(), 1, 0.1).SetEase(engine::Ease::kOutSine));
  return stamp;
}
