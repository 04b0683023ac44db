/*
 * Logs the player in or out at Facebook or Apple and waits for the result. The flags set at
 * opening decide which buttons show, what they say and what a tap does. OnLoginButton() starts
 * Change(), which watches the account each frame behind a waiting mark, then closes the view and
 * tells the game, or opens the failure notice.
 */
#include "game/account/social_view.h"

#include "engine/data/clock.h"
#include "game/core/event_system.h"
#include "game/core/localization.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"
#include "game/platform/device_services.h"

namespace {

constexpr double kPatience = 15;  // seconds of the game

// The mark over the locked screen.
class Waiting {
 public:
  explicit Waiting(bool login) : login_(login) { Orvane_UIViewRoot::Instance()->ShowLoginSyncing(true, login); }
  ~Waiting() {
    // The root may already be gone when the game shuts down during a wait.
    if (auto* root = Orvane_UIViewRoot::Instance()) root->ShowLoginSyncing(false, login_);
  }
  Waiting(const Waiting&) = delete;
  Waiting& operator=(const Waiting&) = delete;

 private:
  bool login_;
};

bool LoggedIn(bool apple) { return apple ? PlatformMgr::IsAppleLoggedIn() : PlatformMgr::IsFacebookLoggedIn(); }
void LogOut(bool apple) { apple ? PlatformMgr::LogoutApple() : PlatformMgr::LogoutFacebook(); }

// Until the account is in the wanted state. A login that comes too late counts as none.
engine::Task Change(bool apple, bool login) {
  bool done = false;
  {
    // Lives only in this block, so the mark is taken down before the view closes or the notice
    // opens.
    Waiting waiting(login);
    double since = engine::TheClock().Now();
    while (!done && engine::TheClock().Now() - since < kPatience) {
      co_await engine::NextFrame{};
      done = LoggedIn(apple) == login;
    }
  }
  if (done) {
    UIMgr::GetInstance().CloseView(dz_Fb);
    ZEventSystem::Dispatch(bw_OnFbStateChange);
  } else {
    UIMgr::GetInstance().OpenView(dz_FbFailed, {apple});
    if (login) LogOut(apple);
  }
}

}  // namespace

void Orvane_UIFbView::OnInit() {
  PopupView::OnInit();
  OnTap(main_rect_fb_btn(), [this] { OnLoginButton(false); });
  OnTap(main_rect_ios_btn(), [this] { OnLoginButton(true); });
}

void Orvane_UIFbView::Refresh() {
  Orvane_UIFbViewBinding::Refresh();
  auto& texts = LocalizationMgr::GetInstance();
  // SetLoginFlags() does not write the labels; they follow the flags as they stand at this call.
  texts.SetLocalizedText(&main_rect_fb_btn_fb_txt().text(), facebook_login_ ? "FbLogin" : "FbLogout",
                         LocalizationMgr::kTitle);
  texts.SetLocalizedText(&main_rect_ios_btn_ios_txt().text(), apple_login_ ? "AppleLogin" : "AppleLogout",
                         LocalizationMgr::kTitle);
}

// Who is logged in at one is not offered the other.
void Orvane_UIFbView::SetLoginFlags(bool facebook, bool apple) {
  facebook_login_ = facebook;
  apple_login_ = apple;
  // Flags {true, true} show both buttons, Apple's lower at -555 in the taller frame. {true, false}
  // leaves only Apple's, moved up to -422, and {false, true} only Facebook's.
  bool show_apple = facebook && PlatformMgr::IsAppleLoginSupported();
  main_rect_fb_btn()->SetActive(apple);
  main_rect_ios_btn()->SetActive(show_apple);
  main_rect_ios_btn().rect().SetAnchoredPosition({0, apple ? -555 : -422});
  main_rect().rect().SetSize({586.41f, apple && show_apple ? 636.1224f : 514.8f});
}

void Orvane_UIFbView::OnLoginButton(bool apple) {
  // The flag is both the action offered and the state Change() waits for.
  bool login = apple ? apple_login_ : facebook_login_;
  RunTask(Change(apple, login));
  if (!login) return LogOut(apple);
  apple ? PlatformMgr::LoginApple() : PlatformMgr::LoginFacebook();
}
