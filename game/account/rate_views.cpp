/*
 * Holds three ways to ask for a rating and the choice between them at home. AddRatePop() looks up
 * the publisher's item and queues the view it names. The star view keeps its choice in chosen_,
 * which OnSubmit() uses to pick the store or the feedback chat.
 */
#include "game/account/rate_views.h"

#include "game/core/prefs_store.h"
#include "game/core/task_runner.h"
#include "game/mainscreen/home/pops.h"
#include "game/platform/device_services.h"
#include "game/platform/platform_mgr.h"
#include "outside/publisher/publisher.h"

// --- Five stars ------------------------------------------------------------------------------------------------------

void Orvane_UIRateView::OnInit() {
  PopupView::OnInit();
  for (size_t i = 0; i < stars_.size(); ++i) {
    // Children are numbered from 1: index 0 finds "star_1_rect" and, below it, "star_1_go" and
    // "star_1_disable_go".
    std::string name = "star_" + std::to_string(i + 1), rect = name + "_rect/";
    auto find = [&](const std::string& path) { return UIElement(main_rect_stars_rect()->Find(path)); };
    stars_[i] = {find(name + "_rect"), find(rect + name + "_go"), find(rect + name + "_disable_go")};
    OnTap(stars_[i].rect, [this, stars = static_cast<int>(i) + 1] { SetStars(stars); });
  }
  OnTap(main_rect_rate_btn(), [this] { OnSubmit(); });
}

// SetStars(3) lights indexes 0 to 2 and dims 3 and 4. With 0 the rate button gives way to the
// hint, so there is nothing to submit before a star is tapped.
void Orvane_UIRateView::SetStars(int stars) {
  chosen_ = stars;
  for (size_t i = 0; i < stars_.size(); ++i) {
    bool on = static_cast<int>(i) < stars;
    stars_[i].on->SetActive(on);
    stars_[i].off->SetActive(!on);
  }
  main_rect_rate_btn()->SetActive(stars > 0);
  main_rect_desc_txt()->SetActive(stars == 0);
}

void Orvane_UIRateView::OnSubmit() {
  Close();
  PrefsStore::SetInt(cv_Z4K9HasRate, 1);
  PlatformMgr::SetTAOnce([this](PlatformMgr::Props& values) {
    values["is_rate"] = true;
    values["rate_star_count"] = chosen_;
  });
  // Only five stars lead to the store; one to four lead to the feedback chat.
  chosen_ > 4 ? PlatformMgr::OpenStoreRate() : PlatformMgr::OpenFeedbackChat();
}

// --- The short question, and the store's -----------------------------------------------------------------------------

void Orvane_UIRateSimpleView::OnInit() {
  PopupView::OnInit();
  OnTap(main_rect_rate_btn(), [] {
    PlatformMgr::OpenStoreRate();
    Close();
  });
  OnTap(main_rect_refuse_btn(), [] {
    PlatformMgr::OpenFeedbackChat();
    Close();
  });
}

void Orvane_UIRateInGameView::OnShow() {
  PlatformMgr::OpenInGameRate();
  if (!Item.empty()) AdsWrapper::ClickOpsItem(Item);
  // Closes a frame later, so that the view is not closed from within its own OnShow().
  RunTask([]() -> engine::Task {
    co_await engine::NextFrame{};
    UIMgr::GetInstance().CloseView(dz_RateInGame);
  }());
}

// --- At home ---------------------------------------------------------------------------------------------------------

void AddRatePop(Pops& pops) {
  const publisher::Item* item = publisher::FindItem("pop_main");
  if (!item) return;
  constexpr std::pair<std::string_view, UIViewId> kViews[] = {
      {"rateGameDefault", dz_RateInGame}, {"rateGameLike", dz_RateSimple}, {"rateGame5star", dz_Rate}};
  // The names differ, so at most one pop is added, and an unknown name adds none. Only
  // dz_RateInGame gets the item's node, which its controller puts into Item.
  for (auto [name, view] : kViews) {
    if (item->Info("UI") != name) continue;
    Args args = view == dz_RateInGame ? Args{item->node} : Args{};
    pops.push_back(Pop(view, {}, args, [] { AdsWrapper::ShowOpsItem("pop_main"); }));
  }
}
