// Inside of the season's view: the rows of its track.
#pragma once

#include <functional>

#include "engine/motion/tween.h"
#include "game/events/season_pass/season_pass_mgr.h"
#include "game/widgets/common_badges.h"
#include "ui/season_binding.h"

class Orvane_UISeasonAward final : public Orvane_UISeasonAwardBinding {
 public:
  void SetAward(const SeasonAward& award, bool free);
};

// One stage: its number on the line, the free prize on the left, the pass's on the right.
class Orvane_UISeasonNode final : public Orvane_UISeasonNodeBinding {
 public:
  void SetStage(int stage);
  void SetState(int stage, bool reached);
  void SetReachedLook(bool reached);
  void SetLine(float share) { season_node_pro_bg_season_node_pro().image().SetFillAmount(share); }
  void PopClaimButtons(engine::Sequence& all, double at);
  void ShakeLock() { lock_->Shake(); }
  Orvane_UISeasonAward& Award(bool free) { return free ? *free_ : *paid_; }

  std::function<void(bool free)> on_prize;
  std::function<void()> on_stage;

 protected:
  void Attached() override;

 private:
  engine::Ref<Orvane_UISeasonAward> free_, paid_;
  engine::Ref<Orvane_UICommonShakeLockWidget> lock_;
};

// Behind a stage: light on the present one, dots between two.
class Orvane_UISeasonBgNode final : public Orvane_UISeasonBgNodeBinding {
 public:
  void SetLit(bool lit) { bg_img().image().SetAlpha(lit); }
  engine::Tween Light(bool on) { return engine::Fade(&bg_img().image(), on, 0.45).SetEase(engine::Ease::kLinear); }
};

// Round the present stage.
class Orvane_UISeasonBorderNode final : public Orvane_UISeasonBorderNodeBinding {
 public:
  void SetFill(float share);
  engine::Tween Draw(bool on);
};

// What fills the present stage; after the last one, the safe.
class SeasonBar final : public SeasonBarBinding {
 public:
  void Show(const SeasonProgress& now);
  engine::Tween Fill(int from, int to, int full);
  engine::Tween Pulse();

 private:
  void ShowCount(float count, int full);
};

// The bank below the last stage, locked until that one is reached.
class SeasonSafe final : public SeasonSafeBinding {
 public:
  void Show(bool open, int points);
  engine::Rect& Slot() { return box_bg_go_safe_box_rect_safe_box_drop_pos_rect().rect(); }

 protected:
  void Attached() override;

 private:
  engine::Ref<Orvane_UICommonShakeLockWidget> lock_;
  bool open_ = false;
};
