// A race's ranking, one lane or column for each racer. It shows what has changed since the player looked last, and asks
// for news as long as he looks. When he goes, his race is settled; then comes what he came from, or the next race.
#pragma once

#include <vector>

#include "engine/data/every.h"
#include "engine/motion/tween.h"
#include "game/core/binding.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/events/races/group_race.h"

struct RaceMove {
  const RaceRankEntry* racer = nullptr;  // none: the lane is empty
  int from = 0, goal = 1;
  bool landed = false, lands = false;  // he has won his prize and was shown so; he wins it before the player's eyes
};

class RaceLane {
 public:
  virtual void Show(const RaceMove& move) = 0;                          // as it was
  virtual void Fly(const RaceMove& move, engine::Sequence& moves) = 0;  // to what is now
  virtual void Drift(bool on) = 0;

 protected:
  ~RaceLane() = default;
};

class RaceRanking {
 public:
  void Init(GroupRace& race, std::vector<RaceLane*> lanes, const UIElement& time, const UIElement& status);
  void GoBackTo(UIViewId view) { back_to_ = view; }

  void Open();
  void Refresh();
  void ShowStatus();
  void Update();
  void Claim();  // and close
  void Close();
  static engine::Tween PlayOpen(engine::Object* all);

 private:
  GroupRace* race_ = nullptr;
  std::vector<RaceLane*> lanes_;
  UIElement status_;
  UIViewId back_to_ = dz_None;
  bool claims_ = false;
  engine::Sequence moves_;
  engine::Every look_{1};
};

template <class Binding>
class RaceRankView : public Binding {
 public:
  RaceRanking Ranking;

  void Refresh() override {
    Binding::Refresh();
    Ranking.ShowStatus();
  }
  void OnShow() override { Ranking.Open(); }
  void OnUpdate() override { Ranking.Update(); }
  void OnClose() override { Ranking.Close(); }
  engine::Task PlayOpenAnim() override { co_await RaceRanking::PlayOpen(this->main_rect()); }
};

template <class View>
class RaceRankCtrl : public UIViewCtrl<View> {
 public:
  RaceRankCtrl() {
    this->Hear(View::Race().Race().changed, [](View& view) { view.Ranking.Refresh(); });
    this->Hear(View::kClaim, [](View& view) { view.Ranking.Claim(); });
  }
  void OnOpen(const Args& args) override { this->View->Ranking.GoBackTo(args.Enum(0, dz_None)); }
};
