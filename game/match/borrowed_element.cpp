/*
 * Moves an element under another parent and leaves an empty rect with the same layout in its old
 * spot. Follow copies the size and world position of that rect, so it has to be called again
 * whenever the layout moves. GiveBack reverses Take.
 */
#include "game/match/borrowed_element.h"

namespace {

void TakePlaceOf(engine::Rect& rect, const engine::Rect& other) {
  rect.SetAnchors(other.AnchorMin(), other.AnchorMax());
  rect.SetPivot(other.Pivot());
  rect.SetSizeDelta(other.SizeDelta());
  rect.SetAnchoredPosition(other.AnchoredPosition());
}

}  // namespace

void BorrowedElement::Take(engine::Rect& element, engine::Object& into, int index) {
  // Whatever was borrowed before goes home first, or its place would be lost.
  GiveBack();
  engine::Object& object = element.GetObject();
  element_ = &element;
  scale_ = object.LocalScale();
  place_ = &engine::Object::Create("place", object.Parent()).Add<engine::Rect>();
  TakePlaceOf(*place_, element);
  place_->GetObject().SetLocalScale(scale_);
  place_->GetObject().SetSiblingIndex(object.SiblingIndex());
  object.SetParent(&into, true);
  object.SetSiblingIndex(index);
  Follow();
}

void BorrowedElement::Follow() {
  if (!element_ || !place_) return;
  element_->SetSize(place_->Size());
  element_->GetObject().SetPosition(place_->GetObject().Position());
}

void BorrowedElement::GiveBack() {
  // Both members are emptied first, so a second call, such as the destructor's, does nothing.
  engine::Ref<engine::Rect> element = std::exchange(element_, nullptr);
  engine::Ref<engine::Rect> place = std::exchange(place_, nullptr);
  if (!element) return;
  engine::Object& object = element->GetObject();
  if (!place) return object.Destroy();
  int index = place->GetObject().SiblingIndex();
  object.SetParent(place->GetObject().Parent(), false);
  TakePlaceOf(*element, *place);
  object.SetLocalScale(scale_);
  place->GetObject().SetActive(false);
  place->GetObject().Destroy();
  object.SetSiblingIndex(index);
}
