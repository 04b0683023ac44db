// The main screen's page of the player's team, or of the way into one. It shows one of four faces: no network, no teams
// yet, no team, or the team (team_board/).
#pragma once

#include "engine/data/every.h"
#include "game/mainscreen/main_page.h"
#include "game/teams/team_board/team_board.h"
#include "game/teams/team_form.h"
#include "game/teams/team_search.h"
#include "game/widgets/top_widget.h"
#include "ui/team_page_binding.h"

class Orvane_UIMainTeamPageWidget final : public MainPage<Orvane_UIMainTeamPageWidgetBinding> {
 public:
  void Setup() override;
  Orvane_UITopWidget* GetTopWidget() override { return top_.Get(); }
  void Resize(glm::vec2 page, glm::vec2 cover) override;
  void Localize() override;
  void OpenPage() override;
  void ClosePage() override;
  void TickPage() override;
  void SetOverlayEnabled(bool shown) override { covered_ = !shown; }
  void SetPageVisible(bool visible) override;
  void OnPageSettled(bool reselected) override;
  void Relayout() override;
  void RefreshPage() override;

 private:
  void ChooseTab(bool create);
  void ShowTab();
  void FadeTopBar();

  TeamSearch* search_ = nullptr;
  TeamForm* form_ = nullptr;
  TeamBoard* board_ = nullptr;
  engine::Ref<Orvane_UITopWidget> top_;
  bool create_ = false;  // the tab
  bool covered_ = false;
  int top_wanted_ = 0;   // by how many who let coins or lives fly into the bar
  float top_shown_ = 0;  // 1: in the title's place
  engine::Every look_{1};
};
