/*
 * Draws the race as columns in which rockets climb towards the goal. The view makes its lanes and
 * lines once in OnInit and gives the lanes to the shared ranking, which works them through Show
 * and Fly. SetSize fits the areas to the screen, and LayoutLanes shares the field among the racers
 * of the current stage. When a rocket lands, its medal gives way to a plate with the box, and a
 * tap on the player's own plate sends the claim event.
 */
#include "game/events/space_mission/space_mission_rank_view.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "game/core/localization.h"
#include "game/events/space_mission/space_mission_mgr.h"
#include "game/widgets/box_bubble.h"

using engine::Ease;

namespace {

// The most racers a stage has. Later stages need fewer, so the lanes are made once for this many;
// a larger stage would need a larger number here.
constexpr int kColumns = 5;
constexpr float kWidest = 720;
constexpr float kBeyond = 300;  // a winner flies on past his goal

Orvane_SpaceMissionMgr& Mission() { return Orvane_SpaceMissionMgr::GetInstance(); }
std::vector<Orvane_PropConfig> Prize() { return Mission().GetReward(1); }

}  // namespace

// --- A column --------------------------------------------------------------------------------------------------------

void Orvane_UISpaceMissionRankNode::Attached() {
  Orvane_UISpaceMissionRankNodeBinding::Attached();
  face_.Init(GetObject(),
             {info_rect_info_bg_img(), info_rect_portrait_pos_rect(), info_rect_name_txt(), info_rect_gold_name_txt()});
  rocket_.Init({race_rect(), race_rect_rocket_pos_rect(), race_rect_rocket_pos_rect_rocket_rect(),
                race_rect_rocket_pos_rect_rocket_rect_rocket_bubble_rect(),
                race_rect_rocket_pos_rect_rocket_rect_rocket_bubble_rect_space_mission_cnt_txt()},
               true);
  box_ = MakeWidget<Orvane_UISpaceMissionBox>(m_UI_SPACE_MISSION_BOX, victory_rect_box_pos_rect());
  BubbleOnTap(box_->Picture(), Prize);
  BubbleOnTap(rank_rect(), Prize);
}

void Orvane_UISpaceMissionRankNode::SetLaneSize(float width, float height) {
  GetRect()->SetSize({width, height});
  own_go().rect().SetWidth(width);
  float info = info_rect().rect().AnchoredPosition().y;
  const engine::Rect& label = rank_rect().rect();
  // The race area gets what the racer's info and the medal leave over. With a height of 1000, info
  // at 200, a label 60 high and its y at -10, that is 730.
  race_rect().rect().SetSize({width, height - info - label.Height() + label.AnchoredPosition().y});
  // Comes last, so that the rocket is placed in the area's new size.
  rocket_.Place();
}

void Orvane_UISpaceMissionRankNode::Show(const RaceMove& move) {
  // A lane with no racer is hidden and otherwise left as it was.
  GetObject().SetActive(move.racer);
  if (!move.racer) return;
  const RaceRankEntry& racer = *move.racer;
  bool own = racer.Member.IsMe;
  own_go()->SetActive(own);
  face_.Show(racer.Member);
  race_rect_rocket_pos_rect_rocket_rect().image().SetSprite(RacerData(GetObject(), "Rocket", own));
  rocket_.Show(move.from, move.goal, !move.landed);
  // The leader's medal goes once he has landed, for the plate then stands in its stead.
  SetRankLabel(racer.Place == 1 && !move.landed);

  // Flattened rather than switched off, so that Fly can make it grow to its full height.
  victory_rect()->SetLocalScale({1, move.landed ? 1 : 0, 1});
  victory_rect().rect().SetHeight(own ? 235 : 200);
  victory_rect_victory_bg_img().image().SetSprite(RacerData(GetObject(), "ClaimBg", own));
  victory_rect_claim_txt()->SetActive(own);
  box_->SetBox(Mission().GetSpaceMissionStage(), false);
  // On the player's own plate the box lets taps go, leaving them to the plate's button, which
  // claims. On a rival's plate a tap on the box shows the prize.
  box_->SetBoxClickable(!own);
  // Set at each Show, since the lane may hold another racer than before. The value of own is
  // copied, as the tap comes long after this call has ended.
  victory_rect_victory_bg_img().button().OnClick = [own] {
    if (own) ZEventSystem::Dispatch(bw_OnSpaceMissionClaimAwards);
  };
}

void Orvane_UISpaceMissionRankNode::Fly(const RaceMove& move, engine::Sequence& moves) {
  // Returns how long the flight takes, and the steps below are timed by it. A rocket that doesn't
  // land stops at its count, with no extra way.
  double seconds = rocket_.Fly(moves, move.racer->Count, move.lands ? kBeyond : 0);
  if (!move.lands) return;
  // The medal shrinks when the rocket passes it.
  float from = rocket_.PlaceOf(move.from), goal = rocket_.PlaceOf(move.goal);
  // Takes the flight as a sine that slows towards its end, and solves it for the moment of passing
  // the goal. From 0 to a goal at 300 with 300 beyond, half the way is done; asin gives pi / 6, so
  // it passes after a third of the time. While the goal isn't below the start, the share stays
  // between 0 and 1, as asin needs.
  double passed = std::asin((goal - from) / (goal + kBeyond - from)) * 2 / std::numbers::pi * seconds;
  moves.Insert(passed, engine::ScaleTo(rank_rect(), 0, 1 / 3.0).SetEase(Ease::kLinear));
  moves.InsertCallback(seconds, [this] { rocket_.Land(); });
  // Starts at the same moment as the landing above, at the end of the flight.
  moves.Insert(seconds, engine::ScaleTo(victory_rect(), 1, 0.5).SetEase(Ease::kOutBack));
}

// --- All of them -----------------------------------------------------------------------------------------------------

GroupRace& Orvane_UISpaceMissionRankView::Race() { return Mission(); }

void Orvane_UISpaceMissionRankView::OnInit() {
  Orvane_UISpaceMissionRankViewBinding::OnInit();
  std::vector<RaceLane*> lanes;
  for (int i = 0; i < kColumns; ++i) {
    lanes_.push_back(MakeWidget<Orvane_UISpaceMissionRankNode>(m_UI_SPACE_MISSION_RANK_NODE,
                                                               main_rect_rank_rect_rank_content_rect()));
    // The same widgets in the same order, seen as the lanes that the shared ranking knows.
    lanes.push_back(lanes_.back());
    // Lines stand between columns, so the first lane has none and five lanes have four lines.
    if (i == 0) continue;
    const ObjectTemplate* line = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_SPACE_MISSION_RANK_LINE);
    lines_.push_back(line->Make(main_rect_rank_rect_rank_line_rect())->GetRect());
  }
  Ranking.Init(Mission(), lanes, main_rect_top_rect_rank_top_time_left_time_left_txt(),
               main_rect_top_rect_rank_top_rank_desc_txt());
  CloseOnTap(main_rect_top_rect_top_content_rect_close_btn(), dz_SpaceMissionRank);
  OnTap(main_rect_top_rect_top_content_rect_info_btn(), [this] {
    // Hidden so that the info view has the sky to itself. That view's closing event shows the
    // content again.
    SetContentVisible(false);
    UIMgr::GetInstance().OpenView(dz_SpaceMIssionInfo);
  });
  BubbleOnTap(main_rect_top_rect_top_bg_raw_box_click_rect(), Prize);
}

void Orvane_UISpaceMissionRankView::SetContentVisible(bool on) {
  block_go()->SetActive(on);
  main_rect()->SetActive(on);
}

void Orvane_UISpaceMissionRankView::Refresh() {
  RaceRankView::Refresh();
  LocalizationMgr::GetInstance().SetLocalizedFormat(&main_rect_top_rect_rank_top_rank_planet_txt().text(),
                                                    "SpaceMissionStage", LocalizationMgr::kDescription,
                                                    Mission().GetSpaceMissionStage() + 1);
}

void Orvane_UISpaceMissionRankView::OnShow() {
  SetContentVisible(true);
  main_rect_top_rect_top_bg_raw().raw().SetTexture(
      Orvane_ResMgr::GetInstance().GetTexture(Mission().GetSpaceMissionTopTexture()));
  // The stage, and with it the number of columns, may have changed since the last layout, so the
  // lanes are set before the shared part shows the race.
  LayoutLanes();
  RaceRankView::OnShow();
}

void Orvane_UISpaceMissionRankView::SetSize() {
  float width = GetRect()->Width(), height = GetRect()->Height(), inset = GetTopInset();
  float above = main_rect_top_rect().rect().Height();
  // The top is given as a distance downwards, hence the minus sign.
  auto place = [](const UIElement& part, glm::vec2 size, float top) {
    part.rect().SetSize(size);
    part.rect().SetAnchoredPosition({0, -top});
  };
  // With a height of 1280, a top part of 300 and an inset of 40, this content starts 40 down and
  // is 260 high; the field below starts at 300 and is 980 high.
  place(main_rect_top_rect_top_content_rect(), {width, above - inset}, inset);
  place(main_rect_rank_rect(), {width, height - above}, above);
  // The lanes are at most 720 wide and end above the bottom inset, while the lines run on to the
  // lower edge of the screen.
  glm::vec2 field{std::min(width, kWidest), height - above - GetBottomInset()};
  place(main_rect_rank_rect_rank_content_rect(), field, 0);
  place(main_rect_rank_rect_rank_line_rect(), {field.x, height - above}, 0);
  // Must follow the sizes set above, because the lanes and lines are measured by them.
  LayoutLanes();
}

// As many columns as the stage has racers.
void Orvane_UISpaceMissionRankView::LayoutLanes() {
  auto columns = static_cast<size_t>(Mission().GetRacerCount());
  glm::vec2 field = main_rect_rank_rect_rank_content_rect().rect().Size();
  float width = field.x / static_cast<float>(columns);
  for (size_t i = 0; i < lanes_.size(); ++i) {
    // Counted from the middle of the field. With 3 racers on 720, each lane is 240 wide, the left
    // edges lie at -360, -120 and 120, and the middles at -240, 0 and 240.
    float left = width * static_cast<float>(i) - field.x / 2;
    lanes_[i]->SetLaneSize(width, field.y);
    lanes_[i]->GetRect()->SetAnchoredPosition({left + width / 2, 0});
    if (i == 0) continue;
    engine::Rect* line = lines_[i - 1];
    // Lanes past the last racer are still placed, to the right of the field, but their lines are
    // switched off here. The lanes themselves are hidden by Show when they get no racer.
    line->GetObject().SetActive(i < columns);
    line->SetHeight(main_rect_rank_rect_rank_line_rect().rect().Height());
    line->SetAnchoredPosition({left, 0});
  }
}
