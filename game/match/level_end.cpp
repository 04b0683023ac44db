// The one place where the outcome of a level reaches the rest of the game: stars, the next level, every running event,
// lives, the backend, analytics. Then the result is shown.
#include <algorithm>
#include <cmath>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/fps_counter.h"
#include "game/core/prefs_store.h"
#include "game/core/res_mgr.h"
#include "game/core/sound_mgr.h"
#include "game/core/time_util.h"
#include "game/events/event.h"
#include "game/match/entity_picker.h"
#include "game/match/game_mgr.h"
#include "game/platform/analytics_tracker.h"
#include "game/platform/day_properties.h"
#include "game/platform/online_settings.h"
#include "game/platform/platform_mgr.h"
#include "game/state/economy.h"
#include "game/state/feature_records.h"
#include "game/state/item_mgr.h"
#include "game/state/online_params.h"
#include "outside/publisher/publisher.h"

using HaldorDefine::IntDataField;

namespace {

Orvane_BackendMgr& Backend() { return Orvane_BackendMgr::Instance(); }

void SetProperty(const char* name, const Value& value) {
  PlatformMgr::SetTa([&](PlatformMgr::Props& values) { values[name] = value; });
}

// How long a player has been with us, and how much he plays: told once or daily at certain numbers.
void TrackVictoryMilestones() {
  constexpr int kSteps[] = {10, 20, 25, 30, 40, 50};
  auto reached = [&](int count) { return std::find(std::begin(kSteps), std::end(kSteps), count) != std::end(kSteps); };
  // Wins of the first 24 hours have a counter of their own, besides the daily one below, which
  // takes in these wins too.
  if (TimeUtil::GetLocalNow() - PrefsStore::GetTime(cv_Z4K9AppInstallTime) < std::chrono::days(1)) {
    int wins = PrefsStore::Raise(cv_Z4K9AccVictoryIn24, 1);
    // Equality is enough, as the count grows by one with each win and so meets the steps one by
    // one.
    if (reached(wins)) AnalyticsTracker::TrackOnce("1_24h_palying" + std::to_string(wins) + "_act");
  }
  int today = PrefsStore::Raise(cv_Z4K9DailyAccVictoryBeyond24, 1);
  if (reached(today)) AnalyticsTracker::TrackDaily("1_1d_palying" + std::to_string(today) + "_act");
  int day = PlatformMgr::GetPlayerDay() - 1;
  if (day > 6) return;
  ResourceMgr::AddDayCount(DailyStatKind::Victory, day, 1);
  int least = ResourceMgr::GetThreeDayLeast(DailyStatKind::Victory, day);
  for (int step : kSteps) {
    // With a least count of 26 the steps 10, 20 and 25 all pass, and pass again at later wins, so
    // this rests on TrackOnce to tell each a single time.
    if (least >= step) AnalyticsTracker::TrackOnce("1_3d_playing" + std::to_string(step) + "_act");
  }
}

// To the publisher.
void TellResult(const Orvane_GameMgr& game) {
  if (game.IsVictory) return publisher::Tell("onLvComplete", {{"lv_star", std::to_string(game.Stars)}});
  int left = game.CountGoalEntitiesLeft();
  // A lost level with no goal toys left tells nothing.
  if (left < 1) return;
  float all = static_cast<float>(std::max(1, game.GetGoalTotalAtStart()));
  // Rounded up: with 30 wanted at the start and 10 left it is 67, and a single toy out of 300
  // already makes 1. Taking the total as at least 1 keeps the division from meeting zero.
  int progress = static_cast<int>(std::ceil((all - static_cast<float>(left)) / all * 100));
  publisher::Tell("onLvFailed", {{"lv_node", game.LostBySlotFull ? "lvFailed_outSlot" : "lvFailed_outTime"},
                                 {"lv_process", std::to_string(progress)}});
}

}  // namespace

// --- What a won level earns ------------------------------------------------------------------------------------------

WonLevel Orvane_GameMgr::AsWon() const {
  // Difficulty 0 is worth 1, 1 is worth 3, and 2 or more is worth 5; the clamp keeps other values
  // inside the table.
  constexpr int worth[] = {1, 3, 5};
  return {Mode, worth[std::clamp<int>(Difficulty, 0, 2)], Collected};
}

// After a win: what it brought. The win raised the factors of the next one, so events cannot be asked any more.
std::vector<Orvane_CollectShowData> Orvane_GameMgr::GetCollectShowData(bool onlyCounted) const {
  auto list = State == GameState::End && IsVictory ? brought_ : CollectGains();
  if (onlyCounted) std::erase_if(list, [](const auto& line) { return line.Count == 0; });
  return list;
}

std::vector<Orvane_CollectShowData> Orvane_GameMgr::CollectGains() const {
  Orvane_ResMgr& resources = Orvane_ResMgr::GetInstance();
  std::vector<Orvane_CollectShowData> list;
  for (const auto& entry : Collected) {
    list.push_back({resources.GetEntitySprite(entry.EntityId), entry.Count});
  }
  if (!LevelData) return list;
  TellEvents([&](GameEvent& event) {
    EventGain gain = event.Gain(AsWon());
    // A gain that isn't counted is listed with 0, which is what GetCollectShowData filters out on
    // request.
    if (gain.count > 0 && gain.icon != q_None)
      list.push_back({resources.GetSprite(gain.icon), gain.counted ? gain.count : 0, gain.large});
  });
  return list;
}

// --- The end ---------------------------------------------------------------------------------------------------------

void Orvane_GameMgr::FinishLevel(bool victory, bool quit) {
  // A second call would book the same result twice.
  if (State == GameState::End) return;
  int current = PrefsStore::GetInt(cv_Z4K9CurLevel);
  EndFreeze();
  FpsRecord fps = FpsCounter::GetInstance().StopRecord();
  IsVictory = victory;
  SoundMgr::GetInstance().FadeOutSound(o_SOUND_GAME_BG);
  ResourceMgr::LastLevelResult = victory ? 1 : 2;
  float share = LevelData && LevelData->Duration > 0 ? TimeLeft / static_cast<float>(LevelData->Duration) : 0;
  // With 120 seconds given, 80 left earn three stars and 40 left two. A win gets at least one,
  // also where the level has no duration.
  Stars = !victory ? 0 : share >= 0.6f ? 3 : share >= 0.3f ? 2 : 1;

  const bool counts = Mode == fm_Normal || Mode == fm_Round;
  UIViewId scene = dz_None;
  TellEvents([&](GameEvent& event) {
    if (counts && scene == dz_None) scene = event.Scene();
  });
  if (victory) {
    // Must come before CountVictory, whose LevelWon calls change what the events would answer.
    brought_ = CollectGains();
    if (counts) CountVictory();
    PrefsStore::SetBool(cv_Z4K9IsInGame, false);
  } else {
    TellLevelLost(Mode);
  }
  // From here on GetCollectShowData gives the stored gains of a win, and another FinishLevel does
  // nothing.
  State = GameState::End;
  // The result's own task is started after this, or it would be stopped with the rest.
  StopLevelTasks();
  TickDispatcher::GetInstance().Remove(this);
  Orvane_EntityPicker::GetInstance().Deinit();

  if (victory) {
    BookVictory(current, fps);
    RunInLevel(RunVictory(scene));
  } else {
    SoundMgr::GetInstance().PlaySound(o_SOUND_LOSE, 0.01f, 1);
    // ChooseAssist reads this count when the level is loaded again.
    ResourceMgr::AddLevelFailTime(Level);
    // Quitting still counts as a failure here, but neither this event nor the publisher's message
    // is sent for it.
    if (!quit) TrackLevelEnd("level_fail", &fps);
    PrefsStore::Raise(cv_Z4K9FailCountLogin, 1);
    RunInLevel(RunFail(scene));
  }
  if (!quit) TellResult(*this);
}

void Orvane_GameMgr::CountVictory() {
  Backend().SaveDataWithCallback({IntDataField("CRScore", PrefsStore::Raise(cv_Z4K9CRScore, 1))});
  PrefsStore::Raise(cv_Z4K9CurStar, Stars);
  if (LevelData) TellEvents([this](GameEvent& event) { event.LevelWon(AsWon()); });
}

void Orvane_GameMgr::BookVictory(int current, const FpsRecord& fps) {
  auto policy = [](std::string_view key) {
    return GlobalConfigTable::GetInstance().GetConfig(gl_user_level_policy, {key}).GetInt();
  };
  if (policy("begin_lv") <= current && current <= policy("end_lv")) {
    PrefsStore::SetFloat(cv_Z4K9GroupTime, PrefsStore::GetFloat(cv_Z4K9GroupTime) + TimeUsed);
    SetProperty("group_time", PrefsStore::GetFloat(cv_Z4K9GroupTime));
  }
  // Winning an older level leaves the progress alone: with 12 as the current level, winning 8
  // changes nothing, and winning 12 gives 13.
  if (LevelData && Mode == fm_Normal && current < Level + 1) {
    PrefsStore::SetInt(cv_Z4K9CurLevel, Level + 1);
    Backend().SaveData({IntDataField("CurLevel", Level + 1)});
    SetProperty("current_level", Level + 1);
  }
  // A win gives back the life it cost, unless the lives have filled up meanwhile: 5 of 5 became 4
  // and return to 5. Someone who began with 7, above a maximum of 5, gets his seventh back.
  if (LifeSpent && ResourceMgr::GetCount(fr_Life) < std::max(LivesAtStart, CommonUtil::GetMaxLives())) {
    ResourceMgr::AddResource(fr_Life, 1, "level", fq_VictoryAddLife, true);
  }
  PlatformMgr::UpdateUserLevel();
  TrackVictoryMilestones();
  TrackLevelEnd("level_success", &fps);
  PrefsStore::Raise(cv_Z4K9WinCountLogin, 1);

  // Slow devices lose the shadows on the first levels, and get them back when they turn out to be fast enough. A level
  // that was over before anything was measured says neither.
  if (fps.Max == 0) return;
  constexpr int kSlow = 39;
  bool plain = PrefsStore::GetInt(cv_Z4K9DisableShadow) != 0, slow = fps.Max <= kSlow;
  // The best rate decides: 39 or less on level 3 takes the shadows away, more than that from level
  // 4 on restores them. In both cases the setting is simply flipped.
  if ((Level < 4 && slow && !plain) || (Level >= 4 && !slow && plain)) {
    PrefsStore::SetInt(cv_Z4K9DisableShadow, !plain);
    SetProperty("is_remove_shadow", !plain);
  }
}
