// A running level: starting one, picking things as a finger does, and what lies where.
#include "game/tools/drive/match_words.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>

#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "engine/ui/canvas.h"
#include "game/core/ui_mgr.h"
#include "game/match/entity_picker.h"
#include "game/match/game_mgr.h"
#include "game/start/game_state.h"
#include "game/tools/drive/drive.h"
#include "game/tools/drive/screen_words.h"
#include "game/tools/hands.h"

namespace drive {
namespace {

Orvane_GameMgr& Game() { return Orvane_GameMgr::GetInstance(); }

// A level that begins anew in its place leaves open what lies over the old one.
void CloseResults() {
  for (UIViewId view : {dz_TimeUp, dz_SlotFull, dz_Victory, dz_Fail, dz_Awards}) {
    UIViewCtrlBase* ctrl = UIMgr::GetInstance().GetCtrl(view);
    while (ctrl && ctrl->Busy) PlayFrame();
    if (UIMgr::GetInstance().IsUIOpen(view)) UIMgr::GetInstance().CloseViewImmediately(view);
  }
}

void StartLevel(const Words& words) {
  const std::string& which = words.at(0);
  if (GameStateMgr::CurrentState() == gv_Init) throw Failure("the game still starts: until main");
  while (GameStateMgr::IsSwitching()) PlayFrame();
  bool in_game = GameStateMgr::CurrentState() == gv_Game;
  CloseResults();
  if (which.find_first_not_of("0123456789") == std::string::npos) {
    if (!Game().StartLevel(in_game, std::stoi(which), {})) throw Failure("refused");
  } else if (which == "round") {
    if (!Game().StartRoundLevel(in_game, -1, {})) throw Failure("refused");
  } else {
    std::string text, error;
    if (!engine::paths::ReadFile(FileOf(which), &text)) throw Failure("cannot be read: " + which);
    auto level = LevelConfigLoader::ReadLevelText(text, &error);
    if (!level) throw Failure(error);
    if (!Game().StartGivenLevel(in_game, *level)) throw Failure("refused");
  }
  for (int frames = 0; GameStateMgr::IsSwitching() || Game().State != GameState::Play; ++frames) {
    if (frames > 600) throw Failure("does not begin");
    PlayFrame();
  }
}

// A point where a finger meets this thing and no other; false when it is covered there.
bool FindPoint(const Orvane_MatchEntity& entity, glm::vec2* pixel) {
  static constexpr glm::vec2 around[] = {{0, 0},      {0.25f, 0},   {-0.25f, 0},  {0, 0.25f},
                                         {0, -0.25f}, {0.3f, 0.3f}, {-0.3f, 0.3f}};
  float unit = 100 * engine::canvases::PixelsPerUnit();
  glm::vec2 middle = Game().board->GameCamera->WorldToPixel(entity.GetObject().Position());
  for (glm::vec2 off : around) {
    *pixel = middle + off * unit;
    if (Orvane_EntityPicker::GetInstance().FindEntityAt(*pixel) == &entity) return true;
  }
  return false;
}

// Of the things with this id, or of all in an order that changes: the first that a finger can reach.
std::optional<glm::vec2> FindOpen(const std::string& id) {
  std::vector<Orvane_MatchEntity*> wanted;
  for (Orvane_MatchEntity* entity : Game().FloorEntities) {
    if (id == "any" || entity->Id == id) wanted.push_back(entity);
  }
  // The script's own dice: picks change a game, not its chances.
  static engine::Random dice(7);
  for (size_t i = wanted.size(); id == "any" && i > 1; --i) {
    std::swap(wanted[i - 1], wanted[static_cast<size_t>(dice.Int(0, static_cast<int>(i)))]);
  }
  glm::vec2 pixel;
  for (const Orvane_MatchEntity* entity : wanted) {
    if (FindPoint(*entity, &pixel)) return pixel;
  }
  return {};
}

void Pick(const Words& words) {
  std::optional<glm::vec2> thing = FindOpen(words.at(0));
  if (thing) return Tap(*thing);
  if (words[0] != "any") throw Failure("none lies open: " + words[0]);
}

// What the goals want lies below others: away with those that go at a tap, or of which the rest of a three is in reach,
// the smallest rest first.
std::optional<glm::vec2> FindOnTop() {
  std::map<std::string, size_t> held;
  for (const Orvane_MatchEntity* entity : Game().SlotEntities) ++held[entity->Id];
  std::map<std::string, std::vector<glm::vec2>> open;
  glm::vec2 pixel;
  for (const Orvane_MatchEntity* entity : Game().FloorEntities) {
    if (!FindPoint(*entity, &pixel)) continue;
    if (entity->Kind != fn_Normal) return pixel;
    open[entity->Id].push_back(pixel);
  }
  std::optional<glm::vec2> best;
  size_t least = 4;
  for (const auto& [id, places] : open) {
    const size_t missing = 3 - held[id] % 3;
    if (places.size() >= missing && missing < least) best = places.front(), least = missing;
  }
  return best;
}

// Taps what the goals want, until the level is won. A lesson on the way is followed, an offer refused.
void Win(const Words& words) {
  constexpr const char* way_on[] = {"hand_pos_rect", "refuse_txt"};
  constexpr int kMost = 600;  // taps
  StartLevel(words);
  PlaySeconds(3);  // first everything falls
  for (int taps = 0; Game().State == GameState::Play; ++taps) {
    if (taps == kMost) throw Failure("is not won");
    if (hands::PopupInFront()) {
      std::optional<glm::vec2> button = hands::FindButton(way_on);
      if (!button) throw Failure("a view lies over the level");
      Tap(*button);
      PlaySeconds(0.2);
      continue;
    }
    const auto& goals = Game().Goals;
    auto goal = std::find_if(goals.begin(), goals.end(), [](const auto& one) { return one.Count > 0; });
    if (goal == goals.end()) throw Failure("has no goals");
    std::optional<glm::vec2> thing = FindOpen(goal->Id);
    if (!thing) thing = FindOnTop();
    if (thing) Tap(*thing);  // else a lightning takes the last ones
    PlaySeconds(0.2);
  }
  if (!Game().IsVictory) throw Failure("lost");
}

}  // namespace

void AddMatchWords() {
  AddCommand("level", StartLevel);
  AddCommand("win", Win);
  AddCommand("pick", Pick);
  AddCommand("floor", [](const Words&) {
    for (const Orvane_MatchEntity* entity : Game().FloorEntities) {
      glm::vec3 p = entity->GetObject().LocalPosition();
      char place[60];
      std::snprintf(place, sizeof place, "  %.2f %.2f %.2f", p.x, p.y, p.z);
      Print(entity->Id + place + (entity->IsUncovered() ? "  open" : "") + (entity->IsGoal ? "  goal" : ""));
    }
  });
  AddCommand("bar", [](const Words&) {
    for (const Orvane_MatchEntity* entity : Game().SlotEntities) Print(entity->Id);
  });
  AddCommand("goals", [](const Words&) {
    for (const auto& goal : Game().Goals) Print(goal.Id + " " + std::to_string(goal.Count));
  });
  AddCondition("state", [](const Words& w) { return w.at(0) == NameOf(Game().State); });
  AddCondition("bar", [](const Words& w) { return Compare(std::to_string(Game().GetSlotCount()), w.at(0), w.at(1)); });
  AddCondition("inside", [](const Words&) {  // everything lies between the walls
    glm::vec2 half = Game().board->FloorSize / 2.0f + 0.1f;
    return std::all_of(Game().FloorEntities.begin(), Game().FloorEntities.end(), [&](const auto* entity) {
      glm::vec3 p = entity->GetObject().LocalPosition();
      return std::abs(p.x) < half.x && std::abs(p.z) < half.y && p.y > 0;
    });
  });
  AddCondition("winnable", [](const Words&) {  // the floor holds what the goals still want
    return std::all_of(Game().Goals.begin(), Game().Goals.end(),
                       [](const auto& goal) { return Game().CountFloorEntities(goal.Id) >= goal.Count; });
  });
  AddCondition("time", [](const Words& w) { return Compare(std::to_string(Game().TimeLeft), w.at(0), w.at(1)); });
  AddCount("floor", [] { return static_cast<double>(Game().FloorEntities.size()); });
}

}  // namespace drive
