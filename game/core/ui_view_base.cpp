#include "game/core/ui_view_base.h"

#include "game/platform/device_info.h"

engine::Canvas& UIViewBase::GetCanvas() {
  if (!canvas_) canvas_ = &GetObject().GetOrAdd<engine::Canvas>();
  return *canvas_;
}

engine::Task UIViewBase::PlayOpenAnim() { return {}; }
engine::Task UIViewBase::PlayCloseAnim() { return {}; }

float UIViewBase::GetTopInset() const {
  return RootTransform ? DeviceInfo::SafeAreaTopInset() * RootTransform->Height() : 0;
}

float UIViewBase::GetBottomInset() const {
  return RootTransform ? DeviceInfo::SafeAreaBottomInset() * RootTransform->Height() : 0;
}

void UIViewBase::ApplySafeArea() {
  engine::Rect* rect = GetRect();
  if (!rect) return;
  rect->SetOffsetMax({OriginOffsetMax.x, OriginOffsetMax.y - GetTopInset()});
  rect->SetOffsetMin({OriginOffsetMin.x, OriginOffsetMin.y + GetBottomInset()});
}
