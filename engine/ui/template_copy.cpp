// What of an object's components goes over to its copy.
#include <type_traits>
#include <typeinfo>

#include "engine/motion/skeleton.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/recipe.h"

namespace engine::templates {
namespace {

// Types without a branch, such as Raycaster or RectMask, are just added to the copy; nothing of
// their state goes over here.
template <class T>
void Keep(const T& from, T& to) {
  if constexpr (std::is_base_of_v<Graphic, T>) {
    to.CopyLook(from);
  } else if constexpr (std::is_same_v<T, CanvasGroup>) {
    to.SetAlpha(from.Alpha());
    to.SetTakesTaps(from.TakesTaps());
  } else if constexpr (std::is_same_v<T, Canvas>) {
    to.SetOverrideSorting(from.OverridesSorting());
    to.SetSortingLayer(from.SortingLayer());
    to.SetSortingOrder(from.SortingOrder());
  } else if constexpr (std::is_same_v<T, LayoutGroup>) {
    to.CopySettings(from);
  }
}

template <class T>
bool CopyAs(const Component& from, Object& to) {
  // Compares the exact type, so an object of a derived class is not copied as its base.
  if (typeid(from) != typeid(T)) return false;
  // A component that the copy already has is taken and overwritten, instead of adding a second
  // one.
  T& copy = to.GetOrAdd<T>();
  Keep(static_cast<const T&>(from), copy);
  copy.SetEnabled(from.Enabled());
  return true;
}

template <class... T>
void CopyAny(const Component& from, Object& to) {
  (CopyAs<T>(from, to) || ...);
}

}  // namespace

void CopyComponents(const Object& from, Object& to) {
  for (const auto& component : from.Components()) {
    // The first type that matches ends the search. What is not in this list, such as ScrollView,
    // InputField or Toggle, is passed over silently.
    CopyAny<Image, RawImage, ::engine::Text, TapArea, Canvas, Raycaster, CanvasGroup, RectMask, LayoutGroup,
            ButtonPress, Skeleton>(*component, to);
  }
}

}  // namespace engine::templates
