// The packs that are offered when a level is about to be lost. There are none yet.
#pragma once

#include "game/core/singleton.h"

class Orvane_BannerGiftMgr final : public Singleton<Orvane_BannerGiftMgr> {
 public:
  void InitBannerGifts() {}  // once at every start
};
