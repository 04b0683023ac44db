/*
 * Lists the lives that team mates sent and lets the player take them one by one. A tap adds the
 * life, completes its mail, rebuilds the list and then starts a heart on its way to the home page.
 * The count itself has changed before the flight; bw_OnAddProp, sent at its end, tells the
 * listeners.
 */
#include "game/shop/free_lives_view.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/event_system.h"
#include "game/core/pop_param.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"
#include "game/mainscreen/main_view.h"
#include "game/state/economy.h"
#include "game/state/item_mgr.h"

void Orvane_UIFreeLivesView::OnInit() {
  PopupView::OnInit();
  rows_.Init(m_UI_FREE_LIFE_NODE, main_rect_lives_sr_viewport_lives_content_rect());
}

void Orvane_UIFreeLivesView::ShowGifts() {
  constexpr float kGap = 10, kMargin = 20;
  auto gifts = Orvane_BackendMgr::Instance().GetEmailListByType(HaldorDefine::EmailType::TeamGiveLife);
  main_rect_total_lives_total_lives_txt().text().SetText(std::to_string(gifts.size()));
  float y = kMargin;
  rows_.Show(gifts.size(), [&](Orvane_UIFreeLifeNode& row, size_t i) {
    row.sender_name_txt().text().SetText(gifts[i].TeamGiveLifeData.nickname);
    // The gift is captured by value, because the local list it comes from ends with this call.
    OnTap(row.add_btn(), [this, gift = gifts[i], &row] { OnAddClick(gift, row); });
    row.GetRect()->SetAnchoredPosition({0, -y});
    y += row.GetRect()->Height() + kGap;
  });
  // Two rows 100 high give 20 + 110 + 110 = 240, and 260 with the lower margin.
  main_rect_lives_sr_viewport_lives_content_rect().rect().SetHeight(y + kMargin);
}

void Orvane_UIFreeLivesView::OnAddClick(const HaldorDefine::EmailData& gift, Orvane_UIFreeLifeNode& row) {
  // Leaves before anything is added or completed, so the gift stays in the list.
  if (ResourceMgr::GetCount(fr_Life) >= CommonUtil::GetMaxLives()) return HintAt(row.add_btn(), "LifeFullHintDesc");
  // Read before ShowGifts, which lays out the rows anew and may move or hide this one.
  glm::vec2 from = CommonUtil::GetScreenPoint(row.heart_rect().rect());
  ResourceMgr::AddResource(fr_Life, 1, NameOf(bi_teamHelpRewards), fq_TeamGiveLife, false, true);
  RunTask(Orvane_BackendMgr::Instance().CompleteEmail(gift.Id, "", false));
  ShowGifts();
  RunTask(FlyHeart(from));
}

// To the lives on home, which count up when it lands.
engine::Task Orvane_UIFreeLivesView::FlyHeart(glm::vec2 from) {
  auto* main = UIMgr::GetInstance().GetView<Orvane_UIMainView>(dz_Main);
  if (main) {
    const engine::Rect& target =
        main->GetPage(Orvane_UIMainView::kHome)->GetTopWidget()->life_rect_life_life_go().rect();
    const engine::Rect& sky = fly_heart_rect().rect();
    engine::Ref<engine::Object> heart =
        Orvane_ResMgr::GetInstance().GetPrefab(m_UI_FREE_LIVES_FLY_HEART)->Make(fly_heart_rect());
    heart->GetRect()->SetAnchoredPosition(engine::canvases::ToLocal(sky, from));
    glm::vec2 to = engine::canvases::ToLocal(sky, CommonUtil::GetScreenPoint(target));
    engine::Sequence flight;
    flight.Append(engine::Move(heart->GetRect(), to, 0.5).SetEase(engine::Ease::kOutSine));
    float size = target.Height() / heart->GetRect()->Height();
    flight.Join(engine::ScaleTo(heart.Get(), size, 0.5).SetEase(engine::Ease::kOutSine));
    InputLock lock;
    co_await flight;
    // The Ref is tested again, as the heart may be destroyed elsewhere during the flight.
    if (heart) heart->Destroy();
  }
  // Also sent when there is no main view and so no flight.
  ZEventSystem::Dispatch(bw_OnAddProp, {fr_Life, ResourceMgr::GetCount(fr_Life)});
}
