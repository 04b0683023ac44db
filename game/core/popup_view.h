// A pop-up as most are: a panel that pops in, closed by its cross or by a tap beside it. Its layout uses the parts
// "outside" and "popup".
#pragma once

#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"

template <class Binding, UIViewId id>
class PopupView : public Binding {
 public:
  void OnInit() override {
    Binding::OnInit();
    if constexpr (requires { this->bg_close_go(); }) this->bg_close_go().button().OnClick = Close;
    this->main_rect_close_btn().button().OnClick = ClickAndClose;
  }
  engine::Task PlayOpenAnim() override { return CommonUtil::OpenAnimation(&this->main_rect().rect()); }
  engine::Task PlayCloseAnim() override { return CommonUtil::CloseAnimation(&this->main_rect().rect()); }

 protected:
  static void Close() { UIMgr::GetInstance().CloseView(id); }
  static void ClickAndClose() {
    CommonUtil::PlayClickSound();
    Close();
  }
};
