/*
 * Keeps the hunt's state in stored values and moves it from stage to stage; the class adds no
 * fields of its own. LevelWon notes how many things are waiting, CreditCollected later spreads
 * them over the stages and writes the prizes of full ones into a text of owed awards, and
 * PayOwedAwards empties that text and hands the prizes out. CheckCollectOpen closes a hunt whose
 * time is up and starts the next, so things meant for the old hunt must be credited before it is
 * called.
 */
#include "game/events/collect_activity/collect_activity_mgr.h"

#include <algorithm>

#include "engine/data/store.h"
#include "engine/data/words.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/stored_rewards.h"
#include "game/events/event_task.h"
#include "game/platform/platform_mgr.h"
#include "game/state/economy.h"
#include "outside/publisher/publisher.h"

namespace {

const std::vector<Orvane_CollectActivityData>& Activities() {
  // The stored stage is an index into this list, so adding or moving rows changes what a running
  // hunt asks for and gives.
  static const std::vector<Orvane_CollectActivityTaskData> keys = {
      {3, {fr_InfinityLife, 1800}},
      {5, {fr_PreProp1, 1}},
      {9, {fr_Coin, 20}},
      {15, {fr_PreProp2, 1}},
      {25, {fr_Prop3, 1}},
      {10, {fr_InfinityPreProp1, 900}},
      {25, {fr_InfinityLife, 900}},
      {35, {fr_Prop2, 1}},
      {45, {fr_Prop4, 1}},
      {90, {fr_Coin, 80}},
      {40, {fr_InfinityLife, 1800}},
      {50, {fr_Prop1, 1}},
      {60, {fr_InfinityPreProp2, 1800}},
      {80, {fr_Prop3, 2}},
      {150, {fr_InfinityLife, 1800}},
      {90, {fr_Prop2, 2}},
      {105, {fr_InfinityPreProp1, 1800}},
      {120, {fr_Prop1, 2}},
      {135, {fr_Coin, 100}},
      {250, {fr_InfinityLife, 3600}},
      {150, {fr_InfinityPreProp2, 3600}},
      {200, {fr_Prop4, 5}},
      {400, {fr_InfinityPreProp1, 3600}},
      {350, {fr_Prop1, 3}},
      {750, {fr_Coin, 1000}},
  };
  static const std::vector<Orvane_CollectActivityData> activities = {
      {"CollectActivity1", "CollectActivityDesc1", "AdorableItems_key", keys}};
  return activities;
}

constexpr int kInLevel = 5;
constexpr Ticks kHunt = std::chrono::days(3);
constexpr char kTaskId[] = "taskLimit_collectActivity";
constexpr char kOwed[] = "CollectActivity_Owed";  // awards as "Coin:20", parted by blanks

// Writes the same number twice, to the local prefs and under the field's name to the backend, so
// both must be changed together.
void Save(PrefKey key, const char* field, int value) {
  PrefsStore::SetInt(key, value);
  Orvane_BackendMgr::Instance().SaveData({HaldorDefine::IntDataField(field, value)});
}

void SaveStage(int stage, int progress) {
  Save(cv_Z4K9CollectStage, "CollectStage", stage);
  Save(cv_Z4K9CollectPro, "CollectPro", progress);
}

void TrackCollectStage(int value) {
  PlatformMgr::TrackTA("collection_activities",
                       [=](PlatformMgr::Props& values) { values["activities_level"] = value; });
  publisher::Tell("onEventOn", {{"event_node", "collection_activities"}, {"event_value", std::to_string(value)}});
}

}  // namespace

const Orvane_CollectActivityData& Orvane_CollectActivityMgr::GetCurrentCollectActivity() const {
  // A stored index outside the list is pulled back into it. With one activity listed, last is 0
  // and any stored number leads to that one.
  int last = static_cast<int>(Activities().size()) - 1;
  return Activities()[static_cast<size_t>(std::clamp(PrefsStore::GetInt(cv_Z4K9CollectActivityIdx), 0, last))];
}

const Orvane_CollectActivityTaskData* Orvane_CollectActivityMgr::CurrentTask() const {
  const auto& tasks = GetCurrentCollectActivity().Tasks;
  int stage = PrefsStore::GetInt(cv_Z4K9CollectStage);
  // After the last prize the stage equals the number of tasks, which is how a finished but still
  // open hunt is told: there is no task then. The range is checked before the index is used.
  bool left = IsActivityOpen(cv_Z4K9CollectActivityState) && stage >= 0 && stage < static_cast<int>(tasks.size());
  return left ? &tasks[static_cast<size_t>(stage)] : nullptr;
}

bool Orvane_CollectActivityMgr::HasCollectStageLeft() const { return CurrentTask() != nullptr; }

int Orvane_CollectActivityMgr::Found() const {
  const Orvane_CollectActivityTaskData* task = CurrentTask();
  // The clamp keeps the room left in a stage from going below zero, which CreditCollected relies
  // on when it subtracts this from the target.
  return task ? std::clamp(PrefsStore::GetInt(cv_Z4K9CollectPro), 0, task->Target) : 0;
}

HiddenToy Orvane_CollectActivityMgr::Hides() const {
  return {GetCurrentCollectActivity().ItemKey, HasCollectStageLeft() ? kInLevel : 0,
          PrefsStore::GetInt(cv_Z4K9CollectEntityTmp)};
}

// What a level began with is among what it ended with.
void Orvane_CollectActivityMgr::LevelWon(const WonLevel& level) {
  for (const auto& entry : level.collected) {
    if (entry.EntityId != GetCurrentCollectActivity().ItemKey) continue;
    // Replaces the waiting count and does not add to it: a level begun with 4 things in which 5
    // more were found reports 9, and adding would make 13.
    Save(cv_Z4K9CollectEntityTmp, "CollectEntityTmp", entry.Count);
  }
}

// --- A hunt's beginning and end --------------------------------------------------------------------------------------

Ticks Orvane_CollectActivityMgr::GetCollectTimeLeft() const {
  return LeftUntil(cv_Z4K9CollectEndTime, TimeUtil::GetLocalNow(), kHunt + kFlight);
}

bool Orvane_CollectActivityMgr::CheckCollectOpen() {
  DateTime now = TimeUtil::GetLocalNow();
  if (PrefsStore::GetInt(cv_Z4K9CurLevel) < kFirstLevel || GetCollectTimeLeft() > Ticks(0)) {
    return false;
  }
  // The old hunt must be ended before the new state is written, because ending it sets the state
  // and the stage back to 0.
  if (PrefsStore::GetInt(cv_Z4K9CollectActivityState) != 0) EndCollectCycle();
  Save(cv_Z4K9CollectActivityState, "CollectActivityState", 1);
  PrefsStore::SetTime(cv_Z4K9CollectEndTime, TimeUtil::GetDate(now) + kHunt);
  TrackCollectStage(0);
  TellTask("Begin", kTaskId);
  return true;
}

// Things that were not counted yet go over into the next hunt.
void Orvane_CollectActivityMgr::EndCollectCycle() {
  // The stage is read before SaveStage clears it, as the report at the end still needs it.
  int stage = PrefsStore::GetInt(cv_Z4K9CollectStage), next = PrefsStore::GetInt(cv_Z4K9CollectActivityIdx) + 1;
  bool listed = next > 0 && next < static_cast<int>(Activities().size());
  Save(cv_Z4K9CollectActivityState, "CollectActivityState", 0);
  Save(cv_Z4K9CollectActivityIdx, "CollectActivityIdx", listed ? next : 0);
  SaveStage(0, 0);
  TrackCollectStage(999);
  TellTask("End", kTaskId, {{"task_process", stage}});
}

// --- Counting --------------------------------------------------------------------------------------------------------

std::vector<CollectCredit> Orvane_CollectActivityMgr::CreditCollected() {
  std::vector<CollectCredit> credits;
  int pending = PrefsStore::GetInt(cv_Z4K9CollectEntityTmp);
  // Without a stage to fill, the waiting count is left as it is and not cleared, so it is still
  // there when the next hunt begins.
  if (pending <= 0 || !HasCollectStageLeft()) return credits;
  // Each round fills one stage as far as the waiting things reach. With 1 of 3 found and 10
  // waiting, the first stage takes 2 and is full, the second takes 5 and is full, and the third
  // goes from 0 to 3 of 9.
  while (const Orvane_CollectActivityTaskData* task = pending > 0 ? CurrentTask() : nullptr) {
    int stage = PrefsStore::GetInt(cv_Z4K9CollectStage);
    int from = Found();
    int to = from + std::min(task->Target - from, pending);
    pending -= to - from;
    credits.push_back({stage, from, to, task->Target});
    if (!credits.back().Full()) {
      // A stage that did not get full has taken all that was waiting, so pending is 0 here and the
      // loop ends.
      SaveStage(stage, to);
      continue;
    }
    engine::store::SetText(kOwed, engine::store::Text(kOwed) + " " + CommonUtil::WriteReward(task->Award));
    SaveStage(stage + 1, 0);
    // Reports the stage that begins now, counted from 1: filling the one with index 0 sends 2.
    TrackCollectStage(stage + 2);
  }
  Save(cv_Z4K9CollectEntityTmp, "CollectEntityTmp", 0);  // what is left after the last stage is lost
  return credits;
}

std::vector<Orvane_PropConfig> Orvane_CollectActivityMgr::OwedAwards() const {
  std::vector<Orvane_PropConfig> awards;
  for (const std::string& word : engine::Words(engine::store::Text(kOwed))) {
    // A word that does not read as a reward is left out, and the others still count.
    if (auto award = CommonUtil::ReadReward(word)) awards.push_back(*award);
  }
  return awards;
}

void Orvane_CollectActivityMgr::PayOwedAwards() {
  std::vector<Orvane_PropConfig> awards = OwedAwards();
  // The list is read first and the text emptied before the prizes are added, so a second call
  // finds nothing owed.
  engine::store::SetText(kOwed, "");
  ResourceMgr::AddPrizes(awards, bi_collectActivityRewards, fq_CollectActivity);
}
