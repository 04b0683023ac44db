/*
 * Shows the team that the backend holds as its temporary team data, and lets the player join it
 * or, as its leader, remove members. Ask fetches the team on opening, and ShowTeam turns the
 * answer into sorted rows and picks the buttons by whether the player is among the members. Later
 * events lead to ShowFacts, AskOnceMore or CloseIfLost, which read the backend's data anew.
 * Loading and removing run in tasks_ and stop with the view, while Join is started outside it
 * because it closes the view halfway.
 */
#include "game/teams/team_info_view.h"

#include <algorithm>
#include <tuple>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/common_texts.h"
#include "game/core/localization.h"
#include "game/core/log.h"
#include "game/core/pop_param.h"
#include "game/core/prefs_store.h"
#include "game/core/task_runner.h"
#include "game/core/typed_text.h"
#include "game/core/view_flow.h"
#include "game/platform/platform_mgr.h"
#include "game/teams/team_rules.h"
#include "game/teams/value_selector.h"
#include "game/widgets/bubbles.h"

namespace {

const RankRow::Look kMemberLook{"help_img",
                                {{"name_txt", 0x1D4966, 0x20672D},
                                 {"rank_txt", 0x5D2F1F, 0x1F6830},
                                 {"leader_go/leader_txt", 0xA6653F, 0x20672D},
                                 {"level_desc_txt", 0x1D4966, 0x20672D},
                                 {"help_img/help_desc_txt", 0x1D4966, 0x20672D},
                                 {"level_txt", 0x914F2D, 0x176728},
                                 {"help_img/help_txt", 0x914F2D, 0x176728}}};

// Turns the dictionary of digests and serialized texts into the rows to show. A missing dictionary
// gives an empty list. An entry that can't be read is logged and left out, so the member count
// that ShowTeam prints covers the readable ones only.
std::vector<TeamMember> MembersOf(const Team& team) {
  std::vector<TeamMember> members;
  const std::string self = Orvane_BackendMgr::Instance().UserIdMD5();
  for (const auto& [digest, text] : team.memberDictionary.value_or(wire::Dictionary<std::string, wire::Text>())) {
    if (auto data = HaldorData::Read(text.value_or(""))) {
      members.push_back({digest, *data, digest == self, digest == team.leaderId});
    } else {
      GameLog::LogErrorFormat("解析社团成员信息失败，{0}", text.value_or(""));
    }
  }
  std::sort(members.begin(), members.end(), [](const TeamMember& a, const TeamMember& b) {
    // The numbers are negated to put the highest first: level 50 with 3 helps comes before level
    // 50 with 1, and both before level 40. The digest settles ties, so equal members keep their
    // order from one refresh to the next.
    return std::tuple(-a.data.CurLevel, -a.data.weeklyHelps, a.digest) <
           std::tuple(-b.data.CurLevel, -b.data.weeklyHelps, b.digest);
  });
  return members;
}

}  // namespace

// --- A member --------------------------------------------------------------------------------------------------------

void Orvane_UITeamInfoNode::Attached() {
  Orvane_UITeamInfoNodeBinding::Attached();
  row_.Init(GetObject(), kMemberLook);
}

void Orvane_UITeamInfoNode::SetMember(int place, const TeamMember& member) {
  row_.ShowPlayer(place, member.data, member.digest, member.self);
  leader_go()->SetActive(member.leader);
  for (const UIElement& name : {name_txt(), gold_name_txt()}) {
    // Both cases set the height, so a row that showed the leader before is put right when it gets
    // another member.
    name.rect().SetAnchoredPosition({name.rect().AnchoredPosition().x, member.leader ? 21.1f : 5});
  }
  level_txt().text().SetText(std::to_string(member.data.CurLevel));
  help_img_help_txt().text().SetText(std::to_string(member.data.weeklyHelps));
}

// --- The view --------------------------------------------------------------------------------------------------------

void Orvane_UITeamInfoView::OnInit() {
  Orvane_UITeamInfoViewBinding::OnInit();
  badge_ = MakeWidget<Orvane_UICommonTeamBadge>(m_UI_COMMON_TEAM_BADGE, team_base_info_rect_badget_pos_rect());
  team_base_info_rect_team_name_txt().text().SetOneLine(engine::Text::OneLine::kBeginning);
  rows_.Init(team_members_rect_team_members_sr().scroll(), {}, [this](engine::Object& row) {
    Orvane_ZEventListener::Get(&row)->OnClick = [this, &row] { ShowRemoveBubble(row); };
  });
  CloseOnTap(top_rect_close_btn(), dz_TeamInfo);
  OnTap(team_base_info_rect_not_my_team_func_rect_join_btn(), [this] { RunTask(Join()); });
  OnTap(team_base_info_rect_my_team_func_rect_edit_btn(), [] { UIMgr::GetInstance().OpenView(dz_TeamEdit); });
  OnTap(team_base_info_rect_my_team_func_rect_leave_btn(), [] { UIMgr::GetInstance().OpenView(dz_LeaveTeamConfirm); });
}

// The list reaches down to the screen's edge.
void Orvane_UITeamInfoView::SetSize() {
  engine::Rect &panel = team_base_info_rect().rect(), &list = team_members_rect().rect();
  // With the panel at y -100 and 500 high, top is -600. A view 1900 high with an inset of 40 then
  // gives the list 1900 + 40 - 600 = 1340.
  const float top = panel.AnchoredPosition().y - panel.Height();
  list.SetAnchoredPosition({0, top});
  list.SetSize({GetRect()->Width(), GetRect()->Height() + GetBottomInset() + top});
  rows_.SetBelow(GetBottomInset());
  rows_.Place();
}

void Orvane_UITeamInfoView::Refresh() {
  Orvane_UITeamInfoViewBinding::Refresh();
  ShowFacts();
}

void Orvane_UITeamInfoView::OnShow() {
  PlatformMgr::HideBanner();
  // Both parts stay hidden until Ask has its answer, so nothing of a team shown earlier is seen
  // meanwhile.
  team_base_info_rect()->SetActive(false);
  team_members_rect()->SetActive(false);
  tasks_.Start(Ask());
}

void Orvane_UITeamInfoView::OnClose() {
  PlatformMgr::BringBackBanner();
  // Stopping comes first, so that Ask can't start a new slide afterwards. It may be stopped while
  // it waits for the backend and never reach its own line that hides async_go, hence the last line
  // here. Completing the slide leaves the panel at its resting place, which the next Ask reads as
  // the target.
  tasks_.StopAll();
  slide_.Complete();
  async_go()->SetActive(false);
}

void Orvane_UITeamInfoView::OnUpdate() {
  const double left = TeamRules::SecondsBarred(TeamId);
  team_base_info_rect_time_left_go()->SetActive(left > 0);
  if (left > 0) CommonUtil::ShowCountdown(&team_base_info_rect_time_left_go_time_left_txt().text(), left);
}

// --- What it shows ---------------------------------------------------------------------------------------------------

engine::Task Orvane_UITeamInfoView::Ask() {
  auto& backend = Orvane_BackendMgr::Instance();
  // Kept to tell a new answer from none: the query counts as done only if the backend now holds
  // another object. Offline nothing is asked, so the pointer stays the same and the check below
  // closes the view with the network hint. Holding the old object also keeps its address from
  // being used again.
  const auto before = backend.GetTempTeamData();
  async_go()->SetActive(true);
  co_await engine::NextFrame{};
  const bool online = CommonUtil::IsNetworkReachable();
  if (online) co_await backend.QueryTeamInfo(TeamId, false);
  async_go()->SetActive(false);
  if (!backend.GetTempTeamData() || backend.GetTempTeamData() == before) {
    HintAt(nullptr, online ? "QueryTeamInfoFailed" : "NoInternetPop");
    Close();
    co_return;
  }
  team_base_info_rect()->SetActive(true);
  team_members_rect()->SetActive(true);
  ShowTeam();
  rows_.JumpTo(false);
  engine::Rect& panel = team_base_info_rect().rect();
  // The resting place has to be read before the panel moves. With a rest at x 0 and a view 1080
  // wide, the panel starts at 1080 and slides back to 0.
  const glm::vec2 place = panel.AnchoredPosition();
  panel.SetAnchoredPosition(place + glm::vec2(GetRect()->Width(), 0));
  slide_ = engine::Move(&panel, place, 0.4).SetEase(engine::Ease::kOutBack);
  co_await rows_.Enter();
}

void Orvane_UITeamInfoView::AskAgain() { tasks_.Start(AskOnceMore()); }

void Orvane_UITeamInfoView::CloseIfLost() {
  // A running task looks for missing data itself after its query, so the view is closed from here
  // only when none is under way.
  if (tasks_.Count() == 0 && !Orvane_BackendMgr::Instance().GetTempTeamData()) Close();
}

engine::Task Orvane_UITeamInfoView::AskOnceMore() {
  auto& backend = Orvane_BackendMgr::Instance();
  // Looked at twice, since the data may be gone before the query or after it. ShowTeam reads
  // through the pointer and must not run without it.
  if (backend.GetTempTeamData()) co_await backend.QueryTeamInfo(TeamId, true);
  backend.GetTempTeamData() ? ShowTeam() : Close();
}

void Orvane_UITeamInfoView::ShowTeam() {
  const auto team = Orvane_BackendMgr::Instance().GetTempTeamData();
  members_ = MembersOf(*team);
  const auto self = std::find_if(members_.begin(), members_.end(), [](const TeamMember& m) { return m.self; });
  // Membership follows from the list itself: the player is in this team if his digest is among the
  // members. leads_ also decides later whether ShowRemoveBubble reacts to a tap.
  const bool mine = self != members_.end();
  leads_ = mine && self->leader;
  badge_->SetBadgeId(team->logo.value_or(""));
  team_base_info_rect_team_name_txt().text().SetText(team->name.value_or(""));
  team_base_info_rect_members_memebers_txt().text().SetText(
      FormatText("{0}/{1}", {static_cast<int>(members_.size()), team->maxMemberCount}));
  team_base_info_rect_my_team_func_rect()->SetActive(mine);
  team_base_info_rect_my_team_func_rect_edit_btn()->SetActive(leads_);
  team_base_info_rect_not_my_team_func_rect()->SetActive(!mine);
  ShowFacts();
  // The callback reads members_ by row index, so the list must be replaced before this call and
  // the count must match it. Index 0 shows as place 1.
  rows_.Show(static_cast<int>(members_.size()), m_UI_TEAM_INFO_NODE, [this](int i, engine::Object& row) {
    row.Get<Orvane_UITeamInfoNode>()->SetMember(i + 1, members_[static_cast<size_t>(i)]);
  });
}

void Orvane_UITeamInfoView::ShowFacts() {
  const auto shown = Orvane_BackendMgr::Instance().GetTempTeamData();
  // Refresh or an edit event can come while there is no team data; an empty Team then stands in.
  const Team team = shown ? *shown : Team();
  constexpr size_t kLetters = 90;  // the game lets nobody write more than 30
  team_base_info_rect_team_desc_txt().text().SetText(TypedText::Beginning(team.description.value_or(""), kLetters));
  auto show = [](const UIElement& label, const UIElement& value, const std::string& text) {
    constexpr float kGap = 5;
    value.text().SetText(text);
    // The label's width must be set before the value is placed, as it goes into the sum: a label
    // at x 20 and 80 wide puts the value at 20 + 80 + 5 = 105.
    for (const UIElement& part : {label, value}) part.rect().SetWidth(part.text().PreferredWidth());
    const glm::vec2 at = label.rect().AnchoredPosition();
    value.rect().SetAnchoredPosition({at.x + label.rect().Width() + kGap, at.y});
  };
  show(team_base_info_rect_info_team_score_desc_txt(), team_base_info_rect_info_team_score_txt(),
       std::to_string(team.score));
  show(team_base_info_rect_info_team_min_lv_desc_txt(), team_base_info_rect_info_team_min_lv_txt(),
       std::to_string(team.minJoinLevel));
  show(team_base_info_rect_info_team_weekly_help_desc_txt(), team_base_info_rect_info_team_weekly_help_txt(),
       std::to_string(team.weekHelps));
  show(team_base_info_rect_info_team_status_desc_txt(), team_base_info_rect_info_team_status_txt(),
       LocalizationMgr::GetInstance().GetText(Orvane_UITeamStatusSelector::TextOf(team.status)));
}

// --- What one may do -------------------------------------------------------------------------------------------------

// Goes on after the view has closed.
engine::Task Orvane_UITeamInfoView::Join() {
  auto& backend = Orvane_BackendMgr::Instance();
  // The coroutine holds its own shared pointer, so this team stays readable after the view has
  // closed and even if the backend's temporary data changes.
  const auto next = backend.GetTempTeamData();
  if (!next) co_return;
  if (!PrefsStore::GetBool(cv_Z4K9UnlockTeam)) {
    HintAt(nullptr, "TeamNotOpenNotice", {TeamRules::OpenLevel()});
    co_return;
  }
  if (const char* reason = TeamRules::WhyNot(*next)) {
    HintAt(nullptr, reason);
    co_return;
  }
  if (backend.TeamId().empty()) {
    co_await backend.JoinTeam(next->id.value_or(""), true);
    Close();
    co_return;
  }
  // The question that follows compares both teams, so the player's own is fetched if it isn't
  // loaded yet. If it still can't be had, the attempt ends here.
  if (!backend.GetMyTeamData()) co_await backend.QueryTeamInfo(backend.TeamId(), true);
  const auto present = backend.GetMyTeamData();
  if (!present) co_return;
  if (present->id == next->id) {
    GameLog::LogError("不能加入相同社团");
    co_return;
  }
  Close();
  // The confirm view opens only once this one is gone. From here on the coroutine uses just its
  // locals, not the view's members.
  co_await CommonUtil::WaitViewClosed(dz_TeamInfo);
  UIMgr::GetInstance().OpenView(dz_ChangeTeamConfirm, {Value::Of(present), Value::Of(next)});
}

void Orvane_UITeamInfoView::ShowRemoveBubble(engine::Object& row) {
  const int index = rows_.IndexOf(row);
  if (!leads_ || index < 0 || members_[static_cast<size_t>(index)].self) return;
  engine::Rect& face = row.Get<Orvane_UITeamInfoNode>()->portrait_pos_rect().rect();
  // The digest is copied, not the index: members_ may be sorted anew or shortened while the bubble
  // is open, and the index could then mean someone else.
  auto remove = [this, member = members_[static_cast<size_t>(index)].digest] { tasks_.Start(Remove(member)); };
  const ShowFuncBubbleParam bubble{&face, {{1, "TeamKickBtn", remove}}, CommonUtil::IsInUpperHalf(face), {0, 40}};
  UIMgr::GetInstance().OpenView(dz_ShowFuncBubble, {Value::Of(bubble)});
}

// The name is taken by value so that it lives in the coroutine across the waits. The list is asked
// for again whatever came of the removal.
engine::Task Orvane_UITeamInfoView::Remove(std::string member) {
  co_await Orvane_BackendMgr::Instance().KickTeamMember(member, true);
  co_await AskOnceMore();
}
