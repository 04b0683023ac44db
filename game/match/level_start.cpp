// From a wish to play to a running level: what must be there, what it costs, which file, and how hard.
#include <algorithm>

#include "game/core/event_system.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/res_mgr.h"
#include "game/core/sound_mgr.h"
#include "game/core/ui_mgr.h"
#include "game/match/game_mgr.h"
#include "game/platform/ads_wrapper.h"
#include "game/platform/analytics_tracker.h"
#include "game/platform/online_settings.h"
#include "game/platform/platform_mgr.h"
#include "game/start/game_state.h"
#include "game/state/economy.h"
#include "game/state/feature_records.h"
#include "game/state/item_mgr.h"
#include "game/state/online_params.h"
#include "outside/publisher/publisher.h"

namespace {

Orvane_GlboalConfigData Online(GlobalConfigId kind, std::string_view key) {
  return GlobalConfigTable::GetInstance().GetConfig(kind, {key});
}

// A negative number asks for the saved one, here and in the next function.
int CurrentLevel(int level) { return level < 0 ? PrefsStore::GetInt(cv_Z4K9CurLevel) : level; }
int CurrentRound(int round) { return round < 0 ? PrefsStore::GetInt(cv_Z4K9RoundCompCnt) : round; }

bool HasFreeUse(ResKind kind) { return Orvane_ItemMgr::GetInstance().IsInfinityActive(kind); }

// The publisher's word, unless a tester chose one.
int GetLevelMode(int level) {
  // Choices 1 to 4 stand for modes 0 to 3; any other value leaves the mode to PlatformMgr.
  int chosen = PrefsStore::GetInt(cv_Z4K9DebugLvMode);
  if (chosen >= 1 && chosen <= 3) return chosen - 1;
  return chosen == 4 ? 3 : PlatformMgr::GetLevelMode(level);
}

// Slow devices play without.
bool ShadowsWanted() {
  // Shadows go just when the online switch is on and this device has been marked, which
  // BookVictory does after a slow level.
  return !Online(gl_misc_config, "disable_shadow").GetBool() || PrefsStore::GetInt(cv_Z4K9DisableShadow) <= 0;
}

void TrackBoardSize(glm::ivec2 cells) {
  if (PrefsStore::HasKey(cv_Z4K9GridCellArea)) return;
  int area = cells.x * cells.y;
  PrefsStore::SetInt(cv_Z4K9GridCellArea, area);
  PlatformMgr::SetTAOnce([area](auto& values) { values["grid_cell_area"] = area; });
}

}  // namespace

// --- May it start? ---------------------------------------------------------------------------------------------------

bool Orvane_GameMgr::HasLife() { return HasFreeUse(fr_InfinityLife) || ResourceMgr::GetCount(fr_Life) > 0; }

// False also when there is no life to play with, not just when the level's data is missing.
bool Orvane_GameMgr::HasLevelData(int level) const {
  return LevelConfigLoader::GetLevelData(CurrentLevel(level)).has_value() && HasLife();
}

bool Orvane_GameMgr::HasRoundLevelData(int round) const {
  return LevelConfigLoader::GetGraduateRoundLevelData(CurrentRound(round)).has_value() && HasLife();
}

bool Orvane_GameMgr::StartLevel(bool inGame, int level, const std::vector<ResKind>& preProps) {
  if (GameStateMgr::IsSwitching() || !HasLevelData(level)) return false;
  level = CurrentLevel(level);
  LevelMode = GetLevelMode(level);
  LevelData = LoadLevelVariant(fm_Normal, level, LevelMode);
  Mode = fm_Normal;
  Level = level;
  Difficulty = LevelConfigLoader::GetLevelDifficulty(level);
  DoubleCollect = HasFreeUse(fr_InfinityDoubleCollect);
  // Costs come before Begin, which may load the level at once, and loading reads the boosters
  // stored here.
  SpendEntryCosts(preProps);
  if (level >= 1 && level <= 50) AnalyticsTracker::TrackOnce("1_star_lv" + std::to_string(level) + "_act");
  Begin(inGame);
  return true;
}

bool Orvane_GameMgr::StartRoundLevel(bool inGame, int round, const std::vector<ResKind>& preProps) {
  if (GameStateMgr::IsSwitching() || !HasRoundLevelData(round)) return false;
  round = CurrentRound(round);
  // File and round are two numbers: the file picks the mode and the data, while the round is what
  // Level keeps and what sets the difficulty.
  int file = LevelConfigLoader::GetGraduateRoundLevelId(round);
  LevelMode = GetLevelMode(file);
  LevelData = LoadLevelVariant(fm_Round, file, LevelMode);
  Mode = fm_Round;
  Level = round;
  Difficulty = LevelConfigLoader::GetGraduateRoundDifficulty(round);
  DoubleCollect = HasFreeUse(fr_InfinityDoubleCollect);
  SpendEntryCosts(preProps);
  Begin(inGame);
  return true;
}

// Within the game the level is loaded on the spot. Otherwise its data waits in the members while
// the game state is switched to.
void Orvane_GameMgr::Begin(bool inGame) {
  if (inGame) {
    LoadLevel(false);
  } else {
    GameStateMgr::SwitchState(gv_Game);
  }
}

bool Orvane_GameMgr::StartGivenLevel(bool inGame, const Orvane_LevelData& data) {
  if (!HasLife()) return false;
  LevelData = data;
  Mode = fm_Normal;
  // The given data is played as the player's current level in normal mode, so a win moves him on
  // like any other.
  Level = CurrentLevel(-1);
  Difficulty = data.Difficulty;
  LevelMode = LevelVariant = 0;
  HasVariants = VariantMissing = DoubleCollect = false;
  SpendEntryCosts({});
  Begin(inGame);
  return true;
}

void Orvane_GameMgr::StartTryLevel(const Orvane_LevelData& data, bool forceAssist) {
  // A trial costs nothing and brings no boosters. LifeSpent has to be false, or a win could give
  // back a life that was spent on the level before.
  LifeSpent = false;
  PreProps.clear();
  LevelData = data;
  Mode = fm_Try;
  Difficulty = data.Difficulty;
  Level = data.LevelID;
  LevelMode = LevelVariant = 0;
  EditorMode = HasVariants = VariantMissing = DoubleCollect = false;
  LoadLevel(forceAssist);
}

// Modes 0 and 1 stand for each other's files.
std::optional<Orvane_LevelData> Orvane_GameMgr::LoadLevelVariant(GameMode mode, int level, int wanted) {
  if (mode == fm_Normal) {
    // A repeated level borrows another's files. The member Level keeps the number that was asked
    // for, as just this parameter changes.
    if (auto repeat = LevelConfigLoader::GetRepeatLevel(level)) level = repeat->Level;
  }
  // File 1 stands for the whole set: without it the level counts as having no variants, and
  // ChooseAssist may scale the toys instead.
  HasVariants = LevelConfigLoader::LoadLevelData(level, 1).has_value();
  LevelVariant = 0;
  VariantMissing = false;
  if (HasVariants) {
    // So 0 loads file 1, 1 loads file 0, and 2 and 3 load their own. If 3 is missing, file 0 is
    // taken and VariantMissing set, while HasVariants stays true.
    LevelVariant = wanted == 0 ? 1 : wanted == 1 ? 0 : wanted;
    if (auto variant = LevelConfigLoader::LoadLevelData(level, LevelVariant)) return variant;
    VariantMissing = true;
    LevelVariant = 0;
  }
  return LevelConfigLoader::LoadLevelData(level, 0);
}

bool Orvane_GameMgr::SpendEntryCosts(const std::vector<ResKind>& preProps) {
  // Taken before the life is spent, as BookVictory measures the refund against it.
  LivesAtStart = ResourceMgr::GetCount(fr_Life);
  LifeSpent = false;
  if (!HasFreeUse(fr_InfinityLife)) {
    // On failure the new list of boosters isn't taken over and none of them is paid for.
    if (!ResourceMgr::AddResource(fr_Life, -1, "levels", fq_EnterLv, true)) return false;
    LifeSpent = true;
  }
  PreProps = preProps;
  for (ResKind prop : PreProps) {
    if (!HasFreeUse(prop)) ResourceMgr::AddResource(prop, -1, "levels", fq_UsePreProp, false, false, true);
  }
  return true;
}

// --- Loading ---------------------------------------------------------------------------------------------------------

void Orvane_GameMgr::LoadLevel(bool forceAssist) {
  if (!LevelData) return GameLog::LogError("没有关卡数据");
  StopLevelTasks();  // of a level that is played again
  auto& sound = SoundMgr::GetInstance();
  sound.FadeOutSound(o_SOUND_LOSE);
  if (sound.GetCurrentMusic().empty()) sound.PlayMusicFadeIn(o_SOUND_GAME_BG);
  board->SceneLight->SetSoftShadows(ShadowsWanted());
  ResourceMgr::LoadSnapshot();
  ResourceMgr::LastLevelResult = 0;
  PrefsStore::Raise(cv_Z4K9EnterLevelCountLogin, 1);

  UIMgr::GetInstance().OpenView(dz_Game);
  // The floor is measured below, by ChoosePadScale and TrackBoardSize, so the layout has to come
  // first.
  board->LayoutBoard(Hud);
  EndFreeze();
  // Puts the values of the run that aren't named here back to their defaults, so whatever the next
  // calls choose must come after it.
  LevelRun::operator=({.TimeLeft = static_cast<float>(LevelData->Duration), .ForceAssist = forceAssist});
  ChooseAssist();
  ChoosePadScale();
  TrackBoardSize(board->FloorCells());
  NoteBoosters();
  FreeRevive = Online(gl_misc_config, "free_revive_lv").GetInt() >= Level;
  // NoteBoosters and both choices come first, since this tells their results.
  TrackLevelEnter();
  publisher::Tell("onLvStart",
                  {{"level", std::to_string(Level)}, {"topic", "main"}, {"mode", std::to_string(LevelMode)}});
  PrefsStore::SetBool(cv_Z4K9IsInGame, true);
  PrefsStore::SetInt(cv_Z4K9GameType, Mode);

  BuildEntities(&*LevelData, Assist, GetCollectEntityCount(), &Goals);
  HiddenToy toy = ToyOfEvents();
  // Toys carried over count as collected from the start, and must be in the list before the
  // dispatch below announces it.
  if (toy.carried > 0) Collected.push_back({toy.id, toy.carried});
  ZEventSystem::Dispatch(bw_OnGameCollectEntity);
  TickDispatcher::GetInstance().Add(this, 2);
  ZEventSystem::Dispatch(bw_OnStartGame);

  SelectLevelGuide();
  TellEvents([](GameEvent& event) { event.LevelBegan(); });
  RunInLevel(RunLevelStart());
}

// What the player brings along, and what is free for a while.
void Orvane_GameMgr::NoteBoosters() {
  auto chosen = [this](ResKind prop) { return std::find(PreProps.begin(), PreProps.end(), prop) != PreProps.end(); };
  UsedPreProp1 = chosen(fr_PreProp1);
  UsedPreProp2 = chosen(fr_PreProp2);
  for (ResKind prop : ObjectUtil::kProps) {
    if (HasFreeUse(prop)) FreeProps.push_back(prop);
  }
}

// Help after failures, and more or fewer things where a level has no variants of its own.
void Orvane_GameMgr::ChooseAssist() {
  const Orvane_LevelData& data = *LevelData;
  if (ForceAssist) {
    Assist = data.Assist;
    return;
  }
  // With an Ease of 3 the help starts after the third failure; 0 turns it off.
  if (data.Ease > 0 && ResourceMgr::GetLevelFailTimes(Level) >= data.Ease) Assist = data.Assist;
  bool scaled = !HasVariants && LevelMode >= 0 && LevelMode < static_cast<int>(data.ModeScales.size());
  if (scaled) ItemsScale = data.ModeScales[static_cast<size_t>(LevelMode)];
}

// A tablet's larger floor takes more things. Measured once for each player, at his first level.
void Orvane_GameMgr::ChoosePadScale() {
  if (!PrefsStore::HasKey(cv_Z4K9PadItemScale)) {
    // The area is counted in units of 63: a floor of 9 by 8 gives about 1.14. State 1 takes that
    // as the scale if it is above 1, while higher states look the scale up in a list.
    float area = board->FloorSize.x * board->FloorSize.y / 63;
    int state = AdsWrapper::IsPad() ? Online(gl_grid_area_policy, "state").GetInt() : 0;
    if (state == 1 && area > 1) PadItemScale = area;
    if (state > 1) {
      for (const auto& policy : Online(gl_grid_area_policy, "polocy").GetArray()) {
        bool here =
            policy["enable"].GetBool() && policy["begin_lv"].GetInt() <= Level && Level <= policy["end_lv"].GetInt();
        if (!here) break;
        if (area < policy["area_scale_from"].GetFloat() || area > policy["area_scale_end"].GetFloat()) continue;
        PadItemScale = policy["items_count"].GetFloat();
        break;
      }
    }
    // Stored even when nothing above applied, which is what keeps later levels from measuring
    // again.
    PrefsStore::SetFloat(cv_Z4K9PadItemScale, PadItemScale);
  }
  bool applies = Level >= Online(gl_grid_area_policy, "begin_lv").GetInt();
  // Below the policy's first level the scale is 1, but the stored value is kept for later.
  PadItemScale = applies ? PrefsStore::GetFloat(cv_Z4K9PadItemScale) : 1;
}

int Orvane_GameMgr::GetCollectEntityCount() const {
  HiddenToy toy = ToyOfEvents();
  bool counts = Mode == fm_Normal || Mode == fm_Round;
  // Trial levels, events without a toy and toys without a template all give 0.
  return counts && toy.count > 0 && Orvane_ResMgr::GetInstance().GetEntityTemplate(toy.id) ? toy.count : 0;
}
