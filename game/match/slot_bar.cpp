// The bar of seven: a picked thing joins its equals, three alike side by side pull together and vanish, the rest close
// up.
#include <algorithm>

#include "engine/data/clock.h"
#include "engine/data/random.h"
#include "game/core/event_system.h"
#include "game/core/particle_mgr.h"
#include "game/core/random_picks.h"
#include "game/core/sound_mgr.h"
#include "game/match/game_mgr.h"
#include "game/platform/platform_mgr.h"

using engine::Ease;

namespace {

// Local to the slot anchor and indexed like SlotEntities, so the place in that list alone decides
// where a thing stands.
constexpr glm::vec3 kSlotPositions[] = {{-2.316f, 0.1f, 0}, {-1.533f, 0.1f, 0}, {-0.775f, 0.1f, 0}, {0.014f, 0.1f, 0},
                                        {0.775f, 0.1f, 0},  {1.533f, 0.1f, 0},  {2.316f, 0.1f, 0}};
// Nearer to the eye by 1.2, where a thing is seen in the same place: what closes up runs behind the three that meet.
constexpr glm::vec3 kOutOfTheBar{0, -0.6f, -1.04f};
// One for each combo step; PlayComboSound keeps its index within 0 to 7 to match.
constexpr Orvane_AudioName kComboSounds[] = {o_SOUND_COMBO_1, o_SOUND_COMBO_2, o_SOUND_COMBO_3, o_SOUND_COMBO_4,
                                             o_SOUND_COMBO_5, o_SOUND_COMBO_6, o_SOUND_COMBO_7, o_SOUND_COMBO_8};

int IndexIn(const std::vector<Orvane_MatchEntity*>& list, const Orvane_MatchEntity* entity) {
  auto it = std::find(list.begin(), list.end(), entity);
  return it == list.end() ? -1 : static_cast<int>(it - list.begin());
}

}  // namespace

// True means that the bar took the thing. On null, outside play or with a full bar it returns
// false and both lists stay as they were.
bool Orvane_GameMgr::AddToSlot(Orvane_MatchEntity* entity) {
  if (!entity || State != GameState::Play) return false;
  if (SlotEntities.size() >= kSlots) {
    engine::Random& random = engine::TheRandom();
    float x = random.Float(-30, 30);
    // No room: the thing stays on the floor and hops up in a random direction, so that the touch
    // still has an answer.
    entity->Push({x, 30, random.Float(-30, 30)});
    return false;
  }
  std::erase(FloorEntities, entity);
  // The search runs from the back, and base() of what it finds is the place just behind it. With A
  // A B in the bar, a new A goes in at index 2 and gives A A A B; without an equal it goes to the
  // end.
  auto last = std::find_if(SlotEntities.rbegin(), SlotEntities.rend(), [&](auto* e) { return e->Id == entity->Id; });
  auto at = last == SlotEntities.rend() ? SlotEntities.end() : last.base();
  size_t index = static_cast<size_t>(at - SlotEntities.begin());
  SlotEntities.insert(at, entity);
  entity->GetObject().SetParent(board->SlotAnchor.Get(), true);
  // The new one has pushed each of these one slot on. Those still in flight ignore the call and
  // are realigned when they land.
  for (size_t i = index + 1; i < SlotEntities.size(); ++i) SlotEntities[i]->ShiftToSlot(kSlotPositions[i]);
  entity->FlyToSlot(kSlotPositions[index]);
  entity->PickOrder = pick_counter_++;
  // A special thing may be gone after its effect, and the reference then tests false instead of
  // dangling.
  engine::Ref<Orvane_MatchEntity> picked = entity;
  if (entity->Kind != fn_Normal) ApplySpecialEntity(*entity);
  if (picked) ChangeGoal(std::string(picked->Id), -1);  // may end the level
  return true;
}

// Things in flight, and those that a removal holds, neither make nor break a row.
void Orvane_GameMgr::CheckSlotMatches() {
  // An empty id means that no row is open.
  std::string id;
  int start = 0;
  for (int i = 0; i < GetSlotCount(); ++i) {
    Orvane_MatchEntity& entity = *SlotEntities[static_cast<size_t>(i)];
    if (entity.FlyCount != 0) continue;
    if (entity.Id != id) {
      id.clear();
      if (entity.Kind != fn_Normal) {
        RemoveMatch(i, 1);
      } else {
        id = entity.Id;
        start = i;
      }
    } else if (i - start >= 2) {
      if (GetGoalTotal(id) == 0) ZEventSystem::Dispatch(bw_OnRemoveGoals, {id});
      RemoveMatch(start, 3);
      id.clear();
    }
  }
}

void Orvane_GameMgr::RealignSlotEntity(Orvane_MatchEntity& entity) {
  // A thing that has left the bar gives -1 and stays where it is.
  int i = IndexIn(SlotEntities, &entity);
  if (i >= 0 && i < kSlots) entity.ShiftToSlot(kSlotPositions[i]);
}

void Orvane_GameMgr::RemoveMatch(int start, int count) {
  auto entry = [this](int i) { return SlotEntities[static_cast<size_t>(i)]; };
  std::vector<engine::Ref<Orvane_MatchEntity>> removed;
  if (count == 1) {
    removed.emplace_back(entry(start));
    // Out of the list before PlayEliminate ends its motions: a shift that completes there asks for
    // its slot, and must no longer find one.
    SlotEntities.erase(SlotEntities.begin() + start);
    PlayEliminate(removed);
    for (Orvane_MatchEntity* rest : std::vector(SlotEntities)) RealignSlotEntity(*rest);
    return;
  }
  int middle = start + count / 2;
  // Three that start at 2 meet at slot 3, in front of the bar.
  glm::vec3 target = entry(middle)->GetAdjustedSlotPosition(kSlotPositions[middle]) + kOutOfTheBar;
  engine::Sequence pull;
  for (int i = start; i < start + count; ++i) {
    Orvane_MatchEntity* entity = entry(i);
    removed.emplace_back(entity);
    // Marked before its motions end. A flight that completes in KillTweens takes one off the count
    // and checks the bar, and the mark that is left keeps this thing out of a second match.
    entity->MarkBusy();
    entity->KillTweens();
    entity->GetObject().SetLocalPosition(entity->GetAdjustedSlotPosition(kSlotPositions[i]) + kOutOfTheBar);
    entity->HideShadow();
    pull.Insert(0, engine::MoveLocal(&entity->GetObject(), target, 0.2).SetEase(Ease::kInBack));
  }
  // The others close the gap while the three still meet.
  pull.InsertCallback(0.1, [this, removed] {
    std::erase_if(SlotEntities, [&](Orvane_MatchEntity* e) {
      return std::find(removed.begin(), removed.end(), engine::Ref<Orvane_MatchEntity>(e)) != removed.end();
    });
    std::vector<Orvane_MatchEntity*> rest(SlotEntities.rbegin(), SlotEntities.rend());
    for (Orvane_MatchEntity* entity : rest) RealignSlotEntity(*entity);
  });
  // The pull takes 0.2 seconds and the interval 0.1, so the burst comes at 0.3.
  pull.AppendInterval(0.1).OnComplete([this, removed] { PlayEliminate(removed); });
}

void Orvane_GameMgr::PlayEliminate(const std::vector<engine::Ref<Orvane_MatchEntity>>& removed) {
  for (size_t i = 0; i < removed.size(); ++i) {
    if (!removed[i]) continue;
    engine::Object* object = &removed[i]->GetObject();
    // All have met in one spot, so only the first plays the effect and the others just go.
    if (i > 0) {
      object->Destroy();
      continue;
    }
    removed[i]->KillTweens();
    // Before the burst, because it sets the combo index that sizes it: 1 at the first step, 1.49
    // at the last.
    PlayComboSound();
    PlatformMgr::Vibrate();
    if (auto burst = ParticleMgr::GetInstance().PlayAtPos(object->Position(), m_EFFECT_ENTITY_ELIMINATE, 1)) {
      if (board) burst->GetRoot()->SetRotation(board->CameraTransform->Rotation());
      burst->GetRoot()->SetLocalScale(1 + 0.07f * static_cast<float>(combo_index_));
    }
    engine::Sequence pop;
    pop.Append(engine::ScaleTo(object, object->LocalScale() * 2.0f, 0.1).SetEase(Ease::kOutQuad));
    pop.Append(engine::ScaleTo(object, 0, 0.15).SetEase(Ease::kInQuad));
    pop.SetTarget(object).OnComplete([object] { object->Destroy(); });
  }
}

void Orvane_GameMgr::PlayComboSound() {
  double now = engine::TheClock().Now();
  // Removals at 10, 12.5 and 15 seconds play steps 0, 1 and 2; one at 18 is a full 3 seconds later
  // and starts again at 0. From step 7 on it stays at 7.
  combo_index_ = now - last_combo_ < 3 ? std::min(combo_index_ + 1, 7) : 0;
  last_combo_ = now;
  SoundMgr::GetInstance().PlaySound(kComboSounds[combo_index_], 0.01f, 1);
}

// Counts things in flight too, so it is true before CheckSlotMatches can act. Counting is enough,
// since AddToSlot puts equals side by side.
bool Orvane_GameMgr::HasPendingMatch() const {
  return std::any_of(SlotEntities.begin(), SlotEntities.end(), [this](const Orvane_MatchEntity* entity) {
    return entity->Kind != fn_Normal ||
           std::count_if(SlotEntities.begin(), SlotEntities.end(), [&](auto* e) { return e->Id == entity->Id; }) >= 3;
  });
}

bool Orvane_GameMgr::IsSlotBarSettled() const {
  return std::none_of(SlotEntities.begin(), SlotEntities.end(), [](auto* e) { return e->FlyCount > 0; });
}

glm::vec3 Orvane_GameMgr::GetSlotPosition(int index) {
  return index >= 0 && index < kSlots ? kSlotPositions[index] : glm::vec3(0);
}

glm::vec3 Orvane_GameMgr::GetSlotWorldPosition(int index) const {
  return board->SlotAnchor->ToWorld(GetSlotPosition(index));
}

// Each gets a share of the floor's cells for itself, and lands there from above the heap.
void Orvane_GameMgr::ReturnEntitiesToFloor(bool reslot, std::vector<Orvane_MatchEntity*> entities) {
  if (entities.empty()) entities = SlotEntities;
  for (Orvane_MatchEntity* entity : entities) entity->KillTweens();  // what still flies lands, and may complete a row
  // Whatever a row has claimed in the meantime, or was not in the bar to begin with, doesn't go
  // back.
  std::erase_if(entities, [this](auto* entity) { return entity->FlyCount > 0 || IndexIn(SlotEntities, entity) < 0; });
  // Gives back the one that AddToSlot took off the goal.
  for (Orvane_MatchEntity* entity : entities) ChangeGoal(std::string(entity->Id), 1);
  float top = 0;
  for (Orvane_MatchEntity* entity : FloorEntities) top = std::max(top, entity->GetObject().LocalPosition().y);
  int depth = board->FloorCells().y, width = std::max(1, board->FloorCells().x);
  // On 8 by 6 cells five things get 9 each: the first draws from 0 to 8, the second from 9 to 17,
  // so no two land in the same cell. The share never falls below 1.
  int cells = std::max(1, width * depth / std::max(1, static_cast<int>(entities.size())));

  for (int i = 0; i < static_cast<int>(entities.size()); ++i) {
    Orvane_MatchEntity* entity = entities[static_cast<size_t>(i)];
    std::erase(SlotEntities, entity);
    FloorEntities.push_back(entity);
    entity->GetObject().SetParent(board->EntityRoot.Get(), true);
    int cell = engine::TheRandom().Int(cells * i, cells * (i + 1) - 1);
    // Cell 10 of 8 by 6 is column 2, row 1, and its middle lies at -1.5, -1.5 from the centre of
    // the floor.
    glm::vec3 place(static_cast<float>(cell % width) - static_cast<float>(width) / 2 + 0.5f, top + 1,
                    static_cast<float>(cell / width) - static_cast<float>(depth) / 2 + 0.5f);
    entity->ReturnToFloor(place, CommonUtil::RandomVector3(0, 360));
  }
  if (!reslot) return;
  for (Orvane_MatchEntity* entity : std::vector(SlotEntities)) RealignSlotEntity(*entity);
}
