// What the reels show is what was paid.
#include "game/events/slot_machine/slot_reels.h"

#include <gtest/gtest.h>

#include "engine/data/paths.h"
#include "engine/data/settings.h"
#include "engine/draw/device.h"
#include "game/core/ui_view_root.h"
#include "game/start/scenes.h"
#include "game/start/views.h"
#include "tests/unit/frames.h"

namespace {

// The kind's number is the index into the table, so the icons must stand in the order of
// SlotPrizeKind; a kind moved in the enum needs its icon moved here too.
Orvane_SpriteName IconOf(SlotPrizeKind symbol) {
  constexpr Orvane_SpriteName kIcons[] = {q_UI_ICON_COMMON_SLOT_TYPE_ROSE, q_UI_ICON_COMMON_SLOT_TYPE_PIGGY,
                                          q_UI_ICON_COMMON_SLOT_TYPE_DIAMOND, q_UI_ICON_COMMON_SLOT_TYPE_COIN,
                                          q_UI_ICON_COMMON_SLOT_TYPE_FREE};
  return kIcons[static_cast<int>(symbol)];
}

TEST(SlotReels, StopWithEachResultInTheMiddle) {
  engine::settings::Read(engine::paths::Assets() + "/settings.json");
  // Another test in the same run may have made the root already; scenes and views are offered only
  // along with a new one.
  if (!Orvane_UIViewRoot::Instance()) {
    DefineScenes();
    OfferViews();
    Orvane_UIViewRoot::Create();
  }
  engine::Object& root = Orvane_UIViewRoot::Instance()->RootTransform()->GetObject();
  engine::device::Resize({720, 1280});
  SlotReels reels;
  for (auto& reel : reels) reel = MakeWidget<Orvane_UISlotActivitySlot>(m_UI_SLOT_ACTIVITY_SLOT, &root);
  reels[1]->Reset(true);
  for (const SlotSpinResult& result : Orvane_SlotMachineMgr::GetSlotSpinTable()) {
    engine::Sequence turn = TurnReels(reels, result);
    // Two equal symbols at the start make the turn about a second longer, whatever the third one
    // is.
    EXPECT_NEAR(turn.Duration(), result.Symbols[0] == result.Symbols[1] ? 4.21 : 3.22, 0.001);
    turn.Complete();
    for (int i = 0; i < 3; ++i) {
      int in_sight = 0;
      for (engine::Object* node : reels[i]->GetObject().Children()) {
        float y = node->GetRect()->AnchoredPosition().y;
        // A node less than 263 from the middle counts one, and a node in the middle ten more:
        // three in sight with one centred give 3 + 10 = 13, while none centred would give 3.
        in_sight += std::abs(y) < 185 + 78;
        if (std::abs(y) > 1) continue;
        EXPECT_TRUE(node->Find("icon_img")->Active()) << "blurred";
        EXPECT_EQ(node->Find("icon_img")->Get<engine::Image>()->GetSprite(),
                  Orvane_ResMgr::GetInstance().GetSprite(IconOf(result.Symbols[i])));
        in_sight += 10;
      }
      EXPECT_EQ(in_sight, 13) << "one in the middle, and one on either side";
    }
  }
}

}  // namespace
