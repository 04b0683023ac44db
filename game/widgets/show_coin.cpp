/*
 * Flies coins from a point to the coin counter of the top bar, with a rising "+count" label if
 * wanted. Play turns both ends into its own local space and builds one sequence from AddLabel and
 * AddCoin, whose nodes come from pools and go back to them by callbacks in that sequence. Each
 * landing adds its coin's share to the bar; the end of the sequence announces the total and calls
 * onDone. Init has to set the bar and the pools beforehand.
 */
#include "game/widgets/show_coin.h"

#include <algorithm>
#include <array>
#include <optional>

#include "engine/data/random.h"
#include "engine/ui/canvas.h"
#include "game/core/event_system.h"
#include "game/core/sound_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/state/economy.h"

using engine::Ease;

namespace {

constexpr int kMostCoins = 12;
constexpr double kFlight = 0.8, kStep = 0.1, kAll = 2;  // seconds

void LieOver(engine::Object& object, int layer, int order) {
  auto& canvas = object.GetOrAdd<engine::Canvas>();
  canvas.SetOverrideSorting(true);
  canvas.SetSortingLayer(layer);
  canvas.SetSortingOrder(order);
}

// 0, 0, -10, 10, -20, 20 … in any order.
std::array<float, kMostCoins> Offsets() {
  std::array<float, kMostCoins> offsets{};
  for (int i = 0; i < kMostCoins; ++i) offsets[i] = static_cast<float>(i % 2 ? i / 2 * 10 : i / 2 * -10);
  // Swapping only reorders the offsets and loses none, so a full dozen stays evenly spread though
  // the coins leave in random order.
  for (float& offset : offsets) std::swap(offset, offsets[engine::LooksRandom().Int(0, kMostCoins)]);
  return offsets;
}

void TellCoins() { ZEventSystem::Dispatch(bw_OnAddProp, {fr_Coin, ResourceMgr::GetCount(fr_Coin)}); }

}  // namespace

void Orvane_UIShowCoinNode::Init(int layer, int order) { LieOver(GetObject(), layer, order); }
void Orvane_UIShowCoinTxtNode::Init(int layer, int order) { LieOver(GetObject(), layer, order); }
void Orvane_UIShowCoinTxtNode::SetCount(int count) { coin_txt().text().SetText("+" + std::to_string(count)); }

// Shared by the landing callbacks of all coins in one flight, so whichever lands first can release
// the lock for all.
struct Orvane_UICommonShowCoin::Flight {
  int layer, order, count, coins;
  glm::vec2 from, to;
  std::optional<InputLock> lock;  // until the first coin lands
};

void Orvane_UICommonShowCoin::Init(Orvane_UITopWidget* topBar) {
  bar_ = topBar;
  coins_.Init(m_UI_SHOW_COIN_NODE, &GetObject());
  labels_.Init(m_UI_SHOW_COIN_TXT_NODE, &GetObject());
}

void Orvane_UICommonShowCoin::Play(int sortingLayer, int sortingOrder, glm::vec2 from, int count, bool lockInput,
                                   std::function<void()> onDone, bool showLabel) {
  // Without a bar or anything to fly, the total is still announced and onDone still called, but
  // before Play returns.
  if (!bar_ || count <= 0) {
    TellCoins();
    if (onDone) onDone();
    return;
  }
  SoundMgr::GetInstance().PlaySound(o_SOUND_COLLECT_COIN, 0.01f, 1);
  const engine::Rect& own = *GetObject().GetRect();
  auto flight = std::make_shared<Flight>();
  flight->layer = sortingLayer;
  flight->order = sortingOrder;
  flight->count = count;
  flight->coins = std::min(count, kMostCoins);
  flight->from = engine::canvases::ToLocal(own, from);
  // The bar's position goes by way of pixels, since the bar need not share this object's local
  // space.
  flight->to = engine::canvases::ToLocal(own, engine::canvases::ToPixel(bar_->coin_rect().rect()));
  if (lockInput) flight->lock.emplace();

  engine::Sequence all;
  if (showLabel) AddLabel(all, *flight);
  std::array<float, kMostCoins> offsets = Offsets();
  for (int i = 0; i < flight->coins; ++i) AddCoin(all, flight, i, offsets[i]);
  // Does nothing but stretch the sequence to 2 s, so onDone comes then however few coins fly. A
  // single coin lands after 0.9 s; the twelfth starts at 1.1 and lands just at 2.
  all.InsertCallback(kAll, [] {});
  all.SetTarget(this).OnComplete([onDone] {
    TellCoins();
    if (onDone) onDone();
  });
  flights_.Keep(all);
}

void Orvane_UICommonShowCoin::AddLabel(engine::Sequence& all, const Flight& flight) {
  Orvane_UIShowCoinTxtNode& label = labels_.Take();
  // One above the coins' order, so that they do not cover the label.
  label.Init(flight.layer, flight.order + 1);
  label.SetCount(flight.count);
  label.GetRect()->SetAnchoredPosition(flight.from);
  label.GetObject().SetLocalScale(0);
  all.Insert(0, engine::ScaleTo(&label.GetObject(), 1, 0.2).SetEase(Ease::kOutSine));
  all.Insert(0, engine::MoveY(label.GetRect(), flight.from.y + 100, kAll).SetEase(Ease::kInSine));
  all.InsertCallback(kAll, [this, &label] { labels_.GiveBack(label); });
}

void Orvane_UICommonShowCoin::AddCoin(engine::Sequence& all, const std::shared_ptr<Flight>& flight, int number,
                                      float offset) {
  engine::Random& random = engine::LooksRandom();
  glm::vec2 start = flight->from + glm::vec2(offset + static_cast<float>(random.Int(-10, 10)), random.Int(-20, 20));
  // The bend lies 35% of the way across and 200 units below the start, so a coin dips first and
  // then swings towards the bar.
  glm::vec2 bend{start.x + (flight->to.x - start.x) * 0.35f, start.y - 200};
  // The shares add up to the count: 30 gives 2 each with 6 left over, so the first six coins bring
  // 3 and the other six 2. With 5, five coins fly and bring 1 each.
  int worth = flight->count / kMostCoins + (number < flight->count % kMostCoins);

  Orvane_UIShowCoinNode& coin = coins_.Take();
  coin.Init(flight->layer, flight->order);
  coin.GetRect()->SetAnchoredPosition(start);
  coin.GetObject().SetLocalScale(0);
  coin.coin_img().image().SetAlpha(0);
  double at = number * kStep;
  all.Insert(at, engine::Fade(&coin.coin_img().image(), 1, kStep).SetEase(Ease::kLinear));
  all.Insert(at, engine::ScaleTo(&coin.GetObject(), 1, kStep).SetEase(Ease::kLinear));
  // The flight starts only when the fade and growth of the coin, both kStep long, are over.
  all.Insert(at + kStep, engine::FromTo(0, 1, kFlight, [&coin, start, bend, end = flight->to](float t) {
                           coin.GetRect()->SetAnchoredPosition(CommonUtil::QuadBezier(t, start, bend, end));
                         }).SetEase(Ease::kInCubic));
  all.InsertCallback(at + kStep + kFlight, [this, &coin, worth, flight] {
    // The coin goes back and the lock is released before the bar is looked at, so both happen even
    // if there is no bar by then. Later coins reset a lock that is already empty, which does
    // nothing.
    coins_.GiveBack(coin);
    flight->lock.reset();
    if (!bar_) return;
    bar_->AnimateCoinTo(fr_Coin, worth);
    bar_->OnResourceArrive(fr_Coin);
  });
}
