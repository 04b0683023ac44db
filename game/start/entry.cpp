/*
 * Runs the start of the game as one coroutine. Attached makes preferences and shipped
 * configuration ready at once, then StartupRoutine goes through privacy, platform, device, time,
 * managers and the loading bar, where later steps use what earlier ones prepared. Backend work
 * begins only after the bar is done. The routine ends in a level for a player who has none yet,
 * otherwise on the main screen.
 */
#include "game/start/entry.h"

#include "engine/data/clock.h"
#include "engine/data/store.h"
#include "engine/scene/scene.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/fps_counter.h"
#include "game/core/real_time.h"
#include "game/core/task_runner.h"
#include "game/core/tick.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/events/event.h"
#include "game/match/game_mgr.h"
#include "game/platform/ads_wrapper.h"
#include "game/platform/analytics_tracker.h"
#include "game/platform/day_properties.h"
#include "game/platform/device_info.h"
#include "game/platform/online_settings.h"
#include "game/platform/platform_mgr.h"
#include "game/platform/push.h"
#include "game/shop/banner_gift/banner_gift_mgr.h"
#include "game/shop/gift_packages.h"
#include "game/shop/pay_life_card.h"
#include "game/start/game_state.h"
#include "game/state/activity_ticker.h"
#include "game/state/daily_mgr.h"
#include "game/state/economy.h"
#include "game/state/entity_config.h"
#include "game/state/external_config.h"
#include "game/state/item_mgr.h"
#include "game/state/launch.h"
#include "game/state/online_params.h"
#include "game/state/play_time.h"
#include "game/state/save_fields.h"
#include "game/state/user_ad_data.h"
#include "game/teams/team_mail_poller.h"
#include "game/widgets/common_pop.h"

namespace {

// Calls everybody who asked for a call a frame.
class TickHost : public BehaviourSingleton<TickHost> {
 public:
  static constexpr const char* kName = "TickDispatcher";

 protected:
  void Attached() override { WantUpdates(true); }
  void Update() override { TickDispatcher::GetInstance().Dispatch(); }
};

// Each may ask those before it.
void InitManagers() {
  ResourceMgr::Init();
  PlayTimeCounter::GetInstance().Init();
  Orvane_ItemMgr::GetInstance().Init();
  UserAdData::GetInstance().Init();
  Orvane_DailyMgr::GetInstance().Init();
  AnalyticsTracker::GetInstance().Init();
  Orvane_ActivityTicker::GetInstance().Init();
  Orvane_TeamMailPoller::GetInstance().Init();
  Orvane_BannerGiftMgr::GetInstance().InitBannerGifts();
  Orvane_GiftPackageTable::SellGiftPackages();
  SellLifePacks();
  TellEvents([](GameEvent& event) { event.Start(); });
  PlatformMgr::HearNews();
}

// The day must match exactly: day 7 sends 1_start_game_at7day_act, while a player who starts the
// game on days 6 and 8 sends nothing for day 7.
void TrackInstallDays() {
  AnalyticsTracker::TrackRepeat("1_star_game_act");
  int day = PlatformMgr::GetPlayerDay();
  for (int reported : {2, 7, 14, 30}) {
    if (day == reported) AnalyticsTracker::TrackOnce(FormatText("1_start_game_at{0}day_act", {day}));
  }
}

void UploadSaveData() {
  auto& backend = Orvane_BackendMgr::Instance();
  backend.SaveData(ResourceMgr::BuildSaveData());
  // Sent apart from the other save data, and only above 0, so a device without a score doesn't
  // send a zero.
  int score = PrefsStore::GetInt(cv_Z4K9CRScore);
  if (score > 0) backend.SaveDataWithCallback({HaldorDefine::IntDataField("CRScore", score)});
  TellEvents([](GameEvent& event) { event.Upload(); });
}

// Play never waits for any of this.
void StartBackendWork() {
  auto& backend = Orvane_BackendMgr::Instance();
  backend.Login(HaldorDefine::LoginType::Device, false);
  UploadSaveData();
  PlatformMgr::InitOnlineParams(true);
  RunTask(backend.LoadStrategy(false), true);
  RunTask(backend.QueryServerTime(false), true);
  RunTask(backend.RefreshUserTeamData(false), true);
}

// Once, where he sees it: the disk is full, or his home may not be written. He may play on.
engine::Task TellWhenNothingIsStored() {
  const Orvane_UIViewRoot& root = *Orvane_UIViewRoot::Instance();
  // A switch sets the new state while the curtain is still closed, so the state alone would let
  // the message out too early; the input lock holds it back until the switch is over. While
  // storing works the loop goes on once a second, so a disk that fills up later is noticed too.
  auto looks = [&] { return GameStateMgr::CurrentState() >= gv_Main && root.InputLockCount() == 0; };
  while (engine::store::Stores() || !looks()) co_await engine::Seconds{1};
  root.CommonPop()->Show({.Message = "NotStoredPop", .IsLangKey = true});
}

}  // namespace

void Orvane_Entry::Attached() {
  TickHost::GetInstance();
  // Must come before the routine starts: PrivacyRoutine reads a preference well before
  // InitOnLaunch runs.
  PrefsStore::InitEarly();
  GlobalConfigTable::GetInstance().LoadShipped();
  tasks_.Start(StartupRoutine());
}

engine::Task Orvane_Entry::StartupRoutine() {
  Orvane_UIViewRoot& root = *Orvane_UIViewRoot::Instance();
  FpsCounter::GetInstance().Init();
  co_await engine::NextFrame{};

  // The loading view is shown before the first scene goes, so that a picture stays in front.
  root.ShowLoading();
  engine::scene::Unload("Init");
  PlatformMgr::InitSdk();
  // Sits between the SDK and the platform setup: the SDK has to be up to give the privacy state,
  // and InitPlatform runs only when the question is answered, not needed or timed out.
  co_await PrivacyRoutine();

  PlatformMgr::InitPlatform();
  EntityConfigMgr::InitEntityConfig();
  DeviceInfo::InitDevice();
  // The time comes before InitOnLaunch and the managers, so that they start with the backend's
  // clock if it answered in time.
  co_await TimeRoutine();
  PrefsStore::InitOnLaunch();
  InitManagers();
  PlatformMgr::ScheduleWeeklyPushes();
  TrackInstallDays();
  UIMgr::GetInstance().PreloadUI(dz_Main);  // while the bar fills
  co_await root.LoadingProgressRoutine();

  // Unlike the backend work below, this is waited for: the external configuration is in before the
  // first state is entered.
  if (DeviceInfo::IsDesktopOrEditor()) {
    RunTask(ExternalConfigLoader::LoadAll());
    while (ExternalConfigLoader::IsLoading) co_await engine::NextFrame{};
  }
  StartBackendWork();
  RunTask(TellWhenNothingIsStored(), true);
  // A level below 1 means that no level was begun yet, so the player skips the main screen and
  // goes straight into play. If StartLevel takes over, this routine has nothing left to switch.
  if (PrefsStore::GetInt(cv_Z4K9CurLevel) < 1) {
    if (Orvane_GameMgr::GetInstance().StartLevel(false, -1, {})) co_return;
    PrefsStore::SetInt(cv_Z4K9CurLevel, 1);  // or home would offer a level that nobody can play
  }
  GameStateMgr::SwitchState(gv_Main);
}

// Waits for the platform's word for 5 seconds at most; without one the game starts unasked.
engine::Task Orvane_Entry::PrivacyRoutine() {
  if (PrefsStore::GetInt(cv_Z4K9AcceptPrivacyPolocy) > 0) co_return;
  double waited = 0;
  // -1 stands for no answer yet. Afterwards a value above 0 opens the policy view, and 0 or less
  // lets the start go on without it.
  while (AdsWrapper::GetPrivacyState() == -1) {
    if (waited >= 5) co_return;
    waited += engine::TheClock().Delta();
    co_await engine::NextFrame{};
  }
  if (AdsWrapper::GetPrivacyState() <= 0) co_return;
  UIMgr::GetInstance().OpenView(dz_PrivacyPolocy);
  // The whole start stands still here until the player closes the view.
  co_await CommonUtil::WaitViewClosed(dz_PrivacyPolocy);
}

// What ended or came back while the machine was off is settled right after, and better by the backend's clock than by
// a date that may be wrong. It has a second to answer.
engine::Task Orvane_Entry::TimeRoutine() {
  if (RealTime::IsKnown()) co_return;
  auto asked = RunTask(Orvane_BackendMgr::Instance().QueryServerTime(false), true);
  // Whichever comes first ends the wait: the query finishing, even without a result, or one second
  // of real time. Running out of time doesn't stop the query here.
  double end = engine::TheClock().RealNow() + 1;
  co_await engine::Until{[=] { return !asked->Running() || engine::TheClock().RealNow() > end; }};
}
