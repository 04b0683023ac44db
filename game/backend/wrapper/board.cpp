// The message board of the player's team: chat, requests for lives, gifts.
//
// What the player does shows at once and is taken back when it did not arrive. The digest of the backend's list says
// whether there is anything new; while a change is on its way or has failed, none is kept, so that the next answer is
// the whole board.
#include <algorithm>
#include <map>
#include <sstream>
#include <utility>

#include "engine/data/store.h"
#include "game/backend/client/team_board.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/backend/wrapper/cache.h"
#include "game/backend/wrapper/work.h"
#include "game/core/event_system.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"
#include "game/platform/platform_mgr.h"
#include "game/state/timed_privilege.h"

using backend_work::CodeOf;
using backend_work::kNoTeam;
using backend_work::Log;
using backend_work::LogError;
using HaldorDefine::TeamMsgType;
using Message = HaldorDefine::TeamMsg;  // TeamMsg is the backend's

namespace {

constexpr char kCache[] = "TeamMsgCache", kClaimed[] = "Haldor_TeamMsgClaimRecordKey";

struct TeamMsgList {
  std::string Md5;
  std::vector<Message> MsgList;
  void Members(auto& member) { member("Md5", Md5), member("MsgList", MsgList); }
};

// What a message holds beside its sender, by its kind.
struct RawTeamMsgContent {
  std::string md5UserId, kickedNickname;
  int sumProgress = 0;
  std::vector<std::string> curProgress;
  std::string chatContent, param, adminName, strategyId;
  int index = 0;
  int64_t endTime = 0;
  void Members(auto& member) {
    member("md5UserId", md5UserId), member("kickedNickname", kickedNickname), member("sumProgress", sumProgress);
    member("curProgress", curProgress), member("chatContent", chatContent), member("param", param);
    member("adminName", adminName), member("strategyId", strategyId), member("index", index),
        member("endTime", endTime);
  }
};

int64_t UtcNow() { return HaldorDefine::DateTimeToServerTime(TimeUtil::GetUtcNow()); }

bool Holds(const std::vector<std::string>& list, const std::string& text) {
  return std::find(list.begin(), list.end(), text) != list.end();
}
void AddTo(std::vector<std::string>& list, const std::string& text) {
  if (!Holds(list, text)) list.push_back(text);
}

HaldorMsgParam OwnParam() {
  return {.GoldEndTIme = HaldorDefine::DateTimeToServerTime(Orvane_GoldPortraitPrivilege::GetInstance().GetEndTime())};
}

HaldorMsgParam ParamOf(const std::string& text) {
  HaldorMsgParam param;
  if (!text.empty() && !json_record::FromJson(text, &param)) LogError("解析消息参数异常，{0}", text);
  return param;
}

Message Convert(const TeamMsg& raw, int index, const std::string& me) {
  Message msg;
  msg.MsgIndex = index;
  msg.Id = raw.id.value_or("");
  const bool known = raw.category >= 1 && raw.category <= static_cast<int>(TeamMsgType::Welfare);
  if (known) msg.MsgType = static_cast<TeamMsgType>(raw.category);
  msg.SenderIdMd5 = raw.md5SenderId.value_or("");
  msg.SenderNickName = raw.senderNickname.value_or("");
  msg.IsMe = msg.SenderIdMd5 == me;
  msg.SendTimeUnix = raw.createTime;
  msg.SendTime = HaldorDefine::ServerTimeToDateTime(raw.createTime);

  RawTeamMsgContent content;
  if (!json_record::FromJson(raw.content.value_or(""), &content)) {
    LogError("转换社团消息异常，消息内容:\n{0}", raw.content.value_or(""));
  }
  switch (msg.MsgType) {
    case TeamMsgType::Kick:
      msg.KickMemberMd5 = content.md5UserId;
      msg.KickMemberNickName = content.kickedNickname;
      break;
    case TeamMsgType::Help:
      msg.HelpMax = content.sumProgress;
      msg.HelpCur = content.curProgress;
      msg.HasHelped = Holds(msg.HelpCur, me);
      msg.MsgParam = ParamOf(content.param);
      break;
    case TeamMsgType::Chat:
      msg.Content = content.chatContent;
      msg.MsgParam = ParamOf(content.param);
      break;
    case TeamMsgType::AddAdmin:
    case TeamMsgType::RemoveAdmin:
      msg.AdminName = content.adminName;
      msg.SetAdminMd5 = content.md5UserId;
      break;
    case TeamMsgType::Welfare:
      msg.StrategyId = content.strategyId;
      msg.WelfareIndex = content.index;
      msg.WelfareClaimList = content.curProgress;
      msg.WelfareEndTime = content.endTime;
      msg.HasClaimed = Holds(msg.WelfareClaimList, me);
      msg.MsgParam = ParamOf(content.param);
      break;
    default:
      break;
  }
  return msg;
}

bool IsGift(const Message& msg) { return msg.MsgType == TeamMsgType::Welfare; }
bool IsOver(const Message& msg) { return IsGift(msg) && msg.WelfareEndTime <= UtcNow(); }
bool IsFilled(const Message& msg) {  // the last life closes a request
  return msg.MsgType == TeamMsgType::Help && static_cast<int>(msg.HelpCur.size()) >= msg.HelpMax;
}

// Gifts and all else are each in order, the newest first; one kind never moves the other.
void Insert(std::vector<Message>& board, Message msg) {
  auto newer = std::find_if(board.rbegin(), board.rend(), [&](const Message& other) {
    return IsGift(other) == IsGift(msg) && msg.SendTime < other.SendTime;
  });
  board.insert(newer.base(), std::move(msg));
}

// Gifts that wait for the player come first.
void CompareTeamMsg(std::vector<Message>& board) {
  auto waits = [](const Message& msg) { return IsGift(msg) && !msg.HasClaimed && !msg.IsMe; };
  std::stable_sort(board.begin(), board.end(), [&](const Message& a, const Message& b) {
    return waits(a) != waits(b) ? waits(a) : a.SendTime > b.SendTime;
  });
}

void TrackMessage(const char* kind) {
  PlatformMgr::TrackTA("team_message", [kind](PlatformMgr::Props& values) {
    values["level_id"] = PrefsStore::GetInt(cv_Z4K9CurLevel);
    values["message_type"] = kind;
  });
}

// What was paid out or taken on the board: by message, and when. "12@1773388800000-13@1773388900000"
using Claims = std::map<std::string, int64_t>;

Claims ReadClaims() {
  Claims claims;
  std::istringstream all(engine::store::Text(kClaimed));
  for (std::string claim; std::getline(all, claim, '-');) {
    const size_t at = claim.find('@');  // older stores hold the id alone: as if claimed now
    claims[claim.substr(0, at)] = at == claim.npos ? UtcNow() : std::atoll(claim.c_str() + at + 1);
  }
  return claims;
}

void WriteClaims(const Claims& claims) {
  std::string all;
  for (const auto& [id, time] : claims) all += (all.empty() ? "" : "-") + id + "@" + std::to_string(time);
  if (all != engine::store::Text(kClaimed)) engine::store::SetText(kClaimed, all);
}

}  // namespace

// What a player does on the board, and how analytics and the log call it.
struct BoardDeed {
  const char* operation;
  const char* success;
  const char* kind = nullptr;
};

namespace {

constexpr BoardDeed kChat{"TeamChat", "社团聊天成功", "text"},
    kAskForLife{"TeamApplyHelps", "请求社团帮助成功", "life"}, kGiveLife{"TeamGivingLife", "给予社团帮助成功", "help"},
    kSendGift{"TeamSendWelfareMsg", "发送社团福利成功"}, kClaimGift{"TeamReceiveWelfareMsg", "领取社团福利成功"};

}  // namespace

const std::vector<Message>& Orvane_BackendMgr::GetTeamMsgList() const { return board_; }

bool Orvane_BackendMgr::ClaimMsg(const std::string& id) {
  Claims claims = ReadClaims();
  const bool first = claims.emplace(id, UtcNow()).second;
  if (first) WriteClaims(claims);
  return first;
}

// --- The list

void Orvane_BackendMgr::LoadBoard() {
  TeamMsgList cached;
  backend_cache::Load(kCache, &cached);
  board_ = std::move(cached.MsgList);
  board_md5_ = std::move(cached.Md5);
  std::erase_if(board_, [](const Message& msg) {
    const bool known = msg.MsgType > TeamMsgType::None && msg.MsgType <= TeamMsgType::Welfare;
    return msg.Id.empty() || !known;  // it never arrived, as the game was killed; or the file is damaged
  });
  for (Message& msg : board_) msg.SendTime = HaldorDefine::ServerTimeToDateTime(msg.SendTimeUnix);
}

void Orvane_BackendMgr::ClearBoard() {
  board_.clear();
  board_md5_.clear();
  BoardChanged();
}

// All that a sender wrote shows the frame that he has now.
void Orvane_BackendMgr::BoardChanged() {
  std::map<std::string, int64_t> golden;
  for (const Message& msg : board_) {
    int64_t& end = golden[msg.SenderIdMd5];
    end = std::max(end, msg.MsgParam.GoldEndTIme);
  }
  for (Message& msg : board_) msg.MsgParam.GoldEndTIme = golden[msg.SenderIdMd5];
  SaveBoard();
}

void Orvane_BackendMgr::SaveBoard() {
  backend_cache::Save(kCache, TeamMsgList{board_changes_ > 0 ? "" : board_md5_, board_});
}

// What the player gave or took stays marked until the backend has heard of it.
void Orvane_BackendMgr::MarkOwnDeeds(Message& msg) {
  if (helped_.contains(msg.Id)) {
    AddTo(msg.HelpCur, UserIdMD5());
    msg.HasHelped = true;
  }
  if (IsGift(msg) && ReadClaims().contains(msg.Id)) {
    AddTo(msg.WelfareClaimList, UserIdMD5());
    msg.HasClaimed = true;
  }
}

// The backend's whole list, and the player's lines that are still on their way.
void Orvane_BackendMgr::MergeBoard(const std::string& md5, const std::vector<TeamMsg>& msgs) {
  auto listed = [&](const std::string& id) {
    return std::any_of(msgs.begin(), msgs.end(), [&](const TeamMsg& msg) { return msg.id == id; });
  };
  std::erase_if(board_, [&](const Message& msg) { return msg.Post == 0 && !listed(msg.Id); });
  // The board of another team lists none of them, and he may be back before a gift is over.
  constexpr int64_t kGiftLasts = 24 * 3600 * 1000;
  Claims claims = ReadClaims();
  std::erase_if(claims,
                [&](const auto& claim) { return !listed(claim.first) && claim.second < UtcNow() - kGiftLasts; });
  WriteClaims(claims);
  std::erase_if(helped_, [&](const std::string& id) { return !listed(id); });

  std::vector<Message> news;
  for (const TeamMsg& msg : msgs) news.push_back(Convert(msg, static_cast<int>(news.size()), UserIdMD5()));
  std::stable_sort(news.begin(), news.end(),
                   [](const Message& a, const Message& b) { return a.SendTimeUnix < b.SendTimeUnix; });
  board_md5_ = md5;
  ++deeds_;
  for (Message& msg : news) {
    if (msg.MsgType == TeamMsgType::None || msg.Id.empty()) continue;
    if (IsOver(msg)) {
      board_md5_.clear();  // not for the backend: the device's clock is wrong, and may be put right
      continue;
    }
    if (IsGift(msg) && StrategyId(msg.MsgParam.WelfareId).empty()) {
      if (!HasStrategies()) board_md5_.clear();  // it may be one that is offered: the next answer has to bring it again
      continue;
    }
    MarkOwnDeeds(msg);
    auto old = std::find_if(board_.begin(), board_.end(), [&](const Message& other) { return other.Id == msg.Id; });
    old == board_.end() ? Insert(board_, std::move(msg)) : void(*old = std::move(msg));
  }
  std::erase_if(board_, [&](const Message& msg) { return helped_.contains(msg.Id) && IsFilled(msg); });
  BoardChanged();
}

engine::Task Orvane_BackendMgr::QueryTeamMsg(bool requireSort, bool showWaiting) {
  return backend_work::Start(AskBoard(requireSort), showWaiting);
}

engine::Task Orvane_BackendMgr::AskBoard(bool sort) {
  Log("查询社团信息，要求排序:{0}", sort);
  if (!HasStrategies()) co_await FetchStrategies();  // they tell which gifts there are
  co_await backend_work::ChangesOver();
  co_await GetUserId();
  bool success = false, update = false;
  board_read_ = false;
  if (HasLogin()) {
    const int deeds = deeds_, joined = team_changes_;
    auto reply = HaldorSdk::TeamQueryMsg(UserId(), board_md5_);
    co_await reply;
    const int code = CodeOf(reply, "TeamQueryMsg", {kNoTeam});
    success = code == 200;
    if (success) {
      Log("查询社团信息成功, msg:{0} isUpdate {1}", reply.Value()->teamMsgMd5.value_or(""), reply.Value()->isUpdate);
    }
    // An answer from before the player's last deed, or from another team, would undo what he sees.
    const bool current = deeds == deeds_ && joined == team_changes_;
    if (code == kNoTeam && joined == team_changes_) LoseTeam();
    board_read_ = success && current && HasStrategies();
    update = success && current && reply.Value()->isUpdate;
    if (update) MergeBoard(reply.Value()->teamMsgMd5.value_or(""), reply.Value()->teamMsgList);
    if (success && sort) {
      CompareTeamMsg(board_);
      SaveBoard();
    }
  }
  if (update) ZEventSystem::Dispatch(bw_OnRefreshTeamHint);
  ZEventSystem::Dispatch(bw_OnRefreshTeamMsg, {true});
}

// Every second: a gift that is over vanishes.
void Orvane_BackendMgr::OnTick() {
  const double now = engine::TheClock().Now();
  if (now < next_look_) return;
  next_look_ = now + 1;
  if (std::erase_if(board_, IsOver)) {
    board_md5_.clear();
    BoardChanged();
    ZEventSystem::Dispatch(bw_OnRefreshTeamMsg);
  }
}

// --- What the player does there

// A deed in its turn, and the code that came of it. The answer brings the whole board, but for a life that was given.
template <class Reply>
engine::Task Orvane_BackendMgr::ChangeBoard(BoardDeed deed, std::function<engine::Pending<Reply>()> send, int post,
                                            std::function<void(int)> over) {
  struct UnderWay {
    explicit UnderWay(int* count) : count(count) { ++*count; }
    ~UnderWay() { --*count; }
    int* count;
  };
  backend_work::ChangeTurn turn;
  engine::Pending<Reply> reply;
  {
    UnderWay under_way(&board_changes_);
    BoardChanged();
    co_await turn.Mine();
    co_await GetUserId();
    if (HasLogin()) reply = send();
    co_await reply;
  }
  const int code = CodeOf(reply, deed.operation, {kNoTeam});
  if (code == 200) Log(deed.success);
  if (code == kNoTeam) LoseTeam();
  std::erase_if(board_, [post](const Message& msg) { return post && msg.Post == post; });
  board_md5_.clear();
  if constexpr (requires { reply.Value()->teamMsgList; }) {
    const bool told = code == 200 && !reply.Value()->teamMsgList.empty();  // what he did stands there, at least
    if (told) MergeBoard(reply.Value()->md5.value_or(""), reply.Value()->teamMsgList);
  }
  if (board_md5_.empty()) SaveBoard();
  over(code);
}

// A line of the player's own, shown without an id until it has arrived.
template <class Reply>
engine::Task Orvane_BackendMgr::Say(BoardDeed deed, Message line,
                                    std::function<engine::Pending<Reply>(const std::string& param)> send,
                                    bool showWaiting) {
  line.Post = ++deeds_;
  line.SenderIdMd5 = UserIdMD5();
  line.SenderNickName = PrefsStore::GetString(cv_Z4K9Name);
  line.SendTime = TimeUtil::GetUtcNow();
  line.IsMe = true;
  engine::Task wait = backend_work::Start(Deliver(deed, std::move(line), std::move(send)), showWaiting);
  ZEventSystem::Dispatch(bw_OnRefreshTeamMsg, {true});
  ZEventSystem::Dispatch(bw_OnRefreshTeamHint);
  return wait;
}

// When no answer came, the board tells whether the line arrived. One that did not goes back to him who wrote it.
template <class Reply>
engine::Task Orvane_BackendMgr::Deliver(BoardDeed deed, Message line,
                                        std::function<engine::Pending<Reply>(const std::string& param)> send) {
  std::set<std::string> older;
  for (const Message& msg : board_) older.insert(msg.Id);
  if (line.MsgType == TeamMsgType::Help) {  // in place of his last one
    std::erase_if(board_, [](const Message& msg) { return msg.IsMe && msg.MsgType == TeamMsgType::Help; });
  }
  board_.insert(board_.begin(), line);

  int code = 0;
  co_await ChangeBoard<Reply>(
      deed, [send, param = json_record::ToJson(line.MsgParam)] { return send(param); }, line.Post,
      [&code](int answer) { code = answer; });
  if (code == 0) co_await AskBoard(false);
  const bool arrived =
      code == 200 || std::any_of(board_.begin(), board_.end(), [&](const Message& msg) {
        return msg.IsMe && msg.MsgType == line.MsgType && msg.Content == line.Content && !older.contains(msg.Id);
      });
  if (!arrived && !TeamId().empty()) {
    unsaid_ = line.Content;
    backend_work::TellFailure(code);
  }
  ZEventSystem::Dispatch(bw_OnRefreshTeamMsg);
  if (!arrived) co_return;
  ZEventSystem::Dispatch(bw_OnRefreshTeamHint);
  TrackMessage(deed.kind);
}

std::string Orvane_BackendMgr::TakeUnsaid() { return std::exchange(unsaid_, ""); }

engine::Task Orvane_BackendMgr::TeamChat(const std::string& content, bool showWaiting) {
  Log("社团聊天:{0}", content);
  auto send = [this, content](const std::string& param) { return HaldorSdk::TeamChat(UserId(), content, param); };
  return Say<Res_TeamChat>(kChat, {.MsgType = TeamMsgType::Chat, .Content = content, .MsgParam = OwnParam()}, send,
                           showWaiting);
}

engine::Task Orvane_BackendMgr::RequestTeamHelp(int helpLimit, bool showWaiting) {
  Log("请求社团帮助，限制:{0}", helpLimit);
  HaldorMsgParam own = OwnParam();
  own.IsGoldHelp = Orvane_GoldPortraitPrivilege::GetInstance().IsActive();
  auto send = [this, helpLimit](const std::string& param) {
    return HaldorSdk::TeamApplyHelps(UserId(), helpLimit, param);
  };
  return Say<Res_TeamApplyHelps>(kAskForLife, {.MsgType = TeamMsgType::Help, .HelpMax = helpLimit, .MsgParam = own},
                                 send, showWaiting);
}

engine::Task Orvane_BackendMgr::GiveTeamHelp(std::string msgId, bool showWaiting) {
  Log("给予社团帮助");
  if (!helped_.insert(msgId).second) return {};  // a second tap, from a row that has not changed yet
  ++deeds_;
  for (Message& msg : board_) {
    if (msg.Id == msgId) MarkOwnDeeds(msg);
  }
  std::erase_if(board_, [&](const Message& msg) { return msg.Id == msgId && IsFilled(msg); });
  auto send = [this, msgId] { return HaldorSdk::TeamGivingLife(UserId(), msgId); };
  auto over = [this, msgId](int code) {
    if (code == 200) return TrackMessage(kGiveLife.kind);
    helped_.erase(msgId);
    if (code == 0) backend_work::TellFailure(code);  // a refusal: others were faster, or he went
  };
  engine::Task wait = backend_work::Start(ChangeBoard<Res_TeamGivingLife>(kGiveLife, send, 0, over), showWaiting);
  ZEventSystem::Dispatch(bw_OnGiveTeamHelpOver, {msgId});
  ZEventSystem::Dispatch(bw_OnRefreshTeamHint);
  return wait;
}

engine::Task Orvane_BackendMgr::SendTeamWelfare(const std::string& id, bool showWaiting) {
  return backend_work::Start(SendGift(id), showWaiting);
}

engine::Task Orvane_BackendMgr::SendGift(std::string id) {
  if (StrategyId(id).empty()) co_await FetchStrategies();
  HaldorMsgParam own = OwnParam();
  own.WelfareId = id;
  const std::string param = json_record::ToJson(own);
  Log("发送社团福利，策略ID:{0} 参数:{1}", StrategyId(id), param);
  auto send = [this, id, param] { return HaldorSdk::TeamSendWelfareMsg(UserId(), StrategyId(id), param); };
  auto over = [](int) { ZEventSystem::Dispatch(bw_OnRefreshTeamMsg); };
  co_await ChangeBoard<Res_TeamWelfareMsg>(kSendGift, send, 0, over);
}

engine::Task Orvane_BackendMgr::ClaimTeamWelfare(std::string msgId, bool showWaiting) {
  Log("领取社团福利:{0}", msgId);
  auto gift = std::find_if(board_.begin(), board_.end(), [&](const Message& msg) { return msg.Id == msgId; });
  if (gift == board_.end() || !ClaimMsg(msgId)) return {};  // over, or taken already
  ++deeds_;
  MarkOwnDeeds(*gift);
  auto send = [this, msgId] { return HaldorSdk::TeamReceiveWelfareMsg(UserId(), msgId); };
  engine::Task wait =
      backend_work::Start(ChangeBoard<Res_TeamWelfareMsg>(kClaimGift, send, 0, [](int) {}), showWaiting);
  ZEventSystem::Dispatch(bw_OnClaimTeamWelfareOver, {msgId});
  ZEventSystem::Dispatch(bw_OnRefreshTeamHint);
  return wait;
}
