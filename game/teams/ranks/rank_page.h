// The leaderboards: players or teams, everywhere or in the player's country, his own row always in sight.
//
// RankPage is what the month's page and that of all time share. Their layouts have the same elements, but for the time
// that is left. The backend is asked once a minute at most, for players and for teams; meanwhile, and without a
// network, what was heard last is shown.
#pragma once

#include <array>
#include <vector>

#include "engine/data/every.h"
#include "game/core/event_system.h"
#include "game/core/row_list.h"
#include "game/mainscreen/main_page.h"
#include "ui/ranks_month_binding.h"

enum class RankScope { kWorld, kCountry, kChampions };

class Orvane_UIMainRankingTabNode final : public Orvane_UIMainRankingTabNodeBinding {
 public:
  RankScope Scope{};
  void Localize();
  void SetSelectedScope(RankScope selected);
};

class RankPage : public MainPage<Orvane_UIMainCycleRankPageWidgetBinding> {
 public:
  void Setup() override;
  void Resize(glm::vec2 page, glm::vec2 cover) override;
  void Localize() override;
  void OpenPage() override;
  void ClosePage() override;
  void TickPage() override;
  void SetPageVisible(bool visible) override;
  void OnPageSettled(bool reselected) override;
  void Relayout() override;
  void MarkListDragged();  // shows the ways to both ends of the list, and for three seconds more

 protected:
  RankPage(std::vector<RankScope> scopes, ZEventType answer) : scopes_(std::move(scopes)), answer_(answer) {}

  virtual void Ask() = 0;          // the backend, for players or teams
  virtual bool KnowsNobody() = 0;  // of these
  virtual void ShowChosen() = 0;   // by ShowRows
  virtual void Look();             // once a second

  void AskIfDue();
  bool InView() const { return GetObject().Get<engine::Canvas>()->Enabled(); }

  // Rows of one kind; fill(Node&, int index, const Entry&). The entries are kept as they are now.
  template <class Node, class Entry, class Fill>
  void ShowRows(Orvane_PrefabName node, std::vector<Entry> entries, Fill fill, int own = -1) {
    const int count = static_cast<int>(entries.size());
    rows_.Show(
        count, node,
        [entries = std::move(entries), fill](int i, engine::Object& row) {
          fill(*row.Get<Node>(), i, entries[static_cast<size_t>(i)]);
        },
        own);
  }

  bool players_ = true;
  RankScope scope_ = RankScope::kWorld;

 private:
  void Choose(bool players, RankScope scope);
  void RefreshTabs();
  void RefreshRows();
  void AskAnew();
  engine::Task AskForName();
  void GlideTo(bool end);

  const std::vector<RankScope> scopes_;
  const ZEventType answer_;
  std::vector<Orvane_UIMainRankingTabNode*> tabs_;
  RowList rows_;
  std::array<int64_t, 2> ask_again_{};  // for teams, for players: a night in the background counts
  double moved_ = 0;                    // when a finger last moved the list
  engine::Every look_{1};
};
