/*
 * Draws a racer: RacerFace his card, portrait and name, RaceCraft his way along the course. Show
 * must set wins and goal before Fly, which starts from them and adds its motion to the caller's
 * sequence. Flying moves the holder along the course and drifting moves the craft across it, so
 * both can run at once.
 */
#include "game/events/races/racer.h"

#include <algorithm>
#include <cmath>

#include "engine/data/random.h"
#include "engine/ui/templates.h"
#include "game/core/player_names.h"
#include "game/core/text_effects.h"
#include "game/core/time_util.h"

using engine::Ease;

namespace {

constexpr float kSpeed = 300;  // units a second

}  // namespace

const std::string& RacerData(const engine::Object& widget, const std::string& what, bool own) {
  return widget.Data((own ? "Self" : "Normal") + what);
}

// --- Who he is -------------------------------------------------------------------------------------------------------

void RacerFace::Init(engine::Object& widget, const Parts& parts) {
  widget_ = &widget, parts_ = parts;
  portrait_ = MakeWidget<Orvane_UIPortraitNode>(m_UI_PORTRAIT_NODE, parts.portrait);
  portrait_->SetRaycast(false);
  for (const UIElement& name : {parts.name, parts.gold_name}) name.text().SetOneLine(engine::Text::OneLine::kBeginning);
}

void RacerFace::Show(const HaldorDefine::RankField& racer) {
  const std::string name = PlayerNameGenerator::NameOrMadeUp(racer.Data.Name, racer.EncryptUserId);
  // Gold lasts as long as the stored time lies ahead; just one of the two name labels is active.
  bool gold = TimeUtil::GetLocalNow() < HaldorData::Str2Dt(racer.Data.GoldPortrait);
  parts_.card.image().SetSprite(RacerData(*widget_, "Bg", racer.IsMe));
  portrait_->SetPortrait(racer.Data.PortraitId);
  portrait_->SetGoldFrame(gold);
  parts_.name->SetActive(!gold);
  parts_.name.text().SetText(name);
  parts_.name.text().SetColor(engine::templates::ReadColor(RacerData(*widget_, "NameColor", racer.IsMe)));
  parts_.gold_name->SetActive(gold);
  if (gold) parts_.gold_name.part<Orvane_GoldName>().SetName(name);
}

// --- His way ---------------------------------------------------------------------------------------------------------

void RaceCraft::Init(const Parts& parts, bool up) { parts_ = parts, up_ = up; }

float RaceCraft::Length() const {
  // The holder's own size is taken off, so that it ends inside the course: 700 less 100 leaves
  // 600, and 3 wins of 10 stand at 180.
  glm::vec2 room = parts_.course.rect().Size() - parts_.holder.rect().Size();
  return std::max(up_ ? room.y : room.x, 0.0f);
}

float RaceCraft::PlaceOf(int wins) const {
  return Length() * static_cast<float>(wins) / static_cast<float>(std::max(goal_, 1));
}

void RaceCraft::MoveTo(float way) {
  parts_.holder.rect().SetAnchoredPosition(up_ ? glm::vec2(0, way) : glm::vec2(way, 0));
}

void RaceCraft::Show(int wins, int goal, bool flies) {
  wins_ = wins, goal_ = goal;
  parts_.holder->SetActive(flies);
  Place();
  ShowCount(wins);
}

void RaceCraft::ShowCount(int wins) {
  // shown_ starts at -1, so the first count is drawn even when it is 0; later the text changes
  // only with the number, though Fly calls this at every step.
  if (wins == shown_) return;
  shown_ = wins;
  parts_.bubble->SetActive(wins > 0);
  parts_.count.text().SetText(std::to_string(wins));
}

double RaceCraft::Fly(engine::Sequence& moves, int wins, float beyond) {
  float from = PlaceOf(wins_), to = PlaceOf(wins) + beyond, step = PlaceOf(1);
  // 450 units take 1.5 seconds, 180 are held to 1 and 900 to 2; a flight beyond its place takes 1.
  double seconds = beyond > 0 ? 1 : std::clamp(std::abs(to - from) / kSpeed, 1.0f, 2.0f);
  // Keeps the bubble from counting past the real wins when the craft flies beyond.
  int most = std::max(wins_, wins);
  wins_ = wins;
  engine::Tween fly = engine::FromTo(from, to, seconds, [this, step, most](float way) {
    MoveTo(way);
    // A course without length has step 0 and must not be divided by. The 0.01 makes up for
    // rounding, so that 2.9999 steps count as 3.
    if (step > 0) ShowCount(std::min(static_cast<int>(way / step + 0.01f), most));
  });
  // Inserted at 0, so that all lanes sharing the sequence fly together.
  moves.Insert(0, fly.SetTarget(&parts_.holder.rect()).SetEase(Ease::kOutSine));
  moves.InsertCallback(seconds, [this, wins] { ShowCount(wins); });
  return seconds;
}

void RaceCraft::Drift() {
  engine::Random& random = engine::LooksRandom();
  engine::Rect* craft = &parts_.craft.rect();
  float now = up_ ? craft->AnchoredPosition().x : craft->AnchoredPosition().y;
  // Swings to the other side each time: a plane at 4 heads for somewhere between -5 and -2.
  float to = random.Float(up_ ? 3 : 2, up_ ? 10 : 5) * (now >= 0 ? -1.0f : 1.0f);
  double seconds = std::abs(to - now) / random.Float(2, 5);
  // Each swing starts the next and replaces drift_, so StopDrift gets hold of the one that is
  // running.
  drift_ =
      (up_ ? engine::MoveX(craft, to, seconds) : engine::MoveY(craft, to, seconds)).OnComplete([this] { Drift(); });
}
