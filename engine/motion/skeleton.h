// Figures of the interface that move by bones: a chest that bounces and opens, a hand that taps.
//
// A figure is a text (figures/NAME.txt in the built assets; docs/figures.md says how to write one) with bones, the
// sprites on them and named motions. It is drawn like any other element and moves with game time. One motion plays at a
// time; from one to the next the figure glides for a moment.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/graphic.h"

namespace engine {

struct Figure;

class Skeleton : public Graphic {
 public:
  bool Load(const std::string& name);  // and Reset; false, and a complaint, when there is no such figure
  void Reset();                        // the resting figure, nothing plays, time scale 1
  void ClearTracks();                  // nothing plays; the figure stays as it is
  bool Has(const std::string& motion) const;
  void Play(const std::string& motion, bool loop);   // from its start, now
  void Queue(const std::string& motion, bool loop);  // after what plays; a loop ends with its round
  const std::string& Playing() const;                // "" = none
  float TimeScale() const { return time_scale_; }
  void SetTimeScale(float scale) { time_scale_ = scale; }  // 0 holds the figure

  void Build(DrawList& list) override;

 protected:
  void Attached() override { WantUpdates(true); }
  void Update() override;

 private:
  struct Entry {
    int motion;
    bool loop;
  };
  struct Pose {
    glm::vec2 at{0}, scale{1};
    float angle = 0, alpha = 1;
  };
  void Begin(Entry entry);
  void Show();

  std::shared_ptr<const Figure> figure_;
  std::vector<Pose> pose_, left_;  // as shown, and as the last motion left it
  std::vector<Entry> queue_;
  Entry now_{-1, false};
  float time_ = 0, glide_ = 0, time_scale_ = 1;
};

}  // namespace engine
