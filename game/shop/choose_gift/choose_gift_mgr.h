// Three packs of which the player chooses one, or all for less. The publisher offers them: what is in them, for how
// much and how long.
#pragma once

#include <array>
#include <vector>

#include "game/core/prop_config.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

namespace engine {
class Text;
}

class Orvane_ChooseGiftMgr final : public Singleton<Orvane_ChooseGiftMgr>, public GameEvent {
 public:
  static constexpr std::array Products = {fp_ChooseGift1, fp_ChooseGift2, fp_ChooseGift3, fp_ChooseGift4};  // 4: all

  void Start() override;
  void CheckExpire() override;  // one whose time is over is read anew

  void LoadChooseGiftOffer();
  bool IsChooseGiftOpen() const { return open_; }
  const std::vector<Orvane_PropConfig>& GetChooseGiftAwards(ProductId product) const;
  void ShowChooseGiftTimeLeft(engine::Text& text) const;

 private:
  bool open_ = false;
  DateTime end_;  // UTC
  std::array<std::vector<Orvane_PropConfig>, Products.size()> awards_;
};
