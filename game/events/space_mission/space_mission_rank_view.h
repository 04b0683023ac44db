// The space mission's columns: a rocket for each racer, and a plate for the one who took the stage.
#pragma once

#include "game/events/races/race_ranking.h"
#include "game/events/races/racer.h"
#include "game/events/space_mission/space_mission_info_view.h"
#include "ui/space_mission_binding.h"

// One column of the ranking. Show puts the lane into a state at once, while Fly adds its steps to
// the sequence it is given and leaves the playing to the caller.
class Orvane_UISpaceMissionRankNode final : public Orvane_UISpaceMissionRankNodeBinding, public RaceLane {
 public:
  void SetLaneSize(float width, float height);
  void Show(const RaceMove& move) override;
  void Fly(const RaceMove& move, engine::Sequence& moves) override;
  void Drift(bool on) override { on ? rocket_.Drift() : rocket_.StopDrift(); }

 protected:
  void Attached() override;

 private:
  // Works by scale because Fly shrinks the label to 0 in the same way, and Show must be able to
  // undo that.
  void SetRankLabel(bool leads) { rank_rect()->SetLocalScale(leads ? 1 : 0); }

  RacerFace face_;
  RaceCraft rocket_;
  // Made in Attached, which has to run before Show.
  Orvane_UISpaceMissionBox* box_ = nullptr;
};

class Orvane_UISpaceMissionRankView final : public RaceRankView<Orvane_UISpaceMissionRankViewBinding> {
 public:
  // The same event that a tap on the player's own plate sends.
  static constexpr ZEventType kClaim = bw_OnSpaceMissionClaimAwards;
  static GroupRace& Race();
  void OnInit() override;
  void Refresh() override;
  void OnShow() override;
  void SetSize() override;
  void SetContentVisible(bool on);

 private:
  void LayoutLanes();
  std::vector<Orvane_UISpaceMissionRankNode*> lanes_;
  // One fewer than the lanes: line i - 1 stands at the left edge of lane i.
  std::vector<engine::Rect*> lines_;
};

class Orvane_UISpaceMissionRankViewCtrl final : public RaceRankCtrl<Orvane_UISpaceMissionRankView> {
 public:
  Orvane_UISpaceMissionRankViewCtrl() {
    // True brings back what the info button had hidden.
    Hear(bw_ShowSpaceMissionRank,
         [](Orvane_UISpaceMissionRankView& view, const Args& args) { view.SetContentVisible(args.Bool(0)); });
  }
};
