// The pack that is sold from Friday to Monday, once to each player: a small one to who never paid, a larger one to who
// did. Which one it is stays as the weekend began.
#pragma once

#include <vector>

#include "game/core/prop_config.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

namespace engine {
class Text;
}

struct Orvane_WeekendGiftPack {
  ProductId pay = fp_None;
  int discount = 0;  // percent
  std::vector<Orvane_PropConfig> awards;

  int Coins() const;
  std::vector<Orvane_PropConfig> Others() const;  // all but coins
};

class Orvane_WeekendGiftMgr final : public Singleton<Orvane_WeekendGiftMgr>, public GameEvent {
 public:
  void Start() override;
  void CheckExpire() override;

  bool IsWeekendGiftActive() const { return IsActivityOpen(cv_Z4K9WeekendGiftState); }
  const Orvane_WeekendGiftPack* GetWeekendGiftPack() const;               // none: nothing can be bought now
  const Orvane_WeekendGiftPack* SelectWeekendGiftPack(bool check) const;  // his kind of pack; checked: if he is due
  const Orvane_WeekendGiftPack& CurrentPack() const;  // of this weekend, or the last one; bought or not
  void ShowWeekendGiftTimeLeft(engine::Text& text) const;

 private:
  void TryStartWeekendGift();
  void TryEndWeekendGift();
};
