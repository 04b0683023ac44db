/*
 * Fills and animates the lava's popups outside the lake: the offer, the gathering crowd, the
 * finish and the rules. The offer asks the backend whether the clock is right; Begin then starts
 * the event through the manager and leads on to the crowd, whose closing leads on to the lake.
 * OnInit makes widgets and fixed texts, while OnShow sets what can differ between runs. The
 * opening animations are coroutines that end with their sequence. Numbers come from the manager's
 * constants, and the count of finishers from ResourceMgr.
 */
#include "game/events/lava/lava_views.h"

#include <cmath>
#include <numbers>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/localization.h"
#include "game/core/pop_param.h"
#include "game/core/sound_mgr.h"
#include "game/events/lava/lava_mgr.h"
#include "game/platform/platform_mgr.h"
#include "game/widgets/pop_in_turn.h"

using engine::Ease;

namespace {

Orvane_LavaMgr& Lava() { return Orvane_LavaMgr::GetInstance(); }

// Built once at static initialisation. It reads a compile-time constant, so it does not depend on
// another file being initialised first.
const std::string kPrize = std::to_string(Orvane_LavaMgr::kPrize);

template <class... T>
void SetFormat(const UIElement& text, const char* key, const T&... values) {
  LocalizationMgr::GetInstance().SetLocalizedFormat(&text.text(), key, LocalizationMgr::kDescription, values...);
}

}  // namespace

// --- The offer -------------------------------------------------------------------------------------------------------

namespace {

bool clock_is_right = false;  // as the backend said last

engine::Task AskForTime() {
  // The old answer is dropped before asking. If no answer comes, Begin sees false and treats the
  // clock as not confirmed.
  clock_is_right = false;
  return Orvane_BackendMgr::Instance().ValidateTime(false, [](bool right) { clock_is_right = right; });
}

// Reads what AskForTime left behind, so it means something only after that task. With an
// unconfirmed clock it hints and closes the offer. If the clock is right but TryStartLava refuses,
// nothing happens and the offer stays open.
void Begin() {
  if (!clock_is_right) {
    HintAt(nullptr, "NoInternetPop");
    UIMgr::GetInstance().CloseView(dz_Lava);
  } else if (Lava().TryStartLava()) {
    OpenNext(dz_Lava, dz_LavaStart);
  }
}

}  // namespace

void Orvane_UILavaView::OnInit() {
  PopupView::OnInit();
  main_rect_lava_bg_award_count_txt().text().SetText(kPrize);
  start_.Init(main_rect_btn_pos_go_start_btn(), main_rect_async_go(), AskForTime, Begin);
}

void Orvane_UILavaView::Refresh() {
  PopupView::Refresh();
  SetFormat(main_rect_info_txt(), "LavaDesc", Orvane_LavaMgr::kWins);
}

void Orvane_UILavaView::OnShow() {
  // Look asks the button whether it is joining, so the button is refreshed first. Calling Look
  // here fills the labels at once instead of waiting for the timer in OnUpdate.
  start_.Refresh();
  Look();
}

void Orvane_UILavaView::OnUpdate() {
  if (look_.Due()) Look();
}

// Resting shows the disabled button and its text. Not resting shows the start button, unless a
// join is under way: then neither of the two buttons is visible, and the usual info text stays.
void Orvane_UILavaView::Look() {
  bool rests = Lava().GetLavaCooldownLeft() > Ticks(0);
  Lava().ShowLavaTimeLeft(main_rect_lava_bg_time_left_time_left_txt().text());
  main_rect_btn_pos_go_start_btn()->SetActive(!rests && !start_.Joining());
  main_rect_btn_pos_go_start_disable_btn()->SetActive(rests);
  main_rect_info_txt()->SetActive(!rests);
  main_rect_info_disable_txt()->SetActive(rests);
}

// --- The crowd gathers -----------------------------------------------------------------------------------------------

void Orvane_UILavaStartView::OnInit() {
  Orvane_UILavaStartViewBinding::OnInit();
  for (engine::Object* place : players_rect()->Children()) {
    auto* player = MakeWidget<Orvane_UILavaPlayer>(m_UI_LAVA_PLAYER, place);
    // No canvas is given, so a splash here would keep its own sorting; Init also stands the player
    // upright.
    player->Init(nullptr);
    // Put in front, so the order is reversed: places A, B, C give players C, B, A. The player
    // himself thus takes the last place in the layout.
    players_.insert(players_.begin(), player);
  }
  award_rect_award_count_txt().text().SetText(kPrize);
  player_count_rect_player_count_num_rect_player_count_count_max_txt().text().SetText(
      "/" + std::to_string(Orvane_LavaMgr::kPlayers));
  // Closing this view is the way on to the lake, not back to home.
  close_go().button().OnClick = [] { OpenNext(dz_LavaStart, dz_LavaActivity); };
}

// Paired with OnClose, which brings the banner back; a change to one needs the other.
void Orvane_UILavaStartView::OnShow() { PlatformMgr::HideBanner(); }
void Orvane_UILavaStartView::OnClose() { PlatformMgr::BringBackBanner(); }

// Quickly at first, the last ones slowly, while the number runs to a hundred.
engine::Task Orvane_UILavaStartView::PlayOpenAnim() {
  // In seconds: when the crowd begins, how long it keeps arriving, and how long a single player's
  // pop takes.
  constexpr double kCrowd = 0.82, kGather = 1, kPop = 0.33;
  UIElement count = player_count_rect_player_count_num_rect_player_count_txt();
  engine::Sequence all = PopInTurn({{tittle_rect(), 0, PopKind::kSwell},
                                    {award_rect(), 0.33, PopKind::kSwell},
                                    {player_count_rect(), 0.49, PopKind::kSwell},
                                    {continue_rect(), kCrowd + kGather, PopKind::kSwell}});
  for (size_t i = 0; i < players_.size(); ++i) {
    Orvane_UILavaPlayer& player = *players_[i];
    // players_[0] gets the default data, the others freshly made looks.
    player.SetShowData(i == 0 ? ResourceMgr::Orvane_LavaActivityShowData() : ResourceMgr::NewLavaShowData());
    engine::Object& object = player.GetObject();
    // Hidden until his own moment, since his tweens start only at that time; without this the
    // whole crowd would stand there from the first frame.
    object.SetLocalScale(0);
    player.GetRect()->SetAnchoredPosition({0, 10});
    double share = static_cast<double>(i) / static_cast<double>(players_.size());
    // A quarter of a sine spreads the starts over kGather. With ten players, the second comes
    // about 0.16 s after the first, the last about 0.04 s after the ninth: 0.82, 0.98 and so on up
    // to 1.81.
    double at = kCrowd + kGather * std::sin(share * std::numbers::pi / 2);
    all.InsertCallback(at, [] { SoundMgr::GetInstance().PlaySound(o_SOUND_COLLECT, 0.01f, 0.5f); });
    // Half of kPop grows him tall and narrow, three tenths drop him onto his place while he
    // flattens, and the last two tenths bring him back to scale 1. The shares add up to the whole,
    // so the tweens of the scale follow without overlap.
    all.Insert(at, engine::ScaleTo(&object, {0.95f, 1.05f, 1}, kPop * 0.5));
    all.Insert(at + kPop * 0.5, engine::Move(player.GetRect(), {0, 0}, kPop * 0.3).SetEase(Ease::kOutCubic));
    all.Insert(at + kPop * 0.5, engine::ScaleTo(&object, {1.05f, 0.95f, 1}, kPop * 0.3).SetEase(Ease::kInSine));
    all.Insert(at + kPop * 0.8, engine::ScaleTo(&object, 1, kPop * 0.2).SetEase(Ease::kInSine));
  }
  // The element is copied into the callback, which the sequence keeps. The cast cuts off
  // fractions, so 99.9 still reads 99 and the full number appears only at the end.
  auto show = [count](float number) { count.text().SetText(std::to_string(static_cast<int>(number))); };
  // The tween starts at kCrowd; until then the text would keep whatever it held before.
  show(1);
  all.Insert(kCrowd, engine::FromTo(1, Orvane_LavaMgr::kPlayers, kGather, show).SetEase(Ease::kInCubic));
  co_await all;
}

// --- Across ----------------------------------------------------------------------------------------------------------

void Orvane_UILavaCompleteView::OnInit() {
  Orvane_UILavaCompleteViewBinding::OnInit();
  award_rect_award_count_txt().text().SetText(kPrize);
  winner_ = MakeWidget<Orvane_UILavaPlayer>(m_UI_LAVA_PLAYER, winner_pos_rect());
  winner_->Init(nullptr);
  others_.Init(m_UI_LAVA_PLAYER, share_pos_rect());
  close_go().button().OnClick = [] { UIMgr::GetInstance().CloseView(dz_LavaComplete); };
}

void Orvane_UILavaCompleteView::Refresh() {
  Orvane_UILavaCompleteViewBinding::Refresh();
  // The player is not counted among the others: with 12 across, the text says 11.
  SetFormat(share_desc_txt(), "LavaCompleteShareDesc", ResourceMgr::GetLavaMember(Orvane_LavaMgr::kWins) - 1);
}

// The others stand in one row, from nine on in two.
void Orvane_UILavaCompleteView::OnShow() {
  constexpr float kScale = 0.6f, kGap = 10;
  // At least one finisher, the player himself, so there is a look for the winner even when the
  // stored count is 0.
  int finishers = std::max(1, ResourceMgr::GetLavaMember(Orvane_LavaMgr::kWins)), others = finishers - 1;
  // The list must be filled before it is fetched below; entry 0 is the winner's, the others follow
  // from 1.
  ResourceMgr::FillLavaShowList(finishers);
  auto looks = ResourceMgr::GetLavaShowList();
  winner_->SetShowData(looks[0]);
  // Distance from one player to the next, in both directions: a widget of 100 by 100 gives 70 by
  // 70.
  glm::vec2 step = winner_->GetRect()->Size() * kScale + kGap;
  // An odd number leaves the lower row longer: 11 others give 5 above and 6 below. With one row,
  // above equals others, so no index reaches the second.
  int rows = others < 9 ? 1 : 2, above = others / rows;
  float height = static_cast<float>(rows) * step.y + kGap;
  share_pos_rect().rect().SetHeight(height);
  others_.Show(others, [&](Orvane_UILavaPlayer& player, size_t index) {
    int i = static_cast<int>(index), row = i >= above, place = row ? i - above : i;
    int in_row = row ? others - above : above;
    player.Init(nullptr);
    player.SetShowData(looks[index + 1]);
    player.GetObject().SetLocalScale(kScale);
    // Rows are centred: five players stand at -2 to 2 steps, six at -2.5 to 2.5. With a step of 70
    // and two rows the height is 150, and the rows lie at 45 and -25.
    player.GetRect()->SetAnchoredPosition({step.x * (static_cast<float>(place) - static_cast<float>(in_row - 1) / 2),
                                           (height - step.y + kGap) / 2 - step.y * static_cast<float>(row)});
  });
}

engine::Task Orvane_UILavaCompleteView::PlayOpenAnim() {
  engine::Sequence all = PopInTurn({{tittle_rect(), 0, PopKind::kSwell},
                                    {award_rect(), 0.16, PopKind::kSwell},
                                    {win_desc_txt(), 0.32, PopKind::kSwell},
                                    {win_coin_rect(), 0.48, PopKind::kSwell},
                                    {winner_pos_rect(), 0.98, PopKind::kSwell},
                                    {share_desc_txt(), 1.14, PopKind::kSwell},
                                    {share_pos_rect(), 1.3, PopKind::kSwell},
                                    {continue_rect(), 1.46, PopKind::kSwell}});
  UIElement coins = win_coin_rect_win_coin_txt();
  auto show = [coins](float number) { coins.text().SetText(std::to_string(static_cast<int>(number))); };
  // Shown before the count begins, so that the coins do not pop in with an old number.
  show(0);
  // Sound and count begin at 0.48, as win_coin_rect pops in, and the count ends at 0.98, when the
  // winner appears. These times belong together.
  all.InsertCallback(0.48, [] { SoundMgr::GetInstance().PlaySound(o_SOUND_COLLECT_COIN); });
  all.Insert(0.48, engine::FromTo(0, static_cast<float>(Lava().GetLavaReward()), 0.5, show).SetEase(Ease::kInSine));
  co_await all;
}

// --- The rules -------------------------------------------------------------------------------------------------------

void Orvane_UILavaIntroView::OnInit() {
  Orvane_UILavaIntroViewBinding::OnInit();
  intro3_rect_award_count_txt().text().SetText(kPrize);
  bg_close_go().button().OnClick = [] { UIMgr::GetInstance().CloseView(dz_LavaIntro); };
}

void Orvane_UILavaIntroView::Refresh() {
  Orvane_UILavaIntroViewBinding::Refresh();
  SetFormat(intro1_txt(), "LavaIntro1", Orvane_LavaMgr::kPlayers);
  SetFormat(intro3_txt(), "LavaIntro3", Orvane_LavaMgr::kPrize);
  SetFormat(intro4_txt(), "LavaIntro4", Orvane_LavaMgr::kWins);
}

engine::Task Orvane_UILavaIntroView::PlayOpenAnim() {
  // The times count from the beginning, not from the entry before, so a new row in the middle
  // means moving all the later ones.
  co_await PopInTurn({{tittle_txt(), 0.05, PopKind::kTitle},
                      {intro1_rect(), 0.35},
                      {intro1_txt(), 0.45},
                      {arrow1_rect(), 0.55},
                      {intro2_rect(), 0.65},
                      {intro2_txt(), 0.75},
                      {arrow2_rect(), 0.85},
                      {intro3_rect(), 0.95},
                      {intro3_txt(), 1.05},
                      {intro4_txt(), 1.25},
                      {close_txt(), 1.55}});
}
