// The buttons of a level's screen: a booster is used, or has to be bought; undo sweeps the bar.
#include <algorithm>

#include "engine/data/clock.h"
#include "game/core/prefs_store.h"
#include "game/core/product_tables.h"
#include "game/core/res_mgr.h"
#include "game/core/reward_tables.h"
#include "game/core/sound_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/match/game_mgr.h"
#include "game/match/game_view.h"
#include "game/state/economy.h"

using engine::Ease;

namespace {

Orvane_GameMgr& Game() { return Orvane_GameMgr::GetInstance(); }

constexpr Orvane_AudioName kSounds[] = {o_SOUND_JUMP, o_SOUND_MATCH_CLEAR, o_SOUND_STAR_MOVE,
                                        o_SOUND_SLOTMACHINE_DIAMOND_SHOW};  // of the boosters
// Checks only the number. The order must match the kinds too, since a sound is looked up by the
// distance from fr_Prop1.
static_assert(std::size(kSounds) == ObjectUtil::kProps.size());

}  // namespace

Orvane_UIGamePropNode* Orvane_UIGameView::GetPropNode(ResKind kind) const {
  // Kinds outside the boosters are caught first, as they would index past the array.
  return ObjectUtil::IsProp(kind) ? props_[kind - fr_Prop1] : nullptr;
}

void Orvane_UIGameView::RefreshProp(ResKind kind) {
  if (Orvane_UIGamePropNode* node = GetPropNode(kind)) node->RefreshPropNode();
}

void Orvane_UIGameView::OnPropClick(ResKind kind) {
  Orvane_GameMgr& game = Game();
  if (game.State != GameState::Play) return;  // nothing is paid for a level that is over
  constexpr double kSecondTap = 0.5;          // wants neither another one nor the shop
  double now = engine::TheClock().Now();
  // Concerns only the same booster and counts from its last successful use: after one at 10.0, a
  // tap at 10.3 is ignored and one at 10.5 goes through. Another booster works at once.
  if (kind == used_ && now - used_at_ < kSecondTap) return;
  if (PrefsStore::GetInt(cv_Z4K9CurLevel) < RewardTables::PropUnlockLevels[kind - fr_Prop1]) return;
  // Checked before the purchase, so an empty or moving bar neither opens the shop nor costs
  // anything.
  if (kind == fr_Prop2 && (game.GetSlotCount() == 0 || !game.IsSlotBarSettled())) return;
  std::function<bool()> use = [this] { return PullWithMagnet(); };
  if (kind == fr_Prop2) use = [this] { return StartUndoSweep(); };
  if (kind == fr_Prop3) use = [this] { return BlowWithFan(); };
  if (kind == fr_Prop4) use = [&game] { return game.UseFreeze(); };
  // Wraps the use so that sound and time of use are noted only on success; a failed one leaves the
  // next tap free. It holds its own copy of use.
  auto heard = [this, kind, use, now] {
    if (!use()) return false;
    used_ = kind;
    used_at_ = now;
    SoundMgr::GetInstance().PlaySound(kSounds[kind - fr_Prop1], 0.01f, 0.7f);
    return true;
  };
  // In the guide the booster runs without a look at the stock, and nothing is spent.
  if (game.GuideRunning) {
    heard();
  } else {
    TryUseOrBuyProp(kind, heard);
  }
}

void Orvane_UIGameView::TryUseOrBuyProp(ResKind kind, const std::function<bool()>& use) {
  // Either a free one of this level or one in stock is enough; the shop opens only when both are
  // lacking.
  if (!Game().HasActiveProp(kind) && ResourceMgr::GetCount(kind) <= 0) {
    UIMgr::GetInstance().OpenView(dz_BuyProp,
                                  {kind, CommonUtil::GetPropPackSize(kind), CommonUtil::GetPropPackPrice(kind)});
  } else if (use()) {
    // Paid after the use has succeeded. For undo that means when the sweep starts, not when it
    // ends.
    SpendProp(kind);
    RefreshProp(kind);
  }
}

// The magnet jumps from its button to above the slots of what it completes, and goes when all has arrived.
bool Orvane_UIGameView::PullWithMagnet() {
  // Comes first, because FindPulledSlots reads the bar as the magnet leaves it.
  if (!Game().UseMagnet()) return false;
  constexpr float kAbove = 120;
  pull_rect().rect().SetAnchoredPosition(FindPulledSlots());
  PlayEffect(pull_rect());
  UIElement magnet = pull_rect_magnet_img();
  glm::vec2 button = engine::canvases::ToPixel(props_.front()->prop_pos_rect_prop_img().rect());
  // The button's place is converted into pull_rect, so pull_rect has to stand at the slots
  // already.
  magnet.rect().SetAnchoredPosition(engine::canvases::ToLocal(pull_rect().rect(), button));
  magnet->SetLocalScale(0.67f);
  pull_.Kill();
  engine::Sequence jump;
  // Zero is the middle of the slots here. The magnet arrives after 0.26 seconds, hangs until 0.55
  // and is gone at 0.75.
  jump.Insert(0, engine::Move(&magnet.rect(), {0, kAbove}, 0.26).SetEase(Ease::kOutBack));
  jump.Insert(0, engine::ScaleTo(magnet, 1, 0.26).SetEase(Ease::kOutBack));
  jump.Insert(0.55, engine::ScaleTo(magnet, 0, 0.2).SetEase(Ease::kInBack));
  pull_ = jump;
  return true;
}

// The middle of the slots with the kind that was picked last.
glm::vec2 Orvane_UIGameView::FindPulledSlots() {
  const auto& bar = Game().SlotEntities;
  // On an empty bar this is the end iterator, but the loop below then never reads it, and the
  // result is the origin.
  auto last = std::max_element(bar.begin(), bar.end(), [](auto* a, auto* b) { return a->PickOrder < b->PickOrder; });
  glm::vec2 sum(0);
  int count = 0;
  for (size_t i = 0; i < bar.size(); ++i) {
    if (bar[i]->Id != (*last)->Id) continue;
    sum += ToShowPoint(Game().GetSlotWorldPosition(static_cast<int>(i)));
    ++count;
  }
  // Equal things at slots 2, 3 and 4 give the place of slot 3.
  return sum / static_cast<float>(std::max(1, count));
}

bool Orvane_UIGameView::BlowWithFan() {
  if (!Game().UseFan()) return false;
  PlayEffect(wind_rect());
  return true;
}

void Orvane_UIGameView::PlayEffect(const UIElement& effect) {
  effect->SetActive(false);  // from its beginning, also when the last one still runs
  effect->SetActive(true);
}

void Orvane_UIGameView::SpendProp(ResKind kind) {
  // The free ones of the level go first; the player's own stock is touched only when none is left.
  if (Game().HasActiveProp(kind)) {
    Game().RemoveActiveProp(kind);
  } else {
    ResourceMgr::AddResource(kind, -1, NameOf(bk_levels), fq_UseProp);
  }
}

// --- Undo ------------------------------------------------------------------------------------------------------------

bool Orvane_UIGameView::StartUndoSweep() {
  // A second sweep is refused, and the false keeps it from being paid.
  if (undo_task_.Running()) return false;
  undo_task_ = StateTaskHost::GetInstance().tasks.Start(SweepUndo());
  return true;
}

// Along the bar from left to right; each slot that it passes gives its thing back.
engine::Task Orvane_UIGameView::SweepUndo() {
  // Made at the first undo and kept for later ones.
  if (!undo_) {
    undo_ = MakeWidget<Orvane_UIGameShowUndoWidget>(m_UI_GAME_SHOW_UNDO_WIDGET, show_rect());
  }
  // Worked out anew each time, since the camera may have been set up differently since.
  undo_points_.clear();
  for (int i = 0; i < Orvane_GameMgr::kSlots; ++i) {
    undo_points_.push_back(ToShowPoint(Game().GetSlotWorldPosition(i)) + glm::vec2(-10, 20));
  }
  engine::Rect* rect = undo_->GetRect();
  // Starts 100 to the left of the first point and ends 100 to the right of the last, so that every
  // point is crossed.
  rect->SetAnchoredPosition(undo_points_.front() - glm::vec2(100, 0));
  // Must be reset: left at the right end of the last sweep, it would let no point count as passed.
  undo_x_ = rect->AnchoredPosition().x;
  undo_->GetObject().SetLocalScale(0);
  undo_->GetObject().SetActive(true);

  engine::Sequence sweep;
  sweep.Append(engine::ScaleTo(&undo_->GetObject(), 1, 0.2).SetEase(Ease::kOutBack));
  sweep.Append(engine::Move(rect, undo_points_.back() + glm::vec2(100, 0), 0.5).SetEase(Ease::kInOutCubic));
  sweep.Append(engine::ScaleTo(&undo_->GetObject(), 0, 0.2).SetEase(Ease::kInSine));
  // The things go back while the widget moves, not at the end; the easing does not overshoot, so x
  // only grows.
  sweep.OnUpdate([this, rect] { SweepTo(rect->AnchoredPosition().x); });
  undo_motion_ = sweep;
  // Held until the task ends.
  InputLock lock;  // fingers on the board, too
  co_await sweep;
  undo_->GetObject().SetActive(false);
}

void Orvane_UIGameView::SweepTo(float x) {
  for (glm::vec2 point : undo_points_) {
    // Open on the left and closed on the right, so a point counts once however the frames fall. A
    // slow frame from 90 to 210 passes points at 100 and 200 and returns two things. The index is
    // 0 each time, the leftmost of what is still there, and not the number of the point.
    if (undo_x_ < point.x && point.x <= x) Game().ReturnSlotEntity(0);
  }
  undo_x_ = x;
}
