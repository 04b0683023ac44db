// The leaderboards, with whatever others may have sent.
#include <gmock/gmock.h>

#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/data/clock.h"
#include "engine/data/paths.h"
#include "engine/ui/controls.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/event_system.h"
#include "game/core/res_mgr.h"
#include "game/core/time_util.h"
#include "game/core/z_event_listener.h"
#include "game/mainscreen/main_page.h"
#include "tests/unit/folder.h"
#include "tests/unit/mainscreen/all_views.h"

using Json = nlohmann::ordered_json;

namespace {

class RankPages : public testing::Test {
 protected:
  static void SetUpTestSuite() { OfferAllViews(); }
  // The home is changed before the backend is dropped, so the next one to be made finds this
  // test's folder and not the caches of another.
  void SetUp() override {
    engine::paths::SetHome(home_.Path());
    std::filesystem::create_directories(home_.Path() + "/HaldorCache");
    Orvane_BackendMgr::DropInstance();
    engine::TheClock().SetUtcTicks(DateTime::Of(2126, 3, 10, 9).ticks);  // it goes on with the frames
  }
  // Every test must have called Open, as page_ and object_ are null before it. The page is closed
  // while its object still exists, and the backend goes before the old home returns.
  void TearDown() override {
    page_->ClosePage();
    object_->Destroy();
    PlayFrames(2);
    Orvane_BackendMgr::DropInstance();
    engine::paths::SetHome(before_);
  }
  // Writes a cache as if the server had answered earlier. It has to be there before the page
  // opens.
  void Heard(const char* cache, const std::string& text) const {
    engine::paths::WriteFile(home_.Path() + "/HaldorCache/" + cache, text);
  }
  // Takes the page through the steps of its life in order: made, set up, sized, put into words,
  // opened.
  void Open(Orvane_PrefabName page) {
    object_ = &Orvane_ResMgr::GetInstance().GetPrefab(page)->MakeOrEnd(&ViewRoot());
    page_ = object_->Get<IMainPage>();
    page_->Setup();
    page_->Resize({720, 1280}, {720, 1280});
    page_->Localize();
    page_->OpenPage();
  }
  void Tap(const std::string& path) const { Orvane_ZEventListener::Get(object_->Find(path))->OnClick(); }
  void Scope(size_t number) const {
    Orvane_ZEventListener::Get(object_->Find("ranking_btn_rect/ranking_tab_rect")->Children()[number])->OnClick();
  }
  engine::Object& Rows() const { return *object_->Find("ranking_sr/viewport/ranking_content_rect"); }
  float ListHeight() const { return Rows().GetRect()->Height(); }
  // Looks in the whole page first and then among the rows, so "1/score_txt" is the score in the
  // row named 1. A wrong path gives a text that fails the comparison instead of a crash.
  std::string Text(const std::string& path) const {
    engine::Object* found = object_->Find(path);
    if (!found) found = Rows().Find(path);
    return found ? found->Get<engine::Text>()->GetText() : "nothing is there";
  }
  void ScrollThrough() const {
    auto& list = *object_->Find("ranking_sr")->Get<engine::ScrollView>();
    // Steps of 90 are smaller than a row, so each one comes into sight and is filled once.
    for (float y = 0; y < ListHeight(); y += 90) list.SetPosition({0, y});
    PlayFrames(1);
    list.SetPosition({0, 0});
  }

  const Folder home_;
  // Read when the fixture is built, before SetUp changes it.
  const std::string before_ = engine::paths::Home();
  engine::Object* object_ = nullptr;
  IMainPage* page_ = nullptr;
};

TEST_F(RankPages, TheMonthOfStrangePlayers) {
  // The largest int as a score, names of 400 letters, a portrait below zero, and a number where
  // the gold portrait has a date as text.
  Json strange = {{"score", 2147483647}, {"teamId", "t"}, {"teamName", std::string(400, 'T')}};
  strange["userData"] = {{"Name", std::string(400, 'W')}, {"PortraitId", -7}, {"GoldPortrait", 12}};
  Json nobody = {{"score", "many"}, {"userData", 5}, {"md5UserId", "abc"}};
  Json me = {{"score", -3}, {"userData", {{"Name", "Me"}}}};
  // Each player is JSON text inside the JSON, so one can be unreadable while the list is not. The
  // second entry is such a case.
  Json list = {strange.dump(), "no player at all", nobody.dump(), me.dump(), me.dump()};
  Json podium = {{"Category", 99}, {"Year", 2026}, {"Index", 77}, {"MasterList", {strange.dump()}}};
  Json month = {{"EndTime", HaldorData::Dt2Str(TimeUtil::GetUtcNow() +
                                               std::chrono::milliseconds(5999))},  // written in whole seconds
                {"GlobalRankList", list},
                {"GlobalMyData", {{"Index", 3}, {"Data", me.dump()}}},
                {"LocalMyData", {{"Index", -1}, {"Data", me.dump()}}},
                {"MasterDataList", {podium, Json::object()}}};
  Heard("CycleRankCache_Player", month.dump());
  // Cut off after 300 characters, so this file does not parse at all. The team boards must then be
  // empty instead of failing.
  Heard("CycleRankCache_Team", month.dump().substr(0, 300));
  Open(m_UI_MAIN_CYCLE_RANK_RECT);
  const std::string time = "top_rect/time_left/time_left_txt";
  EXPECT_EQ(Text(time), "00:05");

  // Five rows of 100, four gaps of 10 and 30 for the ends make 570. Unreadable entries keep their
  // rows, so the places of those below do not shift.
  EXPECT_EQ(ListHeight(), 5 * 100 + 4 * 10 + 30);
  EXPECT_EQ(Text("1/score_txt"), "2147483647");
  EXPECT_THAT(Text("3/name_rect/name_txt"), testing::StartsWith("Player_"));
  EXPECT_EQ(Text("4/score_txt"), "-3");
  ScrollThrough();
  Scope(1);
  EXPECT_EQ(ListHeight(), 130) << "nobody but the player";
  Scope(2);
  // The empty object gets its block of 462 as well, beside the podium with a category and an index
  // out of range.
  EXPECT_EQ(ListHeight(), 2 * 462 + 10 + 30);
  ScrollThrough();
  Tap("rank_category_rect/tabs_bg/team_rank_tab_btn");
  EXPECT_EQ(ListHeight(), 20);
  Scope(0);
  EXPECT_EQ(ListHeight(), 20);

  Tap("rank_category_rect/tabs_bg/player_rank_tab_btn");
  // 360 frames are six seconds, just past the five that were left. The test ticks the page itself
  // after each frame.
  for (int i = 0; i < 360; ++i) PlayFrames(1), page_->TickPage();
  EXPECT_EQ(Text(time), "Ended") << "the month ends while one looks";
  // An answer may arrive after the page was closed, and the page must bear it. TearDown then
  // closes it a second time.
  page_->ClosePage();
  ZEventSystem::Dispatch(bw_OnCycleRankDataResponse);
}

TEST_F(RankPages, RoundsShowOnceTheFirstHasFinishedEveryLevel) {
  auto player = [](const char* id, int level, int rounds) {
    // The level and rounds are JSON text inside the entry, as the server sends them.
    return Json{{"encryptUserId", id}, {"topData", Json{{"CurLevel", level}, {"RoundCompCnt", rounds}}.dump()}};
  };
  Json ranks = {player("a", 2001, 14), player("b", 2001, 0), player("c", 1999, 3)};
  Heard("RankCache_Global", Json{{"Rank", ranks}}.dump());
  Open(m_UI_MAIN_RANK_RECT);
  EXPECT_EQ(Text("1/round_rect_img/round_txt"), "14");
  // The level decides, not the rounds: the second has none but is at 2001 and shows its plate, the
  // third has three but stands at 1999 and does not.
  for (auto [row, shown] : {std::pair{"1", true}, {"2", true}, {"3", false}}) {
    EXPECT_EQ(Rows().Find(row)->Find("round_rect_img")->ActiveSelf(), shown) << row;
  }
  // Three ranked players and one row for the player himself: 4 * 110 + 20 = 460.
  EXPECT_EQ(ListHeight(), 4 * 110 + 20) << "the player is the last";
  Tap("rank_category_rect/tabs_bg/team_rank_tab_btn");
  EXPECT_EQ(ListHeight(), 20);
}

}  // namespace
