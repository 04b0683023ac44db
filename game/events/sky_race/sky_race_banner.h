// The sky race under a level's start.
#pragma once

#include "game/events/races/race_banner.h"
#include "ui/sky_race_binding.h"

using Orvane_UISkyRaceBannerRankNode = BannerRacerWidget<Orvane_UISkyRaceBannerRankNodeBinding>;

// Joins the elements of the binding with the behaviour of RaceBanner, which gets the race's
// manager in the constructor.
class Orvane_UISkyRaceBanner final : public Orvane_UISkyRaceBannerBinding, public RaceBanner {
 public:
  Orvane_UISkyRaceBanner();

 protected:
  void Attached() override;
  void ShowTexts() override;
};
