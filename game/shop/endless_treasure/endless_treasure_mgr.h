// The weekly chain of 22 packs, taken strictly in order: every fourth is sold, the others are free. It begins anew
// every Monday, and looks different from week to week.
#pragma once

#include <vector>

#include "game/core/prop_config.h"
#include "game/core/singleton.h"
#include "game/events/event.h"
#include "game/ids/views.h"

namespace engine {
class Text;
}

struct EndlessTreasurePack {
  ProductId Product = fp_None;  // none: free
  std::vector<Orvane_PropConfig> Items;
};

namespace Orvane_EndlessTreasurePackTable {

const std::vector<EndlessTreasurePack>& Packs();
inline int GetEndlessTreasurePackCount() { return static_cast<int>(Packs().size()); }
UIViewId GetEndlessTreasureViewId();  // this week's

}  // namespace Orvane_EndlessTreasurePackTable

class Orvane_EndlessTreasureMgr final : public Singleton<Orvane_EndlessTreasureMgr>, public GameEvent {
 public:
  void Start() override;
  void CheckExpire() override;

  bool IsEndlessTreasureOpen() const { return IsActivityOpen(cv_Z4K9EndLessTreasureState); }
  int Stage() const { return PrefsStore::GetInt(cv_Z4K9EndlessTreasureStage); }  // the pack to take next
  bool HasPacksLeft() const;                                                     // and is open
  bool ClaimFreePack(int stage);  // false, and nothing given, when it is another one's turn
  void ShowEndlessTreasureTimeLeft(engine::Text& text) const;

 private:
  void TryOpenEndlessTreasure();
  void EndEndlessTreasureIfExpired();
  void PackTaken();
};
