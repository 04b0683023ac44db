/*
 * Reads and writes PNG files for pictures whose colours are held multiplied by their alpha.
 * ReadPng multiplies after decoding, and Encode divides again while writing, as the file holds
 * plain colours. WritePng owns the file and the row buffer, and removes the file if encoding or
 * closing fails.
 */
#include "engine/data/png_file.h"

#include <png.h>

#include <csetjmp>
#include <cstdio>

namespace engine {
namespace {

constexpr uint32_t kLargestSide = 8192;

// Through longjmp nothing here may own memory.
bool Encode(std::FILE* file, const Picture& picture, bool opaque, uint8_t* row) {
  png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
  png_infop info = png ? png_create_info_struct(png) : nullptr;
  // An error inside libpng in the calls below jumps back here, and both structs are freed.
  if (!info || setjmp(png_jmpbuf(png))) {
    png_destroy_write_struct(&png, &info);
    return false;
  }
  png_init_io(png, file);
  png_set_compression_level(png, 1);
  png_set_filter(png, 0, PNG_FILTER_SUB);
  png_set_IHDR(png, info, static_cast<png_uint_32>(picture.width), static_cast<png_uint_32>(picture.height), 8,
               opaque ? PNG_COLOR_TYPE_RGB : PNG_COLOR_TYPE_RGB_ALPHA, PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT,
               PNG_FILTER_TYPE_DEFAULT);
  png_write_info(png, info);
  const uint8_t* from = picture.rgba.data();
  for (int y = 0; y < picture.height; y++) {
    uint8_t* to = row;
    for (int x = 0; x < picture.width; x++, from += 4) {
      int alpha = opaque ? 255 : from[3];
      // Undoes the multiplication with rounding: 64 at alpha 128 gives (16320 + 64) / 128 = 128.
      // Colours must not exceed alpha, or the byte would wrap; at alpha 0 the colour is lost and 0
      // is written.
      for (int k = 0; k < 3; k++) *to++ = static_cast<uint8_t>(alpha ? (from[k] * 255 + alpha / 2) / alpha : 0);
      if (!opaque) *to++ = static_cast<uint8_t>(alpha);
    }
    png_write_row(png, row);
  }
  png_write_end(png, nullptr);
  png_destroy_write_struct(&png, &info);
  return true;
}

}  // namespace

std::optional<Picture> ReadPng(const std::string& path) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_file(&image, path.c_str())) return std::nullopt;
  image.format = PNG_FORMAT_RGBA;
  Picture picture;
  // Checked before the buffer is made, which limits it to 8192 * 8192 * 4 bytes, 256 MiB.
  bool good = image.width <= kLargestSide && image.height <= kLargestSide;
  if (good) {
    picture.width = static_cast<int>(image.width);
    picture.height = static_cast<int>(image.height);
    picture.rgba.resize(PNG_IMAGE_SIZE(image));
    good = png_image_finish_read(&image, nullptr, picture.rgba.data(), 0, nullptr) != 0;
  }
  png_image_free(&image);
  if (!good) return std::nullopt;
  for (size_t i = 0; i < picture.rgba.size(); i += 4) {
    int alpha = picture.rgba[i + 3];
    if (alpha == 255) continue;
    // 128 at alpha 128 gives 16511 / 255 = 64, which Encode turns back into 128.
    for (size_t k = i; k < i + 3; k++) picture.rgba[k] = static_cast<uint8_t>((picture.rgba[k] * alpha + 127) / 255);
  }
  return picture;
}

bool WritePng(const std::string& path, const Picture& picture) {
  bool opaque = true;
  for (size_t i = 3; opaque && i < picture.rgba.size(); i += 4) opaque = picture.rgba[i] == 255;
  std::vector<uint8_t> row(4 * static_cast<size_t>(picture.width));
  std::FILE* file = std::fopen(path.c_str(), "wb");
  if (!file) return false;
  bool good = Encode(file, picture, opaque, row.data());
  // The call to fclose stands first so that it runs even after a failure.
  good = std::fclose(file) == 0 && good;
  if (!good) std::remove(path.c_str());
  return good;
}

}  // namespace engine
