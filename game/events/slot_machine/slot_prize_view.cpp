/*
 * Shows the prize of a spin over the machine: one child of show_rect() is placed at the start
 * point, its figure plays, a burst follows, and the view closes itself. OnOpen stores the
 * parameters that the coroutine Play reads, so they have to be in param_ before OnShow starts it.
 * Free spins also fly to the end point.
 */
#include "game/events/slot_machine/slot_prize_view.h"

#include "engine/motion/skeleton.h"
#include "game/core/sound_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"

using engine::Ease;

namespace {

struct Show {
  Orvane_AudioName sound;
  double bursts, ends;  // seconds
};
// Indexed by the value of SlotPrizeKind, as are the children of show_rect(), so all three orders
// must agree.
constexpr Show kShows[] = {
    {o_SOUND_SLOTMACHINE_ROSE_SHOW, 0.8, 2.067},  {o_SOUND_SLOTMACHINE_PIGGY_SHOW, 0.15, 1.9},
    {o_SOUND_SLOTMACHINE_DIAMOND_SHOW, 0, 1.467}, {o_SOUND_SLOTMACHINE_COIN_SHOW, 0, 1.467},
    {o_SOUND_SLOTMACHINE_FREE_SHOW, 0, 0.967},
};

void Play(Orvane_AudioName sound) { SoundMgr::GetInstance().PlaySound(sound); }

}  // namespace

void Orvane_UISlotActivityShowPrizeViewCtrl::OnOpen(const Args& args) {
  const auto* param = args.Record<Orvane_SlotActivityShowPrizeParam>(0);
  View->SetParam(param ? *param : Orvane_SlotActivityShowPrizeParam());
}

void Orvane_UISlotActivityShowPrizeView::OnShow() { RunTask(Play()); }

engine::Task Orvane_UISlotActivityShowPrizeView::Play() {
  InputLock lock;
  bool free = param_.Symbol == SlotPrizeKind::Free;
  const Show& show = kShows[static_cast<int>(param_.Symbol)];
  for (engine::Object* prize : show_rect()->Children()) prize->SetActive(false);
  engine::Object& prize = *show_rect()->Children()[static_cast<size_t>(param_.Symbol)];
  engine::Object& burst = *prize.Find("burst_go");
  prize.GetRect()->SetAnchoredPosition(engine::canvases::ToLocal(show_rect().rect(), param_.StartPoint));
  burst.SetActive(false);
  prize.SetActive(true);
  auto* figure = prize.Find("figure_sg")->Get<engine::Skeleton>();
  figure->Reset();
  figure->Play("idle", false);
  ::Play(show.sound);
  if (!free) ::Play(o_SOUND_SLOTMACHINE_COIN_RAIN);

  engine::Sequence all;
  all.InsertCallback(show.bursts, [&burst] { burst.SetActive(true); });
  if (free) all.Insert(0.6, FlyToButton(*prize.GetRect()));
  // An empty callback stretches the sequence to the full show, as co_await ends with the last
  // thing in it. For free spins the flight fills it exactly: 0.6 + 0.2 + 1/6 = 0.967.
  all.InsertCallback(show.ends, [] {});
  co_await all;
  if (param_.OnShown) param_.OnShown();
  if (free) {
    ::Play(o_SOUND_SLOTMACHINE_FREE_FLY);
    co_await engine::Seconds{1};
  }
  UIMgr::GetInstance().CloseView(dz_SlotActivityShowPrize);
}

// A step back first.
engine::Tween Orvane_UISlotActivityShowPrizeView::FlyToButton(engine::Rect& prize) const {
  // With from (0, 0) and to (300, -500) it first backs off to (-30, 50).
  glm::vec2 from = prize.AnchoredPosition(),
            to = engine::canvases::ToLocal(*prize.GetObject().Parent()->GetRect(), param_.EndPoint);
  engine::Sequence flight;
  flight.Append(engine::Move(&prize, from - 0.1f * (to - from), 0.2).SetEase(Ease::kOutSine));
  flight.Append(engine::Move(&prize, to, 1 / 6.0).SetEase(Ease::kInSine));
  return flight;
}
