// Inside of the draw folder: draws lists of flat things.
#pragma once

#include "engine/draw/draw_list.h"
#include "engine/draw/gl.h"

namespace engine {

class FlatPass {
 public:
  // Into the frame buffer that is bound and has `size` pixels; positions in the list count `screen` pixels.
  void Draw(const DrawList& list, glm::vec2 screen, glm::ivec2 size);

 private:
  void Upload(const DrawList& list);

  int context_ = 0;
  GLuint array_ = 0, vertices_ = 0, indices_ = 0;
};

}  // namespace engine
