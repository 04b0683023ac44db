// What boosters and special things do to a level.
#include <algorithm>
#include <cmath>

#include "engine/data/clock.h"
#include "engine/data/random.h"
#include "game/core/event_system.h"
#include "game/core/particle_mgr.h"
#include "game/core/prefs_store.h"
#include "game/core/random_picks.h"
#include "game/core/sound_mgr.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/match/game_mgr.h"
#include "game/match/pause_hold.h"
#include "game/state/economy.h"
#include "game/state/online_params.h"

namespace {

constexpr char kLightning[] = "OtherPack_lightning", kExtraTime[] = "OtherPack_extraTime";
constexpr float kFreezeSeconds = 10;
constexpr double kFanSeconds = 2;

// Things by id, in the order in which each id was first met.
struct IdCount {
  std::string id;
  int count = 0;
};
using IdCounts = std::vector<IdCount>;

// New ids go to the back with a count of 0 and are raised by the shared increment, so the list
// keeps the order of first meeting. RunLightning relies on this: of two equally large counts, the
// earlier one is taken.
IdCounts CountIds(const std::vector<Orvane_MatchEntity*>& list) {
  IdCounts counts;
  for (const Orvane_MatchEntity* entity : list) {
    auto it = std::find_if(counts.begin(), counts.end(), [&](const IdCount& c) { return c.id == entity->Id; });
    if (it == counts.end()) it = counts.insert(counts.end(), {entity->Id, 0});
    ++it->count;
  }
  return counts;
}

// Entries that reach 0 or less are dropped, so an empty list means that nothing is left to strike.
// RunLightning tests for just that. An id that is not in the list changes nothing.
void Lower(IdCounts& counts, const std::string& id, int by) {
  for (IdCount& entry : counts) entry.count -= entry.id == id ? by : 0;
  std::erase_if(counts, [](const IdCount& entry) { return entry.count <= 0; });
}

}  // namespace

// --- The four boosters of a level ------------------------------------------------------------------------------------

// What is missing to the next triple: of the goal that needs least, else of what the bar holds most of.
bool Orvane_GameMgr::UseMagnet() {
  int room = kSlots - GetSlotCount(), pull = 100;
  std::string id;
  for (const auto& goal : Goals) {
    // A goal of 7 needs 7 % 3 = 1 more to reach a whole triple; a goal of 6 gives 0, which stands
    // for a full 3. Goals that don't fit into the free slots are passed over, and of equal ones
    // the first stays.
    int missing = goal.Count % 3 ? goal.Count % 3 : 3;
    if (goal.Count > 0 && room >= missing && missing < pull) id = goal.Id, pull = missing;
  }
  // Reached when no open goal fits. With two of one id held and one of another, the pair wins and
  // a single thing is pulled, provided that the floor still has one and a slot is free. A full bar
  // fails both searches, since at least one thing is always needed.
  if (id.empty()) {
    int best = 0;
    for (const IdCount& held : CountIds(SlotEntities)) {
      int missing = 3 - held.count;
      bool helps = missing > 0 && CountFloorEntities(held.id) > 0;
      if (helps && held.count > best && room >= missing) id = held.id, best = held.count, pull = missing;
    }
  }
  int pulled = 0;
  // Walking from the back keeps the remaining indices valid when a thing leaves the floor list on
  // its way to the bar. Only things that AddToSlot accepts count, so the result is false when
  // nothing was moved.
  for (size_t i = FloorEntities.size(); i-- > 0 && pulled < pull;) {
    if (FloorEntities[i]->Id == id && AddToSlot(FloorEntities[i])) ++pulled;
  }
  return pulled > 0;
}

// An index outside the bar moves nothing, but the result is still true.
bool Orvane_GameMgr::ReturnSlotEntity(int index) {
  if (index >= 0 && index < GetSlotCount()) ReturnEntitiesToFloor(false, {SlotEntities[static_cast<size_t>(index)]});
  return true;
}

bool Orvane_GameMgr::UseFan() {
  double now = engine::TheClock().Now();
  // A second use within two seconds is refused and does not restart the wait, because last_fan_ is
  // set only after a blow.
  if (now - last_fan_ < kFanSeconds) return false;
  BlowFloorEntities();
  last_fan_ = now;
  return true;
}

void Orvane_GameMgr::BlowFloorEntities() {
  for (Orvane_MatchEntity* entity : FloorEntities) {
    // The angle is drawn from a full turn, so the sideways push has a length of 40 in a random
    // direction. With 40 upwards as well, each thing is thrown at 45 degrees.
    float t = engine::TheRandom().Float(0, 6.2831855f);
    entity->Push({40 * std::cos(t), 40, 40 * std::sin(t)});
    entity->Spin(CommonUtil::RandomVector3(-1, 1) * 100.0f);
  }
}

bool Orvane_GameMgr::UseFreeze() {
  // A freeze that still runs is neither renewed nor lengthened; the caller gets false.
  if (State != GameState::Play || FreezeLeft > 0) return false;
  FreezeLeft = kFreezeSeconds;
  ZEventSystem::Dispatch(bw_OnShowFreezeTime, {true});
  return true;
}

bool Orvane_GameMgr::HasActiveProp(ResKind prop) const {
  return std::find(FreeProps.begin(), FreeProps.end(), prop) != FreeProps.end();
}

void Orvane_GameMgr::RemoveActiveProp(ResKind prop) {
  auto it = std::find(FreeProps.begin(), FreeProps.end(), prop);
  // Takes out one entry only, so a booster that is listed twice stays active once more.
  if (it != FreeProps.end()) FreeProps.erase(it);
}

// --- Special things --------------------------------------------------------------------------------------------------

void Orvane_GameMgr::ApplySpecialEntity(const Orvane_MatchEntity& entity) {
  if (entity.Kind == fn_CollectEntity) AddCollected(entity.Id, DoubleCollect ? 2 : 1);
  if (entity.Kind == fn_Lighting) RunInLevel(RunLightning(1));
  if (entity.Kind == fn_AddTime) RunInLevel(RunAddTime(10));
}

// A reward gives 30 seconds where a special thing on the floor gives 10, and its collected things
// are not doubled. Other kinds do nothing here.
void Orvane_GameMgr::ApplyRewardEntity(const std::string& id, EntityKind kind) {
  if (kind == fn_AddTime) RunInLevel(RunAddTime(30));
  if (kind == fn_CollectEntity) AddCollected(id, 1);
}

void Orvane_GameMgr::AddCollected(const std::string& id, int count) {
  auto it = std::find_if(Collected.begin(), Collected.end(), [&](const auto& entry) { return entry.EntityId == id; });
  // The first thing of an id starts at 0 and then takes the same path as later ones. The event
  // goes out after the count has changed, so listeners read the new value.
  if (it == Collected.end()) it = Collected.insert(Collected.end(), {id, 0});
  it->Count += count;
  ZEventSystem::Dispatch(bw_OnGameCollectEntity);
}

// On top of something that can be seen.
Orvane_MatchEntity* Orvane_GameMgr::SpawnSpecialEntity(const std::string& id, EntityKind kind) {
  // Gathered before the new thing is made, so that it cannot be picked as its own support. If
  // nothing is uncovered, the thing appears one unit above the origin of its parent.
  std::vector<Orvane_MatchEntity*> seen;
  std::copy_if(FloorEntities.begin(), FloorEntities.end(), std::back_inserter(seen),
               [](auto* e) { return e->IsUncovered(); });
  Orvane_MatchEntity* entity = MakeEntity({id, false, kind});
  if (!entity) return nullptr;
  entity->AddSpecialLight();
  glm::vec3 below(0);
  if (!seen.empty()) {
    below = seen[static_cast<size_t>(engine::TheRandom().Int(0, static_cast<int>(seen.size())))]
                ->GetObject()
                .LocalPosition();
  }
  entity->GetObject().SetLocalPosition(below + glm::vec3(0, 1, 0));
  entity->GetObject().SetLocalAngles(CommonUtil::RandomVector3(0, 360));
  return entity;
}

// The clock stands still while the seconds are counted onto it.
engine::Task Orvane_GameMgr::RunAddTime(int seconds) {
  // Lives in the coroutine across all the waits and lets go when the task ends, after the last
  // second was added.
  ClockHold pause;
  for (int i = 0; i < seconds; ++i) {
    AddLevelTime(1);
    co_await CommonUtil::GetWait(20);
  }
}

// Strikes three of a kind a round: first of what lies open, most of a kind first, then of what is covered.
engine::Task Orvane_GameMgr::RunLightning(int rounds) {
  // Goals are left out of both lists. The plain pointers are used only up to the hand-over below,
  // with no wait in between; what is struck is kept as Ref because it has to outlast waits.
  std::vector<Orvane_MatchEntity*> open, covered;
  for (size_t i = FloorEntities.size(); i-- > 0;) {
    if (!FloorEntities[i]->IsGoal) (FloorEntities[i]->IsUncovered() ? open : covered).push_back(FloorEntities[i]);
  }
  IdCounts open_counts = CountIds(open), covered_counts = CountIds(covered);
  std::vector<engine::Ref<Orvane_MatchEntity>> struck;
  auto strike = [&struck](std::vector<Orvane_MatchEntity*>& list, const std::string& id, int count) {
    for (size_t i = list.size(); i-- > 0 && count > 0;) {
      if (list[i]->Id != id) continue;
      struck.emplace_back(list[i]);
      list.erase(list.begin() + static_cast<long>(i));
      --count;
    }
  };
  auto most = [](IdCounts& counts) {
    return std::max_element(counts.begin(), counts.end(), [](auto& a, auto& b) { return a.count < b.count; });
  };
  for (int round = 0; round < rounds; ++round) {
    std::string id;
    int from_open = 0;
    if (!open_counts.empty()) {
      id = most(open_counts)->id;
      // With two of an id open and five covered, two come from the open list and one from the
      // covered list, leaving counts of 0 and 4. The lists and the counts must be lowered alike,
      // or a later round would choose by things that are already struck.
      from_open = std::min(most(open_counts)->count, 3);
    } else if (!covered_counts.empty() && most(covered_counts)->count > 2) {
      id = most(covered_counts)->id;
    } else {
      break;
    }
    strike(open, id, from_open);
    strike(covered, id, 3 - from_open);
    Lower(open_counts, id, from_open);
    Lower(covered_counts, id, 3 - from_open);
  }
  co_await RunLightningStrikes(std::move(struck));
}

namespace {

// A struck thing turns white and is gone, whatever becomes of the level.
void FadeStruck(Orvane_MatchEntity& entity) {
  entity.TurnWhite();
  engine::Object* struck = &entity.GetObject();
  engine::Wait(0.1).SetTarget(struck).OnComplete([struck] { struck->Destroy(); });
}

}  // namespace

engine::Task Orvane_GameMgr::RunLightningStrikes(std::vector<engine::Ref<Orvane_MatchEntity>> struck) {
  // All of them leave the floor list before the first wait, so none can be picked or counted while
  // it waits for its own flash.
  for (const auto& entity : struck) std::erase(FloorEntities, entity.Get());
  for (const auto& entity : struck) {
    // Each strike is followed by a wait, in which a later thing may have been destroyed; its Ref
    // is then empty.
    if (!entity) continue;
    for (Orvane_PrefabName effect : {m_EFFECT_LIGHTING, m_EFFECT_LIGHTING_HIT}) {
      if (auto flash = ParticleMgr::GetInstance().PlayAtPos(entity->GetObject().Position(), effect, 2)) {
        flash->GetRoot()->SetLocalAngles({60, 0, 0});
      }
    }
    SoundMgr::GetInstance().PlaySound(o_SOUND_LIGHTING, 0.01f, 1);
    FadeStruck(*entity);
    co_await CommonUtil::GetWait(200);
  }
}

// --- What was chosen or won before the level -------------------------------------------------------------------------

engine::Task Orvane_GameMgr::RunPreProps(std::vector<ResKind> props) {
  auto has = [&](ResKind kind) { return std::find(props.begin(), props.end(), kind) != props.end(); };
  // The seconds are counted to the end before lightning starts, so the things to strike are chosen
  // from the floor as it is by then.
  if (has(fr_PreProp2)) co_await RunAddTime(30);
  if (has(fr_PreProp1)) co_await RunLightning(3);
}

engine::Task Orvane_GameMgr::RunClaimProps() {
  // Loops over a copy, since AdProps could change while the task waits for a view to close or for
  // an effect to finish.
  for (ResKind prop : std::vector(AdProps)) {
    if (ObjectUtil::IsProp(prop)) {
      // The list of one kind is what the view's controller reads as its first argument. Waiting
      // for the close makes several boosters show one after another.
      UIMgr::GetInstance().OpenView(dz_GameClaimProp, {Value::Of(std::vector<ResKind>{prop})});
      co_await CommonUtil::WaitViewClosed(dz_GameClaimProp);
    } else if (prop == fr_PreProp2) {
      co_await RunAddTime(30);
    } else if (prop == fr_PreProp1) {
      co_await RunLightning(3);
    }
  }
}

engine::Task Orvane_GameMgr::RunCrownBonus() {
  if (!CommonUtil::IsCrownOpen(PrefsStore::GetInt(cv_Z4K9CurLevel), Mode)) co_return;
  // Each crown adds one lightning and one extra time, so two crowns put four things on the heap.
  for (int n = ResourceMgr::GetCrowns(); n > 0; --n) {
    SpawnSpecialEntity(kLightning, fn_Lighting);
    SpawnSpecialEntity(kExtraTime, fn_AddTime);
  }
}
