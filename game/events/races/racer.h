// How a racer is drawn, in the ranking and on the banner: who he is, and his plane or rocket on its way.
#pragma once

#include "engine/motion/tween.h"
#include "game/backend/wrapper/haldor_define.h"
#include "game/core/binding.h"
#include "game/widgets/prop_widgets.h"

// What a widget's layout says for the player and for all others: "SelfBg" and "NormalBg".
const std::string& RacerData(const engine::Object& widget, const std::string& what, bool own);

// Portrait and name. The widget's layout has NormalBg, SelfBg, NormalNameColor and SelfNameColor.
class RacerFace {
 public:
  struct Parts {
    UIElement card, portrait, name, gold_name;
  };
  void Init(engine::Object& widget, const Parts& parts);
  void Show(const HaldorDefine::RankField& racer);

 private:
  engine::Ref<engine::Object> widget_;
  Parts parts_;
  engine::Ref<Orvane_UIPortraitNode> portrait_;
};

// His plane flies to the right, his rocket up: as far along its course as he has won levels.
class RaceCraft {
 public:
  struct Parts {
    UIElement course, holder, craft, bubble, count;
  };
  void Init(const Parts& parts, bool up);
  void Show(int wins, int goal, bool flies);
  void Place() { MoveTo(PlaceOf(wins_)); }                          // the course has another length
  double Fly(engine::Sequence& moves, int wins, float beyond = 0);  // how many seconds it takes
  void Land() { parts_.holder->SetActive(false); }
  float PlaceOf(int wins) const;

  // It is never quite still.
  void Drift();
  void StopDrift() { drift_.Kill(); }

 private:
  float Length() const;
  void MoveTo(float way);
  void ShowCount(int wins);

  Parts parts_;
  bool up_ = false;
  int wins_ = 0, goal_ = 1, shown_ = -1;
  engine::Tween drift_;
};
