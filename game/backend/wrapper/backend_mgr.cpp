/*
 * Sets up the backend client and moves it from one server to another. The first call of Instance
 * builds the client's configuration, loads the kept state and then runs Init; later calls just
 * return the object. UseServer drops what belongs to the old server, on disk and in memory, before
 * it builds the configuration anew. FinishChanges lets pending changes run out within a time
 * limit.
 */
#include "game/backend/wrapper/backend_mgr.h"

#include <filesystem>

#include "engine/app/app.h"
#include "engine/app/pending.h"
#include "engine/data/clock.h"
#include "engine/data/paths.h"
#include "engine/data/settings.h"
#include "engine/data/store.h"
#include "game/backend/client/haldor_sdk.h"
#include "game/backend/client/sdk_config.h"
#include "game/backend/wrapper/work.h"
#include "game/core/prefs_store.h"
#include "game/platform/ads_wrapper.h"

namespace settings = engine::settings;

Orvane_BackendMgr& Orvane_BackendMgr::Instance() {
  Orvane_BackendMgr& backend = GetInstance();
  if (!backend.started_) {
    // Set before the steps below, so that a call of Instance from within one of them returns the
    // object instead of starting over.
    backend.started_ = true;
    backend.StartClient();
    backend.LoadTeamEvents();
    backend.LoadUserTeamData();
    backend.LoadBoard();
    backend.Init();
  }
  return backend;
}

void Orvane_BackendMgr::StartClient() {
  auto config = std::make_shared<SdkConfig>();
  config->hostName = settings::Text("backend.host");
  config->port = settings::Int("backend.port");
  bool https = settings::Flag("backend.https", true);
  // A tester's choice of another place; all but the first of the list are for tests.
  const int chosen = PrefsStore::GetInt(cv_Z4K9HaldorInitDataIndex);
  const std::string place = "backend.servers." + std::to_string(chosen);
  // Without a host under that index the general host, port and https flag stay in force. With one,
  // the flag is ignored and only index 1 uses https.
  if (std::string host = settings::Text(place + ".host"); !host.empty()) {
    config->hostName = host;
    config->port = settings::Int(place + ".port");
    https = chosen == 1;
  }
  std::string country = AdsWrapper::GetLanguageCode();
  if (country.empty()) country = "unknown";
  config->version = AdsWrapper::GetVersionName();
  config->projectId = settings::Text("backend.projectId");
  config->origin = settings::Text("backend.origin");
  config->campaign = settings::Text("backend.campaign");
  // The language code serves as country too, so both hold the same text or both "unknown".
  config->country = config->language = country;
  config->platformId = settings::Int("backend.platformId");
  config->channelId = settings::Int("backend.channelId");
  config->userCategory = settings::Text("backend.userCategory");
  config->resVersion = settings::Text("backend.resVersion");
  config->requestTimeOutSecond = settings::Int("backend.timeoutSeconds");
  config->InitHttpsProtocol(https);
  FollowLogSwitch();
  // Has to come before Init, since the move there leaves config null. The arguments fill the
  // placeholders by position.
  backend_work::Log(
      "初始化SDK\n是否是测试服:{0}\n服务器地址:{1}:{2}\n应用版本号:{3}\n分配的项目id:{4}\n来源:{5}\ncampaign:{6}\n"
      "所属国家:{7}\n用户平台:{8}\n用户渠道信息:{9}\n使用语言:{10}\n用户类型:{11}\n资源版本号{12}",
      chosen > 1, config->hostName, config->port, config->version, config->projectId, config->origin, config->campaign,
      config->country, config->platformId, config->channelId, config->language, config->userCategory.value_or(""),
      config->resVersion);
  HaldorSdk::Init(std::move(config));
}

// That log knows only standard output.
void Orvane_BackendMgr::FollowLogSwitch() { HaldorSdk::SetLogStatus(GameLog::Enabled && !GameLog::HasSink()); }

// What a place told of a player means nothing at the next one.
void Orvane_BackendMgr::UseServer(int index) {
  // Stored first because StartClient reads the index back from the preferences.
  PrefsStore::SetInt(cv_Z4K9HaldorInitDataIndex, index);
  for (const std::string& name : engine::store::Names()) {
    if (name.starts_with("Haldor_")) engine::store::Delete(name);
  }
  std::error_code error;
  // With the error argument a failed removal does not throw, and the result is ignored.
  std::filesystem::remove_all(engine::paths::Home() + "/HaldorCache", error);
  strategies_.clear(), groups_.clear(), ranks_.clear(), team_ranks_.clear(), mails_.clear(), board_.clear();
  team_list_.clear(), helped_.clear();
  battle_.reset(), treasure_.reset(), user_team_.reset(), month_players_.reset(), month_teams_.reset(), fame_.reset();
  server_time_.reset();
  my_team_ = temp_team_ = nullptr;
  // The digest belongs to the board cleared above and must go with it.
  board_md5_.clear();
  // Only the client is started again; started_ stays set, so the loads and Init from Instance are
  // not repeated.
  StartClient();
}

// Blocks the caller while changes are pending, but starts no new round once the time is up; a last
// round may run past it. With zero seconds it returns without a round. Nothing tells the caller
// whether the changes were finished, so ask backend_work::Changing() afterwards.
void Orvane_BackendMgr::FinishChanges(double seconds) {
  const double end = engine::Clock::MachineSeconds() + seconds;
  while (backend_work::Changing() && engine::Clock::MachineSeconds() < end) {
    engine::replies::WaitForPost(0.01);
    // Frames have to go on inside the loop, as the caller is held here and does not get back to
    // its own.
    engine::app::Frame(0, false);
  }
}
