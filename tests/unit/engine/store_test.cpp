/*
 * Checks that saved values outlive kills, damaged files and a full disk. The tests write through
 * the store, then harm its files from outside: a forked child kills itself, bytes are zeroed or
 * cut, or a resource limit makes writes fail. Opening the store again must bring the values back,
 * from the file, its SQLite journal or the ".copy" beside it, and put unreadable files aside under
 * a ".damaged-" name. Opening while a store is still open also keeps what was set before, which
 * several tests use as a restart.
 */
#include "engine/data/store.h"

#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>

#include "engine/data/paths.h"
#include "tests/unit/folder.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

class StoreTest : public testing::Test {
 protected:
  void TearDown() override { store::Close(); }
  const Folder place;
  // folder is declared before file because members are initialised in that order and file is built
  // from folder.
  const std::string folder = place.Path(), file = folder + "/values";
};

TEST_F(StoreTest, KeepsWhatWasCommittedWhenTheGameIsKilled) {
  // The store runs in a child process so that SIGKILL can end it without a destructor or Close;
  // only what Commit wrote can then be found by the parent.
  if (pid_t child = fork(); child == 0) {
    store::Open(file);
    store::SetInt("coins", 1200);
    store::SetFloat("speed", 0.5);
    store::SetText("name", "Mila \xd0\x9c'; DROP TABLE store; --");
    store::SetInt("gone", 1);
    store::Delete("gone");
    store::Commit();
    // Set after the last Commit, so the kill must lose it and the parent reads 1200.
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
  store::SetFloat("speed", 1e30);
  EXPECT_EQ(store::Int("speed", 7), 7) << "no whole number is that large";
  store::DeleteAll();
  store::SetInt("coins", 5);
  // There was no Commit since DeleteAll, so opening again must itself write out what is pending.
  store::Open(file);
  EXPECT_EQ(store::Names(), std::vector<std::string>{"coins"});
}

TEST_F(StoreTest, SetsADamagedFileAside) {
  // The temporary stream closes at the end of this statement, so the whole text is on disk before
  // Open.
  std::ofstream(file) << "this is no store, but somebody may want it back";
  store::Open(file);
  EXPECT_TRUE(store::Names().empty());
  store::SetInt("coins", 5);
  store::Open(file);
  EXPECT_EQ(store::Int("coins"), 5);
  EXPECT_EQ(fs::file_size(file + ".damaged-1"), 47u);
}

std::string Bytes(const std::string& path) {
  std::string bytes;
  paths::ReadFile(path, &bytes);
  return bytes;
}

// Somebody played for some minutes, and the game was killed. Then 512 bytes of his file or its journal are gone, or all
// that follows them; the journal may be gone too. He keeps everything but what he did last.
TEST_F(StoreTest, NoBrokenSectorAndNoCutLosesAPlayer) {
  constexpr int kValues = 220;
  auto name = [](int i) { return "Z4K9Value" + std::to_string(1000 + i); };
  if (pid_t child = fork(); child == 0) {
    store::Open(file);
    for (int i = 0; i < kValues; ++i) store::SetText(name(i), std::to_string(639000000000000000 + i));
    store::Flush();
    for (int coins = 0; coins < 3; ++coins) {
      store::SetInt("coins", coins);
      store::Commit();
    }
    // SQLite removes its "-wal" journal when the last connection closes properly. Killing the
    // child leaves it behind, so it can be damaged too.
    kill(getpid(), SIGKILL);
  } else {
    waitpid(child, nullptr, 0);
  }
  // One way of harming the files: part is the suffix of the file that is hit, step the distance
  // between the places tried, journal tells whether "-wal" is copied along, and cut drops the rest
  // of the file instead of zeroing 512 bytes.
  struct Damage {
    const char* part;
    size_t step;
    bool journal, cut;
  };
  int told = 0;
  for (auto [part, step, journal, cut] : {Damage{"", 1536, true, false},
                                          {"", 5000, true, true},
                                          {"", 3072, false, false},
                                          {"", 6001, false, true},
                                          {"-wal", 5000, true, false}}) {
    const std::string whole = Bytes(file + part);
    // Makes sure that at least three places are tried: 0, step and 2 × step.
    ASSERT_GT(whole.size(), 2 * step);
    for (size_t at = 0; at < whole.size(); at += step) {
      SCOPED_TRACE(part + std::to_string(at) + (cut ? " cut" : " zeroed") + (journal ? "" : ", no journal"));
      const Folder other;
      const std::string copy = other.Path() + "/values";
      for (const char* end : {"", "-wal", ".copy"}) {
        // Only the journal's suffix begins with '-', so this leaves out just that file.
        if (journal || *end != '-') fs::copy_file(file + end, copy + end);
      }
      std::string broken = whole.substr(0, cut ? at : std::string::npos);
      // Near the end fewer than 512 bytes are replaced, yet 512 zeros go in, so the file may grow
      // a little.
      if (!cut) broken.replace(at, 512, 512, '\0');
      std::ofstream(copy + part, std::ios::binary) << broken;

      store::Open(copy);
      for (int i = 0; i < kValues; ++i) ASSERT_EQ(store::Text(name(i)), std::to_string(639000000000000000 + i));
      // The last commit is demanded only if the journal is whole and the main file is hit behind
      // its start; in the other cases the newest coins may be lost.
      if (*part == 0 && journal && at > 0) EXPECT_EQ(store::Int("coins"), 2);
      if (fs::exists(copy + ".damaged-1")) {
        ++told;
        // The file put aside must hold the broken bytes unchanged, with the suffix behind the
        // number, as in "values.damaged-1-wal". EXPECT_TRUE keeps a failure from printing both
        // files.
        EXPECT_TRUE(Bytes(copy + ".damaged-1" + part) == broken);
      }
      store::SetInt("after", 7);
      store::Open(copy);  // nothing is damaged any more
      EXPECT_EQ(store::Int("after"), 7);
      EXPECT_FALSE(fs::exists(copy + ".damaged-2"));
    }
  }
  // Without this the checks on files put aside could pass by never running.
  EXPECT_GT(told, 10);
}

// The copy is a minute old: what it knows by name is read where it stands, also between two broken pages.
TEST_F(StoreTest, TwoBrokenPagesCostOnlyWhatLiesOnThem) {
  constexpr int kValues = 1500;
  auto name = [](int i) { return "Z4K9Value" + std::to_string(1000 + i); };
  auto store_all = [&](int value) {
    store::Open(file);
    for (int i = 0; i < kValues; ++i) store::SetInt(name(i), value);
    store::Close();
  };
  store_all(1);
  const std::string copy = Bytes(file + ".copy");
  store_all(2);
  std::string broken = Bytes(file);
  constexpr size_t kPage = 4096;
  ASSERT_GE(broken.size(), 8 * kPage);
  // Counted from 0, these are bytes 12288 to 16383 and 24576 to 28671, with whole pages before,
  // between and behind them.
  for (size_t page : {3, 6}) broken.replace(page * kPage, kPage, kPage, '\0');
  std::ofstream(file, std::ios::binary) << broken;
  // Closing the second time renewed the copy, so the older one is put back: a 1 now shows a value
  // taken from the copy, a 2 one read from the broken file.
  std::ofstream(file + ".copy", std::ios::binary) << copy;

  store::Open(file);
  int new_ones = 0;
  for (int i = 0; i < kValues; ++i) {
    ASSERT_GE(store::Int(name(i)), 1);
    new_ones += store::Int(name(i)) == 2;
  }
  EXPECT_GT(new_ones, kValues / 2);
}

TEST_F(StoreTest, ADamagedCopyIsKeptWhenTheStoreIsGone) {
  store::Open(file);
  store::SetInt("coins", 5);
  store::Close();
  fs::remove(file);
  std::ofstream(file + ".copy") << "no copy any more";
  store::Open(file);
  EXPECT_EQ(Bytes(file + ".copy.damaged-1"), "no copy any more");
}

TEST_F(StoreTest, AFirstStartThatWasKilledEarlyIsNoDamage) {
  sqlite3* early = nullptr;
  sqlite3_open(file.c_str(), &early);
  // This leaves a database that has no table yet, as a kill between creating the file and filling
  // it would.
  sqlite3_exec(early, "PRAGMA journal_mode=WAL", nullptr, nullptr, nullptr);
  sqlite3_close(early);
  store::Open(file);
  EXPECT_FALSE(fs::exists(file + ".damaged-1"));
  store::SetInt("coins", 5);
  EXPECT_TRUE(store::Flush());
  // On POSIX an open file still takes writes after it is removed, so a write that succeeds is not
  // enough for Flush to return true.
  fs::remove_all(folder);  // what was paid for is not confirmed when it cannot be kept
  store::SetInt("coins", 6);
  EXPECT_FALSE(store::Flush());
}

// No file grows as long as it lives.
struct FullDisk {
  FullDisk() {
    getrlimit(RLIMIT_FSIZE, &usual);
    // Exceeding the limit raises SIGXFSZ, which would end the process; ignored, it lets the write
    // fail with an error instead.
    signal(SIGXFSZ, SIG_IGN);
    // Only the soft limit is lowered. The hard one stays, so the destructor may raise the soft one
    // again.
    rlimit full{0, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &usual); }
  rlimit usual{};
};

TEST_F(StoreTest, APlayerIsThereThoughTheDiskIsFull) {
  store::Open(file);
  store::SetInt("coins", 5);
  store::SetInt("lives", 3);
  store::Close();
  // The first pass goes from 5 to 6 coins with a sound file, the second from 6 to 7 with its first
  // 512 bytes zeroed. Each value set while the disk is full must be there once the limit is
  // lifted.
  for (bool broken : {false, true}) {
    const std::string whole = Bytes(file);
    if (broken) std::ofstream(file, std::ios::binary) << std::string(512, '\0') + whole.substr(512);
    {
      const FullDisk disk;
      store::Open(file);
      EXPECT_EQ(store::Int("coins"), broken ? 6 : 5);
      store::SetInt("coins", broken ? 7 : 6);
      EXPECT_FALSE(store::Flush());
      EXPECT_FALSE(store::Stores());
    }
    store::Open(file);  // there is room again
    EXPECT_TRUE(store::Stores());
    EXPECT_EQ(store::Int("coins"), broken ? 7 : 6);
    EXPECT_EQ(store::Int("lives"), 3);
    EXPECT_EQ(fs::exists(file + ".damaged-1"), broken);
    store::Close();
  }
}

TEST_F(StoreTest, KeepsTryingToStoreWhatTheDiskRefused) {
  store::Open(file);
  store::SetInt("coins", 5);
  store::Flush();
  {
    const FullDisk disk;
    store::SetInt("coins", 6);
    store::Commit();
    EXPECT_FALSE(store::Stores());
  }
  // Set after the refused Commit: both the old and the new change must reach the file, and a
  // refused write must not count as damage.
  store::SetInt("lives", 3);
  store::Open(file);
  EXPECT_EQ(store::Int("coins"), 6);
  EXPECT_EQ(store::Int("lives"), 3);
  EXPECT_FALSE(fs::exists(file + ".damaged-1"));
}

TEST_F(StoreTest, WritesAFileAnewThatBreaksDuringPlay) {
  constexpr int kValues = 1500;  // more than SQLite keeps in memory
  auto name = [](int i) { return "value" + std::to_string(1000 + i); };
  store::Open(file);
  for (int i = 0; i < kValues; ++i) store::SetText(name(i), std::string(3000, 'x'));
  store::Flush();
  // Opening for reading and writing does not truncate, so the bytes change inside the very file
  // the store holds open.
  std::fstream(file, std::ios::in | std::ios::out | std::ios::binary) << std::string(fs::file_size(file), '\xff');
  for (int i = 0; i < kValues; ++i) store::SetText(name(i), "new");
  store::Commit();
  EXPECT_TRUE(fs::exists(file + ".damaged-1"));
  store::Open(file);
  EXPECT_EQ(store::Names().size(), size_t{kValues});
  EXPECT_EQ(store::Text(name(700)), "new");
  EXPECT_FALSE(fs::exists(file + ".damaged-2"));
}

TEST_F(StoreTest, AHomeHasOneGame) {
  paths::SetHome(folder);
  EXPECT_TRUE(paths::LockHome());
  // The second try comes from the same process, so the lock must clash there too; POSIX record
  // locks would not.
  EXPECT_FALSE(paths::LockHome());
}

}  // namespace
}  // namespace engine
