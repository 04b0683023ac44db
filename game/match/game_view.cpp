/*
 * Draws and animates what lies over a running level: events bound at the end call the view's
 * methods, which read the game manager's state and redraw title, goal cards, clock and found
 * things. The cards in goals_ are dealt out by a task first; once it has ended, the per-frame
 * update keeps them at their places. A found thing flies as an icon from board to top bar, and its
 * reward is applied on arrival. The tasks run on a shared host, not on the view, so closing has to
 * stop the undo sweep and hide flying icons itself. Initialisation fills the pools, card size and
 * booster nodes that the rest relies on.
 */
#include "game/match/game_view.h"

#include <algorithm>

#include "engine/draw/camera.h"
#include "game/core/common_texts.h"
#include "game/core/localization.h"
#include "game/core/looks.h"
#include "game/core/prefs_store.h"
#include "game/core/res_mgr.h"
#include "game/core/reward_tables.h"
#include "game/core/sound_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/match/game_mgr.h"
#include "game/platform/platform_mgr.h"

using engine::Ease;

namespace {

constexpr float kButtonsHeight = 150;  // of the lower bar, without a banner
constexpr int kLastSeconds = 10;       // in which the clock jumps
constexpr int kInk = 0x062F66, kLastInk = 0x7A0E33;
// A tray with few cards is padded to the narrowest width; one beyond the widest keeps its layout
// and is scaled down as a whole.
constexpr float kWidestTray = 688, kNarrowestTray = 250;
// The negative step makes neighbouring cards overlap by 2 units.
constexpr float kCardStep = -2, kCardStart = 5, kCardDrop = -3;  // beside the cards' own size

// Rows are picked with the style flag as index, false for the first and true for the second, so
// their order matters. The time colour is plain RGB.
constexpr struct Look {
  Orvane_SpriteName goals, bottom, pause;
  int time;
} kLooks[] = {
    {q_UI_COMMON_GOALS_BG, q_UI_COMMON_GAME_BOTTOM_BG, q_UI_COMMON_PAUSE_BTN, 0xFFFFFF},
    {q_UI_COMMON_GOALS_BG_NEW, q_UI_COMMON_GAME_BOTTOM_BG_NEW, q_UI_COMMON_PAUSE_BTN_NEW, 0xFDFEFF},
};

Orvane_GameMgr& Game() { return Orvane_GameMgr::GetInstance(); }
engine::TaskHost& Tasks() { return StateTaskHost::GetInstance().tasks; }

}  // namespace

// --- The view's life -------------------------------------------------------------------------------------------------

void Orvane_UIGameView::OnInit() {
  Orvane_UIGameViewBinding::OnInit();
  top_ = &top_rect().rect();
  bottom_ = &bottom_rect().rect();
  Orvane_ResMgr& resources = Orvane_ResMgr::GetInstance();
  goal_nodes_.Init(m_UI_GAME_GOAL_NODE, top_rect_goals_rect());
  icons_.Init(m_UI_GAME_COLLECT_ENTITY, show_rect());
  // Read from the prefab, so that widths and places can be worked out before a card exists.
  goal_size_ = resources.GetPrefab(m_UI_GAME_GOAL_NODE)->Size();
  const UIElement places[] = {bottom_rect_prop_1_pos_rect(), bottom_rect_prop_2_pos_rect(),
                              bottom_rect_prop_3_pos_rect(), bottom_rect_prop_4_pos_rect()};
  static_assert(std::size(places) == ObjectUtil::kProps.size());
  // One index serves the places, the kinds and the unlock levels. GetPropNode later finds a node
  // by its kind's distance from fr_Prop1, so kProps has to keep the order of the enum.
  for (size_t i = 0; i < props_.size(); ++i) {
    ResKind kind = ObjectUtil::kProps[i];
    props_[i] = MakeWidget<Orvane_UIGamePropNode>(m_UI_GAME_PROP_NODE, places[i]);
    props_[i]->Init(kind, RewardTables::PropUnlockLevels[i]);
    OnTap(&props_[i]->GetObject(), [this, kind] { OnPropClick(kind); });
  }
  OnTap(bottom_rect_pause_btn(), [] {
    // Refused during the guide and once the level has ended.
    if (Game().CanPause()) UIMgr::GetInstance().OpenView(dz_Pause);
  });
}

void Orvane_UIGameView::OnViewDestroyed() {
  // Another view may have made itself the Hud meanwhile; only an own pointer is cleared, or that
  // view would lose its place.
  if (Game().Hud == this) Game().Hud = nullptr;
  Orvane_UIGameViewBinding::OnViewDestroyed();
}

void Orvane_UIGameView::SetSize() {
  LayoutTop();
  LayoutBottom();
}

void Orvane_UIGameView::OnShow() {
  Game().Hud = this;  // again, after the editor's own
  ApplyStyle();
  SetSize();
}

void Orvane_UIGameView::OnClose() {
  // Fly finds its icon inactive when it wakes and ends without applying the reward.
  icons_.Show(0, [](auto&, size_t) {});  // whatever was on its way when the level ended
  Tasks().Stop(undo_task_);
  // The motion's update callback is what gives things back from the bar, so it is ended along with
  // the task. The widget is hidden by hand, because the stopped task no longer reaches its last
  // line.
  undo_motion_.Kill();
  if (undo_) undo_->GetObject().SetActive(false);
  for (UIElement effect : {pull_rect(), wind_rect()})
    effect->SetActive(false);  // or it plays again at the next opening
}

void Orvane_UIGameView::Refresh() {
  Orvane_UIGameViewBinding::Refresh();
  for (Orvane_UIGamePropNode* node : props_) node->Localize();
}

void Orvane_UIGameView::OnUpdate() {
  // While the deal runs, its own motions place the cards. Afterwards each frame sends every card
  // to the place of its index, which closes the gap when RemoveGoal takes one out.
  if (!deal_.Running()) {
    for (size_t i = 0; i < goals_.size(); ++i) goals_[i]->MoveTo(GoalPlace(i));
  }
  int seconds = static_cast<int>(Game().TimeLeft);
  // Fractions are cut off, so 59.9 shows as 59, and everything below runs only when the whole
  // second changes.
  if (seconds == shown_seconds_) return;
  shown_seconds_ = seconds;
  top_rect_top_info_rect_time_txt().text().SetText(CommonUtil::FormatMinutesSeconds(seconds));
  // The limit is included: the first ring comes when the clock shows 10. Outside Play the normal
  // look is kept.
  bool last = seconds <= kLastSeconds && Game().State == GameState::Play;
  UIElement plate = top_rect_top_info_rect_time_img(), number = top_rect_top_info_rect_time_txt();
  // Both sprite names are stored on the plate itself.
  plate.image().SetSprite(plate->Data(last ? "LastSp" : "NormalSp"));
  number.text().SetOutlineColor(CommonUtil::ColorFromRgb(last ? kLastInk : kInk));
  if (last) Ring({top_rect_top_info_rect_clock_img(), number});
}

void Orvane_UIGameView::Ring(std::initializer_list<engine::Object*> parts) {
  // Brings an unfinished ring to its end scale before the next begins. A ring lasts 0.4 seconds,
  // less than the second between two ticks.
  ring_.Complete();
  engine::Sequence ring;
  for (engine::Object* part : parts) {
    part->SetLocalScale(1.3f);
    ring.Insert(0, engine::ScaleTo(part, 1, 0.4));
  }
  ring_ = ring;
}

// --- Looks and places ------------------------------------------------------------------------------------------------

void Orvane_UIGameView::ApplyStyle() {
  Orvane_ResMgr& resources = Orvane_ResMgr::GetInstance();
  bool fresh = PlatformMgr::UiAbTest;
  const Look& look = kLooks[fresh];
  top_rect_goals_rect().image().SetSprite(resources.GetSprite(look.goals));
  bottom_rect_bottom_bg_img().image().SetSprite(resources.GetSprite(look.bottom));
  bottom_rect_pause_btn().image().SetSprite(resources.GetSprite(look.pause));
  top_rect_top_info_rect_time_txt().text().SetColor(CommonUtil::ColorFromRgb(look.time));
  for (Orvane_UIGamePropNode* node : props_) node->SetStyle(fresh);
}

// Up to the very edge of the screen, also beside a notch.
void Orvane_UIGameView::LayoutTop() {
  float inset = GetTopInset();
  engine::Rect& back = top_rect_top_bg_rect().rect();
  // Height grows by the inset and the centre moves up by half of it, so with a centred pivot the
  // lower edge stays: for height 200 and inset 60 it lies at -130 + 30 = -100, as before.
  back.SetSize({top_->Width(), top_->Height() + inset});
  back.SetAnchoredPosition({0, inset / 2});
  freeze_time_rect().rect().SetOffsetMax({0, inset});
}

void Orvane_UIGameView::LayoutBottom() {
  // A banner of 100 gives a bar of 250, and without one 150 remain. BottomHeight hands this on to
  // whoever lays out the board.
  bottom_->SetSize(
      {Orvane_UIViewRoot::Instance()->GetMiddleCanvasSize().x, PlatformMgr::MiddleBannerHeight + kButtonsHeight});
}

void Orvane_UIGameView::ShowClock(bool on) {
  for (UIElement part :
       {top_rect_top_info_rect_time_img(), top_rect_top_info_rect_clock_img(), top_rect_top_info_rect_time_txt()}) {
    // Works by alpha and not by SetActive, because ShowFreezeTime switches the clock picture's
    // active state; the two do not undo each other.
    part.group().SetAlpha(on ? 1.0f : 0.0f);
  }
}

// --- Title -----------------------------------------------------------------------------------------------------------

std::string Orvane_UIGameView::GetLevelTitle() const {
  const Orvane_GameMgr& game = Game();
  auto& texts = LocalizationMgr::GetInstance();
  std::string title;
  if (game.Mode == fm_Normal || game.Mode == fm_Try) title = FormatText(texts.GetText("GameLevelDesc"), {game.Level});
  if (game.Mode == fm_Round) {
    // The stored count is raised by one for display: 4 is shown as 5.
    title = FormatText(texts.GetText("GraduateRoundDesc"), {PrefsStore::GetInt(cv_Z4K9RoundCompCnt) + 1});
  }
  // Modes other than the three above leave the title empty. Ordinary devices stop here.
  if (!PrefsStore::GetBool(cv_Z4K9IsTestDevice)) return title;
  // The last part is the items' scale, unless the level has variants. Then it is the level mode,
  // or 1 if the variant was missing: mode 2 ends in "_2_2" when found and in "_2_1" when missing.
  Value variant = game.ItemsScale;
  if (game.HasVariants) variant = game.VariantMissing ? 1 : game.LevelMode;
  return FormatText("{0}_{1}_{2}", {title, game.LevelMode, variant});
}

void Orvane_UIGameView::RefreshLevelTitle() {
  engine::Text& text = top_rect_top_info_rect_level_txt().text();
  LocalizationMgr::GetInstance().SetRawText(&text, GetLevelTitle(), LocalizationMgr::kTitle, true);
  text.SetOutlineColor(CommonUtil::GetDifficultyTitleOutlineColor(Game().Difficulty));
  top_rect_top_info_rect_title_img().image().SetSprite(
      Orvane_ResMgr::GetInstance().GetSprite(CommonUtil::GetDifficultyTitle(Game().Difficulty)));
  // The start of a level comes through here, so cards and booster buttons are renewed along with
  // the title.
  BuildGoalNodes();
  for (Orvane_UIGamePropNode* node : props_) node->RefreshPropNode();
}

// --- Goal cards ------------------------------------------------------------------------------------------------------

float Orvane_UIGameView::CardsWidth() const {
  // One step fewer than there are cards, plus a margin on both sides. Three cards of width 100
  // take 98 * 3 + 2 + 10 = 306.
  return (goal_size_.x + kCardStep) * static_cast<float>(goals_.size()) - kCardStep + 2 * kCardStart;
}

glm::vec2 Orvane_UIGameView::GoalPlace(size_t index) const {
  // Spare room in the narrowest tray is split evenly. A single card of width 100 needs 110, so
  // start is 5 + 140 / 2 = 75 and its centre lies at 125, the middle of 250.
  float start = kCardStart + std::max(0.0f, kNarrowestTray - CardsWidth()) / 2;
  return {start + goal_size_.x / 2 + (goal_size_.x + kCardStep) * static_cast<float>(index), kCardDrop};
}

// The tray holds its cards closely; more of them than fit are all shown smaller.
void Orvane_UIGameView::FitTray(double seconds) {
  // Without cards the tray keeps its last width.
  if (goals_.empty()) return;
  float width = std::max(kNarrowestTray, CardsWidth());
  UIElement tray = top_rect_goals_rect();
  // An older resize would go on pulling at the same width.
  tray_motion_.Kill();
  if (seconds > 0) {
    tray_motion_ = engine::Resize(&tray.rect(), {width, tray.rect().Height()}, seconds).SetEase(Ease::kOutSine);
  } else {
    tray.rect().SetWidth(width);
  }
  // Set at once, even while the width still moves. A width of 860 gives a scale of 0.8; the cards
  // shrink along, as they are made inside the tray.
  tray->SetLocalScale(std::min(1.0f, kWidestTray / width));
}

Orvane_UIGameGoalNode& Orvane_UIGameView::AddGoalNode() {
  goals_.push_back(&goal_nodes_.Take());
  return *goals_.back();
}

void Orvane_UIGameView::RecycleGoalNode(Orvane_UIGameGoalNode& node) {
  // A card may come back in mid-move or shrunk to nothing, and the pool hands the same one out
  // again.
  node.StopMoving();
  node.ResetScale();
  goal_nodes_.GiveBack(node);
}

void Orvane_UIGameView::BuildGoalNodes() {
  // Task and motion end before the cards are recycled; otherwise the old turn could still show the
  // front of a card that already serves a new goal.
  Tasks().Stop(deal_);
  deal_motion_.Kill();
  // The exchange leaves goals_ empty, so the new cards are counted from zero.
  for (Orvane_UIGameGoalNode* node : std::exchange(goals_, {})) RecycleGoalNode(*node);
  for (const Orvane_LevelEntityInfo& goal : Game().Goals) {
    if (goal.Id.empty()) continue;
    Orvane_UIGameGoalNode& node = AddGoalNode();
    node.SetStyle(PlatformMgr::UiAbTest);
    node.SetGoalId(goal.Id);
    node.SetGoalCount(goal.Count);
    // Face down and without a number until DealGoals turns them over.
    node.ShowFront(false);
    node.ShowCount(false);
  }
  // Needs the finished list, because the width follows from the number of cards.
  FitTray(0);
  for (size_t i = 0; i < goals_.size(); ++i) {  // a pile
    // All at the first card's x, each 2 units above the one before: the third lies at height 4.
    goals_[i]->GetRect()->SetAnchoredPosition({GoalPlace(0).x, 2 * static_cast<float>(i)});
  }
  deal_ = Tasks().Start(DealGoals());
}

// From the pile to their places, the last one first; then they turn over, one after the other.
engine::Task Orvane_UIGameView::DealGoals() {
  co_await engine::Seconds{0.4};
  engine::Sequence deal;
  // The test comes before the decrement, so the unsigned index ends cleanly after 0. With three
  // cards, index 2 leaves at 0.1, index 1 at 0.2 and index 0 at 0.3 seconds.
  for (size_t i = goals_.size(); i-- > 0;) {
    double at = 0.1 * static_cast<double>(goals_.size() - i);
    deal.Insert(at, engine::Move(goals_[i]->GetRect(), GoalPlace(i), 0.16).SetEase(Ease::kOutCubic));
  }
  // Kept in the member so that BuildGoalNodes can kill it when a level starts over.
  deal_motion_ = deal;
  co_await deal;
  co_await engine::Seconds{0.2};

  engine::Sequence turn;
  // Reads goals_ afresh after the waits, since RemoveGoal may have shortened it.
  for (size_t i = 0; i < goals_.size(); ++i) {
    double at = 0.05 * static_cast<double>(i);
    engine::Ref<Orvane_UIGameGoalNode> node = goals_[i];
    // The card narrows to nothing, changes its face while it can't be seen, and widens again. Card
    // 2 starts at 0.1, shows its front at 0.2 and its count at 0.3 seconds.
    turn.Insert(at, engine::ScaleX(&node->GetObject(), 0, 0.1).SetEase(Ease::kOutSine));
    turn.InsertCallback(at + 0.1, [node] {
      if (node) node->ShowFront(true);
    });
    turn.Insert(at + 0.1, engine::ScaleX(&node->GetObject(), 1, 0.1).SetEase(Ease::kInSine));
    turn.InsertCallback(at + 0.2, [node] {
      if (node) node->ShowCount(true);
    });
  }
  deal_motion_ = turn;
  co_await turn;
}

bool Orvane_UIGameView::AreGoalNodesIdle() const {
  // No cards at all count as idle, so nobody waits for them.
  return std::all_of(goals_.begin(), goals_.end(), [](const auto* node) { return node->IsIdle(); });
}

void Orvane_UIGameView::RefreshGoal(const std::string& id, int count) {
  for (Orvane_UIGameGoalNode* node : goals_) {
    if (node->Id == id) node->SetGoalCount(count);
  }
}

void Orvane_UIGameView::RemoveGoal(const std::string& id) {
  auto it = std::find_if(goals_.begin(), goals_.end(), [&](const auto* node) { return node->Id == id; });
  if (it == goals_.end()) return;
  Orvane_UIGameGoalNode* node = *it;
  // Out of the list before it shrinks: the later cards move up one index and slide over, and
  // neither RefreshGoal nor the idle check sees this one any more.
  goals_.erase(it);
  node->Shrink([this, node] {
    SoundMgr::GetInstance().PlaySound(o_SOUND_TARGET_CLEAR, 0.01f, 1);
    // Given back only after the shrinking, or the pool could hand it out while it still moves.
    RecycleGoalNode(*node);
  });
  FitTray(0.2);
}

// --- Frozen clock ----------------------------------------------------------------------------------------------------

void Orvane_UIGameView::ShowFreezeTime(bool on) {
  top_rect_top_info_rect_time_txt_snow_go()->SetActive(on);
  top_rect_top_info_rect_clock_img()->SetActive(!on);
  // Also drops the completion of an earlier fade-out, which would switch the frost off in the
  // middle of a new freeze.
  freeze_.Kill();
  UIElement frost = freeze_time_rect();
  // Must be active before it can fade in; on the way out it stays active until the fade is done.
  if (on) frost->SetActive(true);
  freeze_ = engine::Fade(&frost.group(), on ? 1.0f : 0.0f, 0.5).SetEase(Ease::kOutSine);
  if (!on) freeze_.OnComplete([frost] { frost->SetActive(false); });
}

// --- Found things ----------------------------------------------------------------------------------------------------

void Orvane_UIGameView::RefreshCollected() {
  const auto& found = Game().Collected;
  // Nodes are added but never removed. Those beyond the found kinds are hidden below and used
  // again later.
  while (collected_.size() < found.size()) {
    collected_.push_back(
        MakeWidget<Orvane_UIGameCollectNode>(m_UI_GAME_COLLECT_NODE, top_rect_top_info_rect_collect_rect()));
    collected_.back()->SetStyle(PlatformMgr::UiAbTest);
  }
  for (size_t i = 0; i < collected_.size(); ++i) {
    collected_[i]->GetObject().SetActive(i < found.size());
    if (i < found.size()) collected_[i]->ShowCollectItem(found[i].EntityId, found[i].Count);
  }
}

Orvane_UIGameCollectNode* Orvane_UIGameView::FindCollectNode(const std::string& id) const {
  for (Orvane_UIGameCollectNode* node : collected_) {
    // A hidden node may still carry the id of an earlier level, hence the check for active ones.
    if (node->GetObject().ActiveSelf() && node->ItemId == id) return node;
  }
  return nullptr;
}

glm::vec2 Orvane_UIGameView::ToShowPoint(glm::vec3 boardPoint) {
  // From the world to screen pixels, then into show_rect. The board must exist, as it is not
  // checked here.
  return engine::canvases::ToLocal(show_rect().rect(), Game().board->GameCamera->WorldToPixel(boardPoint));
}

void Orvane_UIGameView::FlyCollectEntity(glm::vec3 from, const std::string& id, EntityKind kind) {
  // Other kinds are dropped without a flight or a reward. Fly takes its own copy of the id,
  // because it outlives the arguments of the event.
  if (Game().board && (kind == fn_CollectEntity || kind == fn_AddTime)) Tasks().Start(Fly(from, id, kind));
}

// From the board to where it counts; only then it does.
engine::Task Orvane_UIGameView::Fly(glm::vec3 from, std::string id, EntityKind kind) {
  engine::Rect* target = &top_rect_top_info_rect_time_txt().rect();
  if (kind == fn_CollectEntity) {
    Orvane_UIGameCollectNode* node = FindCollectNode(id);
    // Without a node for this id, the icon heads for the area that holds the nodes.
    target = node ? node->GetRect() : &top_rect_top_info_rect_collect_rect().rect();
  }
  // Measured once at the start; the flight does not follow a target that moves later.
  glm::vec2 end = engine::canvases::ToLocal(show_rect().rect(), engine::canvases::ToPixel(*target));
  float start_scale = kind == fn_CollectEntity ? 1.0f : 0.8f, end_scale = kind == fn_CollectEntity ? 0.4f : 0.5f;

  // A Ref, because the icon has to be checked again after the wait.
  engine::Ref<Orvane_UIGameCollectEntity> icon = &icons_.Take();
  icon->SetFlyEntity(id);
  icon->GetRect()->SetAnchoredPosition(ToShowPoint(from));
  icon->GetObject().SetLocalScale(start_scale);
  engine::Sequence fly;
  fly.Append(engine::Move(icon->GetRect(), end, 0.5).SetEase(Ease::kLinear));
  fly.Join(engine::ScaleTo(&icon->GetObject(), end_scale, 0.5).SetEase(Ease::kInSine));
  // Eases the whole sequence on top of its parts: the straight move starts slowly and speeds up
  // towards the target.
  fly.SetEase(Ease::kInCubic);
  co_await fly;
  if (!icon || !icon->GetObject().ActiveSelf()) co_return;  // the view has closed

  icons_.GiveBack(*icon);
  Game().ApplyRewardEntity(id, kind);
}

// --- Events ----------------------------------------------------------------------------------------------------------

Orvane_UIGameViewCtrl::Orvane_UIGameViewCtrl() {
  using V = Orvane_UIGameView;
  Hear(bw_OnStartGame, &V::RefreshLevelTitle);
  // The indices are an agreement with whoever dispatches: first the id, then the count.
  Hear(bw_OnRefreshGoals, [](V& view, const Args& args) { view.RefreshGoal(args.Text(0), args.Int(1)); });
  Hear(bw_OnRemoveGoals, [](V& view, const Args& args) { view.RemoveGoal(args.Text(0)); });
  Hear(bw_OnAddProp, [](V& view, const Args& args) { view.RefreshProp(args.Enum(0, fr_None)); });
  Hear(bw_OnShowFreezeTime, [](V& view, const Args& args) { view.ShowFreezeTime(args.Bool(0)); });
  Hear(bw_OnGameCollectEntity, &V::RefreshCollected);
  // Place, id and kind, in this order.
  Hear(bw_OnShowCollectEntity,
       [](V& view, const Args& args) { view.FlyCollectEntity(args.Vector(0), args.Text(1), args.Enum(2, fn_Normal)); });
}
