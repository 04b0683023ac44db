// From a level's data to things on the floor: placeholders get real names, counts stay multiples of three, goals are
// mixed in and a share of them laid on top, and everything falls.
#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/data/complain.h"
#include "engine/data/random.h"
#include "game/core/random_picks.h"
#include "game/core/res_mgr.h"
#include "game/match/game_mgr.h"
#include "game/state/entity_config.h"

namespace {

constexpr char kWatermelon[] = "AdorableItems_watermelon";  // lies flat in the tutorial

// Halves to the even neighbour.
int Rounded(float value) { return static_cast<int>(std::nearbyint(value)); }

glm::vec3 RandomAngles() { return CommonUtil::RandomVector3(0, 360); }

// Fixed names are gathered from both lists before the first pick, so a pick also knows the names
// further down. The open entries are pointers into the data, whose lists must not grow until the
// names are in.
void ResolveEntityIds(Orvane_LevelData& data) {
  std::vector<std::string> used;
  std::vector<Orvane_LevelEntityInfo*> open;
  for (auto* list : {&data.Targets, &data.Items}) {
    for (Orvane_LevelEntityInfo& entry : *list) {
      if (EntityConfigMgr::IsPlaceholder(entry.Id)) {
        open.push_back(&entry);
      } else {
        used.push_back(entry.Id);
      }
    }
  }
  for (Orvane_LevelEntityInfo* entry : open) {
    std::string tag;
    EntityConfigMgr::ParsePlaceholder(entry->Id, &tag);
    std::string id =
        tag.empty() ? EntityConfigMgr::PickRandomEntity(used) : EntityConfigMgr::PickRandomEntityByTag(tag, used);
    // Nothing was found for the tag, so the general pool is asked instead.
    if (id.empty() && !tag.empty()) id = EntityConfigMgr::PickFromRandomPool(used);
    entry->Id = id;
    used.push_back(std::move(id));
  }
}

}  // namespace

// Without a board only the lists are emptied.
void Orvane_GameMgr::DestroyEntities() {
  // The lists first: the motions that end with a thing look at them.
  FloorEntities.clear();
  SlotEntities.clear();
  if (!board) return;
  for (const auto& place : {board->EntityRoot, board->SlotAnchor}) {
    for (auto* entity : place->GetAllBelow<Orvane_MatchEntity>()) {  // also what was struck or just vanishes
      entity->GetObject().SetActive(false);                          // not in the next picture beside the new ones
      entity->GetObject().Destroy();
    }
  }
}

// Replaces whatever is on the floor and in the bar; null data leaves both empty. Goals come back
// with the counts that can really be met, and a caller that doesn't want them may pass null.
void Orvane_GameMgr::BuildEntities(const Orvane_LevelData* data, int assist, int collectCount,
                                   std::vector<Orvane_LevelEntityInfo>* goals) {
  DestroyEntities();
  if (!data) return;
  std::vector<Orvane_LevelEntityInfo> unasked;
  if (!goals) goals = &unasked;
  // Names are written into the entries, so the caller's level keeps its placeholders and can be
  // dealt anew.
  Orvane_LevelData copy = *data;
  ResolveEntityIds(copy);
  if (copy.LevelID != 0) {
    SpawnEntities(copy, assist, collectCount, goals);
  } else {
    SpawnTutorialEntities(copy, goals);
  }
  // A toy that is missing or damaged can't be wanted: the level can still be won.
  for (Orvane_LevelEntityInfo& goal : *goals) goal.Count = std::min(goal.Count, CountFloorEntities(goal.Id));
  std::erase_if(*goals, [](const Orvane_LevelEntityInfo& goal) { return goal.Count <= 0; });
  // The last of the list lie lowest and come first, as soon as the curtain is up.
  constexpr double kCurtain = 0.2, kRain = 0.55;
  auto all = static_cast<double>(FloorEntities.size());
  for (size_t i = 0; i < FloorEntities.size(); ++i)
    FloorEntities[i]->FallIn(kCurtain + kRain * (1 - static_cast<double>(i) / all));
}

int Orvane_GameMgr::ScaledCount(int count) const {
  // Whole triples are scaled, never single things. A count of 10 holds 3 triples; a pad scale of
  // 1.5 makes 4.5, which rounds to the even 4, and with an items scale of 1 the result is 12.
  int triples = Rounded(PadItemScale * static_cast<float>(count / 3));
  return 3 * Rounded(ItemsScale * static_cast<float>(triples));
}

// Returns null when the toy can't be made, so callers must check. What is made joins FloorEntities
// in the order of the calls, and the drops read that order as height.
Orvane_MatchEntity* Orvane_GameMgr::MakeEntity(const Orvane_MatchEntityData& data) {
  const ObjectTemplate* made_from = data.Id.empty() ? nullptr : Orvane_ResMgr::GetInstance().GetEntityTemplate(data.Id);
  engine::Object* object = made_from ? made_from->Make(board->EntityRoot.Get()) : nullptr;
  if (!object) {
    engine::Complain("a level wants the toy \"" + data.Id + "\": it is missing or damaged, and left out");
    return nullptr;
  }
  auto& entity = object->GetOrAdd<Orvane_MatchEntity>();
  entity.Id = data.Id;
  entity.IsGoal = data.IsGoal;
  entity.Kind = data.Kind;
  FloorEntities.push_back(&entity);
  return &entity;
}

void Orvane_GameMgr::SpawnEntities(const Orvane_LevelData& data, int assist, int collectCount,
                                   std::vector<Orvane_LevelEntityInfo>* goals) {
  std::vector<Orvane_MatchEntityData> list, first;
  if (Mode == fm_Normal || Mode == fm_Round) {
    std::string collected = ToyOfEvents().id;
    list.insert(list.end(), static_cast<size_t>(collectCount), {collected, false, fn_CollectEntity});
  }
  for (const Orvane_LevelEntityInfo& item : data.Items) {
    // A negative count would turn into a huge size, so it is cut off at 0.
    list.insert(list.end(), static_cast<size_t>(std::max(0, ScaledCount(item.Count))), {item.Id, false, fn_Normal});
  }
  if (!data.Targets.empty()) {
    int total = 0, done = 0;
    for (const auto& target : data.Targets) total += target.Count;
    // Assist is a percentage of the goal things: with 30 of them and an assist of 40, 18 are mixed
    // in and 12 go on top. They are dealt in the order of the targets, so those on top come from
    // the end of that list.
    int mixed = total - assist * total / 100;
    for (const auto& target : data.Targets) {
      goals->push_back(target);
      for (int k = 0; k < target.Count; ++k) (done++ < mixed ? list : first).push_back({target.Id, true, fn_Normal});
    }
    CommonUtil::Shuffle(list);
    // Put in front only after the shuffle, which would otherwise scatter them through the heap.
    list.insert(list.begin(), first.begin(), first.end());
  }
  for (const Orvane_MatchEntityData& entry : list) {
    Orvane_MatchEntity* entity = MakeEntity(entry);
    if (entity && entry.Kind == fn_CollectEntity) entity->AddSpecialLight();
  }
  ScatterEntities();
}

void Orvane_GameMgr::SpawnTutorialEntities(const Orvane_LevelData& data, std::vector<Orvane_LevelEntityInfo>* goals) {
  std::vector<Orvane_MatchEntityData> list;
  for (const auto& target : data.Targets) {
    goals->push_back(target);
    list.insert(list.end(), static_cast<size_t>(std::max(0, target.Count)), {target.Id, true, fn_Normal});
  }
  for (const auto& item : data.Items) {
    list.insert(list.end(), static_cast<size_t>(std::max(0, ScaledCount(item.Count))), {item.Id, false, fn_Normal});
  }
  int rows = static_cast<int>(list.size()) / 3;
  for (int i = 0; i < static_cast<int>(list.size()); ++i) {
    Orvane_MatchEntity* entity = MakeEntity(list[static_cast<size_t>(i)]);
    // The index has moved on all the same, so a toy that is missing leaves a gap and the others
    // keep their places.
    if (!entity) continue;
    bool flat = entity->Id == kWatermelon;
    // Kinematic, so the neat rows stay as laid out instead of tumbling.
    entity->GetBody().SetKinematic(true);
    // Three columns at x = -2, 0 and 2. Nine things make three rows, at z = 2, 0 and -2.
    entity->GetObject().SetLocalPosition({2 * (i % 3) - 2, flat ? 0.25f : 0.5f, rows - 1 - 2 * (i / 3)});
    entity->GetObject().SetLocalAngles({flat ? 90 : 0, 0, 0});
  }
}

void Orvane_GameMgr::ScatterEntities() {
  for (Orvane_MatchEntity* entity : FloorEntities) entity->Land();
  NewDrop ? DropInPile() : DropInLayers();
}

// A ball of things above the middle, the first of the list on top.
void Orvane_GameMgr::DropInPile() {
  // A floor of 8 by 10 gives a radius of 2.1, so the ball reaches from 0.5 to 4.7 in height.
  float radius = (std::min(board->FloorSize.x, board->FloorSize.y) - 1) * 0.6f * 0.5f;
  std::vector<glm::vec3> places;
  for (Orvane_MatchEntity* entity : FloorEntities) {
    glm::vec3 v = CommonUtil::RandomVector3(-1, 1);
    // A vector of length 0 has no direction and stays as it is, which puts the thing in the middle
    // of the ball.
    if (float length = glm::length(v); length > 0) v /= length;
    float r = engine::TheRandom().Float(0, radius);
    places.emplace_back(v.x * r, radius + v.z * r + 0.5f, v.y * r);
    entity->GetObject().SetLocalAngles(RandomAngles());
  }
  // The places are sorted, not the things: the first of the list gets the highest place, and the
  // list keeps its order.
  std::stable_sort(places.begin(), places.end(), [](glm::vec3 a, glm::vec3 b) { return a.y > b.y; });
  for (size_t i = 0; i < places.size(); ++i) FloorEntities[i]->GetObject().SetLocalPosition(places[i]);
}

// Layers of a grid that grow from top to bottom until they fill the floor; the first of the list lie highest.
void Orvane_GameMgr::DropInLayers() {
  int a = board->FloorCells().y, b = board->FloorCells().x, count = static_cast<int>(FloorEntities.size());
  // A floor without cells has no room in any layer, and the loop that counts layers would never
  // end.
  if (a <= 0 || b <= 0) return;
  // The top layer has 5 cells along the shorter side and as many more along the other as the floor
  // is longer there. On 8 by 6 that is 7 by 5, then 8 by 6, so 50 things need two layers.
  int c = a < b ? 5 : a - b + 5, d = a < b ? b - a + 5 : 5;
  auto rows = [&](int k) { return std::min(a, c + k); };
  auto columns = [&](int k) { return std::min(b, d + k); };
  int layers = 0;
  for (int room = 0; room < count; ++layers) room += rows(layers) * columns(layers);

  size_t next = 0;
  for (int k = 0; k < layers; ++k) {
    std::vector<Orvane_MatchEntity*> places(static_cast<size_t>(rows(k) * columns(k)), nullptr);
    for (auto& place : places) {
      if (next < FloorEntities.size()) place = FloorEntities[next++];
    }
    // Empty places are shuffled too, so the gaps of a layer that isn't full are spread over it.
    CommonUtil::Shuffle(places);
    for (int p = 0; p < static_cast<int>(places.size()); ++p) {
      Orvane_MatchEntity* entity = places[static_cast<size_t>(p)];
      if (!entity) continue;
      int column = p % columns(k), row = p / columns(k);
      // Centred on the floor: with 5 columns the first lies at -2 and the last at 2. Of two layers
      // the upper lies at 1.7 and the lower at 0.7.
      entity->GetObject().SetLocalPosition({static_cast<float>(column) - static_cast<float>(columns(k)) / 2 + 0.5f,
                                            static_cast<float>(layers - k - 1) + 0.7f,
                                            static_cast<float>(row) - static_cast<float>(rows(k)) / 2 + 0.5f});
      entity->GetObject().SetLocalAngles(RandomAngles());
    }
  }
  // A single layer has no stack to loosen, so it gets no push.
  if (layers < 2) return;
  for (Orvane_MatchEntity* entity : FloorEntities) {
    // An angle in radians: the sideways push has a strength of 10 in any direction, with up to 10
    // more downwards, so the grid breaks up into a heap.
    float t = engine::TheRandom().Float(0, 6.2831855f);
    entity->Push({10 * std::cos(t), engine::TheRandom().Float(-10, 0), 10 * std::sin(t)});
    entity->Spin(CommonUtil::RandomVector3(0, 1));
  }
}
