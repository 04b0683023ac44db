// A value between two arrows: who may come into a team, and from which level.
#pragma once

#include "game/core/res_mgr.h"
#include "ui/team_widgets_binding.h"

class Orvane_UIValueSelectorBase final : public Orvane_UIValueSelectorBaseBinding {};

class ValueSelector {
 public:
  void Init(Orvane_PrefabName name, engine::Object* place, bool wraps);  // past an end it goes on at the other
  int GetValue() const { return value_; }
  void SetValue(int value);
  virtual void Show() = 0;  // in the player's language

 protected:
  struct Choices {
    int least, most, step;
  };
  ~ValueSelector() = default;
  virtual Choices GetChoices() const = 0;
  virtual bool Step(int way);  // 1: to the right. Whether a choice lies there
  Orvane_UIValueSelectorBase* widget_ = nullptr;
  int value_ = 0;
  bool wraps_ = false;
};

class Orvane_UITeamStatusSelector final : public ValueSelector {
 public:
  static const char* TextOf(int status);  // a key
  void Show() override;

 protected:
  Choices GetChoices() const override;
};

// Not above the player's own level, unless somebody else chose it.
class Orvane_UITeamLevelSelector final : public ValueSelector {
 public:
  void Show() override;

 protected:
  Choices GetChoices() const override;
  bool Step(int way) override;
};
