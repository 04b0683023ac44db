/*
 * Writes the time left into a text, either once or through a component on the text that asks a
 * callback again every second.
 */
#include "game/widgets/time_left.h"

#include "engine/data/every.h"
#include "game/core/common_texts.h"
#include "game/core/localization.h"

namespace {

class TimeLeft final : public TextWriter {
 public:
  void Follow(std::function<Ticks()> left) {
    left_ = std::move(left);
    WantUpdates(true);
    Write();
  }
  void Write() override { ShowTimeLeft(*GetObject().Get<engine::Text>(), left_()); }

 protected:
  void BecameActive() override {
    // The component can become active before Follow has given it a callback, and calling an empty
    // function would throw.
    if (left_) Write();
  }
  void Update() override {
    if (look_.Due()) Write();
  }

 private:
  std::function<Ticks()> left_;
  engine::Every look_{1};
};

}  // namespace

void ShowTimeLeft(engine::Text& text, Ticks left) {
  if (left > Ticks(0)) return CommonUtil::ShowCountdown(&text, std::chrono::duration<double>(left).count());
  LocalizationMgr::GetInstance().SetLocalizedText(&text, "ActivityFinishDesc", LocalizationMgr::kDescription);
}

void FollowTimeLeft(const UIElement& text, std::function<Ticks()> left) {
  // A text keeps one follower: a second call replaces the callback.
  text->GetOrAdd<TimeLeft>().Follow(std::move(left));
}
