// Offers below a level that is about to be lost, two at most. Who sells something there adds a row; a card is a widget
// made in the place that it is given.
#pragma once

#include <vector>

#include "game/ids/products.h"

namespace engine {
class Object;
}
class IHorizonScrollItem;

inline constexpr size_t MostReviveCards = 2;
// The scene tells which of the two revives it is, and goes with a purchase.
using AddReviveCards = void (*)(std::vector<IHorizonScrollItem*>& cards, engine::Object* place, PayScene scene);
std::vector<AddReviveCards>& ReviveCards();  // weekend gift, season pass, packs: in this order
