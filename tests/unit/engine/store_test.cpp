#include "engine/data/store.h"
#include "tests/unit/folder.h"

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
  void TearDown() override { store::Close(); }
  const Folder place;
  const std::string folder = place.Path(), file = folder + "/values";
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

// A broken sector in the middle, and a file that was cut short: only what lay there is gone.
TEST_F(StoreTest, SavesWhatCanStillBeReadOfADamagedFile) {
  constexpr int kValues = 1000;
  for (bool cut : {false, true}) {
    fs::remove(file);
    store::Open(file);
    for (int i = 0; i < kValues; ++i) store::SetText("value-" + std::to_string(1000 + i), std::string(40, 'x'));
    store::Close();
    auto size = fs::file_size(file);
    ASSERT_GT(size, 40'000u);
    if (cut) {
      fs::resize_file(file, size / 4 * 3);
    } else {
      std::fstream broken(file, std::ios::in | std::ios::out | std::ios::binary);
      broken.seekp(static_cast<std::streamoff>(size / 2 / 4096 * 4096));
      broken << std::string(4096, '\xff');
    }
    for (int start = 0; start < 2; ++start) {  // the second time nothing is damaged any more
      store::Open(file);
      EXPECT_GT(store::Names().size(), kValues / 2u) << (cut ? "cut" : "broken");
      EXPECT_LT(store::Names().size(), kValues + 0u);
      EXPECT_EQ(store::Text("value-1000"), std::string(40, 'x'));
    }
    EXPECT_TRUE(fs::exists(file + (cut ? ".damaged-2" : ".damaged-1")));
    EXPECT_FALSE(fs::exists(file + ".damaged-3"));
  }
}

}  // namespace
}  // namespace engine
