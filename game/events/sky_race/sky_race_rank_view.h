// The sky race's five lanes: a plane for each racer, and plates for those who won a box.
#pragma once

#include "game/events/races/race_ranking.h"
#include "game/events/races/racer.h"
#include "ui/sky_race_binding.h"

class Orvane_UISkyRaceRankVictoryNode final : public Orvane_UISkyRaceRankVictoryNodeBinding {
 public:
  void SetVictory(int place, bool own);
  // Works by scale and leaves the object active, which gives ScaleIn something to grow from.
  void SetShown(bool shown) { GetObject().SetLocalScale({shown ? 1 : 0, 1, 1}); }
  engine::Tween ScaleIn();
};

class Orvane_UISkyRaceRankNode final : public Orvane_UISkyRaceRankNodeBinding, public RaceLane {
 public:
  // Has to come before the first Show or Fly.
  void SetPlate(Orvane_UISkyRaceRankVictoryNode* plate) { plate_ = plate; }
  void SetLaneSize(float width, float height);
  void ShowBottomLine() { bottom_line_rect()->SetActive(true); }
  void Show(const RaceMove& move) override;
  void Fly(const RaceMove& move, engine::Sequence& moves) override;
  void Drift(bool on) override { on ? plane_.Drift() : plane_.StopDrift(); }

 protected:
  void Attached() override;

 private:
  void SetRankImage(int place);

  RacerFace face_;
  RaceCraft plane_;
  Orvane_UISkyRaceRankVictoryNode* plate_ = nullptr;
  // The place whose medal the lane shows, 0 for none; the reward bubble reads it at the tap.
  int place_ = 0;
};

class Orvane_UISkyRaceRankView final : public RaceRankView<Orvane_UISkyRaceRankViewBinding> {
 public:
  // The same event that a tap on the player's own plate sends.
  static constexpr ZEventType kClaim = bw_OnSkyRaceClaimAwards;
  static GroupRace& Race();
  void OnInit() override;
  void SetSize() override;

 private:
  // Lanes and plates run in parallel: the same index belongs to the same lane, and SetSize walks
  // both by it.
  std::vector<Orvane_UISkyRaceRankNode*> lanes_;
  std::vector<Orvane_UISkyRaceRankVictoryNode*> plates_;
};
