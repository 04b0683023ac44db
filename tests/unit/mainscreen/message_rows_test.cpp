// What a team's mates sent, in the rows of its board.
#include "game/teams/team_board/message_rows.h"

#include <gtest/gtest.h>

#include "game/core/res_mgr.h"
#include "game/core/time_util.h"
#include "tests/unit/mainscreen/all_views.h"

using HaldorDefine::TeamMsgType;
using Message = HaldorDefine::TeamMsg;

class MessageRows : public testing::Test {
 protected:
  static void SetUpTestSuite() { OfferAllViews(); }
  // The root is shared by the whole suite, so each test clears away the rows it hung there.
  void TearDown() override {
    for (engine::Object* row : rows) row->Destroy();
    PlayFrames(2);
  }
  // RowOf chooses the prefab from the message, and the row is filled through its interface,
  // whatever widget it is. The message must be of a kind that has a row.
  engine::Object& Show(const Message& message) {
    rows.push_back(&Orvane_ResMgr::GetInstance().GetPrefab(RowOf(message))->MakeOrEnd(&ViewRoot()));
    rows.back()->Get<IMainTeamMsgNode>()->SetData(message);
    return *rows.back();
  }
  static std::string Text(const engine::Object& row, const char* path) {
    return row.Find(path)->Get<engine::Text>()->GetText();
  }
  std::vector<engine::Object*> rows;
};

// Up to a minute, and for a line sent in the future, nothing is shown. Above that the two largest
// units are written and the rest is dropped: 86399 seconds are 23h 59m, without the 59 seconds.
TEST_F(MessageRows, ALineTellsItsAge) {
  const std::pair<int, const char*> cases[] = {
      {-5, ""}, {60, ""}, {61, "1m 1s ago"}, {3600, "1h 0m ago"}, {86399, "23h 59m ago"}, {86400, "1d 0h ago"}};
  for (const auto& [age, text] : cases) {
    const Message line{
        .Id = "1", .MsgType = TeamMsgType::Chat, .SendTime = TimeUtil::GetUtcNow() - std::chrono::seconds(age)};
    EXPECT_EQ(Text(Show(line), "main_rect/time_txt"), text);
  }
}

TEST_F(MessageRows, ARowIsAsHighAsItsTextWhateverWasSent) {
  // The player's own line, still without an Id, is marked as being sent.
  Message line{.MsgType = TeamMsgType::Chat, .Content = "Hi", .IsMe = true};
  const float low = Show(line).GetRect()->Height();
  EXPECT_TRUE(rows.back()->Find("main_rect/sync_go")->ActiveSelf()) << "it is on its way";
  line.Content = std::string(150, 'm');
  const float high = Show(line).GetRect()->Height();
  EXPECT_GT(high, low + 100);
  // 150 letters already fill the highest row, so 8000 come out just as high: the text is cut
  // before it is measured.
  line.Content = std::string(8000, 'm');
  EXPECT_EQ(Show(line).GetRect()->Height(), high) << "nobody can write that much";
}

// A maximum of 0 must not be divided by. The bar counts as full, and the text still says 0/0.
TEST_F(MessageRows, ARequestMayBeForNothing) {
  engine::Object& row = Show({.Id = "1", .MsgType = TeamMsgType::Help, .HelpMax = 0});
  EXPECT_EQ(Text(row, "main_rect/help_pro_bg/help_pro_txt"), "0/0");
  EXPECT_EQ(row.Find("main_rect/help_pro_bg/help_pro")->Get<engine::Image>()->FillAmount(), 1);
}

// Unknown gifts, kinds without a row and an empty message all give m_None. A caller has to ask for
// that before making a prefab.
TEST_F(MessageRows, WhatNobodyKnowsHasNoRow) {
  Message gift{.MsgType = TeamMsgType::Welfare};
  for (const char* kind : {"", "TeamGiftLevel9"}) {
    gift.MsgParam.WelfareId = kind;
    EXPECT_EQ(RowOf(gift), m_None);
  }
  EXPECT_EQ(RowOf({.MsgType = TeamMsgType::AddAdmin}), m_None);
  EXPECT_EQ(RowOf({}), m_None);
}
