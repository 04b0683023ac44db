// Bubbles that point at something and go with it: a hint beside an entry of home, a text or rewards around anything,
// and a button to do something about it. Each takes its record as the one open argument, Value::Of(ShowBubbleParam{…}).
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/motion/tween.h"
#include "game/core/ui_mgr.h"
#include "game/core/widget_list.h"
#include "game/widgets/prop_widgets.h"
#include "ui/widgets_bubbles_binding.h"

// --- dz_ShowEntryBubble: a text beside an entry, gone with the next touch --------------------------------------------

struct Orvane_ShowEntryBubbleParam {
  engine::Ref<engine::Rect> target;
  bool flip = false;  // to the left of it
  std::string textKey;
  Args textArgs;
  glm::vec2 offset{0};  // from the target to the tip of the arrow
};

class Orvane_UIMainEntryBubbleView final : public Orvane_UIMainEntryBubbleViewBinding {
 public:
  void SetParam(const Orvane_ShowEntryBubbleParam& param);
  void OnShow() override;
  void OnUpdate() override;
  void OnClose() override { pop_.Complete(); }

 private:
  void Follow();
  Orvane_ShowEntryBubbleParam param_;
  engine::Tween pop_;
};

// --- dz_ShowBubble: a text, or rewards joined by plus signs, gone with the next touch --------------------------------

enum BubbleDirection { ly_Up, ly_Down, ly_Left, ly_Right };  // of the bubble, seen from its target

struct ShowBubbleParam {
  bool isProps = false;  // the rewards, not the text
  engine::Ref<engine::Rect> target;
  BubbleDirection direction = ly_Up;
  std::vector<Orvane_PropConfig> props;
  std::string textKey;
  Args textArgs;
  float width = 0;      // of the text; 0: 300
  glm::vec2 offset{0};  // away from the target
};

class Orvane_UIShowBubbleView final : public Orvane_UIShowBubbleViewBinding {
 public:
  void OnInit() override;
  void SetParam(const ShowBubbleParam& param);
  void OnShow() override;
  void OnUpdate() override;
  void OnClose() override { pop_.Complete(); }

 private:
  glm::vec2 ShowProps();
  glm::vec2 ShowText();
  void Place(glm::vec2 content);
  void Follow();

  ShowBubbleParam param_;
  WidgetList<Orvane_UIPropQuadWidget> quads_;
  std::vector<engine::Object*> plus_signs_;
  engine::Tween pop_;
};

// --- dz_ShowFuncBubble: buttons; a touch beside them closes it and goes on to what lies there ------------------------

struct BubbleFuncParam {
  int style = 0;  // 1 red, 2 green, 3 blue
  std::string textKey;
  std::function<void()> action;
};

struct ShowFuncBubbleParam {
  engine::Ref<engine::Rect> target;
  std::vector<BubbleFuncParam> actions;
  bool below = false;
  glm::vec2 offset{0};
};

class Orvane_UIShowFuncBubbleNode final : public Orvane_UIShowFuncBubbleNodeBinding {
 public:
  void SetFuncParam(const BubbleFuncParam& param);
  void Localize();

 protected:
  void Attached() override;

 private:
  void Execute();
  BubbleFuncParam param_;
};

class Orvane_UIShowFuncBubbleView final : public Orvane_UIShowFuncBubbleViewBinding {
 public:
  void OnInit() override;
  void SetParam(const ShowFuncBubbleParam& param);
  void Refresh() override;
  void OnShow() override;
  void OnUpdate() override;
  void OnClose() override { pop_.Complete(); }
  void Close() { UIMgr::GetInstance().CloseView(dz_ShowFuncBubble); }

 private:
  glm::vec2 Tip() const;
  ShowFuncBubbleParam param_;
  WidgetList<Orvane_UIShowFuncBubbleNode> nodes_;
  engine::Tween pop_;
};

// --- Their openings --------------------------------------------------------------------------------------------------

template <class View, class Param>
class BubbleCtrl : public UIViewCtrl<View> {
 public:
  void OnOpen(const Args& args) override {
    const Param* param = args.Record<Param>(0);
    this->View->SetParam(param ? *param : Param());
  }
};

using Orvane_UIMainEntryBubbleViewCtrl = BubbleCtrl<Orvane_UIMainEntryBubbleView, Orvane_ShowEntryBubbleParam>;
using Orvane_UIShowBubbleViewCtrl = BubbleCtrl<Orvane_UIShowBubbleView, ShowBubbleParam>;

class Orvane_UIShowFuncBubbleViewCtrl final : public BubbleCtrl<Orvane_UIShowFuncBubbleView, ShowFuncBubbleParam> {
 public:
  Orvane_UIShowFuncBubbleViewCtrl() { Hear(bw_OnExcuteBubbleFuncOver, &Orvane_UIShowFuncBubbleView::Close); }
};
