/*
 * Decides from the stored day and the signed flag what a day's state is, and pays its gift once.
 */
#include "game/events/sign_in/sign_in.h"

#include "game/core/event_system.h"
#include "game/core/prefs_store.h"
#include "game/core/reward_tables.h"
#include "game/core/time_util.h"
#include "game/state/economy.h"

namespace SignIn {

std::vector<Orvane_PropConfig> GiftOf(int day) {
  // Days count from 1, so day 1 reads entry 0; the last day gives its whole table.
  if (day < kDays) return {RewardTables::SignInRewards[static_cast<size_t>(day - 1)]};
  return {RewardTables::SignInDay7Rewards.begin(), RewardTables::SignInDay7Rewards.end()};
}

SignDayState StateOf(int day) {
  int today = PrefsStore::GetInt(cv_Z4K9CurSign);
  if (day > today) return SignDayState::kAhead;
  return day == today && !PrefsStore::GetBool(cv_Z4K9HasSigned) ? SignDayState::kToday : SignDayState::kPast;
}

bool ClaimSignDay(int day) {
  if (day < 1 || day > kDays || StateOf(day) != SignDayState::kToday) return false;
  // The flag is set before the event goes out, so listeners already find the day claimed.
  PrefsStore::SetBool(cv_Z4K9HasSigned, true);
  PrefsStore::SetTime(cv_Z4K9SignTime, TimeUtil::GetLocalNow());
  ResourceMgr::AddPrizes(GiftOf(day), bi_signRewards, fq_Sign);
  ZEventSystem::Dispatch(bw_OnRefreshSign);
  return true;
}

}  // namespace SignIn
