// The two clocks of the player's stock: a new life every 30 minutes while some are missing, and the time of free use
// that runs down. Both run on while the game is closed.
#pragma once

#include "engine/data/every.h"
#include "game/core/tick.h"
#include "game/ids/resources.h"

class Orvane_ItemMgr final : public UpdatableSingleton<Orvane_ItemMgr> {
 public:
  bool HasItem(ResKind kind) const;           // whether it is owned as seconds of free use
  bool IsInfinityActive(ResKind kind) const;  // fr_Prop1 asks for the free use of magnets, as fr_InfinityProp1 does
  float GetInfinitySeconds(ResKind kind) const;

  float GetLifeRecoverTime() const;  // to the next life; 0 or less: none is coming
  float GetSecondsToFullLives() const;

  void RecoverLives(float elapsed);
  void ConsumeInfinity(ResKind kind, float elapsed);

 protected:
  void OnTick() override;

 private:
  engine::Every look_{1};  // game time
};

namespace CommonUtil {
int GetMaxLives();
}
