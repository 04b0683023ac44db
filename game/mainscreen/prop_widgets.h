// What is won, lost or bought, as a picture with its amount.
#pragma once

#include "game/core/prop_config.h"
#include "ui/prop_widgets_binding.h"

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
