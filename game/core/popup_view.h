// Pop-ups: views with a panel, "main_rect", that pops in.
#pragma once

#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"

// Only the motion, for those that close in their own way.
template <class Binding>
class PopInView : public Binding {
 public:
  engine::Task PlayOpenAnim() override { return CommonUtil::OpenAnimation(&this->main_rect().rect()); }
  engine::Task PlayCloseAnim() override { return CommonUtil::CloseAnimation(&this->main_rect().rect()); }
};

// As most are: closed by the cross or by a tap beside the panel. The layout uses the parts "outside" and "popup".
template <class Binding, UIViewId id>
class PopupView : public PopInView<Binding> {
 public:
  void OnInit() override {
    Binding::OnInit();
    if constexpr (requires { this->bg_close_go(); }) this->bg_close_go().button().OnClick = Close;
    CloseOnTap(this->main_rect_close_btn(), id);
  }

 protected:
  static void Close() { UIMgr::GetInstance().CloseView(id); }
};
