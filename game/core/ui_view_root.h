// The one object under which all views live. It survives every scene load and offers what concerns the whole screen:
// the input lock, toasts, the syncing mark, the start-up loading bar, the curtain between two states, the dimmed
// background behind pop-ups, and what happens when the screen changes its size.
#pragma once

#include <glm/vec2.hpp>
#include <memory>
#include <string>
#include <vector>

#include "engine/app/task.h"
#include "engine/motion/tween.h"
#include "engine/scene/object.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/text.h"
#include "game/ids/views.h"

class Orvane_UICommonPop;

class Orvane_UIViewRoot : public engine::Component {
 public:
  static constexpr int DesignWidth = 720, DesignHeight = 1280;
  static constexpr float ShowBgAlpha = 0.8203125f;

  static Orvane_UIViewRoot* Instance() { return instance_.Get(); }
  // The root canvases with all that hangs in them, as the start scene holds them.
  static Orvane_UIViewRoot& Create();

  engine::Rect* RootTransform() const { return root_transform_.Get(); }
  engine::Canvas* UICanvas() const { return ui_canvas_.Get(); }
  engine::Canvas* MiddleCanvas() const { return middle_canvas_.Get(); }
  engine::Canvas* BackCanvas() const { return back_canvas_.Get(); }

  // Every lock needs one unlock; see InputLock. While a lock is held, fingers and the back key do nothing.
  int InputLockCount() const { return input_locks_; }
  void LockInput();
  void UnlockInput();

  void ShowNotice(const std::string& text, bool localise);
  // Every mark that is shown wants one that is taken off; see SyncingMark.
  void ShowSyncing(bool show, bool lock_input);
  void ShowLoginSyncing(bool show, bool is_login);

  void ShowLoading();
  void SetLoadingProgress(float progress);
  engine::Task LoadingProgressRoutine();
  void HideLoading();
  engine::Task FadeRoutine(bool show);
  Orvane_UICommonPop* CommonPop() const { return common_pop_; }
  void SetCommonPop(Orvane_UICommonPop* pop) { common_pop_ = pop; }

  void SetBgCanvasSorting(int layer, int order);
  void PushBackground(UIBgMode kind, bool instant);
  void PopBackground(bool instant);

  glm::vec2 GetRootSize();
  glm::vec2 GetMiddleCanvasSize();

  void OnApplicationPause(bool pause);  // the app went to the background, or came back

 protected:
  void Attached() override;
  void Update() override;
  void Destroyed() override;

 private:
  struct Notice {
    engine::Ref<engine::Rect> rect;
    engine::Ref<engine::Text> text;
    engine::Ref<engine::CanvasGroup> group;
    bool busy = false;
  };
  engine::Object& Part(const char* path) const;
  Notice& FreeNotice();
  void ApplyBackground(bool instant);
  void CaptureBackground();
  void OnWillRenderCanvases();
  void OnScreenResized(bool first);
  void FitLoading();
  void CountSyncing(bool show, const char* words = nullptr);

  static inline engine::Ref<Orvane_UIViewRoot> instance_;
  engine::Ref<engine::Rect> root_transform_;
  engine::Ref<engine::Canvas> ui_canvas_, middle_canvas_, back_canvas_;
  Orvane_UICommonPop* common_pop_ = nullptr;
  int input_locks_ = 0, syncing_ = 0;
  int background_count_ = 0;
  UIBgMode background_kind_ = dv_None;
  engine::Tween background_tween_;
  std::shared_ptr<engine::Texture> captured_;
  std::vector<std::unique_ptr<Notice>> notices_;
  glm::vec2 root_size_{0}, middle_size_{0}, last_size_{0};
  bool pause_seen_ = false;
};

// Input stays locked as long as this lives.
class InputLock {
 public:
  InputLock() { Orvane_UIViewRoot::Instance()->LockInput(); }
  ~InputLock() {
    if (auto* root = Orvane_UIViewRoot::Instance()) root->UnlockInput();
  }
  InputLock(const InputLock&) = delete;
  InputLock& operator=(const InputLock&) = delete;
};

// The syncing mark turns, and input is locked, as long as one of these lives.
class SyncingMark {
 public:
  SyncingMark() { Show(true); }
  ~SyncingMark() { Show(false); }
  SyncingMark(const SyncingMark&) = delete;
  SyncingMark& operator=(const SyncingMark&) = delete;

 private:
  static void Show(bool show) {
    if (auto* root = Orvane_UIViewRoot::Instance()) root->ShowSyncing(show, true);
  }
};
