/*
 * Draws the bar and the awards of a stage and animates them from what was last shown to what is
 * stored. Show copies the stored stage and points into stage_ and points_; CatchUp later compares
 * the two with the store, fills the bar stage by stage, sends the awards off and ends with the
 * finale if the track is complete. Init has to come first, since the rest works on view_ and the
 * widget lists. The tweens are kept in motions_, through which Settle can complete them.
 */
#include "game/events/slot_machine/slot_track.h"

#include <algorithm>
#include <cmath>

#include "engine/data/random.h"
#include "game/core/localization.h"
#include "game/core/sound_mgr.h"

using engine::Ease;
using engine::ScaleTo;

namespace {

constexpr float kAwardScale = 0.45f, kCloser = 0.75f;  // awards in their tray, and the share of their width they take
constexpr float kGrid = 90, kAbove = 80, kRise = 50;   // of awards that float off

Orvane_SlotMachineMgr& Slot() { return Orvane_SlotMachineMgr::GetInstance(); }
void Play(Orvane_AudioName sound) { SoundMgr::GetInstance().PlaySound(sound); }

}  // namespace

// Stage awards live in the tray, while flying and floating ones hang in show_rect(), so their
// positions go through InShow. The view is kept by pointer and must outlive this.
void SlotTrack::Init(Orvane_UISlotActivityViewBinding& view, std::function<void(int)> tokens_landed) {
  view_ = &view;
  tokens_landed_ = std::move(tokens_landed);
  awards_.Init(m_UI_SLOT_ACTIVITY_AWARD, view.main_rect_stage_go_stage_award_pos_rect());
  plus_signs_.Init(m_UI_SLOT_ACTIVITY_ADD, view.main_rect_stage_go_stage_award_pos_rect());
  flying_.Init(m_UI_SLOT_ACTIVITY_AWARD, view.show_rect());
  floating_.Init(m_UI_SLOT_ACTIVITY_FLOAT_AWARD, view.show_rect());
}

glm::vec2 SlotTrack::InShow(const engine::Rect& rect) const {
  return engine::canvases::ToLocal(view_->show_rect().rect(), engine::canvases::ToPixel(rect));
}

// --- What shows ------------------------------------------------------------------------------------------------------

void SlotTrack::Show() {
  stage_ = Slot().GetSlotStageIndex();
  points_ = PrefsStore::GetInt(cv_Z4K9SlotActCollect);
  bool complete = Slot().IsSlotTrackComplete();
  ShowStage();
  ShowProgress();
  // Scales rather than active flags tell which of the two shows, because GiveAwards swaps them by
  // scaling.
  view_->main_rect_stage_go_stage_award_pos_rect()->SetLocalScale(complete ? 0 : 1);
  view_->main_rect_stage_go_stage_complete_rect()->SetLocalScale(complete ? 1 : 0);
  view_->complete_hint_img()->SetActive(false);
}

void SlotTrack::ShowStage() {
  LocalizationMgr::GetInstance().SetLocalizedFormat(&view_->main_rect_stage_go_stage_txt().text(),
                                                    "SlotActivityStageDesc", LocalizationMgr::kDescription, stage_ + 1,
                                                    Orvane_SlotMachineMgr::GetSlotStages().size());
  if (const SlotStageConfig* stage = Slot().GetSlotStage(stage_)) ShowAwards(*stage);
}

void SlotTrack::ShowProgress() {
  const SlotStageConfig* stage = Slot().GetSlotStage(stage_);
  // Without a stage there is no target, so full has to be checked before stage is used below.
  // Points above the target are cut: 130 of 100 shows as 100/100.
  bool full = !stage || Slot().IsSlotTrackComplete();
  int points = full ? 0 : std::min(points_, stage->Target);
  view_->main_rect_stage_go_stage_pro().image().SetFillAmount(
      full ? 1 : static_cast<float>(points) / static_cast<float>(stage->Target));
  view_->main_rect_stage_go_stage_pro_txt().text().SetText(
      full ? "" : std::to_string(points) + "/" + std::to_string(stage->Target));
}

// Side by side with plus signs between them, or the box that holds all.
void SlotTrack::ShowAwards(const SlotStageConfig& stage) {
  size_t count = stage.ShowAsBox ? 1 : stage.Awards.size();
  view_->main_rect_stage_go_stage_extend_go()->SetActive(count > 1);
  std::vector<engine::Rect*> row;
  // Shown before the awards, whose callback takes its sign from this list.
  plus_signs_.Show(count - 1, [](engine::Rect&, size_t) {});
  awards_.Show(count, [&](Orvane_UISlotActivityAward& award, size_t i) {
    stage.ShowAsBox ? award.SetBox() : award.SetAward(stage.Awards[i]);
    // FlyTokens may have hidden this widget for the stage before.
    award.GetObject().SetActive(true);
    award.GetObject().SetLocalScale(kAwardScale);
    if (i > 0) row.push_back(plus_signs_.Shown()[i - 1]);
    row.push_back(award.GetRect());
  });
  auto room = [](const engine::Rect* item) { return item->Width() * item->GetObject().LocalScale().x * kCloser; };
  // Starts at minus half the total so that the row is centred. Two awards 200 wide take 200 * 0.45
  // * 0.75 = 67.5 each and a sign 40 wide at scale 1 takes 30: of 165 in all, x begins at -82.5
  // and the centres are -48.75, 0 and 48.75.
  float x = 0;
  for (const engine::Rect* item : row) x -= room(item) / 2;
  for (engine::Rect* item : row) {
    item->SetAnchoredPosition({x + room(item) / 2, 0});
    x += room(item);
  }
}

// --- Catching up -----------------------------------------------------------------------------------------------------

engine::Task SlotTrack::CatchUp() {
  // Say stage 0 shows 80 points of 100 while stage 2 with 30 is stored: the bar fills from 80 to
  // 100, then from 0 to the whole of stage 1, and then from 0 to 30, with awards given after each
  // full bar.
  int stage = Slot().GetSlotStageIndex(), points = PrefsStore::GetInt(cv_Z4K9SlotActCollect);
  while (stage_ < stage) {
    int target = Slot().GetSlotStage(stage_)->Target;
    co_await Fill(points_, target, target);
    Play(o_SOUND_SLOTMACHINE_PROGRESS_FILL);
    GiveAwards();
    points_ = 0;
    // Raised after GiveAwards, which reads stage_ as the finished one, but before its callback 0.3
    // seconds later, where ShowStage needs the next.
    ++stage_;
  }
  bool complete = Slot().IsSlotTrackComplete();
  if (points_ < points) {
    int target = Slot().GetSlotStage(stage_)->Target;
    co_await Fill(std::min(points_, target), points, target);
    if (complete) GiveAwards();
    points_ = points;
  }
  ShowProgress();
  if (complete) co_await Celebrate();
}

engine::Task SlotTrack::Fill(int from, int to, int target) {
  auto share = [target](int points) { return static_cast<float>(points) / static_cast<float>(target); };
  // A full bar takes a second, as the time is the share covered, held between 0.1 and 2: from 20
  // to 80 of 100 takes 0.6.
  engine::Tween fill =
      engine::FromTo(share(from), share(to), std::clamp(share(to) - share(from), 0.1f, 2.0f), [=, this](float v) {
        view_->main_rect_stage_go_stage_pro().image().SetFillAmount(v);
        view_->main_rect_stage_go_stage_pro_txt().text().SetText(
            std::to_string(std::lrint(v * static_cast<float>(target))) + "/" + std::to_string(target));
      });
  fill.SetEase(Ease::kLinear);
  motions_.Keep(fill);
  co_await fill;
}

// Starts the motions and returns without waiting for them. Tokens and floating awards set out from
// the widgets in awards_, so these must still show this stage.
void SlotTrack::GiveAwards() {
  const SlotStageConfig& done = *Slot().GetSlotStage(stage_);
  UIElement row = view_->main_rect_stage_go_stage_award_pos_rect();
  if (done.ShowAsBox) Float(row.rect(), done.Awards);
  for (size_t i = 0; i < done.Awards.size() && !done.ShowAsBox; ++i) {
    Orvane_UISlotActivityAward& award = *awards_.Shown()[i];
    done.Awards[i].type == fr_SlotCoin ? FlyTokens(award, done.Awards[i].count)
                                       : Float(*award.GetRect(), {done.Awards[i]});
  }
  engine::Sequence turn;
  turn.Append(ScaleTo(row, 0, 0.3).SetEase(Ease::kInBack));
  if (Slot().GetSlotStage(stage_ + 1)) {
    // Runs when the row has shrunk to nothing, so the change of awards is not seen.
    turn.AppendCallback([this] { ShowStage(); });
    turn.Append(ScaleTo(row, 1, 0.3).SetEase(Ease::kOutBack));
  } else {
    turn.Append(ScaleTo(view_->main_rect_stage_go_stage_complete_rect(), 1, 0.3).SetEase(Ease::kOutBack));
  }
  motions_.Keep(turn);
}

// Two in a row.
void SlotTrack::Float(const engine::Rect& from, const std::vector<Orvane_PropConfig>& awards) {
  glm::vec2 base = InShow(from);
  int columns = std::min<int>(2, static_cast<int>(awards.size()));
  engine::Sequence all;
  for (int i = 0; i < static_cast<int>(awards.size()); ++i) {
    Orvane_UISlotActivityFloatAward* award = &floating_.Take();
    engine::Object* object = &award->GetObject();
    auto* group = object->Get<engine::CanvasGroup>();
    // Centres the columns: three awards get x of -0.5, 0.5 and -0.5 and y of 0, 0 and 1, a lone
    // one x of 0. With kGrid that is 45 to each side and 90 up per row.
    glm::vec2 cell(static_cast<float>(i % columns) + 0.5f - static_cast<float>(columns) / 2, i / columns);
    glm::vec2 place = base + glm::vec2(0, kAbove) + cell * kGrid;
    award->SetAward(awards[i]);
    award->GetRect()->SetAnchoredPosition(place);
    object->SetLocalScale(0);
    // A widget given back earlier has faded to 0.
    group->SetAlpha(1);
    double at = i * 0.1;
    all.Insert(at, ScaleTo(object, 1, 0.3).SetEase(Ease::kOutBounce));
    all.Insert(at + 0.3, engine::MoveY(award->GetRect(), place.y + kRise, 0.7).SetEase(Ease::kLinear));
    all.Insert(at + 1, engine::Fade(group, 0, 0.3));
    all.InsertCallback(at + 1.3, [this, award] { floating_.GiveBack(*award); });
  }
  motions_.Keep(all);
}

// In an arc to the middle of the reels, where everybody sees them, and on to the others.
void SlotTrack::FlyTokens(Orvane_UISlotActivityAward& award, int count) {
  Orvane_UISlotActivityAward* tokens = &flying_.Take();
  engine::Rect* rect = tokens->GetRect();
  engine::Object* object = &tokens->GetObject();
  glm::vec2 middle = InShow(view_->main_rect_slot_scroll_go().rect());
  glm::vec2 end = InShow(view_->main_rect_coin_slot_go_slot_coin_rect().rect());
  tokens->SetAward({fr_SlotCoin, count});
  rect->SetAnchoredPosition(InShow(*award.GetRect()));
  object->SetLocalScale(kAwardScale);
  // The flying copy begins at the same place and scale, so the original has to go.
  award.GetObject().SetActive(false);

  // The steady x with a speeding y bends the path into an arc. The tokens reach the middle at 0.5,
  // squash and recover by 0.7, rest until 1.1 and land at 1.6.
  engine::Sequence flight;
  flight.Insert(0, engine::MoveX(rect, middle.x, 0.5).SetEase(Ease::kLinear));
  flight.Insert(0, engine::MoveY(rect, middle.y, 0.5).SetEase(Ease::kInQuad));
  flight.Insert(0, ScaleTo(object, 1, 0.5).SetEase(Ease::kOutSine));
  flight.Insert(0.5, ScaleTo(object, {1.15f, 0.95f, 1}, 0.1).SetEase(Ease::kOutSine));
  flight.Insert(0.6, ScaleTo(object, 1, 0.1).SetEase(Ease::kInSine));
  flight.Insert(1.1, engine::Move(rect, end, 0.5).SetEase(Ease::kInBack));
  flight.Insert(1.1, ScaleTo(object, 0.2f, 0.5).SetEase(Ease::kInBack));
  flight.OnComplete([this, tokens, count] {
    flying_.GiveBack(*tokens);
    tokens_landed_(count);
    Play(o_SOUND_SLOTMACHINE_CHIPS_ADD);
  });
  motions_.Keep(flight);
}

// The fireworks begin with the hint that they hang in.
engine::Task SlotTrack::Celebrate() {
  Play(engine::LooksRandom().Int(0, 2) ? o_SOUND_FIREWORKS_LAUNCH_1 : o_SOUND_FIREWORKS_LAUNCH_2);
  Play(o_SOUND_SLOTMACHINE_FINAL);
  UIElement hint = view_->complete_hint_img(), words = view_->complete_hint_img_complete_txt_go_complete_desc_txt(),
            close = view_->complete_hint_img_complete_txt_go_complete_close_txt();
  // Read before it is set to 0, as the fade has to end at this value.
  float dim = hint.image().Alpha();
  hint->SetActive(true);
  hint.image().SetAlpha(0);
  words->SetLocalScale(0);
  close->SetLocalScale(0);
  engine::Sequence all;
  all.Insert(0, engine::Fade(&hint.image(), dim, 0.3).SetEase(Ease::kLinear));
  all.Insert(0, ScaleTo(words, 1, 0.3).SetEase(Ease::kOutBack));
  all.Insert(0.3, ScaleTo(close, 1, 0.3).SetEase(Ease::kOutBack));
  motions_.Keep(all);
  co_await all;
}
