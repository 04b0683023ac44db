// The race of a day, Monday to Thursday, in three stages: 5, 10, then 15 levels won in a row. Only the first to get
// there takes the stage's coins and goes on; the others try again. One rival flies by the clock, so somebody always
// moves.
#pragma once

#include "game/core/singleton.h"
#include "game/events/races/group_race.h"
#include "game/ids/textures.h"

class Orvane_SpaceMissionMgr final : public Singleton<Orvane_SpaceMissionMgr>, public GroupRace {
 public:
  static constexpr int kStages = 3, kStartLifeSeconds = 900;

  void LevelLost() override;

  int GetSpaceMissionStage() const;  // from 0
  int GetSpaceMissionStageTarget(int stage) const;
  std::vector<Orvane_PropConfig> GetSpaceMissionStageReward(int stage, int place) const;
  Orvane_SpriteName GetSpaceMissionBoxSprite(int stage, bool open) const;
  Orvane_TextureName GetSpaceMissionTopTexture() const;
  int GetPacedCount(int stage, double seconds) const;  // of the rival who flies by the clock, also beyond the goal

  int GetTarget() const override { return GetSpaceMissionStageTarget(GetSpaceMissionStage()); }
  int GetRacerCount() const override;
  int GetPrizePlaces() const override { return 1; }
  std::vector<Orvane_PropConfig> GetReward(int place) const override {
    return GetSpaceMissionStageReward(GetSpaceMissionStage(), place);
  }

  // The first race of a day begins with a gift.
  bool HasStartAward() const;
  void ClaimStartAward();

 protected:
  std::optional<Window> GetWindow(DateTime now) const override;
  int GetGroupLevel() const override { return GetSpaceMissionStage(); }
  int64_t TieOrder(const HaldorDefine::RankField& racer) const override { return racer.IsMe ? 0 : 1; }
  void MoveRivals(std::vector<HaldorDefine::RankField>& members) override;
  void Started() override;
  void Joined() override { PrefsStore::SetString(cv_Z4K9SpaceMissionFakeUser, ""); }
  void Pay(const std::vector<Orvane_PropConfig>& reward) override;
  void Completed(bool claimed) override;
  void AddDetails(PlatformMgr::Props& details) const override { details["space_stage"] = GetProgress(); }
  int GetProgress() const override { return GetSpaceMissionStage() + 1; }

 private:
  friend Singleton;
  Orvane_SpaceMissionMgr();
};
