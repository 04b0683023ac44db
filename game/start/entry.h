// Where the game's own logic begins: brings the managers up in their order, starts what talks to the backend without
// waiting for it, and enters the first state.
#pragma once

#include "engine/app/task.h"
#include "engine/scene/object.h"

class Orvane_Entry : public engine::Component {
 protected:
  void Attached() override;

 private:
  engine::Task StartupRoutine();
  engine::Task PrivacyRoutine();
  engine::Task TimeRoutine();
  engine::TaskHost tasks_;
};
