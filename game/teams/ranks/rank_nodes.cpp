/*
 * Fills the rows of the leaderboards and the podiums of past months. Each row hands place, name
 * and the tap's target to a RankRow set up with one of the looks below, then writes its own texts.
 * A podium builds its portraits and badges once in Attached; SetMonth then goes over the three
 * steps, where Take opens or empties a step and ShowWinner writes name and score.
 */
#include "game/teams/ranks/rank_nodes.h"

#include "game/core/common_texts.h"
#include "game/core/localization.h"

namespace {

// Shared by both rows of players, whose elements have the same paths. The team row lists its own,
// as its texts lie elsewhere and its colours differ.
constexpr RankRow::Tint kPlace{"rank_txt", 0x5A2F1E, 0x1F6830}, kName{"name_rect/name_txt", 0x20486B, 0x1E6930},
    kTeamName{"team_name_txt", 0xAE8C66, 0x058A0B};
const RankRow::Look kMonth{
    "", {kPlace, kName, kTeamName, {"score_desc_txt", 0x516F91, 0x1E672F}, {"score_txt", 0x914F2D, 0x166925}}};
const RankRow::Look kAllTime{
    "round_rect_img",
    {kPlace, kName, kTeamName, {"level_desc_txt", 0x516F91, 0x1E672F}, {"level_txt", 0x914F2D, 0x166925}}};
const RankRow::Look kTeam{"capacity_img",
                          {{"rank_txt", 0x5D2F1F, 0x1F6830},
                           {"name_txt", 0x1D486A, 0x20672D},
                           {"capacity_img/capacity_desc_txt", 0x4E6F8E, 0x1F692C},
                           {"capacity_img/capacity_txt", 0x914F2D, 0x166826},
                           {"score_desc_txt", 0x4E6F8E, 0x1F692C},
                           {"score_txt", 0x4E6F8E, 0x1F692C}}};

// The name makes room for the team below it.
void ShowTeamName(const UIElement& name, const UIElement& team_name, const std::string& team) {
  // Only the height changes: 3.9 without a team, 21 with one. Both cases are set, so a row filled
  // anew for another player keeps nothing of the last one.
  name.rect().SetAnchoredPosition({name.rect().AnchoredPosition().x, team.empty() ? 3.9f : 21});
  team_name.text().SetText(team);
}

}  // namespace

// --- Rows ------------------------------------------------------------------------------------------------------------

void Orvane_UIMainCycleRankNodeWidget::Attached() {
  Orvane_UIMainCycleRankNodeWidgetBinding::Attached();
  row_.Init(GetObject(), kMonth);
  team_name_txt().text().SetOneLine(engine::Text::OneLine::kBeginning);
}

void Orvane_UIMainCycleRankNodeWidget::SetRank(int place, int ranked, const HaldorDefine::CyclePlayerRankFiled& rank,
                                               bool own) {
  row_.ShowPlayer(place, rank.userData, rank.md5UserId, own, ranked);
  row_.LeadTo(rank.teamId);
  ShowTeamName(name_rect(), team_name_txt(), rank.teamName);
  score_txt().text().SetText(std::to_string(rank.score));
}

void Orvane_UIMainRankNodeWidget::Attached() {
  Orvane_UIMainRankNodeWidgetBinding::Attached();
  row_.Init(GetObject(), kAllTime);
  team_name_txt().text().SetOneLine(engine::Text::OneLine::kBeginning);
}

void Orvane_UIMainRankNodeWidget::SetRank(int place, int ranked, const HaldorDefine::RankField& rank, bool rounds) {
  row_.ShowPlayer(place, rank.Data, rank.EncryptUserId, rank.IsMe, ranked);
  row_.LeadTo(rank.TeamId);
  ShowTeamName(name_rect(), team_name_txt(), rank.TeamName);
  level_txt().text().SetText(std::to_string(rank.Data.CurLevel));
  // A count of 0 is still shown, a negative one is not, and below the level where rounds begin the
  // sign stays hidden whatever the count.
  round_rect_img()->SetActive(rounds && rank.Data.RoundCompCnt >= 0);
  round_rect_img_round_txt().text().SetText(std::to_string(rank.Data.RoundCompCnt));
}

void TeamRankNode::Attached() {
  Orvane_UIMainCycleTeamRankNodeBinding::Attached();
  row_.Init(GetObject(), kTeam);
}

void TeamRankNode::SetRank(int place, const HaldorDefine::TeamRankField& team, int ranked) {
  row_.ShowTeam(place, team.Name, team.Logo, team.MyTeam, ranked);
  row_.LeadTo(team.Id);
  // Members read as 12/30: those there now, then the most there can be.
  capacity_img_capacity_txt().text().SetText(std::to_string(team.CurMember) + "/" + std::to_string(team.MaxMember));
  score_txt().text().SetText(std::to_string(team.Score));
}

// --- Podiums ---------------------------------------------------------------------------------------------------------

namespace {

// An element of a step, its path with {0} for the step's name.
UIElement Of(const engine::Object& podium, size_t step, const std::string& path) {
  // Step 1 turns "{0}/{0}_go" into "second/second_go". The step must stay below 3; the callers
  // loop over arrays of that size.
  constexpr const char* kSteps[] = {"first", "second", "third"};
  return UIElement(podium.Find(FormatText(path, {kSteps[step]})));
}

// Whether somebody stands there.
template <class Winner>
const Winner* Take(const engine::Object& podium, size_t step, const std::vector<Winner>& winners) {
  // With two winners, steps 0 and 1 are taken and step 2 shows its empty side. The pointer leads
  // into the caller's list and holds only as long as that does.
  const bool taken = step < winners.size();
  Of(podium, step, "{0}/{0}_go")->SetActive(taken);
  Of(podium, step, "{0}/{0}_empty_go")->SetActive(!taken);
  return taken ? &winners[step] : nullptr;
}

UIElement ShowWinner(const engine::Object& podium, size_t step, const std::string& name, int score) {
  UIElement text = Of(podium, step, "{0}/{0}_go/{0}_name_txt");
  text.text().SetOneLine(engine::Text::OneLine::kBeginning);
  text.text().SetText(name);
  Of(podium, step, "{0}/{0}_go/score_bg/{0}_score_txt").text().SetText(std::to_string(score));
  // The name's element goes back to the caller, who may still have to move it.
  return text;
}

}  // namespace

void Orvane_UIMainCycleRankMasterNode::Attached() {
  Orvane_UIMainCycleRankMasterNodeBinding::Attached();
  // Widgets are made for every step, also for those that will stay empty, so SetMonth can rely on
  // them and never builds any.
  for (size_t i = 0; i < portraits_.size(); ++i) {
    const UIElement face = Of(GetObject(), i, "{0}/{0}_go/{0}_portrait_pos_rect");
    portraits_[i] = MakeWidget<Orvane_UIPortraitNode>(m_UI_PORTRAIT_NODE, face);
    // The portrait is there to be seen only and must not catch touches.
    portraits_[i]->SetRaycast(false);
    const UIElement badge = Of(GetObject(), i, "{0}/{0}_go/{0}_team_go/{0}_team_badge_pos_rect");
    badges_[i] = MakeWidget<Orvane_UICommonTeamBadge>(m_UI_COMMON_TEAM_BADGE, badge);
  }
}

void Orvane_UIMainCycleRankMasterNode::SetMonth(
    const HaldorDefine::CycleMasterData<HaldorDefine::CyclePlayerRankFiled>& month) {
  CommonUtil::ShowCycleLabel(&index_rect_index_txt().text(), month.Category, month.Year, month.Index);
  for (size_t i = 0; i < portraits_.size(); ++i) {
    const auto* winner = Take(GetObject(), i, month.MasterList);
    if (!winner) continue;
    const bool team = !winner->teamId.empty();
    // One offset for each step, first to third. A lone name moves down into the room of the
    // missing team: on the third step from 9.5 to -5.
    constexpr float kWithTeam[] = {-4.7f, 1.7f, 9.5f}, kAlone[] = {-8, -12, -5};
    ShowWinner(GetObject(), i, winner->userData.Name, winner->score)
        .rect()
        .SetAnchoredPosition({0, (team ? kWithTeam : kAlone)[i]});
    portraits_[i]->SetPortrait(winner->userData.PortraitId);
    // Set in both cases, because the podium may have shown a winner with a team before. Badge and
    // team name are written even while hidden.
    Of(GetObject(), i, "{0}/{0}_go/{0}_team_go")->SetActive(team);
    badges_[i]->SetBadgeId(winner->logo);
    engine::Text& name = Of(GetObject(), i, "{0}/{0}_go/{0}_team_go/{0}_team_name_txt").text();
    name.SetOneLine(engine::Text::OneLine::kBeginning);
    name.SetText(winner->teamName);
    constexpr float kRoom = 140;  // beside the badge
    // The text must be set first, as its preferred width is measured here. A name 90 wide gets 90,
    // which keeps it next to the badge; one of 200 gets 140 and is shortened at its end.
    name.GetRect()->SetWidth(std::min(name.PreferredWidth(), kRoom));
  }
}

void Orvane_UIMainCycleRankTeamMasterNode::Attached() {
  Orvane_UIMainCycleRankTeamMasterNodeBinding::Attached();
  for (size_t i = 0; i < badges_.size(); ++i) {
    const UIElement face = Of(GetObject(), i, "{0}/{0}_go/{0}_badge_pos_rect");
    badges_[i] = MakeWidget<Orvane_UICommonTeamBadge>(m_UI_COMMON_TEAM_BADGE, face);
  }
}

void Orvane_UIMainCycleRankTeamMasterNode::SetMonth(
    const HaldorDefine::CycleMasterData<HaldorDefine::CycleTeamRankFiled>& month) {
  CommonUtil::ShowCycleLabel(&index_rect_index_txt().text(), month.Category, month.Year, month.Index);
  for (size_t i = 0; i < badges_.size(); ++i) {
    const auto* winner = Take(GetObject(), i, month.MasterList);
    if (!winner) continue;
    ShowWinner(GetObject(), i, winner->name, winner->teamScore);
    badges_[i]->SetBadgeId(winner->logo);
    // The team's id is copied into the callback, since the winner belongs to the month's list and
    // a tap may come long after this call.
    badges_[i]->TakeTaps([badge = badges_[i], team = winner->teamId] { ShowTeamBubble(*badge->GetRect(), team); });
  }
}
