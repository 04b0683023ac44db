/*
 * Fills the settings page and the settings pop-up, which share the option buttons through Bind()
 * and the unread mark through ShowCount(). Each has its own SoundSwitches over the same settings,
 * so each refreshes them when shown. The page registers for its events in OpenPage() and drops
 * them in ClosePage(), while the pop-up gets its own through its controller.
 */
#include "game/account/settings.h"

#include "game/core/event_system.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/platform/device_services.h"
#include "game/platform/platform_mgr.h"

namespace {

// The buttons below the switches.
struct Options {
  UIElement rate, contact, language, privacy, social;
};

void Bind(const Options& options) {
  OnTap(options.rate, PlatformMgr::OpenStoreRate);
  OnTap(options.contact, PlatformMgr::OpenSupportChat);
  OnTap(options.language, [] { UIMgr::GetInstance().OpenView(dz_Language); });
  OnTap(options.privacy, AdsWrapper::OpenPrivacy);
  OnTap(options.social, [] {
    // The flags say where a login is to be offered, so they are the opposite of being logged in.
    // With only Facebook logged in they are {false, true}, and the view offers just the Facebook
    // logout. They are read at the tap, not when the button is bound.
    UIMgr::GetInstance().OpenView(dz_Fb, {!PlatformMgr::IsFacebookLoggedIn(), !PlatformMgr::IsAppleLoggedIn()});
  });
}

// At zero the mark is hidden, though its text is still set to "0".
void ShowCount(UIElement mark, UIElement text) {
  mark->SetActive(PlatformMgr::SupportChatUnread > 0);
  text.text().SetText(std::to_string(PlatformMgr::SupportChatUnread));
}

}  // namespace

// --- The page --------------------------------------------------------------------------------------------------------

void Orvane_UIMainSettingPageWidget::Setup() {
  switches_.Init({sound_rect_sound_btn(), sound_rect_sound_btn_sound_go(), sound_rect_sound_btn_sound_mute_go()},
                 {sound_rect_music_btn(), sound_rect_music_btn_music_go(), sound_rect_music_btn_music_mute_go()},
                 {sound_rect_shake_btn(), sound_rect_shake_btn_shake_go(), sound_rect_shake_btn_shake_disable_go()});
  player_.Init({player_info_rect_portrait_rect(), player_info_rect_name_info_go(),
                player_info_rect_name_info_go_player_name_txt(), player_info_rect_name_info_go_player_gold_name_txt(),
                player_info_rect_name_info_go_player_name_edit_btn()});
  // Only after player_.Init(), which makes the portrait that Portrait() refers to.
  player_.Portrait().ShowEditMark(true);
  OnTap(&player_.Portrait().GetObject(), [] { UIMgr::GetInstance().OpenView(dz_SelectPortrait); });
  Bind({btns_btn_layout_rate_btn(), btns_btn_layout_contact_btn(), btns_btn_layout_language_btn(),
        btns_btn_layout_privacy_btn(), btns_btn_layout_fb_btn()});
}

// The background fills the cover size, not the page size. The width of top_rect is read after the
// base has resized the page.
void Orvane_UIMainSettingPageWidget::Resize(glm::vec2 page, glm::vec2 cover) {
  MainPage::Resize(page, cover);
  setting_bg_rect().rect().SetSize(cover);
  top_rect_top_bg_img().rect().SetWidth(top_rect().rect().Width());
}

void Orvane_UIMainSettingPageWidget::OpenPage() {
  // Drops earlier registrations first, so that opening twice does not make each event run its
  // handler twice.
  ClosePage();
  for (ZEventType event : {bw_OnPortraitChange, bw_OnNameChange, bw_OnGoldPortraitChange}) {
    ZEventSystem::Register(event, this, [this](const Args&) { player_.Refresh(); });
  }
  ZEventSystem::Register(bw_OnFbStateChange, this, [this](const Args&) { btns_btn_layout_fb_btn()->SetActive(false); });
  ZEventSystem::Register(bw_RefreshAIHelpCount, this, [this](const Args&) { ShowUnread(); });
  // Nothing was heard while the page was closed, so everything shown is read again here.
  switches_.Refresh();
  player_.Refresh();
  ShowUnread();
  btns_btn_layout_fb_btn()->SetActive(false);
  btns_btn_layout_rate_btn()->SetActive(!PlatformMgr::IsAmazon());
  version_txt().text().SetText(PlatformMgr::GetVersionName());
}

// The registrations are held under this object's address, so one call removes them all, whichever
// events they are for.
void Orvane_UIMainSettingPageWidget::ClosePage() { ZEventSystem::UnregisterAll(this); }

// The pop-up may have switched something meanwhile.
void Orvane_UIMainSettingPageWidget::SetPageVisible(bool visible) {
  MainPage::SetPageVisible(visible);
  if (visible) switches_.Refresh();
}

void Orvane_UIMainSettingPageWidget::ShowUnread() {
  ShowCount(btns_btn_layout_contact_btn_ai_help_hint_go(),
            btns_btn_layout_contact_btn_ai_help_hint_go_ai_help_hint_txt());
}

// --- The pop-up ------------------------------------------------------------------------------------------------------

void Orvane_UISettingView::OnInit() {
  PopupView::OnInit();
  switches_.Init({main_rect_sound_rect_sound_btn(), main_rect_sound_rect_sound_btn_sound_go(),
                  main_rect_sound_rect_sound_btn_sound_mute_go()},
                 {main_rect_sound_rect_music_btn(), main_rect_sound_rect_music_btn_music_go(),
                  main_rect_sound_rect_music_btn_music_mute_go()},
                 {main_rect_sound_rect_shake_btn(), main_rect_sound_rect_shake_btn_shake_go(),
                  main_rect_sound_rect_shake_btn_shake_disable_go()});
  Bind({main_rect_btns_btn_layout_rate_btn(), main_rect_btns_btn_layout_contact_btn(),
        main_rect_btns_btn_layout_language_btn(), main_rect_btns_btn_layout_privacy_btn(),
        main_rect_btns_btn_layout_fb_btn()});
}

void Orvane_UISettingView::OnShow() {
  SetSize();
  switches_.Refresh();
  HideSocialButton();
  ShowUnread();
  main_rect_version_txt().text().SetText(PlatformMgr::GetVersionName());
}

// It ends above the banner.
void Orvane_UISettingView::SetSize() {
  ApplySafeArea();
  // Adds the banner height to the lower edge that ApplySafeArea() leaves: 30 and a banner of 150
  // make 180. This relies on that call setting the edge afresh, as SetSize() runs on every show
  // and banner change and the heights would otherwise add up.
  GetRect()->SetOffsetMin(GetRect()->OffsetMin() + glm::vec2(0, PlatformMgr::BottomBannerHeight));
}

void Orvane_UISettingView::ShowUnread() {
  ShowCount(main_rect_btns_btn_layout_contact_btn_ai_help_hint_go(),
            main_rect_btns_btn_layout_contact_btn_ai_help_hint_go_ai_help_hint_txt());
}
