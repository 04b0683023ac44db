// Small pictures that many screens fill: what is won, lost or bought with its amount, a booster for the coming level, a
// player's portrait.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/data/every.h"
#include "game/core/prop_config.h"
#include "game/core/widget_list.h"
#include "game/ids/sprites.h"
#include "ui/prop_widgets_binding.h"
#include "ui/widgets_rewards_binding.h"
#include "ui/widgets_top_binding.h"

// What shows one reward, whichever widget it is.
class IPropWidget {
 public:
  virtual engine::Rect* GetRect() = 0;
  virtual void SetProp(const Orvane_PropConfig& prop) = 0;
  virtual void SetShow(bool on) = 0;

 protected:
  ~IPropWidget() = default;
};

// A number of things reads "x3"; coins and times of free use stand as they are.
class Orvane_UIPropQuadWidget final : public Orvane_UIPropQuadWidgetBinding, public IPropWidget {
 public:
  engine::Rect* GetRect() override { return GetObject().GetRect(); }
  void SetProp(const Orvane_PropConfig& prop) override;
  void SetShow(bool on) override { GetObject().SetActive(on); }
};

class Orvane_UIPropWidget final : public Orvane_UIPropWidgetBinding, public IPropWidget {
 public:
  engine::Rect* GetRect() override { return GetObject().GetRect(); }
  void SetProp(const Orvane_PropConfig& prop) override;
  void SetShow(bool on) override { GetObject().SetActive(on); }
};

// What an event gives, in a picture and a text of whatever widget: "200" coins, "15m" of endless lives, "x3" of the
// rest. Large pictures are those of the key hunt and the slot machine, whose texts have the kind's own outline.
std::string RewardText(const Orvane_PropConfig& reward);
void ShowReward(const UIElement& picture, const UIElement& amount, const Orvane_PropConfig& reward, bool large = false);

// A row of rewards, of whatever widget has SetProp.
template <class T>
void ShowRewards(WidgetList<T>& row, const std::vector<Orvane_PropConfig>& rewards) {
  row.Show(rewards.size(), [&](T& widget, size_t i) { widget.SetProp(rewards[i]); });
}

// In rows of three about the middle of where they hang, a last one that is not full in the middle too.
template <class T>
void PlaceInThrees(const std::vector<T*>& rewards, glm::vec2 cell) {
  constexpr int kColumns = 3;
  const int count = static_cast<int>(rewards.size()), rows = (count + kColumns - 1) / kColumns;
  for (int i = 0; i < count; ++i) {
    int row = i / kColumns, in_row = std::min(kColumns, count - row * kColumns);
    glm::vec2 from_middle = {i % kColumns - (in_row - 1) / 2.0f, (rows - 1) / 2.0f - row};
    rewards[static_cast<size_t>(i)]->GetRect()->SetAnchoredPosition(from_middle * cell);
  }
}

class Orvane_UIIconDescNode final : public Orvane_UIIconDescNodeBinding {};

class Orvane_UICommonCoinGroup final : public Orvane_UICommonCoinGroupBinding {
 public:
  void SetCoin(Orvane_SpriteName icon, int amount);
  void SetMaskable(bool on);
};

class Orvane_UIWheeAwardNode final : public Orvane_UIWheeAwardNodeBinding {
 public:
  void SetAward(const Orvane_PropConfig& award);
};

// A booster that the player may take into a level: locked, owned, free for a while, to be bought, or chosen. Once a
// second it looks for itself what has become of it.
class Orvane_UIPrePropNode final : public Orvane_UIPrePropNodeBinding {
 public:
  void Init(ResKind kind, int unlockLevel);
  void Localize();
  void Refresh();
  void SetSelected(bool selected);
  bool IsSelected() const { return selected_; }
  bool IsUnlocked() const { return unlocked_; }
  bool IsUsable() const;  // chosen, or free just now
  ResKind GetKind() const { return kind_; }

 protected:
  void Update() override;

 private:
  ResKind kind_ = fr_None;
  int unlock_level_ = 0;
  bool selected_ = false, unlocked_ = false;
  engine::Every look_{1};
};

class Orvane_UIPortraitNode final : public Orvane_UIPortraitNodeBinding {
 public:
  void SetPortrait(int id);
  void SetRaycast(bool on);
  void SetGoldFrame(bool gold);
  void SetSelected(bool selected);  // a later SetGoldFrame decides which frame remains
  void ShowEditMark(bool on) { editor_go()->SetActive(on); }
  void SetMaskable(bool on);
};
