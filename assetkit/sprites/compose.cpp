/*
 * Replaces every <image> that shows another drawing with that drawing's own content, as a nested
 * <svg>. Compose first copies all drawings, then expands each one from these untouched copies, so
 * the order of the list does not matter. Expand calls itself for images inside images, and one
 * counter per finished drawing both numbers the copies and limits them.
 */
#include "assetkit/sprites/compose.h"

#include <map>
#include <stdexcept>

namespace sprites {
namespace {

using Originals = std::map<std::string, Drawing>;

// Each copy gets ids of its own.
void MarkIds(std::string& svg, const std::string& mark) {
  // The leading space keeps names such as data-id out. Ids and references get the same mark, so
  // they still meet: in a first copy, "a" and url(#a) become "i1_a" and url(#i1_a). Only double
  // quotes are recognised.
  for (const std::string place : {" id=\"", "href=\"#", "url(#"}) {
    for (size_t at = 0; (at = svg.find(place, at)) != std::string::npos; at += place.size() + mark.size())
      svg.insert(at + place.size(), mark);
  }
}

std::string Expand(const Drawing& drawing, const Originals& originals, int& copies) {
  std::string svg = drawing.svg;
  for (size_t at = 0; (at = svg.find("<image ", at)) != std::string::npos;) {
    size_t end = svg.find("/>", at), href = svg.find("href=\"", at);
    size_t from = href + 6, to = svg.find(".svg\"", from);
    // A missing .svg" gives npos, which is greater than `end` and so is caught here too.
    if (end == std::string::npos || to > end) throw std::runtime_error(drawing.file + ": <image> shows no drawing");
    auto found = originals.find(svg.substr(from, to - from));
    // The limit also ends the recursion when a drawing shows itself, directly or through others.
    if (found == originals.end() || ++copies > 500)
      throw std::runtime_error(drawing.file + ": there is no drawing \"" + svg.substr(from, to - from) + "\" to show");

    std::string inner = Expand(found->second, originals, copies);
    glm::vec2 size = ReadSize(found->second);
    // Only what lies inside the outer <svg> is kept; attributes on that tag, such as a fill, do
    // not come along.
    size_t start = inner.find('>', inner.find("<svg")) + 1;
    inner = inner.substr(start, inner.rfind("</svg>") - start);
    MarkIds(inner, "i" + std::to_string(copies) + "_");
    // Everything around the href is kept, so x, y, width and height of the image place the nested
    // <svg>, and the viewBox scales the drawing's own size to them.
    std::string place = svg.substr(at + 7, href - at - 7) + svg.substr(to + 5, end - to - 5);
    inner = "<svg " + place + " overflow=\"visible\" viewBox=\"0 0 " + std::to_string(size.x) + " " +
            std::to_string(size.y) + "\">" + inner + "</svg>";
    svg.replace(at, end + 2 - at, inner);
    // Skips the inserted text, which is already expanded.
    at += inner.size();
  }
  return svg;
}

}  // namespace

void Compose(const std::vector<Drawing*>& all) {
  Originals originals;
  for (const Drawing* drawing : all) originals.emplace(drawing->name, *drawing);
  for (Drawing* drawing : all) {
    int copies = 0;
    drawing->svg = Expand(*drawing, originals, copies);
  }
}

}  // namespace sprites
