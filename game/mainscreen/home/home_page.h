// The page between two levels: the level button, what the player owns, and the entries of all events.
//
// Each time the main view opens it first settles the last level, lets fly what it brought, and then shows the pop-ups
// that are due. It knows no event by name: home_entry.h, home_strip.h and pops.h tell how one gets here.
#pragma once

#include <utility>

#include "engine/data/every.h"
#include "game/core/date_time.h"
#include "game/mainscreen/home/home_entries.h"
#include "game/mainscreen/home/home_strip.h"
#include "game/mainscreen/home/return_flights.h"
#include "game/mainscreen/main_page.h"
#include "game/widgets/top_widget.h"
#include "ui/home_binding.h"

class Orvane_UIMainHomePageWidget final : public MainPage<Orvane_UIMainHomePageWidgetBinding> {
 public:
  void Setup() override;
  Orvane_UITopWidget* GetTopWidget() override { return top_.Get(); }
  void Localize() override;
  void OpenPage() override;
  void ClosePage() override;
  void TickPage() override;
  void Relayout() override;
  void RefreshPage() override;
  void SetPagePosition(glm::vec2 anchored) override;

 private:
  void ListenToButtons();
  void RegisterEvents();
  void FitEntries();
  void FitBackgrounds();

  void RefreshLevelButton();
  void ShowDifficulty(UIElement label, int difficulty, bool rounds);
  void PunchPlayButton();
  void OnLifeClick();
  void AskTheTime();
  bool ShowUnseenGoods();

  void Greet();
  engine::Task EnterMainPopQueue();
  void SettleUnfinishedLevel();
  engine::Task ShowPops(Pops pops);
  void ShowEntryBubble();

  engine::Ref<Orvane_UITopWidget> top_;
  HomeStrip* strip_ = nullptr;  // lives as long as the page
  HomeEntries entries_;
  ReturnFlights flights_;
  float play_x_ = 0;  // of the level button beside another one
  engine::Every look_{1}, ask_{30};
  engine::TaskHandle greeting_;            // pop-ups that follow each other
  std::pair<DateTime, DateTime> greeted_;  // on which day
  engine::Tween punch_;
};
