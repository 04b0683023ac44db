// Inside of the draw folder: a texture on the graphics card.
#pragma once

#include "engine/draw/gl.h"
#include "engine/draw/texture.h"

namespace engine {

class GpuTexture final : public Texture {
 public:
  enum class Kind { kFile, kPage, kPixels, kSheet, kTarget, kClearTarget };  // a page: a file that does not repeat

  GpuTexture(Kind kind, std::string path, glm::ivec2 size, std::vector<uint8_t> pixels);
  ~GpuTexture() override;

  glm::ivec2 Size() override;
  void Prepare() override;
  void Write(glm::ivec2 place, glm::ivec2 size, const uint8_t* red_green) override;
  bool Save(const std::string& path) override;

  void Bind(int unit);  // loads it first when it must
  // Of a target: makes it what is drawn into. Depth is made when it is first asked for.
  void BindAsTarget(bool with_depth);

  static void FrameDrawn();  // for DropUnseen: whoever plays without looking still needs what he saw last
  static void BindOrWhite(const std::shared_ptr<Texture>& texture, int unit);
  static std::shared_ptr<Texture> Shared(Kind kind, const std::string& path);  // one for each file or page

 private:
  friend class Texture;
  bool IsTarget() const { return kind_ == Kind::kTarget || kind_ == Kind::kClearTarget; }
  void Load();  // pixels from the file, or the checkered square
  void Upload();
  void Drop();

  Kind kind_;
  std::string path_;
  glm::ivec2 size_;
  std::vector<uint8_t> pixels_;  // bottom row first; of files only until they are uploaded
  int dirty_from_ = 0, dirty_to_ = 0;
  GLuint id_ = 0, frame_ = 0, depth_ = 0;
  int context_ = 0;
  int64_t last_bound_ = 0;
};

}  // namespace engine
