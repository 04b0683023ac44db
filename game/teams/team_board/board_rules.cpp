/*
 * Decides when the player may ask his team for lives and turns board messages into coins or props.
 * A request's time is written to PrefsStore only after a new one of his shows up in the backend's
 * list, so a request that fails costs no waiting. Payment happens here at once, and the views
 * merely show it afterwards.
 */
#include "game/teams/team_board/board_rules.h"

#include <algorithm>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/prefs_store.h"
#include "game/core/shared_task.h"
#include "game/core/time_util.h"
#include "game/shop/gift_packages.h"
#include "game/state/economy.h"
#include "game/state/timed_privilege.h"

using Message = HaldorDefine::TeamMsg;  // TeamMsg is the backend's
using HaldorDefine::TeamMsgType;

namespace {

constexpr Ticks kBetween = std::chrono::hours(4);

SharedTask asking;

std::string OwnRequest() {  // the id of one that the board lists
  for (const Message& message : Orvane_BackendMgr::Instance().GetTeamMsgList()) {
    if (message.IsMe && message.MsgType == TeamMsgType::Help) return message.Id;
  }
  return "";
}

engine::Task Ask() {
  constexpr int kLives = 5, kGoldenLives = 8;
  auto& backend = Orvane_BackendMgr::Instance();
  // Taken before the call, because an older request may still be listed: only a different id
  // proves that a new one arrived.
  const std::string before = OwnRequest();
  co_await backend.RequestTeamHelp(Orvane_GoldPortraitPrivilege::GetInstance().IsActive() ? kGoldenLives : kLives,
                                   false);
  const std::string now = OwnRequest();
  if (!now.empty() && now != before) PrefsStore::SetTime(cv_Z4K9LastRequestLifeTime, TimeUtil::GetLocalNow());
}

}  // namespace

namespace BoardRules {

double SecondsToNextRequest() {
  const DateTime now = TimeUtil::GetLocalNow();
  DateTime last = PrefsStore::GetTime(cv_Z4K9LastRequestLifeTime);
  // Left alone, a stamp two hours ahead would make the wait six hours instead of four.
  if (last > now) PrefsStore::SetTime(cv_Z4K9LastRequestLifeTime, last = now);  // by a clock that was ahead
  // A request under way counts as made this very moment, so the full 14400 seconds are reported
  // before any stamp is written.
  if (asking.Running()) last = now;
  return std::chrono::duration<double>(kBetween - (now - last)).count();
}

void RequestLives() { asking.Run(Ask()); }

bool GiveLife(const std::string& message) {
  auto& backend = Orvane_BackendMgr::Instance();
  // The claim comes first and && stops at its failure, so coins are added only for a message that
  // could be claimed.
  const bool paid = backend.ClaimMsg(message) &&
                    ResourceMgr::AddResource(fr_Coin, kHelpCoins, NameOf(bi_teamGiveLifeRewards), fq_TeamHelp);
  backend.GiveTeamHelp(message, false);
  return paid;
}

Orvane_PropConfig TakeGift(const std::string& message) {
  auto& backend = Orvane_BackendMgr::Instance();
  // Searches anew on each call, since claiming may change the list and leave an earlier iterator
  // dangling.
  const auto find = [&] { return std::ranges::find(backend.GetTeamMsgList(), message, &Message::Id); };
  if (find() == backend.GetTeamMsgList().end() || find()->HasClaimed) return {};
  backend.ClaimTeamWelfare(message, false);
  const auto gift = find();
  // The list has the last word: a message that is gone or still unclaimed pays nothing.
  if (gift == backend.GetTeamMsgList().end() || !gift->HasClaimed) return {};
  const auto kind = Orvane_WelfareTable::GetWelfareId(gift->MsgParam.WelfareId);
  if (!kind) return {};
  const Orvane_PropConfig reward = Orvane_WelfareTable::GetWelfareValue(*kind);
  ResourceMgr::AddPropConfig(reward, NameOf(bi_teamOfferMembersRewards), fq_TeamWelfare, false, true);
  return reward;
}

}  // namespace BoardRules
