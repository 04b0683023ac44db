// Who stands on the lava, and what he stands on. Their motions go into a sequence of the lake's, from a given moment
// on.
#pragma once

#include "engine/motion/tween.h"
#include "game/ids/templates.h"
#include "game/state/feature_records.h"
#include "ui/lava_lake_binding.h"

class Orvane_UILavaPlayer final : public Orvane_UILavaPlayerBinding {
 public:
  void Init(engine::Canvas* canvas);  // whose sorting his splash follows, if any
  void SetShowData(const ResourceMgr::Orvane_LavaActivityShowData& data);

  double Jump(engine::Sequence& all, double start, glm::vec2 target, double duration);  // tells when he lands
  double Fall(engine::Sequence& all, double start, glm::vec2 target, double duration);  // tells when the lava has him
  void Hop(engine::Sequence& all, double start, float height);                          // on the spot
  void Reset();                                                                         // upright, and out of the lava

 protected:
  void Attached() override;

 private:
  struct Pose {
    float stretch = 0;  // 1: tall and thin by a tenth, -1: flat and wide
    float tilt = 0;     // degrees
    float depth = 0;    // in the lava
  };
  struct Key {
    double seconds;  // from the one before
    engine::Ease ease;
    Pose pose;
  };
  void Show(Pose pose);
  void Play(engine::Sequence& all, double start, const std::vector<Key>& keys);
  void Rise(engine::Sequence& all, double start, double half, float height);
  double Fly(engine::Sequence& all, double start, glm::vec2 target, double duration);
  void Splash();

  engine::Ref<engine::Canvas> canvas_;
  float ground_ = 0;
};

class Orvane_UILavaStone final : public Orvane_UILavaStoneBinding {
 public:
  // What glows behind and before it while it sinks.
  void Init(engine::Canvas& canvas, Orvane_PrefabName back, Orvane_PrefabName front);
  engine::Rect& GetStandPoint(int i) { return PointOf(stand_pos(), i, 12); }  // any for a number out of range
  engine::Rect& GetDropPoint(int i) { return PointOf(drop_pos(), i, 3); }

  void Dip(engine::Sequence& all, double start);  // somebody lands on it
  void Collapse(engine::Sequence& all, double start);
  void Reset();

 private:
  static engine::Rect& PointOf(const UIElement& points, int i, int count);
  void SetSunk(float share);
  void Boil();

  engine::Ref<engine::Canvas> canvas_;
  Orvane_PrefabName back_ = m_None, front_ = m_None;
  glm::vec2 mask_size_{0};
};
