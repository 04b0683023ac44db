/*
 * Plays the prize animations between home's strip and the middle of the screen, in one of three
 * ways chosen by the mode. The next prize pops up and flies into the strip, after which the view
 * closes itself; a single won prize flies out of the strip, and several appear in rows, both
 * waiting for a tap. That tap pays what is owed first and then plays the flight towards the
 * target. The strip hides and shows its own copy of the prize by an event sent from here, so that
 * the two copies take turns.
 */
#include "game/events/collect_activity/collect_claim_view.h"

#include "game/core/event_system.h"
#include "game/core/sound_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/events/collect_activity/collect_activity_mgr.h"
#include "game/widgets/prop_widgets.h"

using engine::Ease;
using engine::Fade;
using engine::ScaleTo;

namespace {

constexpr float kInStrip = 0.5f, kTitle = 1.44f, kVeil = 0.75f;

Orvane_CollectActivityMgr& Hunt() { return Orvane_CollectActivityMgr::GetInstance(); }
void Play(Orvane_AudioName sound) { SoundMgr::GetInstance().PlaySound(sound, 0.01f, 1); }
void Close() { UIMgr::GetInstance().CloseView(dz_CollectActivityClaim); }
// Lets a frame pass, so that the view is not closed from within its own OnShow.
engine::Task CloseSoon() {
  co_await engine::NextFrame{};
  Close();
}

}  // namespace

// The order of the arguments is the one CollectStrip::OpenClaim passes: mode, place of the strip's
// prize, place to fly to. Both places are in pixels and are turned into local coordinates only
// when used.
void Orvane_UICollectActivityClaimViewCtrl::OnOpen(const Args& args) {
  View->mode = args.Enum(0, nd_SingleShow);
  View->strip = args.Vector(1);
  View->target = args.Vector(2);
}

void Orvane_UICollectActivityClaimView::OnInit() {
  Orvane_UICollectActivityClaimViewBinding::OnInit();
  award_ = MakeWidget<Orvane_UICollectActivityAward>(m_UI_COLLECT_ACTIVITY_AWARD, main_rect());
  awards_.Init(m_UI_COLLECT_ACTIVITY_AWARD, main_rect_awards_rect());
  OnTap(main_rect_claim_txt(), [this] { Claim(); });
}

void Orvane_UICollectActivityClaimView::OnShow() {
  // Everything a former showing changed is set back here: FlyAway leaves the title at alpha 0 and
  // the claim text at scale 0.
  bg_img().image().SetAlpha(0);
  main_rect_tittle_txt()->SetActive(false);
  main_rect_claim_txt()->SetActive(false);
  main_rect_claim_txt()->SetLocalScale(1);
  for (const UIElement& text : {main_rect_tittle_txt(), main_rect_claim_txt()}) text.text().SetAlpha(1);
  award_->GetObject().SetActive(false);
  bool next = mode == nd_SingleShow;
  // The tasks below count on this check: ShowNext uses the current task without asking whether
  // there is one, and ShowOne takes the first owed award, which an empty list does not have.
  bool nothing = next ? !Hunt().HasCollectStageLeft() : Hunt().OwedAwards().empty();
  RunTask(nothing ? CloseSoon() : next ? ShowNext() : mode == nd_SingleClaim ? ShowOne() : ShowAll());
}

void Orvane_UICollectActivityClaimView::OnClose() {
  award_->HideEffects();
  awards_.Show(0, [](auto&, size_t) {});
}

// --- The next prize --------------------------------------------------------------------------------------------------

engine::Task Orvane_UICollectActivityClaimView::ShowNext() {
  InputLock lock;
  engine::Object& award = award_->GetObject();
  award_->SetAward(Hunt().CurrentTask()->Award);
  award.GetRect()->SetAnchoredPosition({0, 0});
  award.SetLocalScale(0);
  award.SetActive(true);
  award_->ShowEffect(CollectEffect::kExplode);
  award_->ShowEffect(CollectEffect::kIdle);
  Play(o_SOUND_STAR_MOVE);
  co_await ScaleTo(&award, 1, 0.5).SetEase(Ease::kOutBack);
  co_await engine::Seconds{0.5};

  award_->HideEffect(CollectEffect::kExplode);
  award_->ShowEffect(CollectEffect::kTrail);
  // Flight and shrinking run side by side for 0.8 seconds. The sound comes at 0.7, just before the
  // prize lands.
  engine::Sequence way;
  way.Insert(0, FlyInBow(*award.GetRect(), ToPanel(strip), 0.1f, 0.2f, 0.8));
  way.Insert(0, ScaleTo(&award, kInStrip, 0.8).SetEase(Ease::kInSine));
  way.InsertCallback(0.7, [] { Play(o_SOUND_BOX_DOWN); });
  co_await way;
  // The strip turns its own prize on before this view goes, so that its place is not empty in
  // between.
  ZEventSystem::Dispatch(bw_OnActivityCollectShowAward, {true});
  Close();
}

// --- What was won ----------------------------------------------------------------------------------------------------

engine::Task Orvane_UICollectActivityClaimView::ShowOne() {
  InputLock lock;
  // Hides the strip's prize, because the copy shown here starts from the same place at the same
  // half size.
  ZEventSystem::Dispatch(bw_OnActivityCollectShowAward, {false});
  engine::Object& award = award_->GetObject();
  engine::Rect* place = award.GetRect();
  award_->SetAward(Hunt().OwedAwards().front());
  place->SetAnchoredPosition(ToPanel(strip));
  award.SetLocalScale(kInStrip);
  award.SetActive(true);
  award_->ShowEffect(CollectEffect::kIdle);
  award_->ShowEffect(CollectEffect::kTrail);
  main_rect_tittle_txt()->SetActive(true);
  main_rect_tittle_txt()->SetLocalScale(0);
  main_rect_claim_txt()->SetActive(true);
  main_rect_claim_txt().text().SetAlpha(0);

  engine::Sequence way;
  // X moves evenly while y starts slowly and speeds up, which bends the path into a curve.
  way.Insert(0, engine::MoveX(place, 0, 0.7).SetEase(Ease::kLinear));
  way.Insert(0, engine::MoveY(place, 0, 0.7).SetEase(Ease::kInCubic));
  way.Insert(0, ScaleTo(&award, 1, 0.7).SetEase(Ease::kLinear));
  way.Insert(0, Fade(&bg_img().image(), kVeil, 0.35).SetEase(Ease::kLinear));
  way.InsertCallback(0.6, [] { Play(o_SOUND_BOX_DOWN); });
  // On landing at 0.7 the prize is pressed flat for a moment and springs back by 0.84, when title
  // and claim text come in.
  way.Insert(0.7, ScaleTo(&award, {1.05f, 0.95f, 1}, 0.07).SetEase(Ease::kOutSine));
  way.Insert(0.77, ScaleTo(&award, 1, 0.07).SetEase(Ease::kInSine));
  way.Insert(0.84, ScaleTo(main_rect_tittle_txt(), kTitle, 0.2).SetEase(Ease::kOutBack));
  way.Insert(0.84, Fade(&main_rect_claim_txt().text(), 1, 0.2).SetEase(Ease::kOutSine));
  co_await way;
}

engine::Task Orvane_UICollectActivityClaimView::ShowAll() {
  constexpr size_t kRoom = 9;  // beyond it all are a little smaller
  InputLock lock;
  std::vector<Orvane_PropConfig> owed = Hunt().OwedAwards();
  // FlyAway merges its own list in the same way, so that the widget at an index still belongs to
  // the award at that index.
  CommonUtil::MergeRewards(owed);
  main_rect_awards_rect()->SetLocalScale(owed.size() > kRoom ? 0.75f : 1);
  awards_.Show(owed.size(), [&](Orvane_UICollectActivityAward& award, size_t i) {
    award.SetAward(owed[i]);
    award.GetObject().SetLocalScale(0);
  });
  PlaceInThrees(awards_.Shown(), {200, 206});
  main_rect_tittle_txt()->SetActive(true);
  main_rect_tittle_txt()->SetLocalScale(kTitle);
  main_rect_tittle_txt().text().SetAlpha(0);
  // Not awaited, so the background darkens while the title fades in.
  Fade(&bg_img().image(), kVeil, 0.2);
  co_await Fade(&main_rect_tittle_txt().text(), 1, 0.2).SetEase(Ease::kLinear);
  for (Orvane_UICollectActivityAward* award : awards_.Shown()) {
    ScaleTo(&award->GetObject(), 0.7f, 0.3).SetEase(Ease::kOutBack);
    // The next prize starts after 0.1 seconds although each grows for 0.3, so they overlap. The
    // last one has this 0.1 and the 0.2 below to finish before the claim text appears.
    co_await engine::Seconds{0.1};
  }
  co_await engine::Seconds{0.2};
  main_rect_claim_txt()->SetActive(true);
}

void Orvane_UICollectActivityClaimView::Claim() {
  // The list is copied before paying, which empties it, as the flight still needs to know the
  // prizes. Paying comes before the flight, so the prizes do not depend on the animation reaching
  // its end.
  std::vector<Orvane_PropConfig> owed = Hunt().OwedAwards();
  Hunt().PayOwedAwards();
  owed.empty() ? Close() : void(RunTask(FlyAway(owed)));
}

// They take a swing and jump into the level button, one after another; coins have no business there and just go.
engine::Task Orvane_UICollectActivityClaimView::FlyAway(std::vector<Orvane_PropConfig> owed) {
  InputLock lock;
  CommonUtil::MergeRewards(owed);
  std::vector<Orvane_UICollectActivityAward*> awards = awards_.Shown();
  // In this mode ShowOne used the single widget and the list of widgets shows none.
  if (mode == nd_SingleClaim) awards = {&*award_};
  engine::Sequence all;
  all.Insert(0, Fade(&main_rect_tittle_txt().text(), 0, 0.2).SetEase(Ease::kLinear));
  all.Insert(0, ScaleTo(main_rect_claim_txt(), 0, 0.2).SetEase(Ease::kInBack));
  all.Insert(0, Fade(&bg_img().image(), 0, 0.2).SetEase(Ease::kLinear));
  bool any = false;
  for (size_t i = 0; i < std::min(awards.size(), owed.size()); ++i) {
    engine::Object& award = awards[i]->GetObject();
    if (owed[i].type == fr_Coin) {
      all.Insert(0, ScaleTo(&award, 0, 0.2).SetEase(Ease::kInBack));
      continue;
    }
    any = true;
    // Each prize starts 0.05 seconds after the one before: the third starts at 0.1, turns at 0.5
    // and lands at 1.1. A coin keeps its index, so it leaves a gap in this rhythm.
    const double at = 0.05 * static_cast<double>(i);
    engine::Rect* place = award.GetRect();
    glm::vec2 start = place->AnchoredPosition(), end = engine::canvases::ToLocal(*award.Parent()->GetRect(), target);
    // The swing goes 80 units away from the target. Equal points are caught first, since
    // normalizing a vector of length zero gives no usable direction.
    glm::vec2 swing = start == end ? glm::vec2(0) : glm::normalize(start - end) * 80.0f;
    all.Insert(at, engine::Move(place, start + swing, 0.4).SetEase(Ease::kOutCubic));
    // Grows from the present scale, which differs by mode: 0.7 in the rows becomes 0.77, and 1 for
    // a single prize becomes 1.1.
    all.Insert(at, ScaleTo(&award, 1.1f * award.LocalScale().x, 0.3).SetEase(Ease::kOutCubic));
    all.Insert(at + 0.4, engine::Move(place, end, 0.6).SetEase(Ease::kInCubic));
    all.Insert(at + 0.4, ScaleTo(&award, 0.3f, 0.6).SetEase(Ease::kInCubic));
    all.InsertCallback(at + 1, [&award] { award.SetLocalScale(0); });
  }
  co_await all;
  // With nothing but coins no prize has reached the button, so it does not shake.
  if (any) ZEventSystem::Dispatch(bw_OnLevelBtnShake);
  Close();
  // Keeps the input lock in scope a little longer, after Close has been called.
  co_await engine::Seconds{0.2};
}
