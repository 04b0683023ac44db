/*
 * Decides what is played next and leads the player to the level view for it. NextLevel gives the
 * arguments of that view, and both ways of opening it treat an empty answer as the end of the
 * levels. SellLives turns a player without lives aside to the shop for them and hands over what is
 * needed to return.
 */
#include "game/levelflow/next_level.h"

#include "game/core/prefs_store.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/events/graduate/graduate_mgr.h"
#include "game/match/game_mgr.h"
#include "game/state/level_config.h"
#include "game/state/main_pop_entry.h"
#include "game/state/online_params.h"

namespace CommonUtil {

Args NextLevel() {
  if (Orvane_GraduateMgr::GetInstance().IsGraduateOpen()) return {fm_Round, PrefsStore::GetInt(cv_Z4K9RoundCompCnt)};
  int level = PrefsStore::GetInt(cv_Z4K9CurLevel);
  // The last level itself still counts: with a maximum of 500, level 500 gives arguments and 501
  // gives none.
  return level <= LevelConfigLoader::GetLevelMax() ? Args{fm_Normal, level} : Args();
}

Difficulty ShownDifficulty(GameMode mode, int number) {
  if (!GlobalConfigTable::GetInstance().GetConfig(gl_misc_config, {"show_hard_level"}).GetBool()) return fl_Normal;
  return mode == fm_Round ? LevelConfigLoader::GetGraduateRoundDifficulty(number)
                          : LevelConfigLoader::GetLevelDifficulty(number);
}

void OpenNextLevelView() {
  Args next = NextLevel();
  if (next.empty()) return Orvane_UIViewRoot::Instance()->ShowNotice("GraduateDesc1", true);
  UIMgr::GetInstance().OpenView(dz_Level, next);
}

engine::Task CloseAndOpenNextLevel(UIViewId id) {
  UIMgr& views = UIMgr::GetInstance();
  Args next = NextLevel();
  if (next.empty()) {
    views.CloseView(id);
    co_return;
  }
  // Both live in the coroutine until it ends, so they span the wait between the closing of one
  // view and the opening of the next.
  KeptBackground kept;
  QueueHold hold;
  views.CloseView(id);
  co_await WaitViewClosed(id);
  views.OpenView(dz_Level, next);
}

bool SellLives(UIViewId back_to, Args args) {
  UIMgr& views = UIMgr::GetInstance();
  if (Orvane_GameMgr::HasLife()) return false;
  // True without any view opened: the player has no life all the same, and the caller must not go
  // on.
  if (!views.GetCtrl(dz_BuyLives)) return true;
  KeptBackground kept;
  // The view to return to goes in front, so {fm_Normal, 12} becomes {back_to, fm_Normal, 12}.
  args.insert(args.begin(), back_to);
  views.CloseView(back_to);
  views.OpenView(dz_BuyLives, args);
  return true;
}

}  // namespace CommonUtil
