/*
 * Reads SVG drawings from a folder and renders them to pixels. ReadDrawings loads the texts and
 * multiplies those that have a table beside them; the texts may still be changed before Draw
 * parses them with librsvg, paints them with Cairo and converts the result. Size and nine-slice
 * border are read from the text itself by plain search, so they depend on how the file is written.
 * Failures in rendering or in these values throw with the drawing's file name in front.
 */
#include "assetkit/sprites/drawing.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <memory>
#include <sstream>
#include <stdexcept>

#include "assetkit/files.h"

namespace sprites {
namespace {

namespace fs = std::filesystem;

// Makes a C release function into a deleter type without state, so that each handle below is freed
// on every way out, exceptions included.
template <auto release>
struct Release {
  template <class T>
  void operator()(T* thing) const {
    release(thing);
  }
};
using Handle = std::unique_ptr<RsvgHandle, Release<g_object_unref>>;
using Source = std::unique_ptr<GInputStream, Release<g_object_unref>>;
using File = std::unique_ptr<GFile, Release<g_object_unref>>;
using Surface = std::unique_ptr<cairo_surface_t, Release<cairo_surface_destroy>>;
using Brush = std::unique_ptr<cairo_t, Release<cairo_destroy>>;

// Goes on behind the inserted text, so a replacement that contains `what` is not replaced again
// and the loop ends.
void ReplaceAll(std::string& text, const std::string& what, const std::string& with) {
  for (size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += with.size())
    text.replace(at, what.size(), with);
}

// One drawing for each line of the table.
void AddVariants(const Drawing& model, const std::string& table, std::vector<Drawing>& all) {
  // The first cell names the drawing and cell i replaces every "{i}": a line with the cells
  // coin_red and #f00 gives a drawing coin_red whose {1} reads #f00. Blank lines and those
  // starting with # are skipped. Cells go into the SVG as they are, and a placeholder without a
  // cell stays in the text. `file` remains that of the model.
  std::istringstream lines(ReadText(table));
  for (std::string line; std::getline(lines, line);) {
    if (line.empty() || line[0] == '#') continue;
    std::istringstream cells(line);
    Drawing drawing = model;
    std::string cell;
    for (int i = 0; std::getline(cells, cell, '\t'); i++) {
      if (i == 0)
        drawing.name = cell;
      else
        ReplaceAll(drawing.svg, "{" + std::to_string(i) + "}", cell);
    }
    all.push_back(std::move(drawing));
  }
}

// The number after "left", "top" … in the drawing's first comment.
glm::vec4 ReadBorder(const Drawing& drawing) {
  // Without "Nine-slice:" in the text up to the first comment's end, the border is zero. With it,
  // all four sides have to be named; one that is missing keeps -1 and throws, while 0 is a valid
  // width. The result is in the order left, bottom, right, top.
  std::string comment = drawing.svg.substr(0, drawing.svg.find("-->"));
  size_t start = comment.find("Nine-slice:");
  if (start == std::string::npos) return {};
  auto side = [&](const char* name) {
    size_t at = comment.find(name, start);
    float width = -1;
    if (at != std::string::npos) std::istringstream(comment.substr(at + std::char_traits<char>::length(name))) >> width;
    if (width < 0) throw std::runtime_error(drawing.file + ": the nine-slice has no width for \"" + name + "\"");
    return width;
  };
  return {side("left "), side("bottom "), side("right "), side("top ")};
}

// Cairo's pixels are words of alpha, red, green, blue.
engine::Picture TakePixels(cairo_surface_t* surface) {
  // Shifting whole words gives the same result on any byte order: 0x80402010 becomes 64, 32, 16,
  // 128. Cairo's colours are already multiplied by alpha and are copied that way. Rows are found
  // by the stride, which may be longer than the width.
  int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
  engine::Picture picture{width, height,
                          std::vector<uint8_t>(4 * static_cast<size_t>(width) * static_cast<size_t>(height))};
  const uint8_t* rows = cairo_image_surface_get_data(surface);
  uint8_t* to = picture.rgba.data();
  for (int y = 0; y < height; y++) {
    auto* from =
        reinterpret_cast<const uint32_t*>(rows + static_cast<ptrdiff_t>(y) * cairo_image_surface_get_stride(surface));
    for (int x = 0; x < width; x++, to += 4) {
      uint32_t p = from[x];
      to[0] = static_cast<uint8_t>(p >> 16), to[1] = static_cast<uint8_t>(p >> 8);
      to[2] = static_cast<uint8_t>(p), to[3] = static_cast<uint8_t>(p >> 24);
    }
  }
  return picture;
}

}  // namespace

std::vector<Drawing> ReadDrawings(const std::string& folder) {
  std::vector<Drawing> all;
  for (auto& entry : fs::directory_iterator(folder)) {
    fs::path path = entry.path();
    // A leading underscore keeps a file out of the list, and so also out of reach for whatever
    // looks drawings up there.
    if (path.extension() != ".svg" || path.stem().string()[0] == '_') continue;
    Drawing drawing{path.stem().string(), path.string(), ReadText(path.string())};
    // replace_extension changes `path` itself, so the drawing has to take its name and file before
    // this.
    std::string table = path.replace_extension(".txt").string();
    // With a table, only its variants are listed, not the model with its open placeholders.
    if (fs::exists(table))
      AddVariants(drawing, table, all);
    else
      all.push_back(std::move(drawing));
  }
  // The directory gives its entries in no fixed order; sorting makes the result repeatable.
  std::sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.name < b.name; });
  return all;
}

// Looks only inside the opening <svg> tag, which must exist. The space before the name keeps
// stroke-width from passing for width. Reading stops at a unit, so "64px" counts as 64; zero, a
// negative number or no number throws.
glm::vec2 ReadSize(const Drawing& drawing) {
  std::string head = drawing.svg.substr(drawing.svg.find("<svg"));
  head.resize(std::min(head.find('>'), head.size()));
  auto side = [&](const std::string& name) {
    size_t at = head.find(" " + name + "=\"");
    float length = 0;
    if (at != std::string::npos) std::istringstream(head.substr(at + name.size() + 3)) >> length;
    if (!(length > 0)) throw std::runtime_error(drawing.file + ": <svg> has no " + name);
    return length;
  };
  return {side("width"), side("height")};
}

Pixels Draw(const Drawing& drawing, float density) {
  GError* error = nullptr;
  // Fails on a bad result as well as on an error that was set, and copies the message before
  // g_clear_error frees it.
  auto check = [&](bool good) {
    if (good && !error) return;
    std::string reason = error ? error->message : "cannot be drawn";
    g_clear_error(&error);
    throw std::runtime_error(drawing.file + ": " + reason);
  };
  // The stream does not copy the text, so `drawing` must stay unchanged until the handle has been
  // read from it. The file serves as the base for relative references in the SVG.
  Source source(
      g_memory_input_stream_new_from_data(drawing.svg.data(), static_cast<gssize>(drawing.svg.size()), nullptr));
  File file(g_file_new_for_path(drawing.file.c_str()));
  Handle handle(rsvg_handle_new_from_stream_sync(source.get(), file.get(), RSVG_HANDLE_FLAGS_NONE, nullptr, &error));
  check(handle != nullptr);
  Pixels pixels;
  pixels.size = ReadSize(drawing);
  pixels.border = ReadBorder(drawing);

  // Rounds up to whole pixels, so that a fraction at the edge is not cut off: 33.5 at density 1.5
  // is 50.25 and gets 51 pixels. `pixels.size` stays in the drawing's own units, without the
  // density.
  RsvgRectangle all{0, 0, std::ceil(pixels.size.x * density), std::ceil(pixels.size.y * density)};
  Surface surface(
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, static_cast<int>(all.width), static_cast<int>(all.height)));
  Brush brush(cairo_create(surface.get()));
  check(rsvg_handle_render_document(handle.get(), brush.get(), &all, &error));
  // Cairo may still hold back drawing; it has to be flushed before the bytes are read directly.
  cairo_surface_flush(surface.get());
  pixels.picture = TakePixels(surface.get());
  return pixels;
}

}  // namespace sprites
