// Whatever draws itself and can be sorted among others: meshes, particles, trails.
#pragma once

#include "engine/scene/object.h"

namespace engine {

class Renderer : public Component {
 public:
  int SortingLayer() const { return sorting_layer_; }
  void SetSortingLayer(int id) { sorting_layer_ = id, has_layer_ = true; }
  bool HasSortingLayer() const { return has_layer_; }  // flat things without one sort with the canvas they hang in
  int SortingOrder() const { return sorting_order_; }
  void SetSortingOrder(int order) { sorting_order_ = order; }

 private:
  int sorting_layer_ = 0, sorting_order_ = 0;
  bool has_layer_ = false;
};

}  // namespace engine
