// A day on the lava: seven levels won in a row take the player over eight stones, with a hundred others whom the device
// made up. Those who reach the last one share the chest; one lost level, and he is out.
//
// Stone and share are stored with the level's end. The lake only shows them.
#pragma once

#include <optional>

#include "game/core/singleton.h"
#include "game/events/event.h"

namespace engine {
class Text;
}

class Orvane_LavaMgr final : public Singleton<Orvane_LavaMgr>, public GameEvent {
 public:
  static constexpr int kPrize = 10000, kPlayers = 100, kWins = 7, kStones = kWins + 1;

  void Start() override;
  void LevelWon(const WonLevel& level) override { AdvanceLavaStage(); }
  void LevelLost() override { FailLava(); }
  void CheckExpire() override;
  void DayBegan() override { PrefsStore::SetBool(cv_Z4K9LavaActivityHasOpened, false); }
  UIViewId Scene() const override { return IsLavaOpen() ? dz_LavaActivity : dz_None; }

  bool IsLavaOpen() const { return PrefsStore::GetBool(cv_Z4K9LavaActivityOpenState); }
  bool IsLavaUnlocked() const;                    // his level is high enough
  std::optional<bool> GetLavaEntryState() const;  // true: it runs; false: it can begin; none: not now
  Ticks GetLavaTimeLeft() const;
  Ticks GetLavaCooldownLeft() const;  // 0 or less: none
  Ticks GetLavaResetTimeLeft() const;
  void ShowLavaTimeLeft(engine::Text& text) const;  // of whichever of the three counts now
  int GetLavaReward() const;                        // for each who gets across

  bool TryStartLava();
  void AdvanceLavaStage();
  void FailLava();

 private:
  bool TryEndLava();
  void GenerateLavaMembers();
};
