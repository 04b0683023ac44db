// The level that is played: its board, what lies on the floor and in the bar, the goals, the clock, and how it ended.
//
// A level goes from Prepare to Play, to Lose while a revive is offered, and to End. Whoever needs it to stand still
// keeps a PauseHold or a ClockHold. A thing counts for its goal the moment it is picked, so the last pick wins in
// mid-air. The tasks of a level end with it. Rules here, pictures elsewhere: the screen answers through IGameHud.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/app/task.h"
#include "game/core/singleton.h"
#include "game/core/tick.h"
#include "game/events/event.h"
#include "game/ids/products.h"
#include "game/ids/resources.h"
#include "game/match/board.h"
#include "game/match/entity_picker.h"
#include "game/match/match_entity.h"
#include "game/match/match_types.h"
#include "game/match/pause_hold.h"
#include "game/state/economy.h"
#include "game/state/level_config.h"

struct FpsRecord;

// How a level stands. Each time one is loaded it begins with a new one.
struct LevelRun {
  GameState State = GameState::Prepare;
  bool IsVictory = false, LostBySlotFull = false;
  int Stars = 0;
  float TimeLeft = 0, TimeUsed = 0, FreezeLeft = 0;
  int VideoReviveCount = 0, CoinReviveCount = 0, RevivePopCount = 0, ReviveCount = 0, FreeRevive = 0;
  bool UsedPreProp1 = false, UsedPreProp2 = false;
  std::vector<ResKind> FreeProps, AdProps;
  int Assist = 0;
  bool ForceAssist = false;
  float ItemsScale = 1, PadItemScale = 1;
  std::vector<Orvane_CollectEntityData> Collected;
  std::vector<Orvane_LevelEntityInfo> Goals;
  GuideKind Guide = ez_None;
  bool GuideRunning = false;
  std::string GuideEntityId;
};

class Orvane_GameMgr final : public Singleton<Orvane_GameMgr>, public ITickable, public LevelRun {
 public:
  static constexpr int kSlots = 7;

  // --- Which level it is, and what it cost ---------------------------------------------------------------------------
  std::optional<Orvane_LevelData> LevelData;
  int& Level = ResourceMgr::Playing.Level;
  GameMode& Mode = ResourceMgr::Playing.Mode;  // of the last level; none before the first
  ::Difficulty Difficulty = fl_Normal;
  int LevelMode = 0, LevelVariant = 0;
  bool HasVariants = false, VariantMissing = false, DoubleCollect = false;
  std::vector<ResKind> PreProps;
  bool HasAdStartFlag = false;  // set by the views that offer an ad before a level
  bool LifeSpent = false;
  int LivesAtStart = 0;

  // --- Where it is played --------------------------------------------------------------------------------------------
  bool EditorMode = false, NewDrop = false;
  std::optional<Board> board;                                    // from EnterGame to LeaveGame
  std::vector<Orvane_MatchEntity*> FloorEntities, SlotEntities;  // as they were made; left to right
  IGameHud* Hud = nullptr;

  void EnterGame(bool editor);
  void LeaveGame();
  void Tick() override;
  bool Paused() const { return pauses_ > 0; }
  bool CanPause() const { return !GuideRunning && State != GameState::End; }

  void FitToEditorView();
  void RefitBoard();

  // --- Starting ------------------------------------------------------------------------------------------------------
  bool HasLevelData(int level) const;  // and a life; below 0: the current level
  bool HasRoundLevelData(int round) const;
  static bool HasLife();
  bool StartLevel(bool inGame, int level, const std::vector<ResKind>& preProps);
  bool StartRoundLevel(bool inGame, int round, const std::vector<ResKind>& preProps);
  bool StartGivenLevel(bool inGame, const Orvane_LevelData& data);  // as the player's current level: for scripts
  void StartTryLevel(const Orvane_LevelData& data, bool forceAssist);
  void LoadLevel(bool forceAssist);

  // --- Things --------------------------------------------------------------------------------------------------------
  void BuildEntities(const Orvane_LevelData* data, int assist, int collectCount,
                     std::vector<Orvane_LevelEntityInfo>* goals);
  void ScatterEntities();
  void DestroyEntities();
  Orvane_MatchEntity* SpawnSpecialEntity(const std::string& id, EntityKind kind);

  // --- The bar -------------------------------------------------------------------------------------------------------
  bool AddToSlot(Orvane_MatchEntity* entity);
  void CheckSlotMatches();
  void RealignSlotEntity(Orvane_MatchEntity& entity);
  void ReturnEntitiesToFloor(bool reslot, std::vector<Orvane_MatchEntity*> entities);  // none: all of the bar
  bool HasPendingMatch() const;
  int GetSlotCount() const { return static_cast<int>(SlotEntities.size()); }
  bool IsSlotBarSettled() const;
  static glm::vec3 GetSlotPosition(int index);  // seen from SlotAnchor
  glm::vec3 GetSlotWorldPosition(int index) const;

  // --- Goals and clock -----------------------------------------------------------------------------------------------
  void ChangeGoal(const std::string& id, int delta);
  int GetGoalTotal(const std::string& id) const;  // "": of all
  int CountFloorEntities(const std::string& id) const;
  int CountGoalEntitiesLeft() const;
  int GetGoalTotalAtStart() const;
  void AddLevelTime(float seconds);
  void EnterLose(bool slotFull);

  // --- Boosters ------------------------------------------------------------------------------------------------------
  bool UseMagnet();
  bool ReturnSlotEntity(int index);
  bool UseFan();
  bool UseFreeze();
  bool HasActiveProp(ResKind prop) const;
  void AddActiveProp(ResKind prop) { FreeProps.push_back(prop); }
  void RemoveActiveProp(ResKind prop);
  void ApplySpecialEntity(const Orvane_MatchEntity& entity);
  void ApplyRewardEntity(const std::string& id, EntityKind kind);
  void AddCollected(const std::string& id, int count);

  // --- Revive and end ------------------------------------------------------------------------------------------------
  int GetReviveCount() const { return ReviveCount - FreeRevive; }  // below 0: the next one is free
  int GetRevivePrice() const;
  void ResumeAfterRevive(StoreNode how);
  void FinishLevel(bool victory, bool quit);
  // To the analytics, with all that counts.
  void TrackLevelEnd(const char* event, const FpsRecord* fps = nullptr) const;
  void TrackRevive(int price, bool video) const;

  std::vector<Orvane_CollectShowData> GetCollectShowData(bool onlyCounted) const;

  // Kept by ClockHold (pause_hold.h).
  void AddPause(int change) { pauses_ += change; }

 private:
  friend Singleton<Orvane_GameMgr>;
  Orvane_GameMgr() = default;

  void RunInLevel(engine::Task task);  // ends with the level
  void StopLevelTasks();
  void EndFreeze();

  void BringBackStrays();

  // level_start.cpp
  std::optional<Orvane_LevelData> LoadLevelVariant(GameMode mode, int level, int wanted);
  void Begin(bool inGame);
  bool SpendEntryCosts(const std::vector<ResKind>& preProps);
  void NoteBoosters();
  void ChooseAssist();
  void ChoosePadScale();
  int GetCollectEntityCount() const;
  void TrackLevelEnter() const;
  // spawn.cpp
  void SpawnEntities(const Orvane_LevelData& data, int assist, int collectCount,
                     std::vector<Orvane_LevelEntityInfo>* goals);
  void SpawnTutorialEntities(const Orvane_LevelData& data, std::vector<Orvane_LevelEntityInfo>* goals);
  int ScaledCount(int count) const;
  Orvane_MatchEntity* MakeEntity(const Orvane_MatchEntityData& data);
  void DropInPile();
  void DropInLayers();
  // slot_bar.cpp
  void RemoveMatch(int start, int count);
  void PlayEliminate(const std::vector<engine::Ref<Orvane_MatchEntity>>& removed);
  void PlayComboSound();
  // goals.cpp
  void ShowTimeUp();
  void CheckSlotFull();
  bool AnythingInTheBarMoves() const;
  engine::Task RunSlotFull();
  engine::Task RunVictory(UIViewId scene);
  engine::Task RunFail(UIViewId scene);
  // boosters.cpp
  void BlowFloorEntities();
  engine::Task RunAddTime(int seconds);
  engine::Task RunLightning(int rounds);
  engine::Task RunLightningStrikes(std::vector<engine::Ref<Orvane_MatchEntity>> struck);
  engine::Task RunPreProps(std::vector<ResKind> props);
  engine::Task RunClaimProps();
  engine::Task RunCrownBonus();
  // level_end.cpp
  WonLevel AsWon() const;
  std::vector<Orvane_CollectShowData> CollectGains() const;
  void CountVictory();
  void BookVictory(int current, const FpsRecord& fps);
  // start_sequence.cpp
  void SelectLevelGuide();
  engine::Task RunLevelGuide();
  void PickForUndo();
  bool HeapLies() const;
  engine::Task RunLevelStart();

  int pauses_ = 0;
  std::vector<Orvane_CollectShowData> brought_;  // by the level that was won
  std::vector<engine::TaskHandle> tasks_;
  int pick_counter_ = 0, combo_index_ = 0;
  double last_fan_ = -2, last_combo_ = -3;
  std::optional<FingerHold> lost_;  // while a revive is offered
};
