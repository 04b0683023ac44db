// dz_EndlessTreasure: the endless treasure in odd weeks, three packs one below the other. What is taken leaves at the
// top.
#pragma once

#include <array>

#include "game/core/widget_list.h"
#include "game/shop/endless_treasure/treasure_view.h"
#include "ui/endless_treasure_binding.h"

class Orvane_UIEndlessTreasureAwardNode final : public Orvane_UIEndlessTreasureAwardNodeBinding {
 public:
  void SetProp(const Orvane_PropConfig& award) { ShowTreasureAward(prop_img(), count_txt(), award); }
};

class Orvane_UIEndlessTreasureNode final : public Orvane_UIEndlessTreasureNodeBinding {
 public:
  int Stage = 0;

  void SetPack(int stage, const EndlessTreasurePack& pack);
  void ShowState(int current);  // which pack is taken next
  const std::vector<Orvane_UIEndlessTreasureAwardNode*>& Awards() const { return awards_.Shown(); }

 protected:
  void Attached() override;

 private:
  WidgetList<Orvane_UIEndlessTreasureAwardNode> awards_;
};

class Orvane_UIEndlessTreasureView final
    : public TreasureView<Orvane_UIEndlessTreasureViewBinding, dz_EndlessTreasure> {
 public:
  void OnInit() override;
  engine::Task PlayOpenAnim() override;

 protected:
  void ShowPacks() override;
  void ShowTimeLeft() override;
  void PackTaken(int stage) override;

 private:
  static constexpr size_t kSeen = 3;
  glm::vec2 Place(size_t slot) const;
  void FlyAwards(const Orvane_UIEndlessTreasureNode& node);
  engine::Task ScrollToNext();

  std::array<Orvane_UIEndlessTreasureNode*, kSeen + 1> nodes_{};  // the last one waits below for its turn
};
