/*
 * Shows home the way into the rounds event, as the manager's state has it: the door to a new
 * cycle, or the rank and time of the open one. Refresh switches between the two looks and Tick
 * keeps the time current. Earned turns rounds won since the last look into a flight of crowns.
 */
#include "game/events/graduate/graduate_entry.h"

#include <utility>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/event_system.h"
#include "game/core/localization.h"
#include "game/events/graduate/graduate_mgr.h"
#include "game/state/economy.h"
#include "game/widgets/time_left.h"

namespace {

Orvane_GraduateMgr& Graduates() { return Orvane_GraduateMgr::GetInstance(); }

engine::Task RefreshLevelButton() {
  ZEventSystem::Dispatch(bw_OnRefreshGraduate);
  co_return;
}

}  // namespace

UIViewId GraduateEntry::View() const {
  // Asked first because CanOpenGraduate is also true for an open cycle, which would then lead to
  // dz_Graduate.
  if (Graduates().IsGraduateOpen()) return dz_GraduateRank;
  return Graduates().CanOpenGraduate() ? dz_Graduate : dz_None;
}

// The event's views show what was heard last.
void GraduateEntry::Opened() {
  if (Graduates().IsGraduateOpen()) Orvane_BackendMgr::Instance().QueryGroupMember(Orvane_BackendMgr::kGraduates);
}

void GraduateEntry::Refresh() {
  bool open = Graduates().IsGraduateOpen();
  graduate_btn_bg_graduate_txt()->SetActive(!open);
  graduate_btn_bg_graduate_act_rect()->SetActive(open);
  auto& texts = LocalizationMgr::GetInstance();
  texts.SetLocalizedText(&graduate_btn_bg_graduate_txt().text(), "GraduateActivityTittle", LocalizationMgr::kTitle);
  texts.SetLocalizedFormat(&graduate_btn_bg_graduate_act_rect_graduate_rank_txt().text(), "GraduateRankDesc",
                           LocalizationMgr::kTitle, Graduates().GetGraduateRank());
}

void GraduateEntry::Tick() {
  if (!Graduates().IsGraduateOpen()) return;
  ShowTimeLeft(graduate_btn_bg_graduate_act_rect_time_left_graduate_time_left_txt().text(),
               Graduates().GetGraduateTimeLeft());
}

ReturnFlight GraduateEntry::Earned() {
  int rounds = PrefsStore::GetInt(cv_Z4K9RoundCompCnt);
  if (!Graduates().CanOpenGraduate() || rounds <= ResourceMgr::LastRoundCompCnt) return {};
  // The exchange stores the new count while giving back the old one: with 5 rounds now and 3
  // before, 2 crowns fly, and a second call finds nothing new.
  return {rounds - std::exchange(ResourceMgr::LastRoundCompCnt, rounds),
          q_UI_ICON_COMMON_CROWN_MIDDLE,
          1,
          {95, 150},
          RefreshLevelButton};
}
