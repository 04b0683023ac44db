// What somebody in a team sees on the team page: the team's name above its board, and the bar to write in below.
//
// The board follows its newest line as long as nobody scrolled away from it, and asks for news while it is looked at.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/data/every.h"
#include "game/core/motions.h"
#include "game/core/row_list.h"
#include "game/core/shared_task.h"
#include "game/core/widget_list.h"
#include "game/teams/team_board/message_rows.h"
#include "game/widgets/team_badge.h"
#include "game/widgets/top_widget.h"
#include "ui/board_binding.h"

// Rises from a request that was answered.
class Orvane_UIMainTeamShowCoinAward final : public Orvane_UIMainTeamShowCoinAwardBinding {
 public:
  engine::Sequence Rise(glm::vec2 from, int coins);
};

class TeamBoard final : public TeamBoardBinding {
 public:
  void Setup(const engine::Canvas& page, const UIElement& above, Orvane_UITopWidget& top);  // above: where things fly
  void Layout(glm::vec2 page);
  void ShowTeam();
  void Localize();

  void Open();  // with the main view
  void Close();
  void Tick(bool in_sight);
  void GoToEnd() { rows_.JumpTo(true); }
  void Arrive();  // from another page

 private:
  void ListenToBar();
  void ShowRequestButton();
  void Say(std::string text);
  void BringBackUnsaid();

  engine::Task Ask(bool sort);
  void ShowRows();
  void Fill(int index, engine::Object& row);
  engine::Object* RowAt(size_t index);  // none when it is out of sight
  void GrowNews();
  template <class Row>
  Row* RowOfMessage(const std::string& id);

  engine::Task TellGifts();
  void ShowHelpCoins(glm::vec2 from);  // a pixel
  engine::Task ShowGift(std::string message, Orvane_PropConfig gift);
  engine::Task FlyHeart(engine::Rect& from);

  engine::Ref<engine::Canvas> canvas_;
  engine::Ref<const engine::Canvas> page_;
  UIElement above_;
  engine::Ref<Orvane_UITopWidget> top_;
  engine::Ref<Orvane_UICommonTeamBadge> badge_;

  RowList rows_;
  std::vector<HaldorDefine::TeamMsg> messages_;  // the newest last
  std::map<std::string, float> heights_;         // by message: a text is laid out once
  DateTime newest_;                              // what is younger grows out of its tail
  int held_ = 0;                                 // by how many who show something in a row

  SharedTask asking_;
  double next_ask_ = 0;
  engine::TaskHost shows_;
  WidgetList<Orvane_UIMainTeamShowCoinAward> coins_;
  Motions flights_;
  std::map<std::string, double> told_;
  engine::Every look_{1};
};
