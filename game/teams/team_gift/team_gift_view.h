// The three packs, one below the other.
#pragma once

#include <vector>

#include "game/shop/offer_popup.h"
#include "game/teams/team_gift/team_gift_mgr.h"
#include "ui/team_gift_binding.h"

class Orvane_UITeamGiftAwardNode final : public Orvane_UITeamGiftAwardNodeBinding {
 public:
  void SetAwardItem(const Orvane_PropConfig& item, glm::vec4 outline);
};

class Orvane_UITeamGiftNode final : public Orvane_UITeamGiftNodeBinding {
 public:
  void InitGiftNode(const TeamGiftTier& tier, glm::vec4 color);
  void Refresh();

 private:
  void ShowItem(const Orvane_PropConfig& item, glm::vec4 color);
  void ShowWelfareInfo();
  const TeamGiftTier* tier_ = nullptr;
};

// The cross hangs in the title.
class TeamGiftPanel : public Orvane_UITeamGiftViewBinding {
 public:
  UIElement main_rect_close_btn() { return main_rect_top_rect_tittle_close_btn(); }
};

// Stays open when the weekend is over, and says so.
class Orvane_UITeamGiftView final : public OfferPopup<TeamGiftPanel, dz_TeamGift> {
 public:
  void OnInit() override;
  void OnShow() override;
  void OnClose() override;

 protected:
  bool Sells(ProductId product) const override;
  bool OnOffer() const override { return true; }
  void ShowOffer() override;

 private:
  std::vector<Orvane_UITeamGiftNode*> packs_;
};
