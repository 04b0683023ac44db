// What a team's event is about, and what to do next: play, find a team, or wait for more members. Its first argument
// says which, the second what comes back when it closes. Without the first it asks the backend.
#pragma once

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/pop_param.h"
#include "game/core/task_runner.h"
#include "game/levelflow/next_level.h"
#include "game/mainscreen/main_view.h"
#include "game/teams/team_events/team_event.h"
#include "game/widgets/returning_popup.h"
#include "game/widgets/time_left.h"

// kNone stands for not known yet: Show then displays the waiting part and FindState asks. With
// another value nothing is asked.
enum class TeamIntroState { kNone, kPlay, kJoin, kContinue };

engine::Task CloseAndOpenTeamPage(UIViewId view);

template <class Binding, UIViewId id>
class TeamEventIntro : public ReturningPopup<Binding, id> {
 public:
  void OnInit() override {
    ReturningPopup<Binding, id>::OnInit();
    // These two taps capture no view. The id is a template argument, so their tasks need nothing
    // from the popup that they close.
    OnTap(this->main_rect_play_btn(), [] { RunTask(CommonUtil::CloseAndOpenNextLevel(id)); });
    OnTap(this->main_rect_join_btn(), [] { RunTask(CloseAndOpenTeamPage(id)); });
    if constexpr (kNeedsMembers) {
      OnTap(this->main_rect_continue_btn(), [this] { this->GoBack(); });
    }
  }

  void SetState(TeamIntroState state) { state_ = state; }
  // Called by the controller when the result of the query is announced; FindState reads the value
  // after its wait.
  void Answered(bool success) { answer_ = success; }

  void OnShow() override {
    Show();
    // Show has drawn what is known by now. A state given by the opener ends this task at once.
    asking_ = StateTaskHost::GetInstance().tasks.Start(FindState());
  }
  // A question still under way must not go on to change a popup that has closed.
  void OnClose() override { StateTaskHost::GetInstance().tasks.Stop(asking_); }

 private:
  // True if the binding has a continue button. Code that names the button or its text stands
  // behind if constexpr, so that bindings without them still compile.
  static constexpr bool kNeedsMembers = requires(Binding & view) { view.main_rect_continue_btn(); };

  void Show() {
    auto only = [this](TeamIntroState state, const UIElement& text, const UIElement& button) {
      text->SetActive(state_ == state);
      button->SetActive(state_ == state);
    };
    only(TeamIntroState::kPlay, this->main_rect_play_desc_txt(), this->main_rect_play_btn());
    only(TeamIntroState::kJoin, this->main_rect_join_desc_txt(), this->main_rect_join_btn());
    if constexpr (kNeedsMembers) {
      only(TeamIntroState::kContinue, this->main_rect_continue_desc_txt(), this->main_rect_continue_btn());
    }
    this->main_rect_sync_go()->SetActive(state_ == TeamIntroState::kNone);
  }

  engine::Task FindState() {
    if (state_ != TeamIntroState::kNone) co_return;
    auto& backend = Orvane_BackendMgr::Instance();
    // Set anew before each question, so that an earlier failure does not count. Without a team
    // nothing is asked, and it stays true.
    answer_ = true;
    if (!backend.TeamId().empty()) co_await backend.QueryUserTeamData(false);
    if (!answer_) {
      HintAt(nullptr, "NoInternetPop");
      this->GoBack();
      co_return;
    }
    const auto* flags = backend.GetUserTeamData();
    const bool lacks = kNeedsMembers && flags && flags->isBattleLessMinMember;
    // The team is looked up again after the wait and goes first: who has none gets kJoin, even if
    // the data says that members are lacking. With a team but no data, lacks is false and the
    // result is kPlay.
    state_ = backend.TeamId().empty() ? TeamIntroState::kJoin
             : lacks                  ? TeamIntroState::kContinue
                                      : TeamIntroState::kPlay;
    Show();
  }

  TeamIntroState state_ = TeamIntroState::kNone;
  bool answer_ = true;
  engine::TaskHandle asking_;
};

template <class View>
class TeamEventIntroCtrl final : public ReturningPopupCtrl<View, 1> {
 public:
  TeamEventIntroCtrl() {
    this->Hear(bw_OnQueryUserTeamDataResult, [](View& view, const Args& args) { view.Answered(args.Bool(0)); });
  }
  void OnOpen(const Args& args) override {
    ReturningPopupCtrl<View, 1>::OnOpen(args);
    // Runs on each opening, so a state that FindState found for an earlier one is not kept.
    this->View->SetState(args.Enum(0, TeamIntroState::kNone));
  }
};
