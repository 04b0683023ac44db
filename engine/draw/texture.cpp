/*
 * Holds pictures in memory or by path and brings them to the graphics card when they are bound.
 * Bind uploads a texture that has no id yet, or whose id comes from another context. Rows are kept
 * bottom first, as GL wants them, so FlipRows or Write turns round what arrives top row first.
 * File textures give up their pixels once uploaded and are read again after a Drop. DropUnseen
 * relies on a shared frame counter, which only FrameDrawn moves on.
 */
#include "engine/draw/texture.h"

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <map>

#include "engine/data/complain.h"
#include "engine/data/paths.h"
#include "engine/data/png_file.h"
#include "engine/data/words.h"
#include "engine/draw/gpu_texture.h"

namespace engine {
namespace {

constexpr int kMipmaps = 3;  // what pages leave room for
constexpr int64_t kRecentFrames = 2;
int64_t frames_drawn = 0;

std::vector<GpuTexture*>& Alive() {
  static auto& alive = *new std::vector<GpuTexture*>;  // some textures go after the end of main
  return alive;
}

// The files of assets/textures by lower-case name, without extension.
const std::map<std::string, std::string>& NamedFiles() {
  static std::string folder;
  static std::map<std::string, std::string> files;
  // The folder is listed again only when its path changes. With the error code, a missing folder
  // gives an empty list instead of an exception.
  if (std::string now = paths::Assets() + "/textures"; now != folder) {
    folder = now;
    files.clear();
    std::error_code missing;
    for (auto& entry : std::filesystem::directory_iterator(folder, missing)) {
      std::string kind = entry.path().extension().string();
      if (kind != ".picture" && kind != ".png") continue;
      files[LowerCase(entry.path().stem().string())] = entry.path().string();
    }
  }
  return files;
}

// Swaps rows from the outside inwards; of five rows, 0 and 4 change places, then 1 and 3, and the
// middle one stays.
void FlipRows(std::vector<uint8_t>& pixels, size_t stride) {
  if (stride == 0) return;
  for (size_t low = 0, high = pixels.size() / stride; low + 1 < high; low++) {
    --high;
    std::swap_ranges(&pixels[low * stride], &pixels[low * stride] + stride, &pixels[high * stride]);
  }
}

Picture Checkered() {
  Picture picture{64, 64, std::vector<uint8_t>(4 * 64 * 64, 255)};
  for (size_t i = 0; i < 64 * 64; i++) {
    // Squares are 16 pixels wide. A row holds four of them, an even number, so the parity of i /
    // 16 starts afresh in each row, and i / 64 / 16 shifts the pattern every 16 rows. Only green
    // is lowered, which gives white and magenta.
    if (((i / 16) ^ (i / 64 / 16)) & 1) picture.rgba[4 * i + 1] = 64;
  }
  return picture;
}

}  // namespace

GpuTexture::GpuTexture(Kind kind, std::string path, glm::ivec2 size, std::vector<uint8_t> pixels)
    : kind_(kind), path_(std::move(path)), size_(size), pixels_(std::move(pixels)) {
  Alive().push_back(this);
}

GpuTexture::~GpuTexture() {
  Drop();
  std::erase(Alive(), this);
}

void GpuTexture::Drop() {
  // Ids mean something only in the context that made them. After a change of context the same
  // number may name another texture, so the old ids are just forgotten.
  if (id_ && context_ == gl::Context()) {
    glDeleteTextures(1, &id_);
    if (frame_) glDeleteFramebuffers(1, &frame_);
    if (depth_) glDeleteRenderbuffers(1, &depth_);
  }
  id_ = frame_ = depth_ = 0;
}

void GpuTexture::Load() {
  std::optional<Picture> picture;
  std::string error = path_ + ": there is no such picture";
  if (path_.ends_with(".png")) {
    picture = ReadPng(path_);
  } else if (path_.find('/') != std::string::npos) {
    picture = ReadPicture(path_, &error);
  }
  if (!picture) {
    Complain(error);
    picture = Checkered();
  }
  size_ = {picture->width, picture->height};
  pixels_ = std::move(picture->rgba);
  FlipRows(pixels_, 4 * static_cast<size_t>(size_.x));
}

glm::ivec2 GpuTexture::Size() {
  // A file texture starts with size 0 and is read at the first question. The size outlives Upload
  // and Drop, so later questions cost no reading.
  if (size_.x == 0) Load();
  return size_;
}

void GpuTexture::Upload() {
  Drop();
  context_ = gl::Context();
  bool file = kind_ == Kind::kFile || kind_ == Kind::kPage;
  bool sheet = kind_ == Kind::kSheet;
  // Size may have read the file already; then its pixels are still here and are used.
  if (file && pixels_.empty()) Load();
  glGenTextures(1, &id_);
  glBindTexture(GL_TEXTURE_2D, id_);
  // GL expects rows to start at multiples of 4 bytes by default; a sheet with an odd width has two
  // bytes a pixel and would come out slanted.
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  // A background fills the screen and is never seen much smaller: it does without, and stands there sooner.
  bool background = kind_ == Kind::kFile && size_.y >= 1600;
  bool mipmaps = (file && !background) || kind_ == Kind::kPixels;
  // Room for all levels at once: a driver that learns of them later makes the texture twice.
  int levels = 1;
  while (mipmaps && levels <= kMipmaps && std::max(size_.x, size_.y) >> levels > 0) ++levels;
  // Here levels is at most kMipmaps + 1: a picture 64 wide and high gets 64, 32, 16 and 8, while a
  // single pixel gets one level, as 1 >> 1 is 0.
  GLenum format = kind_ == Kind::kTarget ? GL_RGB565 : sheet ? GL_RG8 : GL_RGBA8;
  glTexStorage2D(GL_TEXTURE_2D, levels, format, size_.x, size_.y);
  if (!pixels_.empty()) {
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, size_.x, size_.y, sheet ? GL_RG : GL_RGBA, GL_UNSIGNED_BYTE,
                    pixels_.data());
  }
  int edge = kind_ == Kind::kFile || IsTarget() ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, mipmaps ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
  if (mipmaps) glGenerateMipmap(GL_TEXTURE_2D);
  // The swap gives the memory back, which clear() would not. Other kinds keep their pixels, since
  // no file could restore them in a new context.
  if (file) std::vector<uint8_t>().swap(pixels_);
  dirty_from_ = dirty_to_ = 0;
}

void GpuTexture::Prepare() {
  if (gl::Context()) Bind(0);
}

void GpuTexture::Bind(int unit) {
  glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
  // Stamped before the upload, so that DropUnseen counts from this frame even for a texture just
  // read.
  last_bound_ = frames_drawn;
  if (!id_ || context_ != gl::Context()) return Upload();
  glBindTexture(GL_TEXTURE_2D, id_);
  // Equal ends mean that nothing waits. Only Write sets them, and only for sheets, so GL_RG and
  // two bytes a pixel fit here.
  if (dirty_from_ == dirty_to_) return;
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, dirty_from_, size_.x, dirty_to_ - dirty_from_, GL_RG, GL_UNSIGNED_BYTE,
                  &pixels_[2 * static_cast<size_t>(dirty_from_) * static_cast<size_t>(size_.x)]);
  dirty_from_ = dirty_to_ = 0;
}

void GpuTexture::FrameDrawn() { frames_drawn++; }

void GpuTexture::BindOrWhite(const std::shared_ptr<Texture>& texture, int unit) {
  static GpuTexture white(Kind::kPixels, "", {1, 1}, {255, 255, 255, 255});
  (texture ? static_cast<GpuTexture&>(*texture) : white).Bind(unit);
}

void GpuTexture::BindAsTarget(bool with_depth) {
  // Has to come first: it may upload, and the Drop in there clears frame_ and depth_, so that both
  // are made anew for the new id.
  Bind(0);
  if (!frame_) {
    glGenFramebuffers(1, &frame_);
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, id_, 0);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, frame_);
  // The depth buffer is made at the first call that wants one, and stays attached for later calls
  // without it.
  if (!with_depth || depth_) return;
  glGenRenderbuffers(1, &depth_);
  glBindRenderbuffer(GL_RENDERBUFFER, depth_);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, size_.x, size_.y);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth_);
}

void GpuTexture::Write(glm::ivec2 place, glm::ivec2 size, const uint8_t* red_green) {
  bool inside = glm::all(glm::greaterThanEqual(place, glm::ivec2(0))) &&
                glm::all(glm::greaterThanEqual(size, glm::ivec2(1))) &&
                glm::all(glm::lessThanEqual(place + size, size_));
  if (kind_ != Kind::kSheet || !inside) return Complain("a glyph does not fit its sheet");
  // The place counts from the top, the rows in memory from the bottom: in a sheet 100 high, a
  // glyph at y 10 and 20 high fills rows 70 to 89, its first row going to 89.
  int bottom = size_.y - place.y - size.y, top = bottom + size.y;
  auto width = static_cast<size_t>(size.x);
  for (int y = top - 1; y >= bottom; y--, red_green += 2 * width) {
    std::memcpy(&pixels_[2 * (static_cast<size_t>(y) * static_cast<size_t>(size_.x) + static_cast<size_t>(place.x))],
                red_green, 2 * width);
  }
  // Without this case, the 0 of a range with nothing in it would pull the start down to row 0. Two
  // writes to rows 70 to 90 and 10 to 20 leave 10 to 90, which the next Bind sends in one piece.
  bool clean = dirty_from_ == dirty_to_;
  dirty_from_ = clean ? bottom : std::min(dirty_from_, bottom);
  dirty_to_ = clean ? top : std::max(dirty_to_, top);
}

bool GpuTexture::Save(const std::string& path) {
  Picture picture{size_.x, size_.y, pixels_};
  // What was drawn into a target exists only on the graphics card, so it is read back and needs a
  // context.
  if (IsTarget()) {
    if (!gl::Context()) return false;
    BindAsTarget(false);
    picture.rgba.resize(4 * static_cast<size_t>(size_.x) * static_cast<size_t>(size_.y));
    glReadPixels(0, 0, size_.x, size_.y, GL_RGBA, GL_UNSIGNED_BYTE, picture.rgba.data());
  } else if (kind_ != Kind::kPixels) {
    return false;
  }
  FlipRows(picture.rgba, 4 * static_cast<size_t>(size_.x));
  return WritePng(path, picture);
}

std::shared_ptr<Texture> GpuTexture::Shared(Kind kind, const std::string& path) {
  // Weak pointers let a texture go with its last user; the next request makes a new one. The kind
  // is part of the key because it decides about edges and mipmaps.
  static std::map<std::pair<Kind, std::string>, std::weak_ptr<Texture>> files;
  auto& known = files[{kind, path}];
  auto texture = known.lock();
  if (!texture) known = texture = std::make_shared<GpuTexture>(kind, path, glm::ivec2(0), std::vector<uint8_t>());
  return texture;
}

std::shared_ptr<Texture> Texture::Named(const std::string& name) {
  auto file = NamedFiles().find(LowerCase(name));
  std::string path = file == NamedFiles().end() ? name : file->second;  // without a slash: there is no such file
  return GpuTexture::Shared(GpuTexture::Kind::kFile, path);
}

std::shared_ptr<Texture> Texture::FromFile(const std::string& path) {
  auto picture = ReadPng(path);
  if (!picture) return nullptr;
  FlipRows(picture->rgba, 4 * static_cast<size_t>(picture->width));
  return std::make_shared<GpuTexture>(GpuTexture::Kind::kPixels, "", glm::ivec2(picture->width, picture->height),
                                      std::move(picture->rgba));
}

std::shared_ptr<Texture> Texture::FromPixels(glm::ivec2 size, std::vector<uint8_t> rgba) {
  rgba.resize(4 * static_cast<size_t>(size.x) * static_cast<size_t>(size.y));
  for (size_t i = 0; i < rgba.size(); i += 4) {
    // Multiplies the colour by its alpha; the 127 rounds to the nearest value: 200 at alpha 130
    // gives 26127 / 255 = 102, where plain division would give 101.
    for (size_t k = i; k < i + 3; k++) rgba[k] = static_cast<uint8_t>((rgba[k] * rgba[i + 3] + 127) / 255);
  }
  FlipRows(rgba, 4 * static_cast<size_t>(size.x));
  return std::make_shared<GpuTexture>(GpuTexture::Kind::kPixels, "", size, std::move(rgba));
}

std::shared_ptr<Texture> Texture::Target(glm::ivec2 size, bool transparent) {
  auto kind = transparent ? GpuTexture::Kind::kClearTarget : GpuTexture::Kind::kTarget;
  return std::make_shared<GpuTexture>(kind, "", size, std::vector<uint8_t>());
}

std::shared_ptr<Texture> Texture::Sheet(glm::ivec2 size) {
  return std::make_shared<GpuTexture>(
      GpuTexture::Kind::kSheet, "", size,
      std::vector<uint8_t>(2 * static_cast<size_t>(size.x) * static_cast<size_t>(size.y)));
}

void Texture::DropUnseen() {
  for (GpuTexture* texture : Alive()) {
    bool file = texture->kind_ == GpuTexture::Kind::kFile || texture->kind_ == GpuTexture::Kind::kPage;
    // Only files can be read again, so only they are dropped. At frame 10 a texture last bound at
    // 8 stays, one last bound at 7 goes.
    if (file && frames_drawn - texture->last_bound_ > kRecentFrames) texture->Drop();
  }
}

int Texture::Count() { return static_cast<int>(Alive().size()); }

}  // namespace engine
