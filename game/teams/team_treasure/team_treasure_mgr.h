// A team fills its treasure together, from Monday to Friday. Each level that a member wins adds lollipops; three boxes
// open on the way, one of each for everybody who helped. In the end the best three get endless lives.
#pragma once

#include "game/core/singleton.h"
#include "game/teams/team_events/team_event.h"

class Orvane_TeamTreasureMgr final : public Singleton<Orvane_TeamTreasureMgr>, public TeamEvent {
 public:
  static constexpr int kBoxes = 3;
  const std::vector<HaldorDefine::TeamEventMemberData>* GetMembers() const override;

  // By the treasure's level; no more than there are boxes, none without parameters.
  static std::vector<int> GetTeamTreasureStageTargets(int level);
  static std::vector<Orvane_PropConfig> GetTeamTreasureStageAwards(int box, int level);
  static Orvane_PropConfig GetTeamTreasureRankAward(int place);  // fr_None below the best

  bool IsBoxOpen(int box) const;  // the player took what is in it
  bool AllBoxesOpen() const;
  bool IsLockedOut() const;  // he has opened boxes with another team
  bool HasTeamTreasureClaim() const;

  enum class Claim { kDone, kNothingAdded, kNothingThere };
  // Pays it, and the place in the team when nothing more waits. Old standings hide what was reached since: with them
  // only the last box ends the treasure.
  Claim ClaimBox(int box, bool old_standings = false);
  // Closes a treasure that has nothing more for him, and pays his place. Only after the backend has said how it stands.
  void Settle();

 protected:
  TeamJoinResult ResultOf(const HaldorDefine::UserTeamData& flags) const override {
    return flags.isTreasureOpen ? TeamJoinResult::OK : TeamJoinResult::NotOpen;
  }
  bool IsBarred(const HaldorDefine::UserTeamData&) const override { return IsLockedOut(); }
  bool MayStart(DateTime start) const override;
  void Started(DateTime start) override;
  void EndWithoutPrize() override { End(); }

 private:
  friend Singleton;
  Orvane_TeamTreasureMgr();
  bool IsReached(int box) const;
  int GetOwnCount() const;
  std::vector<Orvane_PropConfig> EndIfOver();
  void End();
};
