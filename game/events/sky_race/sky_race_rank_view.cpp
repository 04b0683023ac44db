/*
 * Shows the sky race's ranking as lanes, with a plate for whoever has landed. OnInit makes a lane
 * and a plate for each racer, ties the two together and hands the lanes to Ranking. A lane's Show
 * sets up the state that a RaceMove starts from; its Fly adds the flight to a sequence and, if the
 * racer lands, the change from plane to plate. SetSize shares out the screen's height and puts
 * each plate at its lane's middle.
 */
#include "game/events/sky_race/sky_race_rank_view.h"

#include <algorithm>

#include "engine/data/words.h"
#include "engine/ui/templates.h"
#include "game/events/sky_race/sky_race_mgr.h"
#include "game/widgets/box_bubble.h"

using engine::Ease;

namespace {

// An upper limit: SetSize makes lanes lower than this where the screen is too short for them.
constexpr float kLaneHeight = 190;
constexpr float kPlateRight = 50;  // the plate covers the place's medal

Orvane_SkyRaceMgr& Sky() { return Orvane_SkyRaceMgr::GetInstance(); }

// Places count from 1, so place 1 takes the first word of RankImgs. Place 0, or one beyond the
// list, hides the medal and leaves its sprite as it was.
void ShowMedal(const UIElement& medal, const engine::Object& widget, int place) {
  std::vector<std::string> medals = engine::Words(widget.Data("RankImgs"));
  bool any = place >= 1 && place <= static_cast<int>(medals.size());
  medal->SetActive(any);
  if (any) medal.image().SetSprite(medals[static_cast<size_t>(place) - 1]);
}

}  // namespace

// --- A winner's plate ------------------------------------------------------------------------------------------------

void Orvane_UISkyRaceRankVictoryNode::SetVictory(int place, bool own) {
  GetObject().GetRect()->SetWidth(own ? 310 : 215);
  bg_img().image().SetSprite(RacerData(GetObject(), "Bg", own));
  claim_txt()->SetActive(own);
  box_rect_box_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(Sky().GetSkyRaceBoxSprite(place)));
  box_rect_box_img().image().SetNativeSize();
  ShowMedal(rank_img(), GetObject(), place);
  rank_img().image().SetNativeSize();
  auto claim = [] { ZEventSystem::Dispatch(bw_OnSkyRaceClaimAwards); };
  // On the player's own plate both the background and the box claim; on another's the box tells
  // what is in it.
  if (own) {
    bg_img().button().OnClick = claim;
    box_rect().button().OnClick = claim;
  } else {
    // A plate can be set again for another racer, so a claim from an earlier call has to go.
    bg_img().button().OnClick = nullptr;
    BubbleOnTap(box_rect(), [place] { return Sky().GetReward(place); });
  }
}

// SetShown(false) leaves the plate with no width but full height, so from there it opens sideways,
// a little past its size and back.
engine::Tween Orvane_UISkyRaceRankVictoryNode::ScaleIn() {
  return engine::ScaleTo(&GetObject(), 1, 0.5).SetEase(Ease::kOutBack);
}

// --- A lane ----------------------------------------------------------------------------------------------------------

void Orvane_UISkyRaceRankNode::Attached() {
  Orvane_UISkyRaceRankNodeBinding::Attached();
  face_.Init(GetObject(), {player_info_rect_player_info_bg_img(), player_info_rect_portrait_pos_rect(),
                           player_info_rect_player_name_rect_player_name_txt(),
                           player_info_rect_player_name_rect_gold_player_name_txt()});
  plane_.Init({plane_race_rect(), plane_race_rect_plane_pos_rect(), plane_race_rect_plane_pos_rect_plane_rect(),
               plane_race_rect_plane_pos_rect_plane_rect_sky_race_cnt_bubble_rect(),
               plane_race_rect_plane_pos_rect_plane_rect_sky_race_cnt_bubble_rect_sky_race_cnt_txt()},
              false);
  player_info_rect_team_name_txt().text().SetOneLine(engine::Text::OneLine::kBeginning);
  // The reward is looked up by place_ when the bubble is asked for, so one call here serves
  // whatever place SetRankImage sets later.
  BubbleOnTap(rank_rect(), [this] { return Sky().GetReward(place_); });
}

// The track gets the width that the player's info and the medal leave: of 1000, with 250 and 150
// for those, it is 600 wide and begins at 250. The plane is placed last, when the track has its
// new width.
void Orvane_UISkyRaceRankNode::SetLaneSize(float width, float height) {
  GetRect()->SetSize({width, height});
  float info = player_info_rect().rect().Width();
  plane_race_rect().rect().SetWidth(width - info - rank_rect().rect().Width());
  plane_race_rect().rect().SetAnchoredPosition({info, 0});
  plane_.Place();
}

// Without a racer the lane stays empty, and the return comes before anything reads him. A racer
// who has landed shows his medal on the plate, so the lane's own one gets place 0.
void Orvane_UISkyRaceRankNode::Show(const RaceMove& move) {
  const RaceRankEntry* racer = move.racer;
  bool own = racer && racer->Member.IsMe;
  own_go()->SetActive(own);
  player_info_rect()->SetActive(racer);
  plane_race_rect()->SetActive(racer);
  SetRankImage(racer && !move.landed ? racer->Place : 0);
  plate_->SetShown(move.landed);
  if (!racer) return;
  face_.Show(racer->Member);
  const std::string& team = racer->Member.Data.TeamName;
  player_info_rect_team_name_txt().text().SetText(team);
  player_info_rect_team_name_txt().text().SetColor(
      engine::templates::ReadColor(RacerData(GetObject(), "TeamColor", own)));
  // With no team line to share the space, the name sits lower.
  player_info_rect_player_name_rect().rect().SetAnchoredPosition({0, team.empty() ? 5.0f : 20.8f});
  plane_race_rect_plane_pos_rect_plane_rect().image().SetSprite(RacerData(GetObject(), "Plane", own));
  plane_.Show(move.from, move.goal, !move.landed);
  plate_->SetVictory(racer->Place, own);
}

// Needs a move with a racer, unlike Show. The time that the plane's flight returns is where the
// landing goes into the sequence: medal and plane give way just as the plate opens. Show has
// already dressed that plate.
void Orvane_UISkyRaceRankNode::Fly(const RaceMove& move, engine::Sequence& moves) {
  double seconds = plane_.Fly(moves, move.racer->Count);
  if (!move.lands) return;
  moves.InsertCallback(seconds, [this] {
    SetRankImage(0);
    plane_.Land();
  });
  moves.Insert(seconds, plate_->ScaleIn());
}

void Orvane_UISkyRaceRankNode::SetRankImage(int place) {
  place_ = place;
  ShowMedal(rank_rect_rank_img(), GetObject(), place);
  // Follows what ShowMedal decided, so a place without a medal hides the whole box and its bubble
  // cannot be tapped.
  rank_rect()->SetActive(rank_rect_rank_img()->ActiveSelf());
}

// --- All of them -----------------------------------------------------------------------------------------------------

GroupRace& Orvane_UISkyRaceRankView::Race() { return Sky(); }

void Orvane_UISkyRaceRankView::OnInit() {
  Orvane_UISkyRaceRankViewBinding::OnInit();
  std::vector<RaceLane*> lanes;
  for (int i = 0; i < Sky().GetRacerCount(); ++i) {
    lanes_.push_back(MakeWidget<Orvane_UISkyRaceRankNode>(m_UI_SKY_RACE_RANK_NODE,
                                                          main_rect_rank_rect_rank_main_rect_rank_node_rect()));
    plates_.push_back(MakeWidget<Orvane_UISkyRaceRankVictoryNode>(
        m_UI_SKY_RACE_RANK_VICTORY_NODE, main_rect_rank_rect_rank_main_rect_victory_node_rect()));
    // Before Ranking gets the lanes, since Show and Fly use the plate without asking whether there
    // is one.
    lanes_.back()->SetPlate(plates_.back());
    lanes.push_back(lanes_.back());
  }
  lanes_.back()->ShowBottomLine();
  Ranking.Init(Sky(), lanes, main_rect_rank_rect_rank_top_rect_time_left_time_left_txt(),
               main_rect_rank_rect_rank_top_rect_desc_txt());
  CloseOnTap(main_rect_top_rect_top_content_rect_close_btn(), dz_SkyRaceRank);
}

// Everything hangs from the upper edge.
void Orvane_UISkyRaceRankView::SetSize() {
  float width = GetRect()->Width(), height = GetRect()->Height(), inset = GetTopInset();
  float above = main_rect_top_rect().rect().Height();
  float header = main_rect_rank_rect_rank_top_rect().rect().Height();
  auto lanes = static_cast<float>(lanes_.size());
  // With a height of 1300, 300 above, a header of 100 and an inset of 20, five lanes get 880 / 5 =
  // 176 each. At 1920 they would get 300, and the limit of 190 holds.
  float lane = std::min((height - above - header - GetBottomInset()) / lanes, kLaneHeight);
  auto place = [](const UIElement& part, glm::vec2 size, float top) {
    part.rect().SetSize(size);
    part.rect().SetAnchoredPosition({0, -top});
  };
  place(main_rect_top_rect(), {width, above}, 0);
  // The bar itself reaches the screen's edge; what is in it starts below the inset.
  place(main_rect_top_rect_top_content_rect(), {width, above - inset}, inset);
  place(main_rect_rank_rect(), {width, height - above}, above);
  glm::vec2 field{width, lane * lanes};
  place(main_rect_rank_rect_rank_main_rect(), field, header);
  place(main_rect_rank_rect_rank_main_rect_victory_node_rect(), field, 0);
  place(main_rect_rank_rect_rank_main_rect_rank_node_rect(), field, 0);
  main_rect_rank_rect_rank_main_rect_rank_main_end_bg_rect().rect().SetHeight(field.y);
  for (size_t i = 0; i < lanes_.size(); ++i) {
    float top = lane * static_cast<float>(i);
    lanes_[i]->SetLaneSize(width, lane);
    lanes_[i]->GetRect()->SetAnchoredPosition({0, -top});
    // Plates hang in a layer of their own, so they need the lane's offset as well: with lanes of
    // 176 the third plate is at -352 - 88 = -440.
    plates_[i]->GetRect()->SetAnchoredPosition({-kPlateRight, -top - lane / 2});
  }
}
