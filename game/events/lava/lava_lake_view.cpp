/*
 * Plays the lava page: the crowd on its stone, the first-time guide, and the jump after a level.
 * The mode decides the path: OnShow lays out panel, stones and crowd, then starts Play, which
 * either guides and waits or builds the whole jump as one sequence. Its helpers each add their
 * part at a given second and return when it ends, so the next part can follow. LastLavaStage holds
 * the stone last shown and lags behind the stored stage until the jump is complete. Leave ends a
 * running jump early, and Play then goes on from there.
 */
#include "game/events/lava/lava_lake_view.h"

#include <algorithm>

#include "game/core/localization.h"
#include "game/core/log.h"
#include "game/core/particle_mgr.h"
#include "game/core/random_picks.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/events/lava/lava_mgr.h"
#include "game/match/borrowed_element.h"
#include "game/platform/platform_mgr.h"
#include "game/start/game_state.h"
#include "game/state/economy.h"
#include "game/widgets/bubbles.h"
#include "game/widgets/time_left.h"

using engine::Ease;

namespace {

// PlaceCrowd uses stand points 0 to 11, so twelve players have a place of their own.
constexpr int kMostShown = 12, kFallers = 3, kWins = Orvane_LavaMgr::kWins;
constexpr float kPlayerScale = 0.65f, kOtherScale = 0.55f;

int StoredStage() { return PrefsStore::GetInt(cv_Z4K9LavaActivityStage); }
// Both stages are used as indexes into the stones, so a damaged value is clamped before it gets
// there.
int Stage() { return std::clamp(StoredStage(), 0, kWins); }
int ShownStage() { return std::clamp(ResourceMgr::LastLavaStage, 0, kWins); }

void ShowCount(const UIElement& text, int count, int all) {
  text.text().SetText(std::to_string(count) + "/" + std::to_string(all));
}

void ShowBubble(const ShowBubbleParam& bubble) { UIMgr::GetInstance().OpenView(dz_ShowBubble, {Value::Of(bubble)}); }

// Lives in Guide's coroutine frame, so the back key returns however the guide ends. The flag is a
// plain bool and does not count nested holders.
struct NoBackKey {
  NoBackKey() { UIMgr::GetInstance().BackKeyDisabled = true; }
  ~NoBackKey() { UIMgr::GetInstance().BackKeyDisabled = false; }
};

}  // namespace

void Orvane_UILavaActivityViewCtrl::OnOpen(const Args& args) {
  View->SetMode(args.Enum(0, Orvane_UILavaActivityView::kNormal));
}

void Orvane_UILavaActivityView::OnInit() {
  Orvane_UILavaActivityViewBinding::OnInit();
  engine::Canvas& front = main_rect().part<engine::Canvas>();
  front.SetOverrideSorting(true);
  front.SetSortingLayer(GetCanvas().SortingLayer());
  // Gleam puts its light one order above this canvas.
  front.SetSortingOrder(GetCanvas().SortingOrder() + 10);
  // Read before SetSize first writes the position. Later it would already be multiplied by scale_,
  // and each new size would scale it again.
  panel_height_ = main_rect_info_rect().rect().AnchoredPosition().y;
  crowd_.Init(m_UI_LAVA_PLAYER, main_rect_player_root_rect_player_rect());

  stones_ = GetObject().GetAllBelow<Orvane_UILavaStone>();  // from the far shore on
  // Turned round, the index of a stone equals the stage at which the crowd stands on it, and 0 is
  // the near shore.
  std::ranges::reverse(stones_);
  for (int i = 0; i < static_cast<int>(stones_.size()); ++i) {
    bool large = i >= 6;
    stones_[i]->Init(front, large ? m_EFFECT_HUOSHAN_STONE7_B : m_EFFECT_HUOSHAN_STONE_1_B,
                     large ? m_EFFECT_HUOSHAN_STONE7_F : m_EFFECT_HUOSHAN_STONE_1_F);
    // The index is captured by value, as the tap comes long after the loop.
    Orvane_ZEventListener::Get(&stones_[i]->GetObject())->OnClick = [this, i] { ShowStoneHint(i); };
  }
  OnTap(main_rect_info_rect_tittle_info_btn(), [] { UIMgr::GetInstance().OpenView(dz_LavaIntro); });
  OnTap(main_rect_info_rect_tittle_close_btn(), [this] { Leave(); });
  main_rect_bg_close_go().button().OnClick = [this] { Leave(); };
  bg_rect_award_rect_treasure_click_go().button().OnClick = [this] { ShowChestHint(); };
  // Ends the wait that Tapped has begun.
  main_rect_guide_click_rect().button().OnClick = [this] { waits_ = false; };
  bg_rect_award_rect_award_count_txt().text().SetText(std::to_string(Orvane_LavaMgr::kPrize));
  FollowTimeLeft(main_rect_info_rect_info_normal_rect_time_left_time_left_txt(),
                 [] { return Orvane_LavaMgr::GetInstance().GetLavaTimeLeft(); });
}

// The lake grows with the screen, and its crowd with it. The panel takes what is left above.
void Orvane_UILavaActivityView::SetSize() {
  float height = GetRect()->Height();
  // Set before Zoom, which multiplies by it. A screen 2400 high over a lake of 2000 gives 1.2.
  scale_ = height / bg_rect().rect().Height();
  Zoom({0, 0}, 1);
  engine::Rect& panel = main_rect_info_rect().rect();
  float room = height - GetTopInset() - scale_ * panel_height_;
  // With scale 1.2, a panel height of 1300 and an inset of 100, 2400 leaves 740, so a panel 800
  // high shrinks to 0.925. It never grows beyond its own size.
  panel.GetObject().SetLocalScale(std::min(room / panel.Height(), 1.0f));
  panel.SetAnchoredPosition({0, scale_ * panel_height_});
  main_rect_bg_close_go_bg_close_txt().rect().SetAnchoredPosition({0, GetBottomInset()});
}

void Orvane_UILavaActivityView::Refresh() {
  Orvane_UILavaActivityViewBinding::Refresh();
  auto& texts = LocalizationMgr::GetInstance();
  texts.SetLocalizedFormat(&main_rect_info_rect_info_normal_rect_normal_desc_txt().text(), "LavaActivityDesc",
                           LocalizationMgr::kDescription, kWins - Stage());
  if (Stage() < kWins) return;  // no next stone to speak of
  texts.SetLocalizedText(&main_rect_info_rect_info_normal_rect_win_desc_txt().text(), "LavaCompleteTittle",
                         LocalizationMgr::kDescription);
}

void Orvane_UILavaActivityView::OnShow() {
  main_rect().part<engine::Canvas>().SetEnabled(true);
  for (const UIElement& cover : {main_rect_guide_show_rect(), main_rect_guide_click_rect()}) cover->SetActive(false);
  main_rect_info_rect_info_normal_rect()->SetActive(mode_ != kFailed);
  main_rect_info_rect_info_fail_rect()->SetActive(mode_ == kFailed);
  main_rect_info_rect_info_normal_rect_normal_desc_txt()->SetActive(mode_ == kNormal);
  main_rect_info_rect_info_normal_rect_win_desc_txt()->SetActive(mode_ == kWon);
  main_rect_info_rect_tittle_info_btn()->SetActive(mode_ == kNormal);
  main_rect_bg_close_go()->SetActive(mode_ != kNormal);
  main_rect_bg_close_go_bg_close_txt()->SetLocalScale(0);

  // The raw value is logged, while everything below goes on with the clamped one.
  if (StoredStage() != Stage()) GameLog::LogErrorFormat("Invalid stage {0}", StoredStage());
  // After a level the page opens on the stone he stood on before it, so that JumpOn can show what
  // changed. Otherwise it shows the stage as stored.
  int stone = mode_ == kNormal ? Stage() : ShownStage();
  ShowCount(main_rect_info_rect_info_normal_rect_levels_levels_count_txt(), stone, kWins);
  ShowCount(main_rect_info_rect_info_normal_rect_players_players_count_txt(), ResourceMgr::GetLavaMember(stone),
            Orvane_LavaMgr::kPlayers);
  for (int i = 0; i < static_cast<int>(stones_.size()); ++i) {
    // At stone 3 the shore and stones 3 and up remain visible, while 1 and 2 are hidden.
    stones_[i]->GetObject().SetActive(i == 0 || i >= stone);  // the others have sunk
  }
  // After a win those who get across are counted at the new stage, and the three who will fall are
  // added. With 30 left it is 12 + 3 = 15, with 9 left 12.
  PlaceCrowd(stone, std::min(kMostShown, ResourceMgr::GetLavaMember(Stage())) + (mode_ == kWon ? kFallers : 0));
  PlatformMgr::HideBanner();
  // Last, because both the guide and the jump take the places of stones and crowd as they are now.
  RunTask(Play());
}

// While they wait, now one hops and now another.
void Orvane_UILavaActivityView::OnUpdate() {
  // The empty crowd is ruled out before an index is drawn from its size.
  if (mode_ != kNormal || !hop_.Due() || crowd_.Shown().empty()) return;
  engine::Sequence alone;
  int who = engine::LooksRandom().Int(0, static_cast<int>(crowd_.Shown().size()));
  crowd_.Shown()[who]->Hop(alone, 0, 20);
}

void Orvane_UILavaActivityView::OnClose() {
  main_rect().part<engine::Canvas>().SetEnabled(false);
  PlatformMgr::BringBackBanner();
}

// --- The crowd -------------------------------------------------------------------------------------------------------

glm::vec2 Orvane_UILavaActivityView::InCrowd(const engine::Rect& point) {
  // Goes by way of screen pixels into the space of the crowd's rect, in which the players'
  // anchored positions are set. The current scale of the layers is thereby counted in.
  return engine::canvases::ToLocal(main_rect_player_root_rect_player_rect().rect(), engine::canvases::ToPixel(point));
}

// The point keeps its place on the screen.
void Orvane_UILavaActivityView::Zoom(glm::vec2 point, float zoom) {
  // Both layers get the same change, so the players stay on their stones. With scale_ 1.2 and zoom
  // 1.25, a point at x 100 is scaled to 150 and the layer moves by 100 * 1.2 * -0.25 = -30, which
  // leaves it at 120, where it was.
  for (const UIElement& layer : {bg_rect(), main_rect_player_root_rect()}) {
    layer->SetLocalScale(scale_ * zoom);
    layer.rect().SetAnchoredPosition(point * scale_ * (1 - zoom));
  }
}

void Orvane_UILavaActivityView::LookAt(engine::Sequence& all, glm::vec2 point, double from, double to) {
  constexpr float kNear = 1.25f;
  // Copies the point, for the tweens run after this method has returned.
  auto zoom = [=, this](float near) { Zoom(point, near); };
  // The way in takes half a second, so "to" has to lie at least that long after "from", or both
  // tweens would set the zoom at once. The way back ends at 1, as SetSize left it.
  all.Insert(from, engine::FromTo(1, kNear, 0.5, zoom).SetEase(Ease::kInOutSine));
  all.Insert(to, engine::FromTo(kNear, 1, 0.7, zoom).SetEase(Ease::kInOutSine));
}

// Who finds no room of his own looks over somebody's shoulder.
void Orvane_UILavaActivityView::PlaceCrowd(int stone, int count) {
  std::vector<int> places;
  for (int i = 0; i < std::min(count, kMostShown); ++i) places.push_back(i);
  // For a count of 15, places 0 to 11 are taken once and three of them a second time.
  std::vector<int> shared = CommonUtil::PickRandomSubset(places, count - static_cast<int>(places.size()));
  places.insert(places.end(), shared.begin(), shared.end());
  // Brings equal places next to each other, which the comparison with the place before needs, and
  // keeps the player at place 0.
  std::ranges::sort(places);

  // The list is filled to the same count first, since a look is read for every one shown. Looks
  // and crowd share their order, on which TakeFallers relies.
  ResourceMgr::FillLavaShowList(count);
  auto looks = ResourceMgr::GetLavaShowList();
  crowd_.Show(places.size(), [&](Orvane_UILavaPlayer& player, size_t i) {
    glm::vec2 behind = i > 0 && places[i] == places[i - 1] ? glm::vec2(22, 18) : glm::vec2(0);
    player.GetObject().SetActive(true);  // who fell had gone
    player.Init(&main_rect().part<engine::Canvas>());
    player.SetShowData(looks[i]);
    player.GetObject().SetLocalScale(i == 0 ? kPlayerScale : kOtherScale);
    player.GetRect()->SetAnchoredPosition(InCrowd(stones_[stone]->GetStandPoint(places[i])) + behind);
    // Each one goes behind those placed before him, so the player, who is first, ends up in front.
    player.GetObject().SetSiblingIndex(0);
  });
}

engine::Task Orvane_UILavaActivityView::Play() {
  if (mode_ == kNormal) {
    if (!PrefsStore::GetBool(cv_Z4K9LavaActivityGuideState)) co_await Guide();
    // The next jump starts from this stone.
    ResourceMgr::LastLavaStage = Stage();
    co_return;
  }
  // Cleared before the jump is built, as a view shown again still has the value from last time.
  seen_ = false;
  jump_ = JumpOn();
  // Goes on when the closing text is there, or sooner when Leave has completed the jump.
  co_await engine::Until{[this] { return seen_ || !jump_.Running(); }};
  // Below the last stone the page stays until a tap or the back key calls Leave. At the last one
  // this task opens the final view itself and goes home when that is closed.
  if (Stage() < kWins) co_return;
  UIMgr::GetInstance().OpenView(dz_LavaComplete);
  co_await CommonUtil::WaitViewClosed(dz_LavaComplete);
  GoHome();
}

// Everybody jumps to the next stone, the player first. Three do not get there, he among them when he has lost, and the
// stone that they leave sinks; the shore does not.
engine::Sequence Orvane_UILavaActivityView::JumpOn() {
  // The panel drops in until 0.4, the crowd fades in until 0.8, and then the first one jumps. All
  // that follows is timed from the landings and splashes.
  constexpr double kPanel = 0.4, kCrowd = 0.4, kRest = 0.3, kSplashes = 1.4, kText = 0.5;
  engine::Sequence all;
  engine::Rect& panel = main_rect_info_rect().rect();
  glm::vec2 rest = panel.AnchoredPosition();
  // Its resting place is read first, then it starts one panel height higher.
  panel.SetAnchoredPosition(rest + glm::vec2(0, panel.Height()));
  all.Insert(0, engine::Move(&panel, rest, kPanel).SetEase(Ease::kOutBack));
  engine::CanvasGroup& crowd = main_rect_player_root_rect_player_rect().group();
  crowd.SetAlpha(0);
  all.Insert(kPanel, engine::Fade(&crowd, 1, kCrowd).SetEase(Ease::kOutSine));

  // The jump goes to from + 1, which must still be a stone, even if the last one was already
  // shown.
  int from = std::min(ShownStage(), kWins - 1);
  // Declared in this order on purpose: the jumpers start as the whole crowd, and TakeFallers
  // removes from them those it returns.
  std::vector<Orvane_UILavaPlayer*> jumping = crowd_.Shown(), falling = TakeFallers(jumping, from);
  double left_at = LetJump(all, kPanel + kCrowd, jumping, from + 1) + kRest;
  Orvane_UILavaStone* sinks = from > 0 ? stones_[from] : nullptr;
  if (sinks) sinks->Collapse(all, left_at);
  double end = LetFall(all, left_at, falling, from) + kSplashes;
  // The cheer starts 0.8 seconds before the closing text, each one 0.05 after his neighbour.
  for (size_t i = 0; i < jumping.size() && mode_ == kWon; ++i) {
    jumping[i]->Hop(all, end - 0.8 + 0.05 * static_cast<double>(i), 30);  // they cheer
  }
  all.Insert(end, engine::ScaleTo(main_rect_bg_close_go_bg_close_txt(), 1, kText).SetEase(Ease::kOutBack, 1.1f));
  all.InsertCallback(end + kText, [this] { seen_ = true; });
  // Captures copies, because the local lists are gone by then. The shown stage moves on only here,
  // so until the jump is complete ShownStage still names the old stone.
  all.OnComplete([=] {
    for (Orvane_UILavaPlayer* player : falling) player->GetObject().SetActive(false);
    if (sinks) sinks->GetObject().SetActive(false);
    ResourceMgr::LastLavaStage = Stage();
  });
  return all;
}

std::vector<Orvane_UILavaPlayer*> Orvane_UILavaActivityView::TakeFallers(std::vector<Orvane_UILavaPlayer*>& crowd,
                                                                         int stone) {
  bool won = mode_ == kWon;
  int shown = static_cast<int>(crowd.size()), stay = std::min(kMostShown, ResourceMgr::GetLavaMember(stone + 1));
  // A win with 15 shown and 12 staying drops 3. At least one is left to jump, and the lower bound
  // of 0 keeps an empty crowd's -1 from becoming a huge unsigned count.
  size_t count = std::max(std::min(won ? shown - stay : kFallers, shown - 1), 0);
  auto looks = ResourceMgr::GetLavaShowList();
  std::vector<Orvane_UILavaPlayer*> fallers;
  while (fallers.size() < count) {
    bool player = !won && fallers.empty();
    // After a loss the player at index 0 is taken first, then anyone. After a win the lower bound
    // is 1, which spares him.
    int i = player ? 0 : engine::TheRandom().Int(won, static_cast<int>(crowd.size()));
    fallers.push_back(crowd[i]);
    ResourceMgr::RemoveLavaShowData(looks[i]);
    // Both lists lose the same index, or the next faller's look would belong to somebody else.
    crowd.erase(crowd.begin() + i);
    looks.erase(looks.begin() + i);
  }
  if (!won) std::ranges::reverse(fallers);  // he holds out longest
  return fallers;
}

double Orvane_UILavaActivityView::LetJump(engine::Sequence& all, double at,
                                          const std::vector<Orvane_UILavaPlayer*>& crowd, int stone) {
  constexpr double kPlayerJump = 1, kHeadStart = 0.85, kJump = 0.8, kGap = 0.09;
  // With nobody to jump the start time is returned, so the parts that follow still have a valid
  // time.
  double landed = at;
  for (size_t i = 0; i < crowd.size(); ++i) {
    bool player = mode_ == kWon && i == 0;
    // Everyone gets a stand point of his own here, as TakeFallers has left twelve at most.
    glm::vec2 place = InCrowd(stones_[stone]->GetStandPoint(static_cast<int>(i)));
    landed = crowd[i]->Jump(all, at, place, player ? kPlayerJump : kJump);
    stones_[stone]->Dip(all, landed);
    if (player) {
      CountWins(all, landed, stone);
      // Looks at the middle between the place he still stands on and the one he will land on, from
      // shortly before the jump until shortly after it.
      LookAt(all, (place + crowd[i]->GetRect()->AnchoredPosition()) / 2.0f, at - 0.4, landed + 0.3);
    }
    // After a win the others wait 0.85 seconds for the player. Among them the gaps shrink: of
    // twelve, number 3 is followed after 0.0675 seconds, number 10 after 0.015.
    at += player ? kHeadStart : (1 - static_cast<double>(i) / static_cast<double>(crowd.size())) * kGap;
  }
  if (stone == kWins) all.InsertCallback(landed, [this] { Gleam(bg_rect_award_rect_treasure_click_go(), 100); });
  return landed;
}

// They take fright first.
double Orvane_UILavaActivityView::LetFall(engine::Sequence& all, double at,
                                          const std::vector<Orvane_UILavaPlayer*>& fallers, int stone) {
  constexpr double kFright = 0.5, kLate = 0.16, kJump = 0.8;
  // The loop moves "at" on for each faller, so the first start is kept for the close look below.
  double splash = at, fright = at;
  for (size_t i = 0; i < fallers.size(); ++i, at += kLate) {
    // Brings him in front of the others. The pointer is copied, since the list is gone when the
    // callback runs.
    all.InsertCallback(at, [player = fallers[i]] { player->GetObject().SetLast(); });
    fallers[i]->Hop(all, at, 24);
    splash = fallers[i]->Fall(all, at + kFright, InCrowd(stones_[stone]->GetDropPoint(static_cast<int>(i))), kJump);
    // The number of players starts to drop with the first splash, and only after a win.
    if (mode_ == kWon && i == 0) CountPlayers(all, splash, stone);
  }
  // Drop point 1 is the middle one of the three.
  if (mode_ == kFailed) LookAt(all, InCrowd(stones_[stone]->GetDropPoint(1)), fright, splash + 0.7);
  return splash;
}

// --- The panel -------------------------------------------------------------------------------------------------------

void Orvane_UILavaActivityView::Gleam(const UIElement& place, float scale) {
  auto light = ParticleMgr::GetInstance().Play(m_EFFECT_HUOSHAN_GUANKA, 0, 0, 1, false, place);
  if (!light) return;
  engine::Canvas& front = main_rect().part<engine::Canvas>();
  light->GetRoot()->SetLocalScale(scale);
  light->SetSortingLayer(front.SortingLayer());
  light->SetOrderFrom(front.SortingOrder() + 1);
}

void Orvane_UILavaActivityView::Swell(engine::Sequence& all, const UIElement& text, double start, double seconds,
                                      const UIElement& gleam) {
  // The text is full size after 0.25 seconds, so "seconds" must not be less, or growing and
  // shrinking would overlap. CountWins uses just that much.
  all.Insert(start, engine::ScaleTo(text, 1.25f, 0.25).SetEase(Ease::kOutBack));
  all.InsertCallback(start + seconds, [this, gleam] { Gleam(gleam, 50); });
  all.Insert(start + seconds, engine::ScaleTo(text, 1, 0.25).SetEase(Ease::kInBack));
}

void Orvane_UILavaActivityView::CountWins(engine::Sequence& all, double start, int stone) {
  UIElement wins = main_rect_info_rect_info_normal_rect_levels_levels_count_txt();
  Swell(all, wins, start, 0.25, main_rect_info_rect_info_normal_rect_levels_level_effect_pos_rect());
  // The number changes while the text is still growing.
  all.InsertCallback(start + 0.1, [=] { ShowCount(wins, stone, kWins); });
}

void Orvane_UILavaActivityView::CountPlayers(engine::Sequence& all, double start, int stone) {
  UIElement players = main_rect_info_rect_info_normal_rect_players_players_count_txt();
  Swell(all, players, start, 0.8, main_rect_info_rect_info_normal_rect_players_player_effect_pos_rect());
  // The stone is the one being left, so the next one must exist too, which JumpOn's cap ensures.
  // Fractions on the way are cut off, and the count ends exactly on "after".
  auto before = static_cast<float>(ResourceMgr::GetLavaMember(stone));
  auto after = static_cast<float>(ResourceMgr::GetLavaMember(stone + 1));
  auto count = [=](float left) { ShowCount(players, static_cast<int>(left), Orvane_LavaMgr::kPlayers); };
  all.Insert(start, engine::FromTo(before, after, 0.8, count).SetEase(Ease::kOutQuad));
}

// --- Hints -----------------------------------------------------------------------------------------------------------

void Orvane_UILavaActivityView::ShowStoneHint(int stone) {
  GameLog::LogFormat("Click Stone {0}", stone);
  ShowBubbleParam bubble;
  constexpr int kFront = 0, kBack = 7;  // places in the middle
  bool crowded = stone == Stage();
  // On the crowd's own stone the bubble points to a place further back, on an empty one to the
  // front.
  bubble.target = &stones_[stone]->GetStandPoint(crowded ? kBack : kFront);
  bubble.offset = {0, 50};
  if (stone == 0) {
    // Once he has left the shore, it has nothing more to say.
    if (Stage() > 0) return;
    bubble.textKey = "LavaActivityBeginHint";
  } else if (crowded) {
    bubble.textKey = "LavaActivityPlayerLeftHint";
    bubble.textArgs = {ResourceMgr::GetLavaMember(stone)};
  } else {
    bubble.textKey = "LavaActivityStageHint";
  }
  ShowBubble(bubble);
}

void Orvane_UILavaActivityView::ShowChestHint() {
  engine::Rect& chest = bg_rect_award_rect_treasure_click_go().rect();
  ShowBubbleParam bubble;
  bubble.target = &chest;
  bubble.direction = CommonUtil::IsInUpperHalf(chest) ? ly_Down : ly_Up;
  bubble.textKey = "LavaActivityAwardHint";
  bubble.offset = {0, chest.Height() / 2};
  ShowBubble(bubble);
}

engine::Until Orvane_UILavaActivityView::Tapped() {
  // Set when called, not when awaited, so each call needs a new tap.
  waits_ = true;
  return {[this] { return !waits_; }};
}

// Once, before the first jump: where all begin, where they go, and what for. Each thing in turn stands above the dim.
engine::Task Orvane_UILavaActivityView::Guide() {
  // Stored before anything is shown, so a guide that is broken off does not come back.
  PrefsStore::SetBool(cv_Z4K9LavaActivityGuideState, true);
  NoBackKey no_back_key;
  UIElement dim = main_rect_guide_show_rect();
  dim->SetActive(true);
  main_rect_guide_click_rect()->SetActive(true);
  BorrowedElement lit, crowd;
  lit.Take(*stones_[0]->GetRect(), *dim, 0);
  crowd.Take(main_rect_player_root_rect_player_rect().rect(), *dim, 1);
  {
    // The block ends the lock with the fade, because the taps awaited below must get through.
    InputLock lock;
    dim.image().SetAlpha(0);
    co_await engine::Fade(&dim.image(), 0.82f, 0.5).SetEase(Ease::kOutSine);
  }
  ShowStoneHint(0);
  co_await Tapped();
  // From here on only the thing spoken of is lit, first a stone ahead and then the prize.
  crowd.GiveBack();
  lit.Take(*stones_[4]->GetRect(), *dim, 0);
  ShowStoneHint(4);
  co_await Tapped();
  lit.Take(bg_rect_award_rect().rect(), *dim, 0);
  ShowChestHint();
  co_await Tapped();
  // Given back before the dim, to which it was lent, is switched off.
  lit.GiveBack();
  dim->SetActive(false);
  main_rect_guide_click_rect()->SetActive(false);
}

// --- Away ------------------------------------------------------------------------------------------------------------

void Orvane_UILavaActivityView::Leave() {
  jump_.Complete();
  // After a win at the last stone Play still has to show the final view and goes home by itself.
  // Going home here as well would cut that off.
  if (mode_ != kWon || Stage() < kWins) GoHome();
}

void Orvane_UILavaActivityView::GoHome() {
  // After a win the whole game state changes to home, otherwise only this view closes. The cast
  // gives both branches the type void.
  mode_ == kWon ? GameStateMgr::SwitchState(gv_Main) : void(UIMgr::GetInstance().CloseView(dz_LavaActivity));
}
