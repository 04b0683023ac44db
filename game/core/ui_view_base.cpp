/*
 * Holds the shared parts of views and controllers: the canvas, the safe area, and the event
 * handlers that the view manager registers on opening and removes on closing.
 */
#include "game/core/ui_view_base.h"

#include "game/core/hooks.h"

engine::Canvas& UIViewBase::GetCanvas() {
  if (!canvas_) canvas_ = &GetObject().GetOrAdd<engine::Canvas>();
  return *canvas_;
}

engine::Task UIViewBase::PlayOpenAnim() { return {}; }
engine::Task UIViewBase::PlayCloseAnim() { return {}; }

float UIViewBase::GetTopInset() const {
  // An inset of 0.05 on a height of 1920 gives 96 units.
  return RootTransform && Hooks.insets ? Hooks.insets().x * RootTransform->Height() : 0;
}

float UIViewBase::GetBottomInset() const {
  return RootTransform && Hooks.insets ? Hooks.insets().y * RootTransform->Height() : 0;
}

void UIViewBase::ApplySafeArea() {
  engine::Rect* rect = GetRect();
  if (!rect) return;
  // Counted from the stored template offsets, so calling it again is harmless.
  rect->SetOffsetMax({OriginOffsetMax.x, OriginOffsetMax.y - GetTopInset()});
  rect->SetOffsetMin({OriginOffsetMin.x, OriginOffsetMin.y + GetBottomInset()});
}

void UIViewCtrlBase::RegisterEvents() {
  for (const auto& [event, handler] : heard_) ZEventSystem::Register(event, this, handler);
}

void UIViewCtrlBase::UnregisterEvents() {
  // Found again by the same owner, `this`.
  for (const auto& [event, handler] : heard_) ZEventSystem::Unregister(event, this);
}
