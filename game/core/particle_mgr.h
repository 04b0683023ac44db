// Effects that come and go: bursts, lightning, lights. Instances are used again; every template's pictures keep a band
// of sorting orders for themselves, so that two effects never mix.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <vector>

#include "engine/draw/renderer.h"
#include "game/core/pools.h"
#include "game/core/singleton.h"
#include "game/core/tick.h"
#include "game/ids/templates.h"

class ParticleObject final : public PoolItem, public ITickable, public std::enable_shared_from_this<ParticleObject> {
 public:
  bool Init(Orvane_PrefabName name, float x, float y, float lifetime, bool useParticleRoot, engine::Object* parent);
  void Stop();                   // no new particles; the instance stays
  void SetOrder(int order);      // the same for all renderers
  void SetOrderFrom(int order);  // the lowest becomes this, the others keep their distance
  void SetSortingLayer(int id);

  Orvane_PrefabName GetResName() const { return res_name_; }
  engine::Object* GetRoot() const { return root_.Get(); }

  void Tick() override;
  void OnRecycle() override;

 private:
  void AssignBand();
  void Sort();
  std::vector<engine::Renderer*> Renderers() const;
  Orvane_PrefabName res_name_ = m_None;
  engine::Ref<engine::Object> root_;
  std::vector<int> orders_;  // of its renderers, as the template has them
  float lifetime_ = 0;       // seconds; 0 = until somebody recycles it
  double start_ = 0;
};

class ParticleMgr final : public Singleton<ParticleMgr> {
 public:
  // Null when the effect cannot be shown, which is logged.
  std::shared_ptr<ParticleObject> Play(Orvane_PrefabName name, float x, float y, float lifetime, bool useParticleRoot,
                                       engine::Object* parent);
  std::shared_ptr<ParticleObject> PlayAtPos(glm::vec3 position, Orvane_PrefabName name, float lifetime);
  void Recycle(const std::shared_ptr<ParticleObject>& instance);
  void Prewarm(Orvane_PrefabName name, int count);

  // Where effects of a level hang; a level sets it.
  engine::Ref<engine::Object> Root;

 private:
  std::map<Orvane_PrefabName, ItemPool<ParticleObject>> pools_;
  std::set<std::shared_ptr<ParticleObject>> playing_;  // mostly nobody else keeps them
};
