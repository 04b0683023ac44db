// Coins for up to five videos a day. The publisher says how many each of them brings.
#pragma once

#include "game/core/singleton.h"
#include "game/events/event.h"

class VideoCoinMgr final : public Singleton<VideoCoinMgr>, public GameEvent {
 public:
  static constexpr int kVideos = 5;

  void Start() override;       // a video pays, whoever sees it then
  int Stage() const;           // videos of today
  bool IsVideoCoinOn() const;  // there is another one today
};
