// dz_Debug: where testers reach any state of the game within a minute. Eight quick taps beside the list of languages
// open it.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/core/popup_view.h"
#include "game/core/ui_mgr.h"
#include "game/core/widget_list.h"
#include "game/tools/tool_field.h"
#include "ui/tester_binding.h"

// A line of the list that hangs under a chooser.
class Orvane_UIDebugServerPopNode final : public Orvane_UIDebugServerPopNodeBinding {
 public:
  void SetName(const std::string& name) { server_name_txt().text().SetText(name); }
  void SetSelected(bool on) { select_go()->SetActive(on); }
};

// A remote parameter: what came from outside, and what testers put in its place.
class Orvane_UIOnlineParamNodeWidget final : public Orvane_UIOnlineParamNodeWidgetBinding {
 public:
  void SetRow(const std::string& name, const std::string& remote, const std::string& test, ToolField::Written written);

 private:
  ToolField test_;
};

class Orvane_UIDebugView final : public PopInView<Orvane_UIDebugViewBinding> {
 public:
  void OnInit() override;
  void OnShow() override;
  void SetSize() override;

 private:
  enum class DebugTab { Main, OnlineParam };
  // One of several, shown in a field that opens the list.
  struct Chooser {
    UIElement field, shown;
    std::vector<std::string> labels;
    std::function<int()> chosen;
    std::function<void(int)> choose;
  };
  struct Switch {
    UIElement mark;
    std::function<bool()> on;
  };

  void InitFields();
  void InitChoosers();
  void InitSwitches();
  void InitButtons();
  void SetTab(DebugTab tab);
  void RefreshTab();
  void RefreshValues();
  void RefreshOnlineParams();
  void ShowPopList(const Chooser& chooser);
  void HidePopList() { pop_rect()->SetActive(false); }
  void Grant();

  DebugTab tab_ = DebugTab::Main;
  int grant_ = 0, speed_ = 1;  // their places in the lists
  ToolField unlock_, campaign_;
  std::vector<Chooser> choosers_;
  std::vector<Switch> switches_;
  WidgetList<Orvane_UIDebugServerPopNode> list_;
  WidgetList<Orvane_UIOnlineParamNodeWidget> params_;
};

class Orvane_UIDebugViewCtrl final : public UIViewCtrl<Orvane_UIDebugView> {
 public:
  Orvane_UIDebugViewCtrl() { Hear(bw_OnRefreshBanner, &Orvane_UIDebugView::SetSize); }
};
