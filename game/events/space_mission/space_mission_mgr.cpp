/*
 * Keeps the rules of the space mission on top of the shared GroupRace, which gets its keys, events
 * and views from the constructor. The stage stored in the prefs drives the rest: StageAt turns it
 * into the row that holds the target, the number of racers, the coins and the pictures. Started
 * sets it back to 0, and Completed moves it on after a claim. MoveRivals keeps one rival going by
 * the clock, with his id and start time in the prefs too.
 */
#include "game/events/space_mission/space_mission_mgr.h"

#include <algorithm>
#include <cmath>

#include "engine/data/random.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/ui_mgr.h"
#include "game/state/economy.h"

using HaldorDefine::RankField;
using std::chrono::days;
using std::chrono::hours;

namespace {

struct Stage {
  int target, racers, coins, pace;  // the seconds in which the paced rival gets there
  Orvane_SpriteName box, open_box;
  Orvane_TextureName top;
};
// Rows stand in stage order, and there must be kStages of them, because StageAt clamps its index
// by that constant and not by the size of the table.
constexpr Stage kStageTable[] = {
    {5, 5, 200, 900, q_UI_ICON_COMMON_BOX_2, q_UI_ICON_COMMON_BOX_2_OPEN, s_SPACEMISSIONTOPBG1},
    {10, 4, 800, 1600, q_UI_ICON_COMMON_BOX_4, q_UI_ICON_COMMON_BOX_4_OPEN, s_SPACEMISSIONTOPBG2},
    {15, 3, 1500, 2250, q_UI_ICON_COMMON_BOX_6, q_UI_ICON_COMMON_BOX_6_OPEN, s_SPACEMISSIONTOPBG3},
};
const Stage& StageAt(int stage) { return kStageTable[std::clamp(stage, 0, Orvane_SpaceMissionMgr::kStages - 1)]; }

}  // namespace

Orvane_SpaceMissionMgr::Orvane_SpaceMissionMgr()
    : GroupRace({.group = Orvane_BackendMgr::kSpaceMission,
                 .event = "space_mission",
                 .field = "SpaceMission",
                 .task = "taskCycle_spaceMission",
                 .state = cv_Z4K9SpaceMissionActivityStateNew,
                 .start = cv_Z4K9SpaceMissionActivityStartTimeNew,
                 .end = cv_Z4K9SpaceMissionActivityEndTimeNew,
                 .count = cv_Z4K9SpaceMissionCntNew,
                 .time = cv_Z4K9SpaceMissionTimeNew,
                 .claimed = cv_Z4K9SpaceMissionClaimedNew,
                 .shown = cv_Z4K9SpaceMissionLocalDataNew,
                 .cycle = cv_Z4K9SpaceMissionCycle,
                 .cycle_day = cv_Z4K9SpaceMissionCycleDay,
                 .wins = &HaldorData::SpaceMissionCnt,
                 .changed = bw_OnRefreshSpaceMission,
                 .intro = dz_SpaceMission,
                 .ranking = dz_SpaceMissionRank,
                 .awards = dz_SpaceMissionAwards,
                 .banner = m_UI_SPACE_MISSION_BANNER,
                 .place_at_leaving = true}) {}

// A day lasts from 8 to 8. From Friday on it belongs to the sky race.
std::optional<GroupRace::Window> Orvane_SpaceMissionMgr::GetWindow(DateTime now) const {
  DateTime start = TimeUtil::GetEventDay(now);
  // The weekday is that of the event day's start and not of now, so the early hours of Friday
  // still count to Thursday's race.
  if (TimeUtil::GetWeekdayNumber(start.Weekday()) > TimeUtil::GetWeekdayNumber(DayOfWeek::kThursday))
    return std::nullopt;
  return Window{start, start + days(1)};
}

void Orvane_SpaceMissionMgr::Started() {
  // The two values are reset together, as HasStartAward asks for both stage 0 and a cleared flag.
  PrefsStore::SetInt(cv_Z4K9SpaceMissionStageNew, 0);
  PrefsStore::SetBool(cv_Z4K9SpaceMissionStartAwardState, false);
}

// --- Stages ----------------------------------------------------------------------------------------------------------

int Orvane_SpaceMissionMgr::GetSpaceMissionStage() const {
  // Clamped on reading, so a stored number outside 0 to 2 still gives a valid stage.
  return std::clamp(PrefsStore::GetInt(cv_Z4K9SpaceMissionStageNew), 0, kStages - 1);
}
int Orvane_SpaceMissionMgr::GetSpaceMissionStageTarget(int stage) const { return StageAt(stage).target; }
int Orvane_SpaceMissionMgr::GetRacerCount() const { return StageAt(GetSpaceMissionStage()).racers; }
Orvane_TextureName Orvane_SpaceMissionMgr::GetSpaceMissionTopTexture() const {
  return StageAt(GetSpaceMissionStage()).top;
}
Orvane_SpriteName Orvane_SpaceMissionMgr::GetSpaceMissionBoxSprite(int stage, bool open) const {
  return open ? StageAt(stage).open_box : StageAt(stage).box;
}
std::vector<Orvane_PropConfig> Orvane_SpaceMissionMgr::GetSpaceMissionStageReward(int stage, int place) const {
  // A place other than the first gets an empty list, so callers that take the front entry must ask
  // for place 1.
  if (place != 1) return {};
  return {{fr_Coin, StageAt(stage).coins}};
}

// The last stage may be won again.
void Orvane_SpaceMissionMgr::Completed(bool claimed) {
  // The stage goes from 0 to 1 to 2 and then stays at 2. Without a claim it is left alone, and the
  // same stage is raced again.
  if (claimed) PrefsStore::SetInt(cv_Z4K9SpaceMissionStageNew, std::min(GetSpaceMissionStage() + 1, kStages - 1));
}

void Orvane_SpaceMissionMgr::Pay(const std::vector<Orvane_PropConfig>& reward) {
  int coins = 0;
  for (const Orvane_PropConfig& each : reward) {
    ResourceMgr::AddPropConfig(each, NameOf(bi_spaceMissionRewards), fq_SpaceMission);
    // Adds up the counts whatever the kind of prize, so the sum stands for coins just as long as
    // the reward holds nothing else.
    coins += each.count;
  }
  UIMgr::GetInstance().OpenView(dz_SpaceMissionAwards, {coins});
}

bool Orvane_SpaceMissionMgr::HasStartAward() const {
  return GetSpaceMissionStage() == 0 && !PrefsStore::GetBool(cv_Z4K9SpaceMissionStartAwardState);
}

void Orvane_SpaceMissionMgr::ClaimStartAward() {
  if (!HasStartAward()) return;
  // The flag is set before the lives are added, so a second call returns at the check above.
  PrefsStore::SetBool(cv_Z4K9SpaceMissionStartAwardState, true);
  ResourceMgr::AddResource(fr_InfinityLife, kStartLifeSeconds, NameOf(bi_spaceMissionRewards), fq_SpaceMissionStart);
}

// --- Wins in a row ---------------------------------------------------------------------------------------------------

// A stage that is won waits for its prize, whatever comes after.
void Orvane_SpaceMissionMgr::LevelLost() {
  // At stage 0 a loss takes 4 wins back to 0, but leaves 5 as they are.
  if (IsOpen() && GetCount() < GetTarget()) SetCount(0, true);
}

int Orvane_SpaceMissionMgr::GetPacedCount(int stage, double seconds) const {
  const Stage& row = StageAt(stage);
  // Whole seconds times the target, over the pace, rounded to the nearest number, with halves
  // going to the even one by default. At stage 0, 450 seconds give 450 * 5 / 900 = 2.5 and so 2,
  // while 451 give 3. The clamp turns a negative time into 0 and keeps the result well within an
  // int.
  return static_cast<int>(std::nearbyint(std::floor(std::clamp(seconds, 0.0, 1e6)) * row.target / row.pace));
}

// Changes the list in place. The first call after joining picks a rival at random and stores him
// with the time; later calls find him by his id and raise his count to what the clock says.
void Orvane_SpaceMissionMgr::MoveRivals(std::vector<RankField>& members) {
  std::string id = PrefsStore::GetString(cv_Z4K9SpaceMissionFakeUser);
  DateTime now = TimeUtil::GetUtcNow(), since = PrefsStore::GetTime(cv_Z4K9SpaceMissionFakeUserJoinTime);
  // Joined clears the id, which brings a new pick for a new group. A start time in the future, as
  // after the clock was set back, also leads to a new pick.
  if (id.empty() || since == DateTime() || since > now) {
    std::vector<const RankField*> rivals;
    for (const RankField& racer : members) {
      if (!racer.IsMe) rivals.push_back(&racer);
    }
    // Nothing is stored while there are no rivals yet, so the next call tries again.
    if (rivals.empty()) return;
    id = rivals[static_cast<size_t>(engine::TheRandom().Int(0, static_cast<int>(rivals.size())))]->EncryptUserId;
    since = now;
    PrefsStore::SetString(cv_Z4K9SpaceMissionFakeUser, id);
    PrefsStore::SetTime(cv_Z4K9SpaceMissionFakeUserJoinTime, now);
  }
  auto rival = std::ranges::find(members, id, &RankField::EncryptUserId);
  // If the stored racer isn't among these members, nobody is moved.
  if (rival == members.end() || rival->IsMe) return;
  // Once the player is there nobody overtakes him any more.
  DateTime at = GetCount() < GetTarget() ? now : PrefsStore::GetTime(cv_Z4K9SpaceMissionTimeNew);
  // A rival picked 600 seconds ago at stage 0 has 600 * 5 / 900 = 3.33, so 3 wins. If the span
  // comes out negative, GetPacedCount takes it as 0.
  int paced = GetPacedCount(GetSpaceMissionStage(), std::chrono::duration<double>(at - since).count());
  // The clock can raise his count but never lower it.
  rival->Data.SpaceMissionCnt = std::max(rival->Data.SpaceMissionCnt, paced);
}
