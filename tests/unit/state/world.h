// A player's device of its own for each test: a home folder, assets, an empty store, a clock that stands at 2026-03-10
// 09:00, and everything that the game logs.
#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <string>

#include "engine/data/clock.h"
#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "engine/data/settings.h"
#include "engine/data/store.h"
#include "game/core/date_time.h"
#include "game/core/log.h"

class World : public testing::Test {
 protected:
  void SetUp() override {
    home = testing::TempDir() + "/state-" + std::to_string(getpid());
    std::filesystem::remove_all(home);
    engine::paths::SetHome(home);
    engine::paths::SetAssets(home + "/assets");
    engine::store::Open(home + "/values");
    engine::settings::Set("ciphers.assetFiller", "sixteen letters!");
    engine::TheRandom().Seed(1);
    engine::TheClock().SetZoneSeconds(0);
    engine::TheClock().SetUtcTicks(DateTime::Of(2026, 3, 10, 9).ticks);
    GameLog::Enabled = true;
    GameLog::SetSink([this](GameLog::Level, const std::string& line) { log += line + "\n"; });
  }
  void TearDown() override {
    GameLog::SetSink(nullptr);
    GameLog::Enabled = false;
    engine::store::Close();
    std::filesystem::remove_all(home);
  }

  void Write(const std::string& file, const std::string& text) {
    std::filesystem::create_directories(std::filesystem::path(home + "/" + file).parent_path());
    ASSERT_TRUE(engine::paths::WriteFile(home + "/" + file, text));
  }
  void WriteAsset(const std::string& name, const std::string& text) { Write("assets/data/" + name, text); }

  std::string home, log;
};
