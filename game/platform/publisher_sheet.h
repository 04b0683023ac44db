// One sheet stands for all that the publisher would show on a phone: the store's question, a video, its pages. It
// answers as the publisher does, by news, so the game knows nothing of it.
#pragma once

#include <deque>
#include <functional>
#include <memory>

#include "engine/motion/tween.h"
#include "game/core/ui_view_root.h"
#include "outside/publisher/publisher.h"
#include "ui/publisher_sheet_binding.h"

class PublisherSheet : public PublisherSheetBinding {
 public:
  static void SwitchOn();  // from now on it comes when the publisher is asked for something

  void Attached() override;
  void Update() override;  // the back key leaves it

 private:
  void Ask(const publisher::Call& call);
  void ShowNext();
  void ShowSale(const publisher::Call& call);
  void ShowVideo();
  void ShowPage(const char* key);
  void Show(bool sale, bool video, const char* key);
  void CanLeave(engine::Object* button, std::function<void()> leave);
  void Close();

  std::function<void()> leave_;
  std::deque<publisher::Call> waiting_;
  std::unique_ptr<InputLock> lock_;  // stands while the sheet is seen: the game below hears nothing
  engine::Tween video_;
};
