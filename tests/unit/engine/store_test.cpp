#include "engine/data/store.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

namespace engine {
namespace {

namespace fs = std::filesystem;

class StoreTest : public testing::Test {
 protected:
  void SetUp() override {
    folder = testing::TempDir() + "/store-" + std::to_string(getpid());
    fs::remove_all(folder);
    fs::create_directories(folder);
    file = folder + "/values";
  }
  void TearDown() override {
    store::Close();
    fs::remove_all(folder);
  }
  std::string folder, file;
};

TEST_F(StoreTest, KeepsWhatWasCommittedWhenTheGameIsKilled) {
  if (pid_t child = fork(); child == 0) {
    store::Open(file);
    store::SetInt("coins", 1200);
    store::SetFloat("speed", 0.5);
    store::SetText("name", "Mila \xd0\x9c'; DROP TABLE store; --");
    store::SetInt("gone", 1);
    store::Delete("gone");
    store::Commit();
    store::SetInt("coins", 1);
    kill(getpid(), SIGKILL);
  } else {
    waitpid(child, nullptr, 0);
  }
  store::Open(file);
  EXPECT_EQ(store::Int("coins"), 1200);
  EXPECT_EQ(store::Float("speed"), 0.5);
  EXPECT_EQ(store::Text("name"), "Mila \xd0\x9c'; DROP TABLE store; --");
  EXPECT_FALSE(store::Has("gone"));
  store::DeleteAll();
  store::SetInt("coins", 5);
  store::Open(file);
  EXPECT_EQ(store::Names(), std::vector<std::string>{"coins"});
}

TEST_F(StoreTest, SetsADamagedFileAside) {
  std::ofstream(file) << "this is no store, but somebody may want it back";
  store::Open(file);
  EXPECT_TRUE(store::Names().empty());
  store::SetInt("coins", 5);
  store::Open(file);
  EXPECT_EQ(store::Int("coins"), 5);
  EXPECT_EQ(fs::file_size(file + ".damaged-1"), 47u);
}

}  // namespace
}  // namespace engine
