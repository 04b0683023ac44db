// A player's device of its own for each test: a home folder, assets, an empty store, Tuesday 2026-03-10 09:00 UTC in a
// zone that is two hours ahead, so that no test takes one clock for the other; and everything that the game logs and
// tells.
#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <string>
#include <vector>

#include "engine/data/clock.h"
#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "engine/data/settings.h"
#include "engine/data/store.h"
#include "game/core/date_time.h"
#include "game/core/event_system.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/tick.h"
#include "game/core/time_util.h"
#include "outside/publisher/publisher.h"
#include "tests/unit/folder.h"

class World : public testing::Test {
 protected:
  void SetUp() override {
    engine::paths::SetHome(home);
    engine::paths::SetAssets(home + "/assets");
    engine::store::Open(home + "/values");
    engine::settings::Set("ciphers.assetFiller", "sixteen letters!");
    engine::TheRandom().Seed(1);
    engine::TheClock().SetZoneSeconds(2 * 3600);
    SetDateWrongBy({});
    engine::TheClock().SetUtcTicks(DateTime::Of(2026, 3, 10, 9).ticks);
    GameLog::Enabled = true;
    GameLog::SetSink([this](GameLog::Level, const std::string& line) { log += line + "\n"; });
    ZEventSystem::Watch([this](ZEventType event, const Args&) { events.push_back(event); });
    static std::vector<publisher::Call>* hears = nullptr;
    if (!hears) publisher::Listen([](const publisher::Call& call) { hears->push_back(call); });
    hears = &told_;
  }
  void TearDown() override {
    ZEventSystem::Watch(nullptr);
    TickDispatcher::DropInstance();
    GameLog::SetSink(nullptr);
    GameLog::Enabled = false;
    engine::store::Close();
  }

  void Write(const std::string& file, const std::string& text) {
    std::filesystem::create_directories(std::filesystem::path(home + "/" + file).parent_path());
    ASSERT_TRUE(engine::paths::WriteFile(home + "/" + file, text));
  }
  void WriteAsset(const std::string& name, const std::string& text) { Write("assets/data/" + name, text); }

  // Frames of a tenth of a second.
  void Play(double seconds) {
    for (int frame = 0; frame < seconds * 10; ++frame) {
      engine::TheClock().Advance(0.1);
      TickDispatcher::GetInstance().Dispatch();
    }
  }
  void Jump(Ticks span) {  // time passes
    engine::Clock& clock = engine::TheClock();
    clock.SetUtcTicks(clock.UtcTicks() - clock.WrongBy() + span.count());
  }
  void SetDateWrongBy(Ticks span) { engine::TheClock().SetWrongBy(span.count()); }  // none does
  void Reboot() {
    TimeUtil::GetUtcNow();
    engine::store::SetInt("RealTime.boot", 2);
  }

  // What the publisher was told since the start of the test: "onResUse coin 100".
  std::vector<std::string> Told(const std::string& operation, std::initializer_list<const char*> details) {
    std::vector<std::string> told;
    for (publisher::Call call : told_) {
      if (call.operation != operation) continue;
      told.emplace_back();
      for (const char* detail : details) told.back() += (told.back().empty() ? "" : " ") + call.details[detail];
    }
    return told;
  }

  const Folder folder_;
  const std::string home = folder_.Path();
  std::string log;
  std::vector<ZEventType> events;

 private:
  std::vector<publisher::Call> told_;
};
