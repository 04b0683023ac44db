/*
 * Plays a race's standings from what the player saw last to what is known now, and settles the
 * race when the view closes. Opening and each change event draw through Refresh, while Update
 * keeps asking for news. Claim only notes the wish and closes the view, so that settling has a
 * single path, through Close.
 */
#include "game/events/races/race_ranking.h"

#include <algorithm>

#include "game/core/localization.h"
#include "game/core/task_runner.h"
#include "game/levelflow/next_level.h"
#include "game/platform/platform_mgr.h"
#include "game/state/main_pop_entry.h"
#include "game/widgets/time_left.h"

using engine::Ease;

namespace {

// Runs on after the ranking has closed, so it takes the race and a copy of back_to, nothing of the
// view.
engine::Task GoOn(const GroupRace* race, UIViewId back_to) {
  QueueHold hold;
  co_await CommonUtil::WaitViewClosed(race->Race().ranking);
  co_await CommonUtil::WaitViewClosed(race->Race().awards);
  if (back_to == dz_Level) {
    CommonUtil::OpenNextLevelView();
  } else if (!race->HasGroup() && race->CanJoin()) {
    UIMgr::GetInstance().OpenView(race->Race().intro);
  }
}

}  // namespace

void RaceRanking::Init(GroupRace& race, std::vector<RaceLane*> lanes, const UIElement& time, const UIElement& status) {
  race_ = &race, lanes_ = std::move(lanes), status_ = status;
  for (RaceLane* lane : lanes_) lane->Show({});
  FollowTimeLeft(time, [&race] { return race.GetTimeLeft(); });
}

void RaceRanking::Open() {
  claims_ = false;
  Refresh();
  PlatformMgr::HideBanner();
  for (RaceLane* lane : lanes_) lane->Drift(true);
}

void RaceRanking::ShowStatus() {
  // The order matters: a winner who has yet to claim may also find all prizes taken, and must not
  // read that he failed.
  const char* what = race_->IsEnded()          ? "OverDesc"
                     : race_->HasUnclaimed()   ? "CompleteDesc"
                     : race_->ArePrizesTaken() ? "FailedDesc"
                                               : "RankDesc";
  LocalizationMgr::GetInstance().SetLocalizedFormat(&status_.text(), race_->Race().field + std::string(what),
                                                    LocalizationMgr::kDescription, race_->GetTarget());
}

// What is stored as shown comes first: whoever closes the view meanwhile has seen it all.
void RaceRanking::Refresh() {
  moves_.Complete();
  ShowStatus();
  std::vector<RaceRankEntry> racers = race_->GetRacers();
  if (racers.empty()) return;
  // Read before SaveLocalData overwrites it, or nobody would seem to have moved.
  const auto shown = race_->LoadLocalData();
  race_->SaveLocalData();
  moves_ = {};
  int goal = race_->GetTarget();
  for (size_t i = 0; i < lanes_.size(); ++i) {
    RaceMove move{.goal = goal};
    if (i >= racers.size()) {
      lanes_[i]->Show(move);
      continue;
    }
    const RaceRankEntry& racer = racers[i];
    auto last = std::ranges::find(shown, racer.Member.EncryptUserId, &ResourceMgr::RaceLocalData::UserIDMd5);
    bool known = last != shown.end(), wins = race_->IsPrizeWinner(racer);
    // Points into the local list, so a lane may use it during Show and Fly but must not keep it.
    move.racer = &racer;
    // A racer not seen before starts at his present count and does not fly.
    move.from = known ? std::clamp(last->Count, 0, goal) : racer.Count;
    // With goal 10 and three prizes, a racer stored at rank 2 with 9 wins who now has 10 lands;
    // stored with 10, he has landed already.
    move.landed = wins && (!known || (last->Rank <= race_->GetPrizePlaces() && last->Count >= goal));
    move.lands = wins && !move.landed;
    lanes_[i]->Show(move);
    if (move.from != racer.Count || move.lands) lanes_[i]->Fly(move, moves_);
  }
}

void RaceRanking::Update() {
  // News during the moves would make Refresh cut them short, so it waits for their end.
  if (!moves_.Running() && look_.Due() && !race_->HasUnclaimed()) race_->RefreshRank(false);
}

void RaceRanking::Claim() {
  claims_ = true;
  UIMgr::GetInstance().CloseView(race_->Race().ranking);
}

void RaceRanking::Close() {
  moves_.Complete();
  for (RaceLane* lane : lanes_) lane->Drift(false);
  // Before GoOn, which offers the next race only if this one has been left.
  race_->Settle(claims_);
  RunTask(GoOn(race_, back_to_));
  PlatformMgr::BringBackBanner();
}

engine::Tween RaceRanking::PlayOpen(engine::Object* all) {
  all->SetLocalScale(1.01f);
  return engine::Sequence()
      .Append(engine::ScaleTo(all, 0.99f, 0.15).SetEase(Ease::kInSine))
      .Append(engine::ScaleTo(all, 1, 0.15).SetEase(Ease::kOutSine));
}
