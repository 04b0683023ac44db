// The page of a team's event while it runs: its head, what stands below that, and a list to the lower edge of the
// screen, since no banner shows here. Each opening shows what is known and asks for news.
#pragma once

#include "game/core/pop_param.h"
#include "game/core/task_runner.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/platform/platform_mgr.h"
#include "game/teams/team_events/team_event.h"
#include "game/teams/team_events/team_event_intro.h"
#include "game/widgets/joining.h"
#include "game/widgets/time_left.h"

template <class Binding, UIViewId id, class Mgr>
class TeamEventPage : public Binding {
 public:
  void OnInit() override {
    Binding::OnInit();
    CloseOnTap(this->top_rect_close_btn(), id);
    OnTap(this->top_rect_info_btn(), [] { OpenNext(id, Event().About().intro, {TeamIntroState::kPlay, id}); });
    FollowTimeLeft(this->top_rect_time_left_time_left_txt(), [] { return Event().GetTimeLeft(); });
  }

  void SetSize() override {
    const glm::vec2 view = this->GetRect()->Size();
    float above = this->top_rect().rect().Height();
    auto fill = [&](const UIElement& part) {
      part.rect().SetAnchoredPosition({0, -above});
      part.rect().SetSize({view.x, view.y - above});
    };
    fill(this->sync_rect());
    if constexpr (requires { this->team_rect(); }) {
      this->team_rect().rect().SetAnchoredPosition({0, -above});
      above += this->team_rect().rect().Height();
    }
    fill(this->rank_rect());
  }

  void OnShow() override {
    SetSize();
    PlatformMgr::HideBanner();
    AskAnew();
  }
  void AskAnew() {
    StateTaskHost::GetInstance().tasks.Stop(asking_);
    asking_ = StateTaskHost::GetInstance().tasks.Start(Ask());
  }
  void OnClose() override {
    StateTaskHost::GetInstance().tasks.Stop(asking_);
    PlatformMgr::BringBackBanner();
  }

 protected:
  static Mgr& Event() { return Mgr::GetInstance(); }
  virtual engine::Task Ask() = 0;

  bool IsDue() const { return engine::TheClock().Now() >= next_question_; }
  void Asked() { next_question_ = engine::TheClock().Now() + 10; }
  static void CloseWith(const char* why, const Args& args = {}) {
    HintAt(nullptr, why, args);
    UIMgr::GetInstance().CloseView(id);
  }

 private:
  engine::TaskHandle asking_;
  double next_question_ = 0;
};

// Its rows lead to other teams: he may come back as a member of one.
template <class View>
class TeamEventPageCtrl final : public UIViewCtrl<View> {
 public:
  TeamEventPageCtrl() { this->Hear(bw_OnTeamStateChange, &View::AskAnew); }
};
