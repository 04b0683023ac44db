// Scope objects that hold up the level.
#pragma once

// The clock of the level stands still, and a full bar is no loss, as long as somebody keeps one.
class ClockHold {
 public:
  ClockHold();
  ~ClockHold();
  ClockHold(const ClockHold&) = delete;
  ClockHold& operator=(const ClockHold&) = delete;
};

// Fingers on the board do nothing as long as somebody keeps one.
class FingerHold {
 public:
  FingerHold();
  ~FingerHold();
  FingerHold(const FingerHold&) = delete;
  FingerHold& operator=(const FingerHold&) = delete;
};

// The whole level stands still.
struct PauseHold {
  ClockHold clock;
  FingerHold fingers;
};
