// The race of a weekend: whoever has won fifteen levels first, second or third in his group gets a box. Then the next
// one may begin.
#pragma once

#include "game/core/singleton.h"
#include "game/events/races/group_race.h"

class Orvane_SkyRaceMgr final : public Singleton<Orvane_SkyRaceMgr>, public GroupRace {
 public:
  static constexpr int kWins = 15;

  bool IsSkyRaceOpen() const { return IsOpen(); }
  int GetTarget() const override { return kWins; }
  int GetPrizePlaces() const override { return 3; }
  std::vector<Orvane_PropConfig> GetReward(int place) const override;
  Orvane_SpriteName GetSkyRaceBoxSprite(int place) const;  // q_None beside the first three
  const char* GetSkyRaceFinishDesc() const;                // the text for the player's place, "" for none

 protected:
  HaldorDefine::DataFields Profile() const override;  // with his team
  std::optional<Window> GetWindow(DateTime now) const override;
  int64_t TieOrder(const HaldorDefine::RankField& racer) const override;
  void Started() override;
  void Pay(const std::vector<Orvane_PropConfig>& reward) override;
  int GetProgress() const override;

 private:
  friend Singleton;
  Orvane_SkyRaceMgr();
};
