// What others sent, in the row of a ranking.
#include "game/widgets/rank_row.h"

#include <gmock/gmock.h>

#include "engine/draw/draw_list.h"
#include "game/backend/wrapper/haldor_define.h"
#include "game/core/offer.h"
#include "game/core/res_mgr.h"
#include "game/core/time_util.h"
#include "game/widgets/team_badge.h"
#include "tests/unit/mainscreen/all_views.h"

namespace {

// An empty widget offered under the class name that the cup row's prefab asks for. The prefab can
// then be made while the test alone drives the RankRow.
struct AnyWidget : engine::Component {};

class RankRows : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    OfferAllViews();
    OfferWidget<AnyWidget>("Orvane_UICupRankNode");
  }
  // The row is made anew for each test, since Init ties RankRow to the parts of this one object.
  void SetUp() override {
    object = &Orvane_ResMgr::GetInstance().GetPrefab(m_UI_CUP_RANK_NODE)->MakeOrEnd(&ViewRoot());
    row.Init(*object, {"cup_rect_img", {{"name_txt", 0x204969, 0x1F692E}}});
  }
  void TearDown() override {
    object->Destroy();
    PlayFrames(2);
  }
  bool Shown(const char* path) const { return object->Find(path)->ActiveSelf(); }
  std::string Text(const char* path) const { return object->Find(path)->Get<engine::Text>()->GetText(); }

  engine::Object* object = nullptr;
  RankRow row;
};

// Places 1 to 3 have a medal, from 4 on a number. With 100 ranked, 100 is still written as it is
// and 101 becomes "100+". A count of 0 sets no such limit, so 4 stays "4".
TEST_F(RankRows, ShowAMedalOrANumber) {
  struct Case {
    int place, ranked;
    const char* number;  // none: a medal
  };
  for (auto [place, ranked, number] :
       {Case{3, 0, nullptr}, {4, 0, "4"}, {100, 100, "100"}, {101, 100, "100+"}, {1, 0, nullptr}}) {
    row.ShowPlayer(place, {}, "digest", false, ranked);
    EXPECT_EQ(Shown("rank_img"), !number) << place;
    EXPECT_EQ(Shown("rank_txt"), !!number) << place;
    if (number) EXPECT_EQ(Text("rank_txt"), number);
  }
}

// A player without a name gets one made from the digest. It must depend on nothing else: the same
// digest at place 6 gives the name it had at place 5, another digest gives a different one.
TEST_F(RankRows, ShowWhoeverIsInThem) {
  row.ShowPlayer(5, {}, "digest", false);
  const std::string made_up = Text("name_txt");
  EXPECT_THAT(made_up, testing::MatchesRegex("Player_[0-9a-z]{4}"));
  row.ShowPlayer(5, {}, "another", false);
  EXPECT_NE(Text("name_txt"), made_up);
  row.ShowPlayer(6, {}, "digest", false);
  EXPECT_EQ(Text("name_txt"), made_up);

  HaldorData player;
  player.Name = std::string(400, 'W');
  // The gold name is worn until the date written here. One day ahead shows it in place of the
  // plain one, and one day past takes it away again in the same row.
  player.GoldPortrait = HaldorData::Dt2Str(TimeUtil::GetLocalNow() + std::chrono::days(1));
  row.ShowPlayer(5, player, "digest", true);
  EXPECT_TRUE(Shown("gold_name_txt"));
  EXPECT_FALSE(Shown("name_txt"));
  // Both labels are built, also the hidden one, since either may get the long name. Build fills
  // the letters that are counted, and of 400 fewer than 60 may be left.
  for (const char* name : {"name_txt", "gold_name_txt"}) {
    engine::DrawList drawn;
    auto& text = *object->Find(name)->Get<engine::Text>();
    text.Build(drawn);
    EXPECT_LT(text.QuadLetters().size(), 60u) << "what has no room is not drawn";
  }
  player.GoldPortrait = HaldorData::Dt2Str(TimeUtil::GetLocalNow() - std::chrono::days(1));
  row.ShowPlayer(5, player, "digest", false);
  EXPECT_FALSE(Shown("gold_name_txt"));
}

TEST_F(RankRows, ARowWithoutACountPlateIsNoneItself) {
  // An empty path must not be taken for the row itself, which would then get a picture of its own.
  row.Init(*object, {"", {}});
  row.ShowPlayer(5, {}, "digest", false);
  EXPECT_FALSE(object->Get<engine::Image>());
}

TEST_F(RankRows, ABadgeThatNobodyKnowsHasNoPicture) {
  auto* badge = MakeWidget<Orvane_UICommonTeamBadge>(m_UI_COMMON_TEAM_BADGE, object);
  // A known badge comes first, so the picture is on and the unknown one has to switch it off.
  // Otherwise a reused badge would keep showing the team before.
  badge->SetBadgeId("team_cat");
  EXPECT_TRUE(badge->bg_img_badge_img()->ActiveSelf());
  badge->SetBadgeId("team_of_tomorrow");
  EXPECT_FALSE(badge->bg_img_badge_img()->ActiveSelf());
}

}  // namespace
