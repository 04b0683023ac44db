// What the level asks of the screen that shows it. The level's view fills it in; without one the whole screen is floor.
#pragma once

class IGameHud {
 public:
  virtual float TopHeight() const = 0;  // of the bars that the floor leaves free, in units of the interface
  virtual float BottomHeight() const = 0;
  virtual float TopInset() const = 0;  // of the device
  virtual float BottomInset() const = 0;
  virtual bool GoalsIdle() const = 0;  // no goal card moves

 protected:
  ~IGameHud() = default;
};
