/*
 * Checks who hears an event, in which order, and what happens when handlers change the list,
 * dispatch again or throw. The fixture's handlers append their listener's name to one string, so
 * an expected text such as "aba" is the order of the calls. Dispatch empties that string first and
 * returns it.
 */
#include "game/core/event_system.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "game/core/log.h"

namespace {

class EventTest : public testing::Test {
 protected:
  // The list of handlers outlives the fixture, and those left in it hold a pointer to it.
  void TearDown() override { ZEventSystem::Unregister(bw_OnAddProp, nullptr); }
  void Listen(
      const char* listener, ZeventHandler also = [](const Args&) {}) {
    ZEventSystem::Register(bw_OnAddProp, listener, [=, this](const Args& args) {
      heard += listener;
      also(args);
    });
  }
  std::string Dispatch(const Args& args = {}) {
    heard.clear();
    ZEventSystem::Dispatch(bw_OnAddProp, args);
    return heard;
  }
  std::string heard;
  // The same pointer is used to register and to unregister, since it tells the listeners apart.
  const char *a = "a", *b = "b", *c = "c";
};

TEST_F(EventTest, HandlersHearInOrderOncePerRegistration) {
  EXPECT_EQ(Dispatch(), "");
  Listen(a);
  Listen(b);
  Listen(a);
  EXPECT_EQ(Dispatch(), "aba");
  ZEventSystem::Unregister(bw_OnAddProp, a);
  EXPECT_EQ(Dispatch(), "b");
  ZEventSystem::UnregisterAll(b);
  EXPECT_EQ(Dispatch(), "");
}

TEST_F(EventTest, ListenersComeAndGoDuringADispatch) {
  // While it is called, the first handler removes itself and b and adds c. The running dispatch
  // heeds both: b is skipped and c is heard.
  Listen(a, [&](const Args&) {
    ZEventSystem::Unregister(bw_OnAddProp, a);
    ZEventSystem::Unregister(bw_OnAddProp, b);
    Listen(c);
  });
  Listen(b);
  EXPECT_EQ(Dispatch(), "ac");
  EXPECT_EQ(Dispatch(), "c");
}

// The inner dispatch must not pull the list from under the outer one.
TEST_F(EventTest, ANestedDispatchSkipsNobody) {
  Listen(a, [&](const Args& args) {
    ZEventSystem::Unregister(bw_OnAddProp, a);
    // This goes past the fixture's Dispatch, which would empty the string. The inner round gives
    // "bc" after "a", then the outer one goes on with its own "bc".
    if (!args.empty()) ZEventSystem::Dispatch(bw_OnAddProp);
  });
  Listen(b);
  Listen(c);
  EXPECT_EQ(Dispatch({1}), "abcbc");
}

TEST_F(EventTest, AFailingHandlerIsLoggedAndTheOthersHear) {
  std::string log;
  GameLog::SetSink([&](GameLog::Level, const std::string& line) { log += line; });
  GameLog::Enabled = true;
  Listen(a, [](const Args&) { throw std::runtime_error("broken"); });
  Listen(b);
  EXPECT_EQ(Dispatch(), "ab");
  GameLog::Enabled = false;
  // The sink refers to a local string, so it must be gone before the test ends.
  GameLog::SetSink(nullptr);
  EXPECT_EQ(log, "ZEventSystem.Dispatch failed, eventType OnAddProp\nbroken");
}

struct Purse {
  int coins = 0;
  void OnAddProp(const Args& args) { coins += args.Int(1); }
};

TEST_F(EventTest, AMemberFunctionListens) {
  Purse purse;
  ZEventSystem::Register(bw_OnAddProp, &purse, &Purse::OnAddProp);
  Dispatch({1, 20});
  ZEventSystem::UnregisterAll(&purse);
  // Nobody listens any more, so the purse stays at 20.
  Dispatch({1, 20});
  EXPECT_EQ(purse.coins, 20);
}

}  // namespace
