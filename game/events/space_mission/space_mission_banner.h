// The space mission under a level's start.
#pragma once

#include "game/events/races/race_banner.h"
#include "game/events/space_mission/space_mission_info_view.h"

using Orvane_UISpaceMissionBannerRankNode = BannerRacerWidget<Orvane_UISpaceMissionBannerRankNodeBinding>;

class Orvane_UISpaceMissionBanner final : public Orvane_UISpaceMissionBannerBinding, public RaceBanner {
 public:
  Orvane_UISpaceMissionBanner();

 protected:
  void Attached() override;
  void ShowTexts() override;

 private:
  // Null until Attached makes it. ShowTexts uses it without a check, so Attached has to run before
  // the texts are shown.
  Orvane_UISpaceMissionBox* box_ = nullptr;
};
