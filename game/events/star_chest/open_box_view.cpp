/*
 * Runs one chest from its fall to its prizes. OnShow starts Drop, which ends with the open button;
 * a tap on it runs Open, which takes the prizes, fans them out and then brings the claim button
 * and perhaps the video button. Leave closes the view, or after a video clears the chest and goes
 * back to Drop. An InputLock is held while each of these animations runs.
 */
#include "game/events/star_chest/open_box_view.h"

#include <cmath>
#include <numbers>

#include "game/core/sound_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/platform/video_entries.h"

using engine::Ease;
using engine::Move;
using engine::ScaleTo;

void Orvane_UIOpenBoxView::OnInit() {
  Orvane_UIOpenBoxViewBinding::OnInit();
  prizes_.Init(m_UI_PROP_QUAD_WIDGET, main_cg_box_pos_box_awards_rect());
  OnTap(main_cg_open_btn(), [this] { RunTask(Open()); });
  OnTap(main_cg_claim_btn(), [this] { RunTask(Leave(false)); });
  OnTap(main_cg_ad_btn(), [] { PlatformMgr::PlayRewardedVideo(bpj_open_box_retry); });
}

void Orvane_UIOpenBoxView::OnShow() {
  second_ = false;
  RunTask(Drop());
}

// Called by Leave between two chests and again on closing, so box_ is nulled and a second call
// finds nothing to destroy.
void Orvane_UIOpenBoxView::RemoveBox() {
  prizes_.Show(0, [](Orvane_UIPropQuadWidget&, size_t) {});
  if (box_) box_->GetObject().Destroy();
  box_ = nullptr;
}

engine::Task Orvane_UIOpenBoxView::Drop() {
  InputLock lock;
  // Drop brings back only the open button, at its end; the claim and video buttons wait for Open.
  for (const UIElement& button : {main_cg_open_btn(), main_cg_claim_btn(), main_cg_ad_btn()}) button->SetLocalScale(0);
  Orvane_PrefabName name = Kind == BoxKind::kLevel ? m_UI_LEVEL_BOX_SG : m_UI_STAR_BOX_SG;
  engine::Object* box = &Orvane_ResMgr::GetInstance().GetPrefab(name)->MakeOrEnd(main_cg_box_pos_box_pos_rect());
  box_ = box->Get<engine::Skeleton>();
  engine::Rect* rect = box->GetRect();
  // The resting place must be read before the chest is lifted by 800, since the moves below are
  // measured from it.
  glm::vec2 place = rect->AnchoredPosition();
  rect->SetAnchoredPosition(place + glm::vec2(0, 800));
  box->SetLocalAngles({0, 0, 5});
  box->SetLocalScale({0.98f, 1.02f, 1});
  main_cg().group().SetAlpha(0);

  engine::Sequence all;
  all.Insert(0, engine::Fade(&main_cg().group(), 1, 0.1).SetEase(Ease::kOutSine));
  all.Insert(0, Move(rect, place, 0.2).SetEase(Ease::kInQuad));
  all.InsertCallback(0.12, [] { SoundMgr::GetInstance().PlaySound(o_SOUND_BOX_DOWN); });
  all.Insert(0.2, ScaleTo(box, {1.02f, 0.98f, 1}, 0.1).SetEase(Ease::kLinear));
  all.Insert(0.2, engine::RotateTo(box, {0, 0, 0}, 0.1).SetEase(Ease::kLinear));
  // A small rebound: up 64 between 0.2 and 0.3, down again by 0.4, while the stretched shape evens
  // out.
  all.Insert(0.2, Move(rect, place + glm::vec2(0, 64), 0.1).SetEase(Ease::kOutQuad));
  all.Insert(0.3, ScaleTo(box, 1, 0.1).SetEase(Ease::kLinear));
  all.Insert(0.3, Move(rect, place, 0.1).SetEase(Ease::kInQuad));
  all.Insert(0.4, ScaleTo(main_cg_open_btn(), 1, 0.1).SetEase(Ease::kOutBack));
  co_await all;
}

engine::Task Orvane_UIOpenBoxView::Open() {
  InputLock lock;
  std::vector<Orvane_PropConfig> items = second_ ? Chests::OpenExtra(Kind) : Chests::Open(Kind);
  main_cg_open_btn()->SetLocalScale(0);
  box_->Play("open", false);
  SoundMgr::GetInstance().PlaySound(o_SOUND_BOX_OPEN);

  engine::Sequence all;
  FanOut(all, items);
  PlatformMgr::ShowVideoEntry(bpj_open_box_retry);
  bool another = !second_ && PlatformMgr::HasVideoEntry(bpj_open_box_retry);
  engine::Rect &claim = main_cg_claim_btn().rect(), &video = main_cg_ad_btn().rect();
  // With the video button beside it, the claim button takes that button's x mirrored, 150 giving
  // -150; alone it stands at 0.
  claim.SetAnchoredPosition({another ? -video.AnchoredPosition().x : 0, claim.AnchoredPosition().y});
  all.Append(ScaleTo(main_cg_claim_btn(), 1, 0.1).SetEase(Ease::kOutBack));
  if (another) {
    PlatformMgr::TrackVideoButton(bpj_open_box_retry);
    all.Join(ScaleTo(main_cg_ad_btn(), 1, 0.1).SetEase(Ease::kOutBack));
  }
  co_await all;
}

// On a circle round the chest, the middle one straight up.
void Orvane_UIOpenBoxView::FanOut(engine::Sequence& all, const std::vector<Orvane_PropConfig>& items) {
  constexpr float kRadius = 350, kBetween = 40 * std::numbers::pi_v<float> / 180;
  constexpr glm::vec2 kMouth{0, 35};
  // Angles are measured from straight up, so sine gives x and cosine gives y. Three prizes stand
  // at -40, 0 and 40 degrees; two stand at -20 and 20, with none in the middle.
  float first = -kBetween * static_cast<float>(items.size() - 1) / 2;
  prizes_.Show(items.size(), [&](Orvane_UIPropQuadWidget& prize, size_t i) {
    float angle = first + kBetween * static_cast<float>(i);
    // Each prize starts 0.05 after the one before: the third at 0.35, to arrive at 0.6.
    double start = 0.25 + 0.05 * static_cast<double>(i);
    prize.SetProp(items[i]);
    prize.GetRect()->SetAnchoredPosition(kMouth);
    prize.GetObject().SetLocalScale(0);
    glm::vec2 to = kMouth + kRadius * glm::vec2(std::sin(angle), std::cos(angle));
    all.Insert(start, Move(prize.GetRect(), to, 0.25).SetEase(Ease::kOutCubic));
    all.Insert(start, ScaleTo(&prize.GetObject(), 1.5f, 0.25).SetEase(Ease::kOutCubic));
  });
}

void Orvane_UIOpenBoxView::OnVideoOver(AdPlacement place) {
  if (place == bpj_open_box_retry && !second_) RunTask(Leave(true));
}

engine::Task Orvane_UIOpenBoxView::Leave(bool another) {
  {
    InputLock lock;
    co_await engine::Fade(&main_cg().group(), 0, 0.1);
  }
  if (!another) {
    UIMgr::GetInstance().CloseView(dz_OpenBox);
    co_return;
  }
  // Set before Drop, so that the next Open calls OpenExtra and offers no further video.
  second_ = true;
  RemoveBox();
  co_await Drop();
}
