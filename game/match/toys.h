// Toys as object templates: "Food_apple" is a mesh with its look and its hulls, on the layer that fingers feel.
#pragma once

void OfferToys();
