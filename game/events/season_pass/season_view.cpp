/*
 * Builds the season page and plays the player's progress on it. OnInit makes one row and one light
 * for each stage, kept in two lists with the same index, so it has to run before the methods that
 * index them. OnShow draws the progress last shown, then starts a task that moves bar, list and
 * safe on to the progress reached, storing what has been shown on the way. Taps on a prize go to
 * the season's manager first, and a refused claim is explained in a bubble or with the offer of
 * the pass.
 */
#include "game/events/season_pass/season_view.h"

#include <algorithm>

#include "engine/data/random.h"
#include "game/core/event_system.h"
#include "game/core/sound_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/platform/platform_mgr.h"
#include "game/state/feature_records.h"
#include "game/widgets/box_bubble.h"
#include "game/widgets/time_left.h"

using engine::Ease;

namespace {

Orvane_SeasonPassMgr& Season() { return Orvane_SeasonPassMgr::GetInstance(); }
// Valid stages run from 0 to one below this count. A progress whose stage equals the count has
// passed the last row and belongs to the safe.
int StageCount() { return static_cast<int>(Orvane_SeasonPassMgr::Stages().size()); }
const SeasonStage& StageOf(int stage) { return Orvane_SeasonPassMgr::Stages()[static_cast<size_t>(stage)]; }

// Asks again at the tap, because the button is only hidden at the next look in OnUpdate and the
// offer may have ended before that.
void OfferPass() {
  if (Season().IsPassOnOffer()) UIMgr::GetInstance().OpenView(dz_BuyPass, {fo_BuyPass});
}

void Explain() { UIMgr::GetInstance().OpenView(dz_PassIntro); }

}  // namespace

void Orvane_UISeasonView::OnInit() {
  Orvane_UISeasonViewBinding::OnInit();
  bar_ = top_rect_main_top_rect_season_pro_go()->Get<SeasonBar>();
  safe_ = main_rect_sr_pos_rect_season_sr_viewport_season_sr_content_rect_box_rect()->Get<SeasonSafe>();
  UIElement lights = main_rect_sr_pos_rect_season_sr_viewport_season_sr_content_rect_nodes_rect_nodes_bg_content_rect();
  UIElement rows = main_rect_sr_pos_rect_season_sr_viewport_season_sr_content_rect_nodes_rect_nodes_content_rect();
  UIElement borders =
      main_rect_sr_pos_rect_season_sr_viewport_season_sr_content_rect_nodes_rect_nodes_border_content_rect();
  // The height comes from the prefab, since places are needed before the first row exists.
  const float row_height = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_SEASON_NODE)->Size().y;
  for (int stage = 0; stage < StageCount(); ++stage) {
    // Rows hang downwards from zero: with a height of 200, stage 3 lies at -600. The light gets
    // the same place as its row.
    glm::vec2 place(0, -row_height * static_cast<float>(stage));
    lights_.push_back(MakeWidget<Orvane_UISeasonBgNode>(m_UI_SEASON_BG_NODE, lights));
    lights_.back()->GetRect()->SetAnchoredPosition(place);
    lights_.back()->top_rect()->SetActive(stage == 0);
    auto* row = MakeWidget<Orvane_UISeasonNode>(m_UI_SEASON_NODE, rows);
    row->GetRect()->SetAnchoredPosition(place);
    row->SetStage(stage);
    // The stage is captured by value, as the loop's variable is gone by the time of a tap.
    row->on_prize = [this, stage](bool free) { ClickPrize(stage, free); };
    row->on_stage = [row, stage] {
      // Stages already passed stay silent; the present one and those after it tell that they are
      // locked.
      if (stage < Season().Shown().stage) return;
      ShowBubbleAt(row->season_node_pro_bg_stage_normal_img().rect(), {.textKey = "SeasonStageLockBubble"});
    };
    rows_.push_back(row);
  }
  border_ = MakeWidget<Orvane_UISeasonBorderNode>(m_UI_SEASON_BORDER_NODE, borders);
  // Prizes and coins both live under show_rect, so their flights have to be reckoned in its local
  // space.
  prizes_.Init(m_UI_SEASON_AWARD, show_rect());
  coins_.Init(m_UI_SHOW_COIN_NODE, show_rect());

  FollowTimeLeft(top_rect_main_top_rect_time_left_time_left_txt(), [] { return Season().GetSeasonTimeLeft(); });
  CloseOnTap(top_rect_close_btn(), dz_Season);
  OnTap(top_rect_info_btn(), Explain);
  OnTap(top_rect_main_top_rect_season_pro_go(), Explain);
  OnTap(top_rect_main_top_rect_activate_btn(), OfferPass);
  OnTap(main_rect_sr_pos_rect_season_sr_viewport_season_sr_content_rect_nodes_rect_season_flag_rect_pay_flag_go(),
        OfferPass);
}

// The header grows by the top inset and the main part begins below it: 300 high with an inset of
// 60 gives a header of 360 and an offset of -360.
void Orvane_UISeasonView::SetSize() {
  const float top = top_rect_main_top_rect().rect().Height() + GetTopInset();
  top_rect().rect().SetHeight(top);
  main_rect().rect().SetOffsetMax({0, -top});
}

void Orvane_UISeasonView::OnShow() {
  PlatformMgr::HideBanner();
  SeasonProgress shown = Season().Shown(), reached = Season().Reached();
  // The old state is drawn first, so that PlayProgress has something to start from.
  ShowProgress(shown);
  // Movement left over from an earlier scroll would carry the list away from the place set next.
  List().StopMovement();
  List().SetPosition({0, ScrollOf(shown.stage)});
  if (shown != reached) RunTask(PlayProgress(shown, reached));
}

// The season may end meanwhile.
void Orvane_UISeasonView::OnUpdate() {
  if (look_.Due()) top_rect_main_top_rect_activate_btn()->SetActive(Season().IsPassOnOffer());
}

// Counterpart of the hiding in OnShow; the two have to stay paired.
void Orvane_UISeasonView::OnClose() { PlatformMgr::BringBackBanner(); }

void Orvane_UISeasonView::ShowProgress(const SeasonProgress& now) {
  bar_->Show(now);
  safe_->Show(now.stage >= StageCount(), now.bank);
  // RefreshPass takes the stage from Season().Shown() and not from the argument, so a new progress
  // must be stored before it is passed in here.
  RefreshPass();
  PlaceBorder(now.stage);
}

void Orvane_UISeasonView::RefreshPass() {
  top_rect_main_top_rect_activate_btn()->SetActive(Season().IsPassOnOffer());
  top_rect_main_top_rect_activate_state_go()->SetActive(Season().HasPass());
  RefreshStages(Season().Shown().stage);
}

// Stages below the current one count as reached and the current one is lit. With the stage count
// as argument every row is reached and no light is on.
void Orvane_UISeasonView::RefreshStages(int current) {
  for (int stage = 0; stage < StageCount(); ++stage) {
    rows_[static_cast<size_t>(stage)]->SetState(stage, stage < current);
    lights_[static_cast<size_t>(stage)]->SetLit(stage == current);
  }
}

void Orvane_UISeasonView::PlaceBorder(int stage) {
  // The comparison serves as a fill of 1 or 0: after the last stage the border is emptied and
  // stays where it was, as there is no row to take a place from.
  border_->SetFill(stage < StageCount());
  if (stage < StageCount()) {
    border_->GetRect()->SetAnchoredPosition(rows_[static_cast<size_t>(stage)]->GetRect()->AnchoredPosition());
  }
}

// With that stage in the middle; after the last one, the safe.
float Orvane_UISeasonView::ScrollOf(int stage) {
  float seen = List().GetRect()->Height();
  // Content shorter than the list gives 0, which also keeps the bounds of the clamp below in
  // order.
  float end = std::max(List().Content()->Height() - seen, 0.0f);
  if (stage >= StageCount()) return end;
  const engine::Rect& row = *rows_[static_cast<size_t>(stage)]->GetRect();
  // A row's place is relative to its parent, so the parent's own offset is added.
  float top = row.AnchoredPosition().y + row.GetObject().Parent()->GetRect()->AnchoredPosition().y;
  // With a list 1000 high, a row of 200 and a top of -700 this gives 100 - 500 + 700 = 300. A top
  // of -100 gives -300, which becomes 0.
  return std::clamp(row.Height() / 2 - seen / 2 - top, 0.0f, end);
}

// --- Prizes ----------------------------------------------------------------------------------------------------------

void Orvane_UISeasonView::ClickPrize(int stage, bool free) {
  const SeasonAward& award = StageOf(stage).Award(free);
  // The claim comes before any show, so nothing flies or opens for a prize that was refused.
  if (!Season().ClaimSeasonAward(stage, free)) return ExplainPrize(stage, free);
  if (award.Kind == SeasonAwardKind::Box) UIMgr::GetInstance().OpenView(dz_Awards, {Value::Of(award.Items)});
  if (award.Kind == SeasonAwardKind::Prop) {
    FlyPrize(award, free, *rows_[static_cast<size_t>(stage)]->Award(free).GetRect());
  }
  RefreshStages(Season().Reached().stage);
}

void Orvane_UISeasonView::ExplainPrize(int stage, bool free) {
  const SeasonAward& award = StageOf(stage).Award(free);
  Orvane_UISeasonNode& row = *rows_[static_cast<size_t>(stage)];
  engine::Rect& place = *row.Award(free).GetRect();
  // The order matters: a claimed prize says so whatever its kind, a privilege leads to the pass,
  // and a box shows its contents. For the rest, the free side or an owned pass leaves only the
  // stage as the reason; otherwise the pass is lacking.
  if (ResourceMgr::IsSeasonRewardClaimed(stage, free)) {
    ShowBubbleAt(place, {.textKey = "SeasonAwardClaimed"});
  } else if (award.Kind == SeasonAwardKind::Privilege) {
    OfferPass();
  } else if (award.Kind == SeasonAwardKind::Box) {
    ShowBubbleAt(place, {.isProps = true, .props = award.Items});
  } else if (free || Season().HasPass()) {
    ShowBubbleAt(place, {.textKey = "SeasonAwardStageNotEnough", .width = 500});
  } else {
    ShowBubbleAt(place, {.textKey = "SeasonAwardShouldBuy"});
    row.ShakeLock();
  }
}

void Orvane_UISeasonView::FlyPrize(const SeasonAward& award, bool free, engine::Rect& from) {
  Orvane_UISeasonAward* prize = &prizes_.Take();
  engine::Rect* place = prize->GetRect();
  auto& group = prize->GetObject().GetOrAdd<engine::CanvasGroup>();
  prize->SetAward(award, free);
  // The prize and its row have different parents, so the place goes through pixels into the space
  // of show_rect.
  place->SetAnchoredPosition(engine::canvases::ToLocal(show_rect().rect(), engine::canvases::ToPixel(from)));
  // A widget used before was left at 0 by its last fade.
  group.SetAlpha(1);
  SoundMgr::GetInstance().PlaySound(o_SOUND_ENTRY_COLLECT_SHOW, 0.01f, 1);
  engine::Move(place, place->AnchoredPosition() + glm::vec2(0, 100), 1);
  // Move and fade both last 1, so the prize has finished moving when it goes back to the list for
  // reuse.
  engine::Fade(&group, 0, 1).OnComplete([this, prize] { prizes_.GiveBack(*prize); });
}

// --- What has come since ---------------------------------------------------------------------------------------------

// Each step is stored as it is shown, so that a closed game goes on from there.
engine::Task Orvane_UISeasonView::PlayProgress(SeasonProgress now, SeasonProgress end) {
  // Held in the coroutine's frame, and so across each co_await until the task ends.
  InputLock lock;
  const SeasonProgress begin = now;
  // From stage 2 with 5 stars to stage 4 with 3, the bar fills stage 2 from 5, then the whole of
  // stage 3, and the step below adds the last 3.
  while (now.stage < end.stage) {
    int full = StageOf(now.stage).Target;
    co_await bar_->Fill(now.stars, full, full);
    co_await bar_->Pulse();
    // The bank keeps its old amount here, because FillSafe needs it as its start.
    now = {now.stage + 1, 0, now.bank};
    Season().SetShown(now);
    bar_->Show(now);
  }
  if (now.stars != end.stars) {
    co_await bar_->Fill(now.stars, end.stars, StageOf(now.stage).Target);
    now.stars = end.stars;
    Season().SetShown(now);
  }
  // The start must be begin.stage, since now has already caught up with the end.
  if (begin.stage < end.stage) co_await ScrollTo(begin.stage, end.stage);
  safe_->Show(end.stage >= StageCount(), now.bank);
  // Stored before the coins fly: a game closed during FillSafe opens with the full bank and does
  // not play them again.
  Season().SetShown(end);
  if (now.bank < end.bank) co_await FillSafe(now.bank, end.bank);
  ShowProgress(end);
  ZEventSystem::Dispatch(bw_OnRefreshSeason);
}

// The line grows down to the present stage while the list follows, and the border moves there.
engine::Task Orvane_UISeasonView::ScrollTo(int from, int to) {
  constexpr float kSpeed = 300, kLeast = 0.3f;
  engine::Sequence leave;
  leave.Insert(0, border_->Draw(false));
  leave.Insert(0, lights_[static_cast<size_t>(from)]->Light(false));
  co_await leave;

  engine::ScrollView& list = List();
  // Both ends are fixed before the move; ScrollOf reads the layout and not the present scroll
  // position.
  float start = list.Position().y, end = ScrollOf(to);
  auto move = [=, this, &list](float t) {
    list.SetPosition({0, start + (end - start) * t});
    for (int stage = from; stage < to; ++stage) {
      // The way is shared out among the rows in turn: from 2 to 4 at t = 0.75, 1.5 rows are done,
      // so stage 2 has a full line and stage 3 half of one.
      float line = std::clamp(t * static_cast<float>(to - from) - static_cast<float>(stage - from), 0.0f, 1.0f);
      rows_[static_cast<size_t>(stage)]->SetLine(line);
      if (line > 0.5f) rows_[static_cast<size_t>(stage)]->SetReachedLook(true);
    }
  };
  // A way of 900 takes 3 seconds. The least time lets the line still be seen growing when the list
  // hardly moves or cannot scroll.
  double seconds = std::max(std::abs(end - start) / kSpeed, kLeast);
  co_await engine::FromTo(0, 1, seconds, move).SetTarget(this).SetEase(Ease::kInOutSine);

  engine::Sequence arrive;
  double claims = 0;
  if (to < StageCount()) {
    PlaceBorder(to);
    // PlaceBorder has just filled the border, so it is emptied again for Draw to begin from
    // nothing.
    border_->SetFill(0);
    arrive.Insert(0, border_->Draw(true));
    arrive.Insert(0.45, lights_[static_cast<size_t>(to)]->Light(true));
    claims = 0.45;
  }
  // The passed rows get their buttons together with the new light, or at once when the safe comes
  // next and no row is lit.
  for (int stage = from; stage < to; ++stage) rows_[static_cast<size_t>(stage)]->PopClaimButtons(arrive, claims);
  co_await arrive;
}

// Each full hundred of the bar on top sends ten coins into the safe. Who has not looked for long sees only the last
// ones fill up.
engine::Task Orvane_UISeasonView::FillSafe(int from, int to) {
  constexpr int kUnit = Orvane_SeasonPassMgr::kBankUnit, kCoins = 10, kMostSeen = 5 * kUnit;
  // With a unit of 100, going from 130 to 890 starts at 390: the bar fills from 90 to 100, then
  // four whole units, then 0 to 90.
  for (int now = std::max(from, to - kMostSeen); now < to;) {
    int next = std::min((now / kUnit + 1) * kUnit, to);
    co_await bar_->Fill(now % kUnit, now % kUnit + next - now, kUnit);
    now = next;
    bar_->Show({StageCount(), 0, now});
  }
  // Only whole units count, and skipped ones are included: 130 to 890 gives 100 before and 700
  // gained. If no unit was completed, no coin flies.
  int before = from / kUnit * kUnit, gained = to / kUnit * kUnit - before;
  if (gained == 0) co_return;

  auto place = [this](const engine::Rect& rect) {
    return engine::canvases::ToLocal(show_rect().rect(), engine::canvases::ToPixel(rect));
  };
  glm::vec2 start = place(top_rect_main_top_rect_season_pro_go()->Get<SeasonBar>()->extra_go().rect());
  glm::vec2 slot = place(safe_->Slot());
  bool full = before >= Orvane_SeasonPassMgr::kBankLimit;
  engine::Sequence all;
  for (int i = 0; i < kCoins; ++i) {
    Orvane_UIShowCoinNode* coin = &coins_.Take();
    engine::Rect* rect = coin->GetRect();
    coin->Init(GetCanvas().SortingLayer(), GetCanvas().SortingOrder() + 1);
    rect->SetAnchoredPosition(start);
    // All coins wait at the start from the beginning, so each stays at scale 0 until its own turn.
    coin->GetObject().SetLocalScale(0);
    double at = 0.1 * i;
    auto fly = [=](glm::vec2 a, glm::vec2 b) {
      // The way across is even while the height follows the cube: at half time a coin is halfway
      // across but has covered only an eighth of the height.
      return [=](float t) { rect->SetAnchoredPosition({a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t * t * t}); };
    };
    all.InsertCallback(at, [coin] { coin->GetObject().SetLocalScale(1); });
    all.Insert(at, engine::FromTo(0, 1, 1, fly(start, slot)).SetTarget(rect));
    if (full) {  // nothing more goes in
      glm::vec2 aside = slot + glm::vec2(engine::LooksRandom().Int(-200, 199), -130);
      all.Insert(at + 1, engine::FromTo(0, 1, 0.3, fly(slot, aside)).SetTarget(rect));
    }
    // A coin that bounces off is given back 0.3 later, after its fall aside.
    all.InsertCallback(at + (full ? 1.3 : 1), [=, this] {
      coins_.GiveBack(*coin);
      // The amount rises in tenths: with 100 before and 700 gained the first coin shows 170 and
      // the tenth exactly 800.
      safe_->Show(true, before + gained * (i + 1) / kCoins);
    });
  }
  co_await all;
}
