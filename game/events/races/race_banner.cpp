/*
 * Shows a race as a row of up to five racers and switches between three areas: the way in, the
 * standings and the prize. Init builds the racers' widgets once and listens to the race's event;
 * ShowMode then draws them anew at each event and each time the banner is shown. Placing them is a
 * step of its own, as it depends both on the width set from outside and on how many racers are
 * active.
 */
#include "game/events/races/race_banner.h"

#include <algorithm>

#include "engine/data/words.h"
#include "engine/ui/templates.h"
#include "game/core/event_system.h"
#include "game/core/view_flow.h"
#include "game/events/races/race_entry.h"

namespace {

constexpr size_t kRacers = 5;

// Each place has its own, and the last one is for all after them.
const std::string& Of(int place, const std::vector<std::string>& looks) {
  // A place beyond the list takes its last look: with three looks, place 5 reads index 2. The list
  // must not be empty, since clamp needs an upper bound of at least 1.
  return looks.at(static_cast<size_t>(std::clamp(place, 1, static_cast<int>(looks.size())) - 1));
}

}  // namespace

// --- A racer ---------------------------------------------------------------------------------------------------------

void BannerRacer::Init(engine::Object& widget, const Parts& parts) {
  widget_ = &widget, parts_ = parts;
  face_.Init(widget, parts.face);
}

void BannerRacer::Show(const RaceRankEntry& racer, int goal) {
  using engine::templates::ReadColor;
  bool own = racer.Member.IsMe;
  face_.Show(racer.Member);
  parts_.place.image().SetSprite(Of(racer.Place, engine::Words(widget_->Data("RankImgs"))));
  parts_.place_txt.text().SetOutlineColor(ReadColor(Of(racer.Place, engine::Words(widget_->Data("RankOutline")))));
  parts_.place_txt.text().SetText(std::to_string(racer.Place));
  parts_.plate.image().SetSprite(RacerData(*widget_, "ProBg", own));
  parts_.wins.text().SetOutlineColor(ReadColor(RacerData(*widget_, "ProOutline", own)));
  parts_.wins.text().SetText(std::to_string(racer.Count) + "/" + std::to_string(goal));
}

// --- The banner ------------------------------------------------------------------------------------------------------

void RaceBanner::Init(const Parts& parts, Orvane_PrefabName racer) {
  parts_ = parts;
  // The ranking reads its first argument as the view to go back to; for dz_Level it opens the next
  // level view after closing.
  auto open = [this] { OpenNext(dz_Level, race_.Race().ranking, {dz_Level}); };
  for (size_t i = 0; i < kRacers; ++i) {
    racers_.push_back(MakeWidget<BannerRacer>(racer, parts.racers));
    racers_.back()->OnTap(open);
  }
  parts.claim_area.button().OnClick = open;
  OnTap(parts.claim_btn, open);
  InitJoinButton(join_, parts.start_btn, parts.waiting, race_, [] {});
  ZEventSystem::Register(race_.Race().changed, this, [this](const Args&) { ShowMode(); });
}

// The event's handler holds this banner's pointer, so it must not outlive it.
RaceBanner::~RaceBanner() { ZEventSystem::UnregisterAll(this); }

void RaceBanner::OnBannerShown() {
  join_.Refresh();
  race_.RefreshRank(false);
  ShowMode();
}

void RaceBanner::ShowMode() {
  // Just one area is active: without a group it is the start, even if a prize were unclaimed.
  bool racing = race_.HasGroup(), won = race_.HasUnclaimed();
  parts_.start->SetActive(!racing);
  parts_.rank->SetActive(racing && !won);
  parts_.claim->SetActive(racing && won);
  ShowTexts();

  std::vector<RaceRankEntry> racers = race_.GetRacers();
  // GetRacers returns a copy, so sorting leaves the lanes' order alone. Places 1, 2, 3 become 3,
  // 2, 1, which puts the leader furthest right.
  std::ranges::sort(racers, std::greater(), &RaceRankEntry::Place);  // the leader comes last
  for (size_t i = 0; i < kRacers; ++i) {
    racers_[i]->Widget().SetActive(i < racers.size());
    if (i < racers.size()) racers_[i]->Show(racers[i], race_.GetTarget());
  }
  // Only now, since it counts the widgets that are active.
  PlaceRacers();
}

void RaceBanner::SetBannerWidth(float width) {
  for (const UIElement& area : {parts_.start, parts_.rank, parts_.claim}) area.rect().SetWidth(width);
  float room = width;
  // The row ends 10 units past the finish line's left edge: width 600, finish at -40 and 60 wide
  // give 600 - 40 - 30 + 10 = 540.
  if (parts_.finish) room += parts_.finish.rect().AnchoredPosition().x - parts_.finish.rect().Width() / 2 + 10;
  parts_.racers.rect().SetWidth(room);
  parts_.racers.rect().SetAnchoredPosition({(room - width) / 2, 0});
  PlaceRacers();
}

// Beside the finish line they leave room for those who are still to come.
void RaceBanner::PlaceRacers() {
  auto shown = static_cast<float>(
      std::ranges::count_if(racers_, [](const BannerRacer* racer) { return racer->Widget().ActiveSelf(); }));
  float places = parts_.finish ? static_cast<float>(kRacers) : shown;
  float room = parts_.racers.rect().Width(), racer = racers_.front()->Widget().GetRect()->Width();
  // Room 520 and racers 80 wide, two of them shown: with a finish line the gap is (520 - 400) / 6
  // = 20 and x starts at 320; without one both are 120.
  float gap = (room - racer * places) / (places + 1), x = parts_.finish ? room - (racer + gap) * shown : gap;
  for (BannerRacer* each : racers_) {
    each->Widget().GetRect()->SetAnchoredPosition({x + racer / 2 - room / 2, 0});
    x += racer + gap;
  }
}
