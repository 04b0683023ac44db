/*
 * Checks the tables behind the game's ids: the numbers of their members, the way from member to
 * name and back, and the kind of value each stored key holds. Numbers are checked while compiling,
 * the rest at run time.
 */
#include <gtest/gtest.h>

#include "game/ids/ads.h"
#include "game/ids/events.h"
#include "game/ids/keys.h"
#include "game/ids/languages.h"
#include "game/ids/levels.h"
#include "game/ids/parameters.h"
#include "game/ids/products.h"
#include "game/ids/resources.h"
#include "game/ids/sounds.h"
#include "game/ids/sprites.h"
#include "game/ids/states.h"
#include "game/ids/templates.h"
#include "game/ids/textures.h"
#include "game/ids/views.h"

// Where a number is given, the next ones count on from it.
TEST(Ids, NumbersGoOn) {
  // A member put in ahead of one of these shifts its number, and then the build stops here.
  static_assert(fr_InfinityDoubleCollect == 308 && fp_LevelGift6 == 28 && fp_TeamGift3 == 39 && fk_Korean == 9);
}

TEST(Ids, NamesHaveNoPrefixAndLeadBack) {
  EXPECT_EQ(NameOf(dz_None), "None");
  EXPECT_EQ(NameOf(m_UI_GUIDE_HAND), "UI_GUIDE_HAND");
  EXPECT_EQ(NameOf(fr_Prop1), "Prop1");
  EXPECT_EQ(NameOf(bpj_video_coin), "video_coin");
  // A number that belongs to no member gets an empty name.
  EXPECT_EQ(NameOf(static_cast<ResKind>(99)), "");
  EXPECT_EQ(ResKindFromName("Prop1"), fr_Prop1);
  // Several lists have a None, so each list needs its own lookup.
  EXPECT_EQ(Orvane_PrefabNameFromName("None"), m_None);
  // The prefix is not part of the name, so this finds nothing.
  EXPECT_EQ(UIViewIdFromName("dz_Main"), std::nullopt);
  for (const auto& [name, key] : PrefKeyMembers()) {
    EXPECT_EQ(NameOf(key), name);
    EXPECT_EQ(PrefKeyFromName(name), key);
  }
}

TEST(Ids, StoredValuesKnowTheirKind) {
  EXPECT_EQ(KindOf(cv_Z4K9PiggyBankCoinAdd), PrefKind::kInt);
  EXPECT_EQ(KindOf(cv_Z4K9EnableLog), PrefKind::kBool);
  EXPECT_EQ(KindOf(cv_Z4K9InfinityLife), PrefKind::kFloat);
  EXPECT_EQ(KindOf(cv_Z4K9SlotActEndTime), PrefKind::kTime);
  EXPECT_EQ(KindOf(cv_Z4K9Name), PrefKind::kText);
  EXPECT_EQ(KindOf(cv_Z4K9CupRaceTimeRecord), PrefKind::kTextList);
  EXPECT_EQ(KindOf(cv_Z4K9LevelFailTimes), PrefKind::kIntList);
}
