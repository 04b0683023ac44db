// Opens and closes every view by its id.
//
// A view is loaded when it is first opened and kept, hidden, after it closed. Input is locked while a view plays its
// open or close animation; the dimmed background lies just under the topmost view that wants one; the main view is told
// to hide behind views that cover it; the back key closes what was opened last. A refusal changes nothing, is logged
// and returns false. Who starts the game offers a factory for each view; an id without one is refused.
#pragma once

#include <array>
#include <memory>
#include <set>
#include <vector>

#include "game/core/singleton.h"
#include "game/core/tick.h"
#include "game/core/ui_view_base.h"
#include "game/core/view_registry.h"

class UIMgr final : public Singleton<UIMgr>, public ITickable {
 public:
  void AddCtrl(UIViewId id, std::unique_ptr<UIViewCtrlBase> ctrl);  // see offer.h

  bool OpenView(UIViewId id, const Args& args = {}) { return _open(id, false, args); }
  bool OpenViewImmediately(UIViewId id, const Args& args = {}) { return _open(id, true, args); }
  bool CloseView(UIViewId id) { return _close(id, false); }
  bool CloseViewImmediately(UIViewId id) { return _close(id, true); }
  bool IsUIOpen(UIViewId id) const;
  void PreloadUI(UIViewId id);

  UIViewCtrlBase* GetCtrl(UIViewId id) const;
  template <class T = UIViewBase>
  T* GetView(UIViewId id) const {  // loaded, open or not
    UIViewCtrlBase* ctrl = GetCtrl(id);
    return ctrl ? dynamic_cast<T*>(ctrl->GetView()) : nullptr;
  }
  template <class T = UIViewBase>
  T* GetOpenView(UIViewId id) const {
    return IsUIOpen(id) ? GetView<T>(id) : nullptr;
  }

  std::vector<UIViewId> GetOpenViews() const;
  void CloseViewsImmediately(const std::vector<UIViewId>& views);
  void CloseAllImmediately() { CloseViewsImmediately(GetOpenViews()); }
  void CloseAllExcept(const std::vector<UIViewId>& views);
  bool OnlyViewsOpen(const std::vector<UIViewId>& views) const;
  void DestroyAllViews();
  void CloseAllAndDestroy();
  engine::Task CloseAllTask();
  engine::Task CloseAllThenDestroyTask();

  void RefreshAllViews();
  void ApplyScreenLayout();
  static void SetRect(UIViewBase& view, float x, float y, float width, float height);

  bool BackKeyDisabled = false;

  void Tick() override;

 private:
  friend Singleton<UIMgr>;
  friend class KeptBackground;
  UIMgr();

  bool _open(UIViewId id, bool immediate, const Args& args);
  bool _close(UIViewId id, bool immediate);
  bool _loadUI(UIViewCtrlBase& ctrl, const Orvane_UIConfig& row);
  void _showUI(UIViewCtrlBase& ctrl, const Orvane_UIConfig& row);
  static void _realShow(UIViewBase& view);
  static void _realClose(UIViewBase& view);
  engine::Task OpenTask(UIViewCtrlBase* ctrl);
  engine::Task CloseTask(UIViewId id, UIViewCtrlBase* ctrl);
  engine::Task CloseViewsTask(std::vector<UIViewId> views);
  void FinishClose(UIViewId id, UIViewCtrlBase& ctrl);
  void UpdateBackList(UIViewId id, bool open);
  void UpdateBackground(UIViewId id, bool open, bool instant);
  void SettleBackground(bool instant);
  void HandleBackKey();

  template <class Call>
  void ForEachCtrl(Call call) const {  // in the order of the ids
    for (int id = 0; id < UIViewIdCount; ++id) {
      if (ctrls_[id]) call(static_cast<UIViewId>(id), *ctrls_[id]);
    }
  }

  std::array<std::unique_ptr<UIViewCtrlBase>, UIViewIdCount> ctrls_;  // none: nobody offers that view
  std::vector<UIViewId> back_list_, background_list_;                 // the last one was opened last
  std::set<UIViewId> covering_;                                       // the main view hides behind them
  int kept_backgrounds_ = 0;
  bool dimmed_ = false;
};

// Held around the change from one pop-up to the next, also by tasks that may be stopped meanwhile: the dim neither
// comes nor goes. When the last one ends, it stands exactly when an open view wants it.
class KeptBackground {
 public:
  KeptBackground() { ++UIMgr::GetInstance().kept_backgrounds_; }
  ~KeptBackground() {
    --UIMgr::GetInstance().kept_backgrounds_;
    UIMgr::GetInstance().SettleBackground(false);
  }
  KeptBackground(const KeptBackground&) = delete;
  KeptBackground& operator=(const KeptBackground&) = delete;
};
