// The game's wrapper and the server as a program, with its faults.
#pragma once

#include <nlohmann/json.hpp>

#include "engine/app/task.h"
#include "game/backend/client/http_tools.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/task_runner.h"
#include "game/events/cup_race/cup_race_mgr.h"
#include "game/events/graduate/graduate_mgr.h"
#include "game/events/sky_race/sky_race_mgr.h"
#include "game/events/space_mission/space_mission_mgr.h"
#include "tests/unit/server/program.h"
#include "tests/unit/state/world.h"

class Wrapper : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    // A failed ASSERT in SetUp keeps the test body from running, so without a server no test goes
    // on to fail in confusing ways.
    ASSERT_GT(server_.Port(), 0);
    // The address and the clock are set before Start, which creates the manager and may already
    // send requests.
    engine::settings::Set("backend.host", "127.0.0.1");
    engine::settings::Set("backend.port", std::to_string(server_.Port()));
    engine::settings::Set("backend.https", "false");
    engine::settings::Set("backend.projectId", "Quorynth");
    engine::settings::Set("backend.scramblingKey", "90");
    engine::settings::Set("backend.timeoutSeconds", "60");
    engine::settings::Set("backend.userCategory", "A");
    SetServerClock(0);
    Start();
  }
  void TearDown() override {
    Die();
    World::TearDown();
  }

  static Orvane_BackendMgr& Backend() { return Orvane_BackendMgr::Instance(); }
  // The game is gone, with all that it was waiting for.
  void Die() {
    // The order matters: tasks are stopped first so that none wakes up, then the answers still
    // under way are taken in, and the manager goes last, when nothing can call it any more.
    PersistentTaskHost::GetInstance().tasks.StopAll();
    StateTaskHost::GetInstance().StopAllTasks();
    while (engine::replies::InFlight() > 0) engine::replies::WaitForPost(1), engine::replies::Deliver();
    Orvane_BackendMgr::DropInstance();
  }
  void DieAndStartAgain() {
    Die();
    Start();
  }
  static void Start() {
    Backend();
    Orvane_GraduateMgr::GetInstance().Start();
    Orvane_CupRaceMgr::GetInstance().Start();
    Orvane_SkyRaceMgr::GetInstance().Start();
    Orvane_SpaceMissionMgr::GetInstance().Start();
  }

  // Answers are delivered before tasks resume, so a task goes on in the frame its answer came in.
  // The store is committed last, to keep what the tasks have changed.
  static void NextFrame(double seconds = 1 / 60.0) {
    engine::TheClock().Advance(seconds);
    engine::replies::Deliver();
    engine::tasks::Resume();
    engine::store::Commit();
  }
  // Frames go by until nothing is under way.
  static void Settle(double frame = 1 / 60.0) {
    while (PersistentTaskHost::GetInstance().tasks.Count() > 0) {
      // Real time is spent only while a request is in flight. A task that merely sleeps gets its
      // frames at once, so long waits run fast.
      if (engine::replies::InFlight() > 0) engine::replies::WaitForPost(0.1);
      NextFrame(frame);
    }
    NextFrame(frame);
  }

  std::string Control(const std::string& line) {
    return HttpTools::HttpPost("http://127.0.0.1:" + std::to_string(server_.Control()), line);
  }
  // The number held is compared as text and must match exactly. With no matching request this does
  // not return.
  void PlayUntilHeld(const std::string& replies = "1") {
    while (Control("held") != replies) NextFrame();
  }
  // Stops the server's clock at the game's time plus the given milliseconds. It does not run on,
  // so it is set again after a jump.
  void SetServerClock(int64_t ahead_ms) {
    Control("clock stop " + std::to_string(engine::TheClock().UnixMillis() + ahead_ms));
  }
  nlohmann::json Dump() { return nlohmann::json::parse(Control("dump")); }
  int Calls(const std::string& path) {
    const std::string all = Control("calls");
    // The answer lists a path, a space and a count: for "v1/x 5" the text after the path is " 5",
    // and stoi skips the space. A path that is not listed was called 0 times.
    const size_t at = all.find(path + " ");
    return at == std::string::npos ? 0 : std::stoi(all.substr(at + path.size()));
  }

  // Declared before the server so that the folder exists when the program starts and is removed
  // after it has ended.
  const Folder server_home_;
  Program server_{server_home_.Path()};
};
