// The settings: the last page of the main screen, and the same without the player as a pop-up.
#pragma once

#include "game/account/player_block.h"
#include "game/account/switches.h"
#include "game/core/popup_view.h"
#include "game/mainscreen/main_page.h"
#include "ui/settings_binding.h"

class Orvane_UIMainSettingPageWidget final : public MainPage<Orvane_UIMainSettingPageWidgetBinding> {
 public:
  void Setup() override;
  void Resize(glm::vec2 page, glm::vec2 cover) override;
  void OpenPage() override;
  void ClosePage() override;
  void SetPageVisible(bool visible) override;

 protected:
  // The handlers capture this, so they must be gone before the object is.
  void Destroyed() override { ClosePage(); }

 private:
  void ShowUnread();
  SoundSwitches switches_;
  PlayerBlock player_;
};

// Unlike the page it shows no player, so it needs no events for name or portrait.
class Orvane_UISettingView final : public PopupView<Orvane_UISettingViewBinding, dz_Setting> {
 public:
  void OnInit() override;
  void OnShow() override;
  // Runs from OnShow() and again on bw_OnRefreshBanner, as the banner's height sets the lower
  // edge.
  void SetSize() override;
  void ShowUnread();
  void HideSocialButton() { main_rect_btns_btn_layout_fb_btn()->SetActive(false); }

 private:
  // Separate from the page's switches; both read the same mute and vibration state.
  SoundSwitches switches_;
};

class Orvane_UISettingViewCtrl final : public UIViewCtrl<Orvane_UISettingView> {
 public:
  Orvane_UISettingViewCtrl() {
    Hear(bw_OnFbStateChange, &Orvane_UISettingView::HideSocialButton);
    Hear(bw_RefreshAIHelpCount, &Orvane_UISettingView::ShowUnread);
    Hear(bw_OnRefreshBanner, &Orvane_UISettingView::SetSize);
  }
};
