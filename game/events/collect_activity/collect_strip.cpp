/*
 * Shows the present stage of the hunt on the home screen and plays what the last levels brought.
 * Greet is the way in: it credits the waiting things, lets the next hunt open if it is time, and
 * then refreshes the strip. The manager has stored the result before the first animation of the
 * count starts, and the steps that follow only replay its list of credits: things fly in, the bar
 * fills, prizes are swapped or claimed. Claiming itself happens in another view, which is opened
 * and waited for here.
 */
#include "game/events/collect_activity/collect_strip.h"

#include <algorithm>

#include "game/core/event_system.h"
#include "game/core/localization.h"
#include "game/core/res_mgr.h"
#include "game/core/sound_mgr.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/widgets/time_left.h"

using engine::Ease;
using engine::ScaleTo;

namespace {

constexpr float kPrize = 0.5f, kItem = 0.6f;

Orvane_CollectActivityMgr& Hunt() { return Orvane_CollectActivityMgr::GetInstance(); }
// Null for a stage outside the list, as the one after the last prize is.
const Orvane_CollectActivityTaskData* TaskOf(int stage) {
  const auto& tasks = Hunt().GetCurrentCollectActivity().Tasks;
  return stage >= 0 && stage < static_cast<int>(tasks.size()) ? &tasks[static_cast<size_t>(stage)] : nullptr;
}
void Play(Orvane_AudioName sound) { SoundMgr::GetInstance().PlaySound(sound, 0.01f, 1); }

}  // namespace

// The callback runs when the strip appears or vanishes. The target is kept as a pointer and handed
// to the claim view as the place prizes fly to, so it must outlive the strip's use of it.
void CollectStrip::Setup(std::function<void()> changed, engine::Rect& target) {
  changed_ = std::move(changed);
  target_ = &target;
  award_ = MakeWidget<Orvane_UICollectActivityAward>(m_UI_COLLECT_ACTIVITY_AWARD,
                                                     collect_activity_rect_collect_activity_award_pos_rect());
  item_ = MakeWidget<Orvane_CollectActivityItem>(m_UI_COLLECT_ACTIVITY_ITEM,
                                                 collect_activity_rect_collect_activity_entity_pos_rect());
  flying_ = MakeWidget<Orvane_CollectActivityItem>(m_UI_COLLECT_ACTIVITY_ITEM, collect_activity_collect_pos_rect());
  award_->GetObject().SetLocalScale(kPrize);
  item_->GetObject().SetLocalScale(kItem);
  flying_->GetObject().SetActive(false);
  SetupLocked();
  OnTap(collect_activity_rect(), [] { UIMgr::GetInstance().OpenView(dz_CollectActivity); });
  // The claim view sends false when it takes the prize over and true when it has brought the next
  // one. The callback holds this, which is why the destructor must unregister it.
  ZEventSystem::Register(bw_OnActivityCollectShowAward, this,
                         [this](const Args& args) { award_->GetObject().SetActive(args.Bool(0)); });
}

CollectStrip::~CollectStrip() { ZEventSystem::UnregisterAll(this); }

// What waits for who is not there yet.
void CollectStrip::SetupLocked() {
  // Filled once at setup with the first stage's prize and not touched by Refresh, which sets only
  // the hint with the level needed.
  const Orvane_CollectActivityData& first = Hunt().GetCurrentCollectActivity();
  auto* award = MakeWidget<Orvane_UICollectActivityAward>(
      m_UI_COLLECT_ACTIVITY_AWARD, collect_activity_lock_rect_collect_activity_lock_award_pos_rect());
  award->GetObject().SetLocalScale(kPrize);
  award->SetAward(first.Tasks.front().Award);
  auto* item = MakeWidget<Orvane_CollectActivityItem>(
      m_UI_COLLECT_ACTIVITY_ITEM, collect_activity_lock_rect_collect_activity_lock_entity_pos_rect());
  item->GetObject().SetLocalScale(kItem);
  item->SetItem(first.ItemKey, 0);
}

void CollectStrip::Refresh() {
  LocalizationMgr::GetInstance().SetLocalizedFormat(&collect_activity_lock_rect_collect_activity_lock_hint_txt().text(),
                                                    "CollectActivityLockHint", LocalizationMgr::kDescription,
                                                    Hunt().kFirstLevel);
  bool shown = Hunt().HasCollectStageLeft();
  if (shown) {
    item_->SetItem(Hunt().GetCurrentCollectActivity().ItemKey, 0);
    ShowStage(PrefsStore::GetInt(cv_Z4K9CollectStage), Hunt().Found());
    Tick();
  }
  // The callback is called only if the visibility really changes, so a mere refresh of numbers
  // does not set it off.
  if (shown == GetObject().ActiveSelf()) return;
  GetObject().SetActive(shown);
  changed_();
}

void CollectStrip::Tick() {
  ShowTimeLeft(collect_activity_rect_time_left_collect_activity_time_left_txt().text(), Hunt().GetCollectTimeLeft());
}

void CollectStrip::ShowStage(int stage, int found) {
  const Orvane_CollectActivityTaskData* task = TaskOf(stage);
  // After the last stage there is nothing to show, and the strip keeps its former picture until
  // Refresh hides it.
  if (!task) return;
  ShowFound(found, task->Target);
  collect_activity_rect_pro_bg_collect_activity_pro().image().SetFillAmount(static_cast<float>(found) /
                                                                            static_cast<float>(task->Target));
  award_->SetAward(task->Award);
}

void CollectStrip::ShowFound(int found, int target) {
  collect_activity_rect_pro_bg_collect_activity_txt().text().SetText(FormatText("{0}/{1}", {found, target}));
}

// --- What levels brought ---------------------------------------------------------------------------------------------

engine::Task CollectStrip::Greet(Pops* news) {
  // Crediting comes first, because CheckCollectOpen may end the hunt and set its stage back to 0.
  // Things found for the old hunt would then count towards the new one.
  co_await Credit();
  if (Hunt().CheckCollectOpen())
    news->push_back(Pop(dz_CollectActivityInfo, {dz_Level, dz_BuyLives, dz_Shop, dz_CrownLv}));
  Refresh();
}

engine::Task CollectStrip::Credit() {
  // A function and not a value, because crediting changes stage and progress and both are needed
  // before and after it.
  auto now = [] { return std::pair(PrefsStore::GetInt(cv_Z4K9CollectStage), Hunt().Found()); };
  if (!Hunt().OwedAwards().empty()) {  // the game was closed before he could claim them
    co_await HandOut(now().first, now().second);
  }
  // Read before CreditCollected, which sets this count to 0; the flying item shows it.
  int found = PrefsStore::GetInt(cv_Z4K9CollectEntityTmp);
  // From here on progress and owed prizes are already stored. If the game is closed during the
  // animations, the prizes are still owed and the next Credit begins by handing them out.
  std::vector<CollectCredit> credits = Hunt().CreditCollected();
  if (credits.empty()) co_return;
  // The number of full stages decides how prizes are given. One is claimed as soon as its bar is
  // full, and the rest of the things fill the next stage afterwards. With two or more, each is
  // swapped for the next and a single claim follows at the end.
  auto full = std::count_if(credits.begin(), credits.end(), [](const CollectCredit& each) { return each.Full(); });
  co_await Fly(found);
  for (const CollectCredit& credit : credits) {
    co_await Fill(credit);
    // A stage that is not full took the last of the things, so no credit comes after it.
    if (!credit.Full()) break;
    Play(o_SOUND_PRO_COMPLETE);
    if (full > 1) {
      co_await SwapPrize(credit.stage + 1);
    } else {
      co_await HandOut(credit.stage + 1, 0);
    }
  }
  if (full > 1) co_await HandOut(now().first, now().second);
  Refresh();
}

// Out of the middle of the screen, which grows dark meanwhile.
engine::Task CollectStrip::Fly(int found) {
  constexpr float kSpeed = 1200;
  InputLock lock;
  engine::Object& item = flying_->GetObject();
  engine::Image& dim = *GetObject().Get<engine::Image>();
  flying_->SetItem(Hunt().GetCurrentCollectActivity().ItemKey, found);
  item.GetRect()->SetAnchoredPosition({0, 0});
  item.SetLocalScale(0);
  item.SetActive(true);
  flying_->ShowEffect(CollectEffect::kIdle);
  flying_->ShowEffect(CollectEffect::kTrail);
  engine::Fade(&dim, 0.75f, 0.2).SetEase(Ease::kLinear);
  co_await ScaleTo(&item, 1, 0.3).SetEase(Ease::kOutBack);
  co_await engine::Seconds{0.2};

  // The target's place goes through pixels into the coordinates of the flying item's parent, since
  // the two items hang under different parents.
  glm::vec2 end = engine::canvases::ToLocal(*item.GetRect()->GetObject().Parent()->GetRect(),
                                            engine::canvases::ToPixel(*item_->GetRect()));
  // The item starts at 0, so the length of the end point is the distance. The factor 1.3 gives the
  // flight more time than the straight way needs: 600 units take 0.65 seconds.
  double seconds = 1.3 * glm::length(end) / kSpeed;
  engine::Fade(&dim, 0, 0.1).SetEase(Ease::kLinear);
  ScaleTo(&item, kItem, 0.9 * seconds).SetEase(Ease::kInSine);
  co_await FlyInBow(*item.GetRect(), end, -0.3f, -0.5f, seconds);
  Play(o_SOUND_STAR_ARRIVE);
  flying_->HideEffects();
  item.SetActive(false);
}

engine::Task CollectStrip::Fill(CollectCredit credit) {
  InputLock lock;
  int taken = credit.to - credit.from;
  // A whole bar takes 1.5 seconds and a part of it its share: 2 of 3 things take 1 second.
  double seconds = 1.5 * taken / credit.target;
  float end = static_cast<float>(credit.to) / static_cast<float>(credit.target);
  engine::FillTo(&collect_activity_rect_pro_bg_collect_activity_pro().image(), end, seconds).SetEase(Ease::kLinear);
  // Bar and number run evenly over the same time and so stay in step. The cast cuts off fractions,
  // so the number rises only when a whole thing has been added, and it ends at credit.to.
  co_await engine::FromTo(0, static_cast<float>(taken), seconds,
                          [=, this](float t) { ShowFound(credit.from + static_cast<int>(t), credit.target); })
      .SetTarget(this)
      .SetEase(Ease::kLinear);
}

// Several stages at once: each prize makes room for the next, all are claimed together.
engine::Task CollectStrip::SwapPrize(int stage) {
  InputLock lock;
  co_await engine::Seconds{0.1};
  // The swap lasts 1.05 seconds but this task goes on after 0.6 of them, so a short next fill can
  // end while the old prize is still growing. It is brought to its end before a new one starts.
  swap_.Complete();
  engine::Object* prize = &award_->GetObject();
  engine::Sequence swap;
  swap.Insert(0, ScaleTo(prize, 0.2f, 0.6).SetEase(Ease::kInBack));
  // The prize is exchanged at its smallest. If no stage follows, ShowStage does nothing and the
  // old prize grows back.
  swap.InsertCallback(0.6, [this, stage] { ShowStage(stage, 0); });
  swap.Insert(0.6, ScaleTo(prize, kPrize, 0.45).SetEase(Ease::kOutBack));
  swap_ = swap;
  co_await engine::Seconds{0.6};
}

// The player claims what is owed. Afterwards the strip shows that stage; a single prize leaves an empty place, into
// which the next one flies.
engine::Task CollectStrip::HandOut(int stage, int found) {
  // Asked before the view opens, because claiming empties the list.
  bool several = Hunt().OwedAwards().size() > 1;
  co_await OpenClaim(several ? nd_MultiAward : nd_SingleClaim);
  ShowStage(stage, found);
  // Opened only after the claim view has closed, since it is the same view in another mode. It
  // brings the next prize to the place that the claim left empty.
  if (!several && Hunt().HasCollectStageLeft()) co_await OpenClaim(nd_SingleShow);
  // Needed when no next prize flew in, as after the last stage; otherwise the view's event has
  // turned it on already.
  award_->GetObject().SetActive(true);
}

engine::Task CollectStrip::OpenClaim(int mode) {
  // Pixels, because the claim view has its own panel and turns them into its own coordinates.
  auto place = [](const engine::Rect& rect) { return glm::vec3(engine::canvases::ToPixel(rect), 0); };
  UIMgr::GetInstance().OpenView(dz_CollectActivityClaim, {mode, place(*award_->GetRect()), place(*target_)});
  // Returns when the view is closed, so callers can read afterwards what the player's claim has
  // changed.
  co_await CommonUtil::WaitViewClosed(dz_CollectActivityClaim);
}
