// The lake with its stones, and the crowd that jumps from one to the next.
#pragma once

#include "engine/data/every.h"
#include "game/core/widget_list.h"
#include "game/events/event.h"
#include "game/events/lava/lava_widgets.h"

class Orvane_UILavaActivityView final : public Orvane_UILavaActivityViewBinding {
 public:
  enum Mode { kNormal, kWon = GameEvent::kWon, kFailed = GameEvent::kLost };  // what the last level brought
  void SetMode(Mode mode) { mode_ = mode; }

  void OnInit() override;
  void SetSize() override;
  void Refresh() override;
  void OnShow() override;
  void OnUpdate() override;
  void OnClose() override;
  void Leave();  // a jump that is under way ends at once; who got across sees his share first

 private:
  void PlaceCrowd(int stone, int count);
  glm::vec2 InCrowd(const engine::Rect& point);
  void Zoom(glm::vec2 point, float zoom);
  void LookAt(engine::Sequence& all, glm::vec2 point, double from, double to);
  void ShowStoneHint(int stone);
  void ShowChestHint();
  void Gleam(const UIElement& place, float scale);
  void GoHome();

  engine::Task Play();
  engine::Task Guide();
  engine::Until Tapped();
  engine::Sequence JumpOn();
  std::vector<Orvane_UILavaPlayer*> TakeFallers(std::vector<Orvane_UILavaPlayer*>& crowd, int stone);
  // When the last one has landed, or fallen.
  double LetJump(engine::Sequence& all, double at, const std::vector<Orvane_UILavaPlayer*>& crowd, int stone);
  double LetFall(engine::Sequence& all, double at, const std::vector<Orvane_UILavaPlayer*>& fallers, int stone);
  void CountWins(engine::Sequence& all, double start, int stone);     // he is there now
  void CountPlayers(engine::Sequence& all, double start, int stone);  // who were there go on
  void Swell(engine::Sequence& all, const UIElement& text, double start, double seconds, const UIElement& gleam);

  Mode mode_ = kNormal;
  std::vector<Orvane_UILavaStone*> stones_;
  WidgetList<Orvane_UILavaPlayer> crowd_;  // the player first, who stands before all others
  engine::Sequence jump_;
  engine::Every hop_{0.7};
  float panel_height_ = 0;  // over the foot of the lake
  float scale_ = 1;         // of the lake on this screen
  bool waits_ = false;      // for a tap, in the guide
  bool seen_ = false;       // all of the jump but the last bubbles
};

class Orvane_UILavaActivityViewCtrl final : public UIViewCtrl<Orvane_UILavaActivityView> {
 public:
  void OnOpen(const Args& args) override;
  bool OnBackKey(UIViewId) override {
    View->Leave();
    return true;
  }
};
