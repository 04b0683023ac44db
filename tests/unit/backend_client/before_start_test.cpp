// The client starts once in a process: this must be looked at before any other test starts it.
#include <gtest/gtest.h>

#include "game/backend/client/account.h"
#include "game/backend/client/haldor_sdk.h"

TEST(BeforeStart, EveryOperationEndsWithoutARecord) {
  if (HaldorSdk::IsInit()) GTEST_SKIP() << "started by an earlier test";
  std::string log;
  int hook = HaldorSdk::RegisterLogEventHandleFunc([&](const std::string& line) { log += line + "\n"; });
  HaldorSdk::Init(nullptr);
  EXPECT_FALSE(HaldorSdk::IsInit());
  auto login = HaldorSdk::UserUidLogin("u", "deviceId");
  EXPECT_TRUE(login.Done());
  EXPECT_EQ(login.Value(), nullptr);
  EXPECT_EQ(log,
            "### SDK config is null.Please set the config first.\n"
            "### SDK is not init.Please call HaldorSdk.init() when launch application\n");
  HaldorSdk::RemoveLogEventHandleFunc(hook);
}
