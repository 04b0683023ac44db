/*
 * Runs the life of each view: load, show, animate, close and destroy, driven by the controllers
 * stored under their ids. Opening and closing check everything first, then keep three records in
 * step: the back list, the background list and the set of views that cover the main one.
 * Animations run as tasks that mark the controller busy, and a busy view refuses to open or close.
 * The per-frame call handles the back key, then updates the open views in id order.
 */
#include "game/core/ui_mgr.h"

#include <algorithm>
#include <limits>

#include "engine/data/complain.h"
#include "engine/draw/sorting.h"
#include "engine/draw/texture.h"
#include "engine/ui/pointer.h"
#include "game/core/event_system.h"
#include "game/core/hooks.h"
#include "game/core/log.h"
#include "game/core/res_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"

namespace {

// With nothing open but these, the back key asks the hook in HandleBackKey instead of closing a
// view.
constexpr UIViewId kBaseViews[] = {dz_Game, dz_Main, dz_DebugInfo, dz_ShowFly};

constexpr int kTopLayer = 11;  // bubbles, and what flies

// Where the views of a layer hang, and what they are drawn by.
struct Layer {
  engine::Rect* parent;
  const char* object_layer;
  int sorting;
  bool touchable;
};

// Layers up to 6 hang on the back canvas and take no touches, 7 on the middle one, 8 to 11 under
// the root. Layer 3 sorts as "UI3", layer 11 as "Overlay".
Layer LayerOf(int layer) {
  Orvane_UIViewRoot& root = *Orvane_UIViewRoot::Instance();
  std::string sorting = layer == kTopLayer ? "Overlay" : "UI" + std::to_string(layer);
  int id = engine::SortingLayerByName(sorting);
  if (layer <= 6) return {root.BackCanvas()->GetRect(), "BackUI", id, false};
  if (layer == 7) return {root.MiddleCanvas()->GetRect(), "MiddleUI", id, true};
  return {root.RootTransform(), "UI", id, true};
}

// The open or close animation of a view: given back however its task ends.
class BusyView {
 public:
  explicit BusyView(UIViewCtrlBase& ctrl) : ctrl_(ctrl) { ctrl_.Busy = true; }
  // Runs also when the coroutine is destroyed halfway, so a stopped animation cannot leave the
  // view busy for good.
  ~BusyView() { ctrl_.Busy = false; }
  BusyView(const BusyView&) = delete;
  BusyView& operator=(const BusyView&) = delete;

 private:
  UIViewCtrlBase& ctrl_;
  // Shares the guard's lifetime: input comes back when the view stops being busy.
  InputLock lock_;
};

void SetTouchable(UIViewBase& view, bool on) {
  // Views on layers up to 6 get no raycaster from _loadUI.
  if (view.GR) view.GR->SetEnabled(on);
}

}  // namespace

UIMgr::UIMgr() { TickDispatcher::GetInstance().Add(this, 2); }

void UIMgr::AddCtrl(UIViewId id, std::unique_ptr<UIViewCtrlBase> ctrl) { ctrls_[id] = std::move(ctrl); }

// Null stands for both an id out of range and one that nobody registered, so callers need one
// check for both.
UIViewCtrlBase* UIMgr::GetCtrl(UIViewId id) const {
  return id > dz_None && id < UIViewIdCount ? ctrls_[id].get() : nullptr;
}

bool UIMgr::IsUIOpen(UIViewId id) const {
  if (UIViewCtrlBase* ctrl = GetCtrl(id)) return ctrl->IsOpen;
  GameLog::LogErrorFormat("UIMgr.IsUIOpen failed, ui {0} not registed", NameOf(id));
  return false;
}

// --- Opening ---------------------------------------------------------------------------------------------------------

bool UIMgr::_open(UIViewId id, bool immediate, const Args& args) {
  UIViewCtrlBase* ctrl = GetCtrl(id);
  // Every refusal comes before the first change of state; the comma logs and then yields false.
  if (!ctrl) return GameLog::LogErrorFormat("UIMgr._open failed, uiid {0} has no ctrl", NameOf(id)), false;
  if (ctrl->IsOpen) return GameLog::LogWarningFormat("UIMgr._open failed, uiid {0} has been opend", NameOf(id)), false;
  const Orvane_UIConfig* row = UIRegistry::GetUIConfig(id);
  if (!row) return GameLog::LogErrorFormat("UIMgr._open failed, no data found of uiid {0}", NameOf(id)), false;
  if (ctrl->Busy) return GameLog::LogFormat("UIMgr._open failed, ui {0} is busy", NameOf(id)), false;
  if (!_loadUI(*ctrl, *row)) return false;

  // Set before OnOpen, so code called from there sees the view as open and a second opening of the
  // same id is refused.
  ctrl->IsOpen = true;
  UpdateBackList(id, true);
  // The arguments have to reach the controller before Refresh below, which may build its texts
  // from them.
  ctrl->OnOpen(args);
  ctrl->RegisterEvents();
  engine::Ref<UIViewBase> view = ctrl->GetView();
  // A controller without a view still counts as open; _close then finishes it without an
  // animation.
  if (!view) return true;
  UpdateBackground(id, true, immediate);
  if (row->hideMain != dw_None) {
    // Remembered until _close, which brings the main view back when the last covering view leaves.
    covering_.insert(id);
    ZEventSystem::Dispatch(bw_OnShowMain, {false, row->hideMain == dw_HideMainWithTexture});
  }
  _showUI(*ctrl, *row);
  SetTouchable(*view, true);
  view->Refresh();
  view->OnShow();
  // The view is open from here on although its animation may still run; until that ends, _close
  // refuses it as busy.
  if (!immediate) RunTask(OpenTask(ctrl));
  return true;
}

engine::Task UIMgr::OpenTask(UIViewCtrlBase* ctrl) {
  if (!ctrl->GetView()) co_return;
  BusyView busy(*ctrl);
  co_await ctrl->GetView()->PlayOpenAnim();
}

void UIMgr::PreloadUI(UIViewId id) {
  UIViewCtrlBase* ctrl = GetCtrl(id);
  if (!ctrl) return GameLog::LogErrorFormat("UIMgr.PreloadUI failed, {0} get ctrl failed", NameOf(id));
  const Orvane_UIConfig* row = UIRegistry::GetUIConfig(id);
  if (!row) return GameLog::LogErrorFormat("UIMgr.PreloadUI failed, no data found of uiid {0}", NameOf(id));
  // Loads without opening: the view stays hidden, and a later _open finds it ready and skips the
  // loading.
  _loadUI(*ctrl, *row);
}

bool UIMgr::_loadUI(UIViewCtrlBase& ctrl, const Orvane_UIConfig& row) {
  if (ctrl.GetView()) return true;
  // A layer of 0 becomes 1 and one of 15 becomes 11, so LayerOf gets a layer in its range.
  int layer = std::clamp(row.layer, 1, kTopLayer);
  Layer place = LayerOf(layer);
  const ObjectTemplate* made_from = Orvane_ResMgr::GetInstance().GetPrefab(row.resName);
  // A missing template and a failed Make both end as null and share the error below.
  engine::Object* object = made_from ? made_from->Make(&place.parent->GetObject()) : nullptr;
  if (!object) {
    GameLog::LogErrorFormat("UIMgr._loadUI failed, load res failed, res name {0}", NameOf(row.resName));
    return false;
  }
  object->SetLayer(engine::LayerByName(place.object_layer));
  auto* view = object->Get<UIViewBase>();
  if (!view) {
    GameLog::LogErrorFormat("UIMgr._loadUI failed, UIViewBase component not found on the ui gameobject:{0}, uiid {1}",
                            object->Name(), NameOf(row.id));
    // The object already hangs in the scene; without this it would stay there with no controller
    // to remove it.
    object->Destroy();
    return false;
  }
  if (place.touchable) {
    view->GR = &object->GetOrAdd<engine::Raycaster>();
    // Off until _open turns it on, so a preloaded view catches no touches.
    view->GR->SetEnabled(false);
  }
  if (engine::Rect* rect = object->GetRect()) {
    // Taken before ApplySafeArea moves the edges. That function starts from these values each
    // time, so repeated layouts do not add the inset twice.
    view->OriginOffsetMin = rect->OffsetMin();
    view->OriginOffsetMax = rect->OffsetMax();
  }
  // Needed before ApplySafeArea: the insets are fractions of this rectangle's height and count as
  // 0 without it.
  view->RootTransform = place.parent;
  engine::Canvas& canvas = view->GetCanvas();
  canvas.SetOverrideSorting(true);
  canvas.SetSortingLayer(place.sorting);
  // Odd layers have a fixed order from the row, held to the signed 16-bit range; even ones get
  // theirs in _showUI.
  if (layer % 2) canvas.SetSortingOrder(std::clamp(row.sort, -32768, 32767));
  if (row.hasSafeArea) view->ApplySafeArea();
  // Before OnInit, so that the controller already reaches its view while that runs.
  ctrl.SetView(view);
  view->OnInit();
  view->SetSize();
  // Loading ends hidden; showing is left to _open.
  _realClose(*view);
  return true;
}

void UIMgr::_showUI(UIViewCtrlBase& ctrl, const Orvane_UIConfig& row) {
  // On even layers each opening starts again from order 0, whatever was set on the canvas before.
  if (std::clamp(row.layer, 1, kTopLayer) % 2 == 0) ctrl.GetView()->GetCanvas().SetSortingOrder(0);
  _realShow(*ctrl.GetView());
}

void UIMgr::_realShow(UIViewBase& view) { view.GetCanvas().SetEnabled(true); }
void UIMgr::_realClose(UIViewBase& view) { view.GetCanvas().SetEnabled(false); }

// --- Closing ---------------------------------------------------------------------------------------------------------

bool UIMgr::_close(UIViewId id, bool immediate) {
  UIViewCtrlBase* ctrl = GetCtrl(id);
  if (!ctrl) return GameLog::LogErrorFormat("UIMgr._close failed, uiid {0} not registed", NameOf(id)), false;
  if (!ctrl->IsOpen) {
    GameLog::LogWarningFormat("UIMgr._close failed, ui {0} is closed, no need to close again", NameOf(id));
    return false;
  }
  if (ctrl->Busy) return GameLog::LogFormat("UIMgr._close failed, ui {0} is busy", NameOf(id)), false;
  // Done before the animation, so the dim fades and the main view returns while this view is still
  // going away.
  UpdateBackground(id, false, immediate);
  // With two covering views open, closing one changes nothing for the main view; closing the
  // second shows it.
  if (covering_.erase(id) && covering_.empty()) ZEventSystem::Dispatch(bw_OnShowMain, {true});
  // Without a view there is nothing to animate, and CloseTask would return before FinishClose.
  if (immediate || !ctrl->GetView()) {
    FinishClose(id, *ctrl);
  } else {
    // IsOpen stays true until the animation ends, which is what CloseViewsTask waits for.
    RunTask(CloseTask(id, ctrl));
  }
  return true;
}

engine::Task UIMgr::CloseTask(UIViewId id, UIViewCtrlBase* ctrl) {
  if (!ctrl->GetView()) co_return;
  {
    // The inner block ends the busy state and the input lock before FinishClose, so OnClose runs
    // with both released.
    BusyView busy(*ctrl);
    co_await ctrl->GetView()->PlayCloseAnim();
  }
  FinishClose(id, *ctrl);
}

// The main screen has to be seen again first: its own pictures stay.
static engine::Task DropUnseenPictures() {
  constexpr int kFrames = 5;
  for (int frame = 0; frame < kFrames; ++frame) co_await engine::NextFrame{};
  engine::Texture::DropUnseen();
}

void UIMgr::FinishClose(UIViewId id, UIViewCtrlBase& ctrl) {
  // The row needs no check: _open refuses ids that have none.
  if (UIRegistry::GetUIConfig(id)->hideMain != dw_None) RunTask(DropUnseenPictures());
  if (UIViewBase* view = ctrl.GetView()) {
    // The view is still visible, hears events and counts as open here, so OnClose cannot open the
    // same view again.
    view->OnClose();
    _realClose(*view);
    SetTouchable(*view, false);
  }
  ctrl.UnregisterEvents();
  ctrl.IsOpen = false;
  UpdateBackList(id, false);
}

// Returns a copy, so callers can close views while they walk the list.
std::vector<UIViewId> UIMgr::GetOpenViews() const {
  std::vector<UIViewId> open;
  ForEachCtrl([&](UIViewId id, UIViewCtrlBase& ctrl) {
    if (ctrl.IsOpen) open.push_back(id);
  });
  return open;
}

void UIMgr::CloseViewsImmediately(const std::vector<UIViewId>& views) {
  // Views that are busy or already closed are refused by _close and stay as they are.
  for (UIViewId id : views) _close(id, true);
}

void UIMgr::CloseAllExcept(const std::vector<UIViewId>& views) {
  for (UIViewId id : GetOpenViews()) {
    if (std::find(views.begin(), views.end(), id) == views.end()) _close(id, true);
  }
}

// Also true when nothing is open at all.
bool UIMgr::OnlyViewsOpen(const std::vector<UIViewId>& views) const {
  bool only = true;
  ForEachCtrl([&](UIViewId id, UIViewCtrlBase& ctrl) {
    if (ctrl.IsOpen && std::find(views.begin(), views.end(), id) == views.end()) only = false;
  });
  return only;
}

// One that still opens or closes stays: its animation goes on in it.
void UIMgr::DestroyAllViews() {
  ForEachCtrl([](UIViewId, UIViewCtrlBase& ctrl) {
    // Hidden views go as well as shown ones. This does not close anything, so views should be
    // closed first, as CloseAllAndDestroy does.
    if (!ctrl.GetView() || ctrl.Busy) return;
    ctrl.GetView()->GetObject().Destroy();
    // With the reference gone, the next opening loads the view anew.
    ctrl.ClearView();
  });
}

void UIMgr::CloseAllAndDestroy() {
  CloseAllImmediately();
  DestroyAllViews();
}

// The list is taken at the call; views opened afterwards are not waited for.
engine::Task UIMgr::CloseAllTask() { return CloseViewsTask(GetOpenViews()); }

engine::Task UIMgr::CloseAllThenDestroyTask() {
  co_await CloseAllTask();
  DestroyAllViews();
}

// A view that was still opening is closed as soon as it lets itself be.
engine::Task UIMgr::CloseViewsTask(std::vector<UIViewId> views) {
  for (UIViewId id : views) CloseView(id);
  for (;;) {
    bool open = false;
    for (UIViewId id : views) {
      if (!IsUIOpen(id)) continue;
      // IsUIOpen was true, so the controller exists.
      if (!GetCtrl(id)->Busy) CloseView(id);
      // Counts as open even if CloseView has just finished it; the next round, one frame later,
      // finds out.
      open = true;
    }
    if (!open) co_return;
    co_await engine::NextFrame{};
  }
}

// --- All views -------------------------------------------------------------------------------------------------------

void UIMgr::RefreshAllViews() {
  ForEachCtrl([](UIViewId, UIViewCtrlBase& ctrl) {
    // Loaded views that are hidden are refreshed too.
    if (ctrl.GetView()) ctrl.GetView()->Refresh();
  });
}

void UIMgr::ApplyScreenLayout() {
  ForEachCtrl([](UIViewId id, UIViewCtrlBase& ctrl) {
    UIViewBase* view = ctrl.GetView();
    if (!view) return;
    // A loaded view has a row, since _loadUI could not run without one. Insets come before
    // SetSize, as in loading.
    if (UIRegistry::GetUIConfig(id)->hasSafeArea) view->ApplySafeArea();
    view->SetSize();
  });
}

void UIMgr::SetRect(UIViewBase& view, float x, float y, float width, float height) {
  view.GetRect()->SetAnchoredPosition({x, y});
  view.GetRect()->SetSizeDelta({width, height});
}

// --- Back key and background -----------------------------------------------------------------------------------------

void UIMgr::UpdateBackList(UIViewId id, bool open) {
  if (!UIRegistry::GetUIConfig(id)->goBack) return;
  // Removed first, so an id stands in the list once at most and reopening moves it to the end.
  std::erase(back_list_, id);
  if (open) back_list_.push_back(id);
}

void UIMgr::UpdateBackground(UIViewId id, bool open, bool instant) {
  UIBgMode mode = UIRegistry::GetUIConfig(id)->bgMode;
  if (mode == dv_None) return;
  std::erase(background_list_, id);
  if (open) background_list_.push_back(id);
  if (!background_list_.empty()) {
    std::pair<int, int> top = {std::numeric_limits<int>::min(), 0};  // layer, then order within it
    for (UIViewId other : background_list_) {
      if (UIViewBase* view = GetView(other)) {
        // Pairs compare by layer first: of (3, 40) and (5, 0) the second wins, and the background
        // goes to layer 5, order -1.
        top = std::max(top, {view->GetCanvas().SortingLayer(), view->GetCanvas().SortingOrder()});
      }
    }
    Orvane_UIViewRoot::Instance()->SetBgCanvasSorting(top.first, top.second - 1);
  }
  SettleBackground(instant);
}

void UIMgr::SettleBackground(bool instant) {
  Orvane_UIViewRoot* root = Orvane_UIViewRoot::Instance();
  // Goes on only when the dim and the list disagree: dimmed with no view left, or not dimmed with
  // one waiting. A second pop-up thus pushes nothing new, and one kept background holds everything
  // as it is.
  if (!root || kept_backgrounds_ > 0 || dimmed_ != background_list_.empty()) return;
  dimmed_ = !dimmed_;
  dimmed_ ? root->PushBackground(UIRegistry::GetUIConfig(background_list_.back())->bgMode, instant)
          : root->PopBackground(instant);
}

void UIMgr::Tick() {
  HandleBackKey();
  ForEachCtrl([](UIViewId, UIViewCtrlBase& ctrl) {
    // IsOpen is read at each view's turn: one opened during this pass is still updated in this
    // frame if its id is higher.
    if (ctrl.IsOpen && ctrl.GetView()) engine::Guard("a view", [&] { ctrl.GetView()->OnUpdate(); });
  });
}

void UIMgr::HandleBackKey() {
  if (!engine::input::KeyWentUp("escape") || BackKeyDisabled) return;
  // A running animation holds the lock, so the key cannot interrupt it.
  if (Orvane_UIViewRoot::Instance()->InputLockCount() > 0) return;
  if (OnlyViewsOpen({std::begin(kBaseViews), std::end(kBaseViews)})) {
    UIViewId next = Hooks.back_from_base ? Hooks.back_from_base() : dz_None;
    if (next != dz_None) _open(next, false, {});
    return;
  }
  if (back_list_.empty()) return;
  UIViewId last = back_list_.back();
  UIViewCtrlBase* ctrl = GetCtrl(last);
  // A controller that returns true has dealt with the key itself and the view stays. Otherwise
  // FinishClose takes the id off the list later.
  if (ctrl && !ctrl->OnBackKey(last)) _close(last, false);
}
