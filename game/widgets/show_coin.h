// Coins that burst out of a point of the screen and fly into the coin counter of a top bar, which counts up as they
// land. The coins themselves were granted before.
#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <memory>

#include "game/core/motions.h"
#include "game/core/widget_list.h"
#include "game/widgets/top_widget.h"
#include "ui/widgets_top_binding.h"

class InputLock;

// Both hang in a canvas of their own, so that they lie over whatever their maker says.
class Orvane_UIShowCoinNode final : public Orvane_UIShowCoinNodeBinding {
 public:
  void Init(int sortingLayer, int sortingOrder);
};

class Orvane_UIShowCoinTxtNode final : public Orvane_UIShowCoinTxtNodeBinding {
 public:
  void Init(int sortingLayer, int sortingOrder);
  void SetCount(int count);
};

class Orvane_UICommonShowCoin final : public Orvane_UICommonShowCoinBinding {
 public:
  void Init(Orvane_UITopWidget* topBar);  // none: nowhere to fly to
  void SetPosition(float x, float y) { GetObject().GetRect()->SetAnchoredPosition({x, y}); }
  // From a place on the screen, in pixels. However many, twelve at most are seen; they take two seconds. Without a
  // counter or without coins the counters are set right and the callback comes at once.
  void Play(int sortingLayer, int sortingOrder, glm::vec2 from, int count, bool lockInput,
            std::function<void()> onDone = {}, bool showLabel = true);
  bool IsPlaying() const { return flights_.Running(); }
  void CompleteAll() { flights_.Complete(); }

 private:
  struct Flight;
  void AddCoin(engine::Sequence& all, const std::shared_ptr<Flight>& flight, int number, float offset);
  void AddLabel(engine::Sequence& all, const Flight& flight);

  engine::Ref<Orvane_UITopWidget> bar_;
  WidgetList<Orvane_UIShowCoinNode> coins_;
  WidgetList<Orvane_UIShowCoinTxtNode> labels_;
  Motions flights_;
};
