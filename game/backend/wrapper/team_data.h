// What a team says on its board, and how the player stands with its events.
#pragma once

#include <string>
#include <vector>

#include "game/backend/client/teams.h"
#include "game/core/date_time.h"

// What the game adds to a line of its own; the board carries it.
struct HaldorMsgParam {
  int64_t GoldEndTIme = 0;  // the sender's golden portrait, in local time
  int64_t BlueEndTIme = 0, StarEndTIme = 0;
  bool IsGoldHelp = false;
  std::string WelfareId;  // which gift it is

  void Members(auto& member) {
    member("GoldEndTIme", GoldEndTIme), member("BlueEndTIme", BlueEndTIme), member("StarEndTIme", StarEndTIme);
    member("IsGoldHelp", IsGoldHelp), member("WelfareId", WelfareId);
  }
};

namespace HaldorDefine {

enum class TeamType { Public = 1, Private };
enum class TeamMsgType { None, Join, Leave, Kick, Help, Chat, AddAdmin, RemoveAdmin, Welfare };

struct TeamMsg {
  int MsgIndex = 0;  // in the backend's list
  std::string Id;    // empty for a line of the player's own that is still on its way
  TeamMsgType MsgType = TeamMsgType::None;
  std::string SenderIdMd5, SenderNickName;
  std::string KickMemberMd5, KickMemberNickName;
  int HelpMax = 0;                   // lives asked for
  std::vector<std::string> HelpCur;  // who gave one
  bool HasHelped = false;
  std::string Content;
  std::string AdminName, SetAdminMd5;
  DateTime SendTime;  // UTC
  int64_t SendTimeUnix = 0;
  bool IsMe = false;
  HaldorMsgParam MsgParam;
  std::string StrategyId;  // from here on of gifts
  int WelfareIndex = 0;
  std::vector<std::string> WelfareClaimList;  // who took it
  int64_t WelfareEndTime = 0;                 // ms since 1970
  bool HasClaimed = false;

  int Post = 0;  // tells lines on their way apart; 0 for what the backend has sent

  void Members(auto& member) {
    int type = static_cast<int>(MsgType);
    member("MsgIndex", MsgIndex), member("Id", Id), member("MsgType", type);
    member("SenderIdMd5", SenderIdMd5), member("SenderNickName", SenderNickName);
    member("KickMemberMd5", KickMemberMd5), member("KickMemberNickName", KickMemberNickName);
    member("HelpMax", HelpMax), member("HelpCur", HelpCur), member("HasHelped", HasHelped), member("Content", Content);
    member("AdminName", AdminName), member("SetAdminMd5", SetAdminMd5), member("SendTimeUnix", SendTimeUnix);
    member("IsMe", IsMe), member("MsgParam", MsgParam), member("StrategyId", StrategyId);
    member("WelfareIndex", WelfareIndex), member("WelfareClaimList", WelfareClaimList);
    member("WelfareEndTime", WelfareEndTime), member("HasClaimed", HasClaimed);
    MsgType = static_cast<TeamMsgType>(type);
  }
};

// As the backend tells it, and kept in the cache.
struct UserTeamData : ::UserTeamData {
  void Members(auto& member) {
    member("isBattleOpen", isBattleOpen), member("isBattleLessMinMember", isBattleLessMinMember);
    member("isBattleBan", isBattleBan), member("isTreasureOpen", isTreasureOpen);
    member("isTreasureChangeTeam", isTreasureChangeTeam);
  }
};

}  // namespace HaldorDefine
