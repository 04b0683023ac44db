/*
 * Plays effects from prefabs and uses their instances again. ParticleMgr::Play takes an instance
 * from the pool of its template and lets Init build or revive its scene object; playing_ then
 * holds it until Recycle. A playing instance is ticked, and hands itself back when its lifetime is
 * over or its scene object is gone. Sorting orders are worked out once per built scene object and
 * put back at each Init, so a caller may change them while the effect plays.
 */
#include "game/core/particle_mgr.h"

#include <algorithm>
#include <limits>

#include "engine/data/clock.h"
#include "engine/draw/sorting.h"
#include "engine/motion/particles.h"
#include "engine/motion/trail.h"
#include "game/core/log.h"
#include "game/core/res_mgr.h"

// With useParticleRoot the parent passed in is ignored and the effect hangs under ParticleMgr's
// Root, which must be set by then. Without it a null parent is handed on as it is.
bool ParticleObject::Init(Orvane_PrefabName name, float x, float y, float lifetime, bool useParticleRoot,
                          engine::Object* parent) {
  if (useParticleRoot) {
    parent = ParticleMgr::GetInstance().Root.Get();
    if (!parent) {
      GameLog::LogFormat("ParticleObject.Init failed resName {0}, particle_root is null", NameOf(name));
      return false;
    }
  }
  if (!root_) {  // a new instance, or one whose scene is gone
    const ObjectTemplate* made_from = Orvane_ResMgr::GetInstance().GetPrefab(name);
    if (!made_from) {
      GameLog::LogFormat("ParticleObject.Init failed , resName {0}", NameOf(name));
      return false;
    }
    root_ = made_from->Make(parent);
    if (!root_) {
      GameLog::LogFormat("ParticleObject.Init failed resName {0}, inst failed", NameOf(name));
      return false;
    }
    res_name_ = name;
    // Must come after root_ and res_name_ are set, as the band is looked up by name and the
    // renderers are found below the root.
    AssignBand();
  }
  Sort();
  lifetime_ = lifetime;
  start_ = engine::TheClock().Now();
  root_->SetParent(parent, false);
  root_->SetLocalPosition({x, y, 0});
  root_->SetActive(true);
  // After the move to the new place, so that a used instance draws no trail from where it last
  // was.
  for (auto* trail : root_->GetAllBelow<engine::Trail>()) trail->Clear();
  // The dispatcher gets a bare pointer; OnRecycle takes it out again.
  TickDispatcher::GetInstance().Add(this, 2);
  return true;
}

// Bands go downwards in the order in which templates are first played: 0, −20, −40 …
void ParticleObject::AssignBand() {
  static std::map<Orvane_PrefabName, int> bands;
  // The size is read before the insertion: the first template gets 0, the second -20. A name
  // already known keeps its band. A template has room for 20 renderers before it reaches into the
  // band above.
  int band = bands.emplace(res_name_, -20 * static_cast<int>(bands.size())).first->second;
  std::vector<engine::Renderer*> sorted = Renderers();
  // Stable, so renderers with equal orders stay as they were found. Orders 5, 5, 9 in band -20
  // become -20, -19, -18.
  std::stable_sort(sorted.begin(), sorted.end(),
                   [](auto* a, auto* b) { return a->SortingOrder() < b->SortingOrder(); });
  for (size_t i = 0; i < sorted.size(); ++i) sorted[i]->SetSortingOrder(band + static_cast<int>(i));
  orders_.clear();
  // Kept in the order in which Renderers() finds them, not the sorted one, because Sort() matches
  // them by place.
  for (engine::Renderer* renderer : Renderers()) orders_.push_back(renderer->SortingOrder());
}

// Whoever played it last may have put it elsewhere.
void ParticleObject::Sort() {
  SetSortingLayer(engine::SortingLayerByName("Particle"));
  std::vector<engine::Renderer*> renderers = Renderers();
  // The smaller count guards against renderers added or removed since the orders were noted.
  for (size_t i = 0; i < std::min(renderers.size(), orders_.size()); ++i) renderers[i]->SetSortingOrder(orders_[i]);
}

void ParticleObject::Stop() {
  if (!root_) return;
  for (auto* particles : root_->GetAllBelow<engine::Particles>()) particles->Stop();
}

std::vector<engine::Renderer*> ParticleObject::Renderers() const {
  return root_ ? root_->GetAllBelow<engine::Renderer>() : std::vector<engine::Renderer*>();
}

void ParticleObject::SetOrder(int order) {
  for (engine::Renderer* renderer : Renderers()) renderer->SetSortingOrder(order);
}

// Orders -20, -18, -17 with 100 given become 100, 102, 103. This lasts until the next Init.
void ParticleObject::SetOrderFrom(int order) {
  int lowest = std::numeric_limits<int>::max();
  std::vector<engine::Renderer*> renderers = Renderers();
  for (engine::Renderer* renderer : renderers) lowest = std::min(lowest, renderer->SortingOrder());
  for (engine::Renderer* renderer : renderers) renderer->SetSortingOrder(order + renderer->SortingOrder() - lowest);
}

void ParticleObject::SetSortingLayer(int id) {
  for (engine::Renderer* renderer : Renderers()) renderer->SetSortingLayer(id);
}

// With a lifetime of 1.5 and a start at 10.0, the first tick at 11.5 or later recycles it. One
// whose scene object is gone goes back even without a lifetime, and the next Init builds it anew.
void ParticleObject::Tick() {
  if (!root_ || (lifetime_ > 0 && engine::TheClock().Now() - start_ >= lifetime_)) {
    // The temporary pointer keeps the instance alive through the call, although playing_ may have
    // held the last other reference.
    ParticleMgr::GetInstance().Recycle(shared_from_this());
  }
}

void ParticleObject::OnRecycle() {
  TickDispatcher::GetInstance().Remove(this);
  lifetime_ = 0;
  if (!root_) return;
  for (auto* particles : root_->GetAllBelow<engine::Particles>()) particles->Clear();
  root_->SetActive(false);
  // Moved away from a borrowed parent, so that the idle instance does not perish with it.
  if (engine::Object* home = ParticleMgr::GetInstance().Root.Get()) root_->SetParent(home, false);
}

std::shared_ptr<ParticleObject> ParticleMgr::Play(Orvane_PrefabName name, float x, float y, float lifetime,
                                                  bool useParticleRoot, engine::Object* parent) {
  auto instance = pools_[name].Get();
  // An instance that fails here is dropped, not given back to the pool.
  if (!instance->Init(name, x, y, lifetime, useParticleRoot, parent)) return nullptr;
  playing_.insert(instance);
  return instance;
}

std::shared_ptr<ParticleObject> ParticleMgr::PlayAtPos(glm::vec3 position, Orvane_PrefabName name, float lifetime) {
  auto instance = Play(name, 0, 0, lifetime, true, nullptr);
  if (instance) {
    // Play takes only x and y, so the full position, z included, is set afterwards. It is relative
    // to Root.
    instance->GetRoot()->SetLocalPosition(position);
  } else {
    GameLog::LogFormat("ParticleMgr.PlayAtPos, invalid resName {0}", NameOf(name));
  }
  return instance;
}

// Called twice for the same instance, it does no harm: the pool ignores an item that it already
// holds.
void ParticleMgr::Recycle(const std::shared_ptr<ParticleObject>& instance) {
  if (!instance) return;
  playing_.erase(instance);
  auto pool = pools_.find(instance->GetResName());
  if (pool != pools_.end()) pool->second.Release(instance);
}

void ParticleMgr::Prewarm(Orvane_PrefabName name, int count) {
  std::vector<std::shared_ptr<ParticleObject>> made;
  // All are played before any goes back; recycling each at once would hand out the same instance
  // every time. Idle ones count too: with two in the pool, a count of 3 builds one more.
  for (int i = 0; i < count; ++i) made.push_back(Play(name, 0, 0, 0, true, nullptr));
  for (const auto& instance : made) Recycle(instance);
}
