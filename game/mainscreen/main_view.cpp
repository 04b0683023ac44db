#include "game/mainscreen/main_view.h"

#include <algorithm>
#include <cmath>

#include "engine/data/clock.h"
#include "engine/draw/device.h"
#include "engine/draw/texture.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/event_system.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/res_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/view_flow.h"
#include "game/shop/shop_cards.h"
#include "game/state/item_mgr.h"
#include "game/teams/team_hints.h"

using engine::Ease;

namespace {

constexpr double kSwitchSeconds = 0.5;
constexpr float kTabHeight = 118;
constexpr float kNamed = 0.5f;  // how much of a tab's plate has arrived when its name appears

void ShowBadge(const UIElement& badge, int count) {
  badge->SetActive(count > 0);
  if (count > 0) badge->GetAllBelow<engine::Text>().front()->SetText(std::to_string(count));
}

}  // namespace

// --- Built once ------------------------------------------------------------------------------------------------------

void Orvane_UIMainView::OnInit() {
  Orvane_UIMainViewBinding::OnInit();
  DrawAbove(*capture_raw(), GetCanvas(), 0);
  DrawAbove(*main_rect_bottom_rect(), GetCanvas(), 100);
  capture_raw().part<engine::Canvas>().SetEnabled(false);

  CreatePages();
  Orvane_ZEventListener& fingers = main_rect_middle_rect().button();
  fingers.OnStartDrag = [this](const engine::PointerEvent& event) { OnDragStart(event); };
  fingers.OnDraging = [this](const engine::PointerEvent& event) { OnDrag(event); };
  fingers.OnStopDrag = [this](const engine::PointerEvent& event) { OnDragEnd(event); };
  for (int i = 0; i < kPages; ++i) OnTap(tabs_[i].node, [this, i] { ClickTab(i); });
  CreateOverlays();
}

void Orvane_UIMainView::CreatePages() {
  UIElement bar = main_rect_bottom_rect();
  const char* tabs[] = {"shop", "rank", "home", "team", "setting"};
  for (int i = 0; i < kPages; ++i) {
    std::string name = std::string("bottom_") + tabs[i];
    std::string node = name + (i == kHome ? "_node_rect " : "_node_rect"), inner = node + "/" + name + "_rect";
    auto find = [&](const std::string& path) { return UIElement(bar->Find(path)); };
    tabs_[i] = {find(node), find(inner), find(inner + "/" + name + "_icon_rect"),
                find(node + "/" + name + "_desc_txt")};
  }
  separators_ = {main_rect_bottom_rect_bottom_line_1_rect(), main_rect_bottom_rect_bottom_line_2_rect(),
                 main_rect_bottom_rect_bottom_line_3_rect(), main_rect_bottom_rect_bottom_line_4_rect()};

  constexpr std::pair<Page, Orvane_PrefabName> templates[] = {{kHome, m_UI_MAIN_HOME_RECT},
                                                              {kShop, m_UI_MAIN_SHOP_RECT},
                                                              {kRanks, m_UI_MAIN_CYCLE_RANK_RECT},
                                                              {kTeam, m_UI_MAIN_TEAM_RECT},
                                                              {kSettings, m_UI_MAIN_SETTING_RECT}};
  for (auto [page, name] : templates) {
    pages_[page] = MakeWidget<IMainPage>(name, main_rect_middle_rect());
  }
  for (IMainPage* page : pages_) page->Setup();
}

void Orvane_UIMainView::CreateOverlays() {
  for (int i = 0; i < kPages; ++i) {
    pops_[i] = MakeWidget<Orvane_UICommonPop>(m_UI_COMMON_POP, main_rect_middle_rect());
    pops_[i]->Init(engine::canvases::InterfaceCamera());
    coin_shows_[i] = MakeWidget<Orvane_UICommonShowCoin>(m_UI_COMMON_SHOW_COIN, main_rect_middle_rect());
    coin_shows_[i]->Init(pages_[i]->GetTopWidget());
  }
}

IMainPage* Orvane_UIMainView::GetPage(int page) const {
  return page >= 0 && page < kPages ? pages_[static_cast<size_t>(page)] : nullptr;
}

// --- Opened and closed -----------------------------------------------------------------------------------------------

void Orvane_UIMainView::Refresh() {
  Orvane_UIMainViewBinding::Refresh();
  for (IMainPage* page : pages_) page->Localize();
}

void Orvane_UIMainView::OnShow() {
  ShowMain(true, false);
  FitBanner();
  GoToPage(kHome, true);
  for (IMainPage* page : pages_) page->OpenPage();
  SyncInfinityLife();
  RefreshAIHelpBadge();
}

engine::Task Orvane_UIMainView::PlayOpenAnim() { co_await CommonUtil::GetWait(300); }

void Orvane_UIMainView::OnUpdate() {
  for (IMainPage* page : pages_) page->TickPage();
  if (!look_.Due()) return;
  RefreshShopFreeCoin();
  RefreshTeamLifeBadge();
}

void Orvane_UIMainView::OnClose() {
  main_rect_bottom_rect().part<engine::Canvas>().SetEnabled(false);
  finger_ = kNoFinger;
  for (IMainPage* page : pages_) page->ClosePage();
  for (Orvane_UICommonPop* pop : pops_) pop->Hide();
  for (Orvane_UICommonShowCoin* coins : coin_shows_) coins->CompleteAll();
}

void Orvane_UIMainView::RefreshPages() {
  for (IMainPage* page : pages_) page->RefreshPage();
}

// --- The screen's shape ----------------------------------------------------------------------------------------------

void Orvane_UIMainView::SetSize() {
  origin_offset_min_ = GetRect()->OffsetMin();
  view_width_ = GetRect()->Width();
  UIElement top = main_rect_middle_rect_drag_rect_drag_mask_rect_top_bg_rect();
  glm::vec3 wide(std::max(1.0f, view_width_ / top.rect().Width()), 1, 1);
  top->SetLocalScale(wide);
  main_rect_bottom_rect_bottom_bg_rect()->SetLocalScale(wide);
  tab_width_ = view_width_ / 5.5f;
  selected_tab_width_ = 1.5f * tab_width_;
  main_rect_bottom_rect_bottom_select_rect().rect().SetSize(
      {selected_tab_width_ + 0.5f * separators_[0].rect().Width(), 470});

  page_size_ = main_rect_middle_rect().rect().Size();
  for (IMainPage* page : pages_) page->Resize(page_size_, page_size_ + glm::vec2(0, GetTopInset()));
  main_rect_middle_rect_drag_rect().rect().SetSize(page_size_);
  main_rect_middle_rect_drag_rect_drag_mask_rect().rect().SetAnchoredPosition({0, -PlatformMgr::BottomBannerHeight});
  FitBanner();
  GoToPage(current_, true);
}

void Orvane_UIMainView::FitBanner() {
  ApplyBannerOffset();
  AdjustUISize();
}

void Orvane_UIMainView::ApplyBannerOffset() {
  GetRect()->SetOffsetMin(origin_offset_min_ + glm::vec2(0, PlatformMgr::BottomBannerHeight));
  for (IMainPage* page : pages_) page->Relayout();
}

void Orvane_UIMainView::AdjustUISize() {
  float banner = PlatformMgr::BottomBannerHeight, top = GetTopInset(), bottom = GetBottomInset();
  engine::Rect& capture = capture_raw().rect();
  capture.SetSize(Orvane_UIViewRoot::Instance()->GetRootSize());
  capture.SetAnchoredPosition({0, (top - (banner + bottom)) * 0.5f});
  auto text = [](glm::vec2 pair) { return FormatText("({0}, {1})", {pair.x, pair.y}); };
  GameLog::LogFormat("MainView.OnAjustUISize top {0} bottom {1} bannerH {2} mainSize {3} size {4} pos {5}", top, bottom,
                     banner, text(GetRect()->Size()), text(capture.Size()), text(capture.AnchoredPosition()));
}

// --- Pages and tabs --------------------------------------------------------------------------------------------------

void Orvane_UIMainView::ClickTab(int page) {
  GoToPage(page, false);
  if (page == kShop && Orvane_GiftPackageTable::CurrentStoreNode != bl_storeNode_store) {
    Orvane_GiftPackageTable::ShowStore(bl_storeNode_store);
  }
}

void Orvane_UIMainView::GoToPage(int page, bool instant) {
  if (page == kShop && current_ != kShop) {
    PlatformMgr::TrackTA("enter_store", [](PlatformMgr::Props& values) { values["enter"] = "Main"; });
  }
  StopSwitch();
  finger_ = kNoFinger;  // one that still lies on the screen lets go
  bool reselected = page == current_;
  current_ = page;
  switch_lock_.emplace();
  engine::Sequence turn;
  turn.SetTarget(this);
  turn.Append(engine::FromTo(position_, static_cast<float>(page), kSwitchSeconds, [this](float p) { LayoutPages(p); }));
  if (!reselected) RaiseTab(turn);
  turn.OnComplete([this, reselected] {
    switch_lock_.reset();
    pages_[current_]->OnPageSettled(reselected);
  });
  switch_ = turn;
  if (instant) switch_.Complete();
}

void Orvane_UIMainView::StopSwitch() {
  if (!switch_.Running()) return;
  LayoutPages(static_cast<float>(current_));
  switch_.Kill();
  switch_lock_.reset();
}

// Side by side, with what flies over them; those out of sight are not drawn.
void Orvane_UIMainView::LayoutPages(float position) {
  position_ = position;
  for (int i = 0; i < kPages; ++i) {
    float off = static_cast<float>(i) - position, x = off * page_size_.x;
    pages_[i]->SetPagePosition({x, 0});
    pages_[i]->SetPageVisible(std::abs(off) < 0.99f);
    pops_[i]->SetPosition(x, -200);
    coin_shows_[i]->SetPosition(x, -200);
  }
  LayoutTabs(position);
}

// The tab in view is half as wide again; between two of them each has its share, and the light lies over both.
void Orvane_UIMainView::LayoutTabs(float position) {
  float left = -0.5f * view_width_;
  for (int i = 0; i < kPages; ++i) {
    float near = std::max(0.0f, 1 - std::abs(static_cast<float>(i) - position));
    float width = tab_width_ + near * (selected_tab_width_ - tab_width_);
    engine::Rect& node = tabs_[i].node.rect();
    node.SetSize({width, kTabHeight});
    node.SetAnchoredPosition({left + 0.5f * width, 0});
    tabs_[i].label->SetActive(near > kNamed);  // its name comes with the plate
    tabs_[i].label->SetLocalScale(std::max(0.0f, near - kNamed) / (1 - kNamed));
    left += width;
    if (i == kPages - 1) break;
    engine::Rect& line = separators_[i].rect();
    line.SetAnchoredPosition({left, line.AnchoredPosition().y});
  }
  engine::Rect& light = main_rect_bottom_rect_bottom_select_rect().rect();
  float x = tab_width_ * position + 0.5f * selected_tab_width_ - 0.5f * view_width_;
  light.SetAnchoredPosition({x, light.AnchoredPosition().y});
}

void Orvane_UIMainView::RaiseTab(engine::Sequence& with) {
  for (int i = 0; i < kPages; ++i) {
    bool chosen = i == current_;
    tabs_[i].inner.rect().SetAnchoredPosition({0, chosen ? 38.5f : 4});
    tabs_[i].icon->SetLocalScale(chosen ? 0.8f : 1);
    if (chosen) with.Join(engine::ScaleTo(tabs_[i].icon, 1, kSwitchSeconds).SetEase(Ease::kOutBack));
  }
}

// --- A finger turns the pages ----------------------------------------------------------------------------------------

void Orvane_UIMainView::OnDragStart(const engine::PointerEvent& event) {
  if (finger_ != kNoFinger) return;
  finger_ = event.finger;
  dragging_ = false;
  StopSwitch();
}

void Orvane_UIMainView::OnDrag(const engine::PointerEvent& event) {
  if (event.finger != finger_) return;
  float width = static_cast<float>(engine::device::ScreenSize().x);
  if (!dragging_) {
    glm::vec2 moved = glm::abs(event.position - event.start);
    if (moved.x < 0.05f * width || moved.x < moved.y) return;
    dragging_ = true;
    drag_origin_ = event.position;
    drag_start_time_ = engine::TheClock().Now();
    drag_start_position_ = position_;
  }
  LayoutPages(drag_start_position_ - (event.position.x - drag_origin_.x) / width);
}

// To the nearer page, or on in the direction of a quick flick.
void Orvane_UIMainView::OnDragEnd(const engine::PointerEvent& event) {
  if (event.finger != finger_) return;
  double seconds = std::max(engine::TheClock().Now() - drag_start_time_, 0.01);
  double speed = dragging_ ? (event.position.x - drag_origin_.x) / seconds : 0;
  int left = static_cast<int>(std::floor(position_));
  bool on = std::abs(speed) > 1000 ? speed < 0 : position_ - std::trunc(position_) >= 0.5f;
  GoToPage(std::clamp(left + on, 0, kPages - 1), false);
}

// --- What the bus tells ----------------------------------------------------------------------------------------------

void Orvane_UIMainView::RefreshShopFreeCoin() {
  main_rect_bottom_rect_bottom_shop_node_rect_bottom_shop_rect_bottom_shop_icon_rect_shop_hint_go()->SetActive(
      Orvane_UIShopFreeCoinNodeWidget::SecondsToWait() <= 0);
}

void Orvane_UIMainView::RefreshTeamLifeBadge() {
  ShowBadge(main_rect_bottom_rect_bottom_team_node_rect_bottom_team_rect_bottom_team_icon_rect_team_hint_go(),
            CountTeamHints());
}

void Orvane_UIMainView::RefreshAIHelpBadge() {
  ShowBadge(
      main_rect_bottom_rect_bottom_setting_node_rect_bottom_setting_rect_bottom_setting_icon_rect_ai_help_hint_go(),
      PlatformMgr::SupportChatUnread);
}

// The pages are dark behind a view that covers them: then it rises over everything.
void Orvane_UIMainView::ShowPopHint(const Orvane_PopParam& param) {
  Orvane_UICommonPop* above = Orvane_UIViewRoot::Instance()->CommonPop();
  (Covered() && above ? above : pops_[current_])->Show(param);
}

void Orvane_UIMainView::ShowCoinFly(const Args& args) {
  const auto* done = args.Record<std::function<void()>>(5);
  coin_shows_[current_]->Play(args.Int(0), args.Int(1), args.Vector(2), args.Int(3), args.Bool(4),
                              done ? *done : std::function<void()>(), false);
}

void Orvane_UIMainView::ShowMain(bool shown, bool with_texture) {
  bool frozen = with_texture && !shown;
  if (frozen && !Covered()) {
    if (!captured_) captured_ = engine::Texture::Target(engine::device::ScreenSize());
    engine::canvases::InterfaceCamera().RenderInto(captured_);
    capture_raw().raw().SetTexture(captured_);
  }
  for (IMainPage* page : pages_) page->SetOverlayEnabled(shown);
  capture_raw().part<engine::Canvas>().SetEnabled(frozen && captured_);
  main_rect().part<engine::Canvas>().SetEnabled(shown);
  main_rect_bottom_rect().part<engine::Canvas>().SetEnabled(shown);
}

// The screen changed its size: what stood still as a picture is shown live until it is covered anew.
void Orvane_UIMainView::ReleaseCapture() {
  if (!captured_) return;
  if (capture_raw().part<engine::Canvas>().Enabled()) ShowMain(true, false);
  capture_raw().raw().SetTexture(nullptr);
  captured_.reset();
}

engine::Task Orvane_UIMainView::ShowNewTeam() {
  ZEventSystem::Dispatch(bw_OnRefreshTeamMsg);
  co_await Orvane_BackendMgr::Instance().QueryTeamMsg(true, true);
  GoToPage(kTeam, false);
}

// Another device knows how long lives are free only when it was told.
void Orvane_UIMainView::SyncInfinityLife() {
  float seconds = Orvane_ItemMgr::GetInstance().GetInfinitySeconds(fr_InfinityLife);
  if (std::abs(seconds - PrefsStore::GetFloat(cv_Z4K9LastSaveInfinityLife)) <= 0.1f) return;
  PrefsStore::SetFloat(cv_Z4K9LastSaveInfinityLife, seconds);
  Orvane_BackendMgr::Instance().SaveData({HaldorDefine::FloatDataField("InfinityLife", seconds)});
}

Orvane_UIMainViewCtrl::Orvane_UIMainViewCtrl() {
  using View = Orvane_UIMainView;
  Hear(bw_OnRefreshMain, &View::RefreshPages);
  Hear(bw_OnJoinTeamSuccess, [](View& view, const Args&) { RunTask(view.ShowNewTeam()); });
  Hear(bw_OnRefreshShopHint, &View::RefreshShopFreeCoin);
  Hear(bw_OnRefreshTeamHint, &View::RefreshTeamLifeBadge);
  Hear(bw_OnMainPop, [](View& view, const Args& args) {
    const auto* param = args.Record<Orvane_PopParam>(0);
    view.ShowPopHint(param ? *param : Orvane_PopParam());
  });
  Hear(bw_OnMainShopCoin, &View::ShowCoinFly);
  Hear(bw_OnShowMain, [](View& view, const Args& args) { view.ShowMain(args.Bool(0), args.Bool(1)); });
  Hear(bw_OnResetMainRt, &View::ReleaseCapture);
  Hear(bw_RefreshAIHelpCount, &View::RefreshAIHelpBadge);
  Hear(bw_OnRefreshBanner, &View::FitBanner);
}
