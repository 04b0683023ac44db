// The one place where the outcome of a level reaches the rest of the game: stars, the next level, every running event,
// lives, the backend, analytics. Then the result is shown.
#include <algorithm>
#include <cmath>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/fps_counter.h"
#include "game/core/res_mgr.h"
#include "game/core/sound_mgr.h"
#include "game/core/time_util.h"
#include "game/events/progress/collect_activity_mgr.h"
#include "game/events/progress/season_pass_mgr.h"
#include "game/events/progress/slot_machine_mgr.h"
#include "game/events/progress/win_streak_mgr.h"
#include "game/events/races/cup_race_mgr.h"
#include "game/events/races/lava_mgr.h"
#include "game/events/races/sky_race_mgr.h"
#include "game/events/races/space_mission_mgr.h"
#include "game/match/entity_picker.h"
#include "game/match/game_mgr.h"
#include "game/platform/analytics_tracker.h"
#include "game/platform/day_properties.h"
#include "game/platform/online_settings.h"
#include "game/platform/platform_mgr.h"
#include "game/shop/piggy_bank_mgr.h"
#include "game/state/economy.h"
#include "game/state/feature_records.h"
#include "game/state/item_mgr.h"
#include "game/state/online_params.h"
#include "game/state/prefs_store.h"
#include "game/teams/team_battle_mgr.h"
#include "game/teams/team_treasure_mgr.h"
#include "outside/publisher/publisher.h"

using HaldorDefine::DataTimeDataField;
using HaldorDefine::IntDataField;

namespace {

constexpr int kSkyRaceWins = 15;

Orvane_BackendMgr& Backend() { return Orvane_BackendMgr::Instance(); }

int Multiplier(Difficulty difficulty) {
  constexpr int by_difficulty[] = {1, 3, 5};
  return difficulty >= 0 && difficulty <= fl_ExtremeHard ? by_difficulty[difficulty] : 0;
}

int Raise(PrefKey key, int by) {
  int value = PrefsStore::GetInt(key) + by;
  PrefsStore::SetInt(key, value);
  return value;
}

void SetProperty(const char* name, const Value& value) {
  PlatformMgr::SetTa([&](PlatformMgr::Props& values) { values[name] = value; });
}

// How long a player has been with us, and how much he plays: told once or daily at certain numbers.
void TrackVictoryMilestones() {
  constexpr int kSteps[] = {10, 20, 25, 30, 40, 50};
  auto reached = [&](int count) { return std::find(std::begin(kSteps), std::end(kSteps), count) != std::end(kSteps); };
  if (TimeUtil::GetLocalNow() - PrefsStore::GetTime(cv_Z4K9AppInstallTime) < std::chrono::days(1)) {
    int wins = Raise(cv_Z4K9AccVictoryIn24, 1);
    if (reached(wins)) AnalyticsTracker::TrackOnce("1_24h_palying" + std::to_string(wins) + "_act");
  }
  int today = Raise(cv_Z4K9DailyAccVictoryBeyond24, 1);
  if (reached(today)) AnalyticsTracker::TrackDaily("1_1d_palying" + std::to_string(today) + "_act");
  int day = PlatformMgr::GetPlayerDay() - 1;
  if (day > 6) return;
  ResourceMgr::AddDayCount(DailyStatKind::Victory, day, 1);
  int least = ResourceMgr::GetThreeDayLeast(DailyStatKind::Victory, day);
  for (int step : kSteps) {
    if (least >= step) AnalyticsTracker::TrackOnce("1_3d_playing" + std::to_string(step) + "_act");
  }
}

}  // namespace

// --- What a won level earns ------------------------------------------------------------------------------------------

int Orvane_GameMgr::GetSeasonGain() const {
  auto& season = Orvane_SeasonPassMgr::GetInstance();
  return LevelData && season.IsSeasonOpen() && season.HasSeasonTimeLeft() ? Multiplier(Difficulty) : 0;
}
int Orvane_GameMgr::GetCupGain() const {
  auto& cup = Orvane_CupRaceMgr::GetInstance();
  return LevelData && cup.IsCupRaceOpen() && !cup.IsCupRaceEnded() ? cup.GetCupMultiple(-1) * Multiplier(Difficulty)
                                                                   : 0;
}
int Orvane_GameMgr::GetBattleGain() const {
  bool joined = Orvane_TeamBattleMgr::GetInstance().GetTeamBattleJoinResult() == TeamBattleJoinResult::OK;
  return LevelData && joined ? Multiplier(Difficulty) : 0;
}
int Orvane_GameMgr::GetTreasureGain() const {
  bool joined = Orvane_TeamTreasureMgr::GetInstance().GetTeamTreasurePlayResult() == TeamTreasureJoinResult::OK;
  return LevelData && joined ? Multiplier(Difficulty) : 0;
}
int Orvane_GameMgr::GetSkyRaceGain() const {
  auto& race = Orvane_SkyRaceMgr::GetInstance();
  return LevelData && race.IsSkyRaceOpen() && !race.IsSkyRaceEnded() && race.HasSkyRaceGroup();
}
int Orvane_GameMgr::GetSpaceMissionGain() const {
  auto& mission = Orvane_SpaceMissionMgr::GetInstance();
  return LevelData && mission.IsSpaceMissionOpen() && !mission.IsSpaceMissionEnded() && mission.HasSpaceMissionGroup();
}
int Orvane_GameMgr::GetSlotCoinGain() const {
  auto& slot = Orvane_SlotMachineMgr::GetInstance();
  return LevelData && slot.GetSlotMachineState() ? slot.GetSlotWinStreakMultiple() * Multiplier(Difficulty) : 0;
}
int Orvane_GameMgr::GetPiggyBankCoins() const {
  auto& bank = Orvane_PiggyBankMgr::GetInstance();
  return LevelData && bank.GetPiggyBankState() ? bank.GetPiggyBankCoinAdd() : 0;
}

std::vector<Orvane_CollectShowData> Orvane_GameMgr::GetCollectShowData(bool noCrown) const {
  Orvane_ResMgr& resources = Orvane_ResMgr::GetInstance();
  std::vector<Orvane_CollectShowData> list;
  auto add = [&](CollectEntityKind kind, Orvane_SpriteName icon, int count) {
    if (count > 0) list.push_back({kind, resources.GetSprite(icon), count});
  };
  for (const auto& entry : Collected) {
    list.push_back({CollectEntityKind::Collect, resources.GetEntitySprite(entry.EntityId), entry.Count});
  }
  add(CollectEntityKind::Season, q_UI_COMMON_ICON_SEASON_TICKET, GetSeasonGain());
  add(CollectEntityKind::Cup, q_UI_COMMON_ICON_CUP, GetCupGain());
  add(CollectEntityKind::BattleCnt, q_UI_ICON_COMMON_SHIELD, GetBattleGain());
  add(CollectEntityKind::TreasureCnt, q_UI_ICON_COMMON_LOLLIPOP, GetTreasureGain());
  add(CollectEntityKind::Graduate, q_UI_ICON_COMMON_CROWN, Mode == fm_Round);
  int crown = PrefsStore::GetInt(cv_Z4K9CrownLv);
  if (!noCrown && crown > 0 && CommonUtil::IsCrownOpen(ResourceMgr::LastLevel, Mode)) {
    constexpr Orvane_SpriteName icons[] = {q_UI_ICON_COMMON_CROWN_LV_1, q_UI_ICON_COMMON_CROWN_LV_2,
                                           q_UI_ICON_COMMON_CROWN_LV_3};
    list.push_back({CollectEntityKind::Crown, resources.GetSprite(icons[std::min(crown, 3) - 1]), 0});
  }
  add(CollectEntityKind::SlotCoin, q_UI_ICON_COMMON_SLOT_COIN, GetSlotCoinGain());
  return list;
}

// --- The end ---------------------------------------------------------------------------------------------------------

void Orvane_GameMgr::FinishLevel(bool victory, bool quit) {
  if (State == GameState::End) return;
  int current = PrefsStore::GetInt(cv_Z4K9CurLevel);
  EndFreeze();
  FpsRecord fps = FpsCounter::GetInstance().StopRecord();
  IsVictory = victory;
  SoundMgr::GetInstance().FadeOutSound(o_SOUND_GAME_BG);
  ResourceMgr::LastLevelResult = victory ? 1 : 2;
  float share = LevelData && LevelData->Duration > 0 ? TimeLeft / static_cast<float>(LevelData->Duration) : 0;
  Stars = !victory ? 0 : share >= 0.6f ? 3 : share >= 0.3f ? 2 : 1;

  EndEvents events;
  if (Mode == fm_Normal || Mode == fm_Round) events = victory ? CountVictory() : CountLoss();
  PrefsStore::SetBool(cv_Z4K9IsInGame, false);
  if (CommonUtil::IsCrownOpen(current, Mode)) {
    PrefsStore::SetInt(cv_Z4K9CrownLv, victory ? std::min(3, PrefsStore::GetInt(cv_Z4K9CrownLv) + 1) : 0);
  }
  State = GameState::End;
  StopLevelTasks();
  TickDispatcher::GetInstance().Remove(this);
  Orvane_EntityPicker::GetInstance().Deinit();

  if (victory) {
    BookVictory(current, fps);
    RunInLevel(RunVictory(events.lava, events.cup));
  } else {
    SoundMgr::GetInstance().PlaySound(o_SOUND_LOSE, 0.01f, 1);
    ResourceMgr::AddLevelFailTime(Level);
    if (!quit) TrackLevelEnd("level_fail", &fps);
    Raise(cv_Z4K9FailCountLogin, 1);
    RunInLevel(RunFail(events.lava));
  }
  if (quit) return;
  if (victory) {
    publisher::Tell("onLvComplete", {{"lv_star", std::to_string(Stars)}});
  } else if (int left = CountGoalEntitiesLeft(); left >= 1) {
    float all = static_cast<float>(std::max(1, GetGoalTotalAtStart()));
    int progress = static_cast<int>(std::ceil((all - static_cast<float>(left)) / all * 100));
    publisher::Tell("onLvFailed", {{"lv_node", LostBySlotFull ? "lvFailed_outSlot" : "lvFailed_outTime"},
                                   {"lv_process", std::to_string(progress)}});
  }
}

Orvane_GameMgr::EndEvents Orvane_GameMgr::CountVictory() {
  EndEvents events;
  Backend().SaveDataWithCallback({IntDataField("CRScore", Raise(cv_Z4K9CRScore, 1))});
  std::string collected = Orvane_CollectActivityMgr::GetInstance().GetCurrentCollectActivity().ItemKey;
  for (const auto& entry : Collected) {
    if (entry.EntityId != collected) continue;
    PrefsStore::SetInt(cv_Z4K9CollectEntityTmp, entry.Count);
    Backend().SaveData({IntDataField("CollectEntityTmp", entry.Count)});
  }
  if (int gain = GetSeasonGain()) Raise(cv_Z4K9SeasonCollectTmp, gain);
  if (int gain = GetCupGain()) {
    int cups = Raise(cv_Z4K9CupCnt, gain);
    auto& cup = Orvane_CupRaceMgr::GetInstance();
    if (cup.IsCupRaceOpen() && cup.HasCupRaceGroup())
      Backend().SaveGroupData(Orvane_BackendMgr::kCupRace, {IntDataField("CupCnt", cups)});
    events.cup = true;
  }
  if (int gain = GetBattleGain()) {
    Backend().SaveDataWithCallback({IntDataField("BattleCnt", Raise(cv_Z4K9BattleCnt, gain))});
    Raise(cv_Z4K9TotalBattleCnt, gain);
  }
  if (int gain = GetTreasureGain()) {
    Backend().SaveDataWithCallback({IntDataField("TeamTreasureCnt", Raise(cv_Z4K9TeamTreasureCnt, gain))});
    Raise(cv_Z4K9TotalTeamTreasureCnt, gain);
  }
  DateTime now = TimeUtil::GetUtcNow();
  if (int gain = GetSkyRaceGain(), wins = PrefsStore::GetInt(cv_Z4K9SkyRaceCnt); gain > 0 && wins < kSkyRaceWins) {
    wins = std::min(wins + gain, kSkyRaceWins);
    PrefsStore::SetInt(cv_Z4K9SkyRaceCnt, wins);
    PrefsStore::SetTime(cv_Z4K9SkyRaceTime, now);
    Backend().SaveGroupData(Orvane_BackendMgr::kSkyRace,
                            {IntDataField("SkyRaceCnt", wins), DataTimeDataField("SkyRaceTime", now)});
    Orvane_SkyRaceMgr::GetInstance().RefreshSkyRaceRank(false);
  }
  auto& mission = Orvane_SpaceMissionMgr::GetInstance();
  int target = mission.GetSpaceMissionTarget();
  if (int gain = GetSpaceMissionGain(), wins = PrefsStore::GetInt(cv_Z4K9SpaceMissionCntNew);
      gain > 0 && wins < target) {
    wins = std::min(wins + gain, target);
    PrefsStore::SetInt(cv_Z4K9SpaceMissionCntNew, wins);
    PrefsStore::SetTime(cv_Z4K9SpaceMissionTimeNew, now);
    Backend().SaveGroupData(mission.GetSpaceMissionGroupKind(),
                            {IntDataField("SpaceMissionCnt", wins), DataTimeDataField("SpaceMissionTime", now)});
    mission.RefreshSpaceMissionRank(false);
  }
  if (auto& lava = Orvane_LavaMgr::GetInstance(); lava.IsLavaOpen()) {
    lava.AdvanceLavaStage();
    events.lava = true;
  }
  auto& streak = Orvane_WinStreakMgr::GetInstance();
  if (streak.IsWinStreakOpen() && !streak.IsWinStreakEnded()) {
    int stage = PrefsStore::GetInt(cv_Z4K9WinStreakStage);
    if (stage == 0 && PrefsStore::GetInt(cv_Z4K9LastWinStreakStage) > 0)
      PrefsStore::SetInt(cv_Z4K9LastWinStreakStage, 0);
    int next = std::min(stage + 1, streak.GetWinStreakMaxStage());
    if (next != stage) PrefsStore::SetInt(cv_Z4K9WinStreakStage, next);
  }
  if (Orvane_SlotMachineMgr::GetInstance().GetSlotMachineState()) {
    int gain = GetSlotCoinGain();
    ResourceMgr::AddResource(fr_SlotCoin, gain, "level", fq_SlotActivity);
    Raise(cv_Z4K9SlotActCoinCollect, gain);
    Raise(cv_Z4K9SlotActWinSteak, 1);
  }
  if (int coins = GetPiggyBankCoins()) Orvane_PiggyBankMgr::GetInstance().AddPiggyBankCoins(coins);
  return events;
}

Orvane_GameMgr::EndEvents Orvane_GameMgr::CountLoss() {
  EndEvents events;
  if (auto& mission = Orvane_SpaceMissionMgr::GetInstance(); mission.IsSpaceMissionOpen())
    mission.ResetSpaceMissionCount();
  if (auto& lava = Orvane_LavaMgr::GetInstance(); lava.IsLavaOpen()) {
    lava.FailLava();
    events.lava = true;
  }
  if (auto& cup = Orvane_CupRaceMgr::GetInstance(); cup.IsCupRaceOpen()) cup.ResetCupMultipleIndex();
  auto& streak = Orvane_WinStreakMgr::GetInstance();
  if (streak.IsWinStreakOpen() && !streak.IsWinStreakEnded()) streak.BreakWinStreak();
  auto& slot = Orvane_SlotMachineMgr::GetInstance();
  if (slot.GetSlotMachineState()) slot.ResetSlotWinStreak();
  return events;
}

void Orvane_GameMgr::BookVictory(int current, const FpsRecord& fps) {
  auto policy = [](std::string_view key) {
    return GlobalConfigTable::GetInstance().GetConfig(gl_user_level_policy, {key}).GetInt();
  };
  if (policy("begin_lv") <= current && current <= policy("end_lv")) {
    PrefsStore::SetFloat(cv_Z4K9GroupTime, PrefsStore::GetFloat(cv_Z4K9GroupTime) + TimeUsed);
    SetProperty("group_time", PrefsStore::GetFloat(cv_Z4K9GroupTime));
  }
  if (LevelData && Mode == fm_Round) {
    int rounds = Raise(cv_Z4K9RoundCompCnt, 1);
    Backend().SaveGroupData(Orvane_BackendMgr::kGraduates, {IntDataField("RoundCompCnt", rounds)});
    SetProperty("round_comp_cnt", Raise(cv_Z4K9TotalRoundCompCnt, 1));
    Backend().SaveData({IntDataField("RoundCompCnt", rounds)});
  }
  if (LevelData && Mode == fm_Normal && current < Level + 1) {
    PrefsStore::SetInt(cv_Z4K9CurLevel, Level + 1);
    Backend().SaveData({IntDataField("CurLevel", Level + 1)});
    SetProperty("current_level", Level + 1);
  }
  if (LifeSpent && ResourceMgr::GetCount(fr_Life) < std::max(LivesAtStart, CommonUtil::GetMaxLives())) {
    ResourceMgr::AddResource(fr_Life, 1, "level", fq_VictoryAddLife);
  }
  PlatformMgr::UpdateUserLevel();
  TrackVictoryMilestones();
  TrackLevelEnd("level_success", &fps);
  Raise(cv_Z4K9WinCountLogin, 1);

  // Slow devices lose the shadows on the first levels, and get them back when they turn out to be fast enough.
  constexpr int kSlow = 39;
  bool plain = PrefsStore::GetInt(cv_Z4K9DisableShadow) != 0, slow = fps.Max <= kSlow;
  if ((Level < 4 && slow && !plain) || (Level >= 4 && !slow && plain)) {
    PrefsStore::SetInt(cv_Z4K9DisableShadow, !plain);
    SetProperty("is_remove_shadow", !plain);
  }
}
