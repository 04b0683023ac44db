/*
 * Holds what is the sky race's own among the group races. The constructor gives GroupRace its
 * keys, events and views; the overrides supply the weekly window, the progress in levels, the
 * order of ties and the prizes. Box, words and reward all come from one table by place, so they
 * cannot disagree.
 */
#include "game/events/sky_race/sky_race_mgr.h"

#include <limits>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/state/economy.h"

using std::chrono::days;
using std::chrono::hours;

namespace {

// What one place wins: the sprite of its box, the key of its text and the contents.
struct Prize {
  Orvane_SpriteName box;
  const char* text;
  std::vector<Orvane_PropConfig> reward;
};
// Places count from 1, and any outside 1 to 3 give null, which each caller has to check. The table
// is static, so the pointer stays valid.
const Prize* PrizeOf(int place) {
  static const Prize prizes[] = {
      {q_UI_ICON_COMMON_BOX_6,
       "FinishFirstDesc",
       {{fr_Coin, 500},
        {fr_InfinityLife, 3600},
        {fr_InfinityPreProp1, 1800},
        {fr_InfinityPreProp2, 1800},
        {fr_Prop1, 2},
        {fr_Prop2, 2}}},
      {q_UI_ICON_COMMON_BOX_4,
       "FinishSecondDesc",
       {{fr_Coin, 300},
        {fr_InfinityLife, 1800},
        {fr_InfinityPreProp1, 900},
        {fr_InfinityPreProp2, 900},
        {fr_Prop1, 1},
        {fr_Prop2, 1}}},
      {q_UI_ICON_COMMON_BOX_2, "FinishThirdDesc", {{fr_Coin, 200}, {fr_Prop1, 1}, {fr_PreProp1, 1}, {fr_PreProp2, 1}}},
  };
  return place >= 1 && place <= 3 ? &prizes[place - 1] : nullptr;
}

}  // namespace

Orvane_SkyRaceMgr::Orvane_SkyRaceMgr()
    : GroupRace({.group = Orvane_BackendMgr::kSkyRace,
                 .event = "sky_race",
                 .field = "SkyRace",
                 .task = "taskCycle_skyRace",
                 .state = cv_Z4K9SkyRaceActivityState,
                 .start = cv_Z4K9SkyRaceActivityStartTime,
                 .end = cv_Z4K9SkyRaceActivityEndTime,
                 .count = cv_Z4K9SkyRaceCnt,
                 .time = cv_Z4K9SkyRaceTime,
                 .claimed = cv_Z4K9SkyRaceClaimed,
                 .shown = cv_Z4K9SkyRaceLocalData,
                 .cycle = cv_SkyRaceCycle,
                 .cycle_day = cv_Z4K9SkyRaceCycleDay,
                 .wins = &HaldorData::SkyRaceCnt,
                 .closing = hours(1),
                 .changed = bw_OnRefreshSkyRace,
                 .intro = dz_SkyRace,
                 .ranking = dz_SkyRaceRank,
                 .banner = m_UI_SKY_RACE_BANNER}) {}

std::optional<GroupRace::Window> Orvane_SkyRaceMgr::GetWindow(DateTime now) const {
  DateTime friday = TimeUtil::GetEventWeek(now, DayOfWeek::kFriday);
  // Before the Friday of the event week there is no window. From then on it spans three days, up
  // to the same time on Monday.
  if (now < friday) return std::nullopt;
  return Window{friday, friday + days(3)};
}

// Progress is measured from this level, so it has to be stored when the race starts: begun at
// level 40, a player now at 47 has 7.
void Orvane_SkyRaceMgr::Started() { PrefsStore::SetInt(cv_Z4K9SkyRaceStartLv, PrefsStore::GetInt(cv_Z4K9CurLevel)); }

int Orvane_SkyRaceMgr::GetProgress() const {
  return PrefsStore::GetInt(cv_Z4K9CurLevel) - PrefsStore::GetInt(cv_Z4K9SkyRaceStartLv);
}

HaldorDefine::DataFields Orvane_SkyRaceMgr::Profile() const {
  // The common fields stay, and the team is added behind them.
  HaldorDefine::DataFields fields = GroupRace::Profile();
  fields.push_back(HaldorDefine::StringDataField("TeamId", Orvane_BackendMgr::Instance().TeamId()));
  fields.push_back(HaldorDefine::StringDataField("TeamName", Orvane_BackendMgr::Instance().TeamName()));
  return fields;
}

// Who got there first. What is no date comes last.
int64_t Orvane_SkyRaceMgr::TieOrder(const HaldorDefine::RankField& racer) const {
  // Ticks grow with time, so the smaller number is the earlier arrival.
  int64_t ticks = HaldorData::Str2Dt(racer.Data.SkyRaceTime).ticks;
  return ticks > 0 ? ticks : std::numeric_limits<int64_t>::max();
}

std::vector<Orvane_PropConfig> Orvane_SkyRaceMgr::GetReward(int place) const {
  const Prize* prize = PrizeOf(place);
  // Without a prize the list is empty, and callers need no check for null.
  return prize ? prize->reward : std::vector<Orvane_PropConfig>();
}

Orvane_SpriteName Orvane_SkyRaceMgr::GetSkyRaceBoxSprite(int place) const {
  const Prize* prize = PrizeOf(place);
  return prize ? prize->box : q_None;
}

const char* Orvane_SkyRaceMgr::GetSkyRaceFinishDesc() const {
  // A rank below 1 is lifted to 1 and so reads the text of the first place; from rank 4 on there
  // is no prize and the text is empty.
  const Prize* prize = PrizeOf(std::max(GetRank(), 1));
  return prize ? prize->text : "";
}

void Orvane_SkyRaceMgr::Pay(const std::vector<Orvane_PropConfig>& reward) {
  ResourceMgr::Award(reward, bi_skyRaceRewards, fq_SkyRace);
}
