// The first pictures: each covers the screen, stays for a moment and then has the next scene built on top.
#pragma once

#include "engine/app/task.h"
#include "engine/scene/rect.h"

// Its picture grows to cover the whole screen and keeps its proportions.
class Orvane_InitScreen : public engine::Component {
 public:
  static constexpr double kHold = 0.6;

 protected:
  void Attached() override;

 private:
  engine::Task Run();
  void FitBackground();
  engine::TaskHost tasks_;
};

// The same with a loading picture.
class LoadingScreen : public engine::Component {
 public:
  static constexpr double kHold = 0.3;

 protected:
  void Attached() override;

 private:
  engine::Task Run();
  void FitLoading();
  engine::TaskHost tasks_;
};

// A picture that covers its parent whatever the screen's shape, and keeps its proportions. In a view that leaves the
// notch free it covers that too.
class Orvane_CoverScreen : public engine::Component {
 protected:
  void Attached() override {
    WantUpdates(true);
    Update();  // a page may open when this frame's updates are over
  }
  void Update() override;
};
