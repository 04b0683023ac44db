/*
 * Lays out a list of stages that grows upwards, with dots beside the rows. Init finds the list's
 * parts and takes the step from the row prefab's height, so it has to run before Show. Show sizes
 * the content, places the dots by RowTop and scrolls to the present stage.
 */
#include "game/widgets/stage_track.h"

#include <algorithm>

#include "game/core/looks.h"

namespace {

float HeightOf(Orvane_PrefabName widget) { return Orvane_ResMgr::GetInstance().GetPrefab(widget)->Size().y; }

}  // namespace

void Orvane_UICollectActivityBigDot::SetDot(StageState state, int number) {
  bool done = state == StageState::kDone;
  bg_img().image().SetSprite(GetObject().Data(done ? "LockSp" : "UnlockSp"));
  light_go()->SetActive(state == StageState::kCurrent);
  stage_txt().text().SetOutlineColor(CommonUtil::ColorFromRgb(done ? 0x017D27 : 0x065BB5));
  stage_txt().text().SetText(std::to_string(number));
}

void Orvane_UICollectActivitySmallDot::SetLight(bool on) {
  GetObject().Get<engine::Image>()->SetSprite(GetObject().Data(on ? "LightSprite" : "DarkSprite"));
}

void StageTrackPlaces::Init(const UIElement& area, StageTrackLook look) {
  look_ = look;
  list_ = UIElement(area->Find("activity_sr"));
  viewport_ = UIElement(list_->Find("viewport"));
  content_ = UIElement(viewport_->Find("activity_content_rect"));
  rows_ = UIElement(content_->Find("activity_content_node_rect"));
  step_ = HeightOf(look.row) + look.gap;
  engine::Object* dots = content_->Find("activity_content_dot_rect");
  big_.Init(m_UI_COLLECT_ACTIVITY_BIG_DOT, dots);
  small_.Init(m_UI_COLLECT_ACTIVITY_SMALL_DOT, dots);
}

void StageTrackPlaces::Show(int count, int current) {
  count_ = count;
  content_.rect().SetSize({list_.rect().Width(), step_ * static_cast<float>(count)});
  const float big = HeightOf(m_UI_COLLECT_ACTIVITY_BIG_DOT), small = HeightOf(m_UI_COLLECT_ACTIVITY_SMALL_DOT);
  auto place = [](auto& dot, float top) { dot.GetRect()->SetAnchoredPosition({0, -top}); };
  big_.Show(count, [&](Orvane_UICollectActivityBigDot& dot, size_t i) {
    int stage = static_cast<int>(i);
    dot.SetDot(StageStateOf(stage, current), stage + 1);
    // RowTop less half a gap is where the stage's step begins, and the dot is centred in that
    // step. With step 110, gap 10, a dot of 50 and three stages, stage 0 begins at 220 and its dot
    // at 250.
    place(dot, RowTop(stage) - look_.gap / 2 + (step_ - big) / 2);
  });
  // One above and one below each numbered dot, all at the same distance.
  const float between = (step_ - big - 2 * small) / 3;
  // Even indices are the dots below a number, odd ones those above. Step 110 with dots of 50 and
  // 15 leaves distances of 10, half of one at either end of the step, so that neighbouring steps
  // join evenly.
  small_.Show(look_.small_dots ? 2 * count : 0, [&](Orvane_UICollectActivitySmallDot& dot, size_t i) {
    int stage = static_cast<int>(i / 2);
    bool above = i % 2 == 1;
    // The dot above the present stage leads on to the next one and stays dark.
    dot.SetLight(stage < current || (stage == current && !above));
    float top = RowTop(stage) - look_.gap / 2;
    place(dot, above ? top + between / 2 : top + step_ - small - between / 2);
  });
  if (current >= 0 && current < count) ScrollTo(current);
}

void StageTrackPlaces::ScrollTo(int stage) {
  // Content shorter than the viewport gives 0 here, which keeps the range for clamp valid.
  float seen = viewport_.rect().Height(), end = std::max(content_.rect().Height() - seen, 0.0f);
  float middle = RowTop(stage) + (step_ - look_.gap) / 2;
  list_.scroll().StopMovement();
  list_.scroll().SetPosition({0, std::clamp(middle - seen / 2, 0.0f, end)});
}
