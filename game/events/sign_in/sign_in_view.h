// dz_Sign, the gifts of seven days.
#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "game/core/popup_view.h"
#include "game/core/widget_list.h"
#include "game/events/sign_in/sign_in.h"
#include "ui/sign_in_binding.h"

class Orvane_UISignAwardWidget final : public Orvane_UISignAwardWidgetBinding {
 public:
  void SetAward(int day, const Orvane_PropConfig& award);
};

// What the view asks of a day, so that both kinds of node fit into one list. SetDay comes first;
// texts and state may follow as often as needed.
class ISignNode {
 public:
  virtual void SetDay(int day) = 0;
  virtual void ApplyTexts() = 0;
  virtual void SetState(SignDayState state) = 0;

 protected:
  // Protected and not virtual, so nobody can delete a node through this interface.
  ~ISignNode() = default;
  void Wobble(engine::Object* gift, bool on);  // every three seconds: it can hardly wait

 private:
  // Kept so that the next Wobble can end the loop, which would otherwise never stop by itself.
  engine::Tween wobble_;
};

class Orvane_UISignNodeWidget final : public Orvane_UISignNodeWidgetBinding, public ISignNode {
 public:
  void SetDay(int day) override;
  void ApplyTexts() override;
  void SetState(SignDayState state) override;

 private:
  // Remembered for ApplyTexts, which gets no day when the view refreshes.
  int day_ = 1;
};

class Orvane_UISignNodeSevenWidget final : public Orvane_UISignNodeSevenWidgetBinding, public ISignNode {
 public:
  void SetDay(int day) override;
  void ApplyTexts() override;
  void SetState(SignDayState state) override;

 private:
  WidgetList<Orvane_UISignAwardWidget> awards_;
};

class Orvane_UISignView final : public PopInView<Orvane_UISignViewBinding> {
 public:
  void OnInit() override;
  void Refresh() override;
  void OnShow() override { ShowDays(); }
  void ShowDays();

 private:
  void AddDay(int day, const UIElement& place);
  static void Claim(int day);
  // In order of days, with day 1 at index 0; ShowDays relies on this.
  std::vector<ISignNode*> days_;
};

class Orvane_UISignViewCtrl final : public UIViewCtrl<Orvane_UISignView> {
 public:
  // ClaimSignDay sends this event, so the days are redrawn after a claim made anywhere.
  Orvane_UISignViewCtrl() { Hear(bw_OnRefreshSign, &Orvane_UISignView::ShowDays); }
};
