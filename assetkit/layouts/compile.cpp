/*
 * Compiles layout files into XML in which styles, parts, used templates and text keys are
 * resolved. The public Read registers nodes by name and must have run for the files involved
 * before Compile, which starts Root on an empty document. From there Root, Use, Element and
 * Children call one another down the tree, and Element appends the output nodes. A Parent is
 * copied on the way down with the output node, area, ink and path, while the paths found gather in
 * the Template behind its list pointer.
 */
#include "assetkit/layouts/compile.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include "assetkit/layouts/vocabulary.h"
#include "engine/data/words.h"

namespace layouts {
namespace {

constexpr glm::vec2 kScreen{720, 1280};
const char* const kInkOfTheDark = "#0A2450";  // of texts that lie on the dimmed screen

// A word that is no number becomes NAN, which Place takes in stretch for a side that is not held.
std::vector<float> Numbers(const std::string& text) {
  std::vector<float> numbers;
  for (const std::string& word : engine::Words(text)) numbers.push_back(IsNumber(word) ? std::stof(word) : NAN);
  return numbers;
}

// Goes down one name per step, as in "panel/title"; a missing step ends it with an empty node.
pugi::xml_node FindBelow(pugi::xml_node node, const std::string& path) {
  std::istringstream steps(path);
  for (std::string step; node && std::getline(steps, step, '/');)
    node = node.find_child_by_attribute("name", step.c_str());
  return node;
}

bool Places(const std::string& tag) { return tag == "row" || tag == "column" || tag == "grid"; }

}  // namespace

void Compiler::Read(const std::string& path, std::string text) {
  // The Origins below keep pointers to the Source; unique_ptr holds its address still while the
  // vector grows.
  const Source& source = *sources_.emplace_back(std::make_unique<Source>(path, std::move(text)));
  auto add = [&](std::map<std::string, Origin>& all, const std::string& name, pugi::xml_node node) {
    if (name.empty()) source.Fail(node, "needs a name");
    auto [other, is_new] = all.emplace(name, Origin{&source, node});
    if (!is_new) source.Fail(node, "is already in " + other->second.source->Path());
  };
  pugi::xml_node root = source.Root();
  std::string kind = root.name();
  auto add_template = [&](pugi::xml_node node) { add(templates_, node.attribute("template").value(), node); };
  if (kind == "view" || kind == "widget") return add_template(root);
  if (kind != "styles" && kind != "parts" && kind != "templates")
    source.Fail(root, "is no view, widget, templates, styles or parts");
  for (pugi::xml_node node : root.children()) {
    if (node.type() != pugi::node_element) continue;
    if (kind == "templates") add_template(node);
    if (kind == "parts") add(parts_, node.attribute("name").value(), node);
    // With the tag in the key, a text style and an image style may share a name.
    if (kind == "styles") add(styles_, std::string(node.name()) + " " + node.attribute("name").value(), node);
  }
}

std::vector<std::string> Compiler::TemplatesOf(const std::string& path) const {
  std::vector<std::pair<ptrdiff_t, std::string>> found;
  // The map goes by name; the offset of the node in its source brings back the order of the file.
  for (const auto& [name, origin] : templates_)
    if (origin.source->Path() == path) found.emplace_back(origin.node.offset_debug(), name);
  std::sort(found.begin(), found.end());
  std::vector<std::string> names;
  for (auto& [place, name] : found) names.push_back(name);
  return names;
}

Template Compiler::Compile(const std::string& name) const {
  const Origin& origin = templates_.at(name);
  Template result;
  result.name = name;
  result.class_name = origin.node.attribute("class").value();
  result.is_view = std::string(origin.node.name()) == "view";
  pugi::xml_document document;
  // Depth 0 marks the root, and the area to start from is the whole screen. The paths go straight
  // into result.
  Root(origin, {}, {document, {{0, 0}, kScreen, true}, kInkOfTheDark, "", &result, 0});
  std::ostringstream xml;
  document.save(xml, " ", pugi::format_indent | pugi::format_no_declaration);
  result.xml = xml.str();
  return result;
}

Attributes Compiler::Read(const Scope& scope, pugi::xml_node node) const {
  Attributes attributes;
  for (pugi::xml_attribute attribute : node.attributes()) {
    std::string value = attribute.value();
    if (scope.parameters) {
      for (const auto& [name, with] : *scope.parameters) {
        std::string place = "{" + name + "}";
        // With icon = star, "{icon}_big" becomes "star_big". Going on behind what was put in keeps
        // a value that holds its own {name} from looping forever.
        for (size_t at = 0; (at = value.find(place, at)) != std::string::npos; at += with.size())
          value.replace(at, place.size(), with);
      }
    }
    attributes.Set(attribute.name(), value);
  }
  return attributes;
}

// What the element itself says wins, then its style, then the style which that one builds on. All but texts may take
// the style of an image.
void Compiler::AddStyle(const Scope& scope, pugi::xml_node node, const std::string& tag, Attributes& attributes) const {
  // Taking the style away lets the style found put its own base in the same place, which the next
  // round follows. Attributes are set only where absent, so the nearer one wins. Styles that build
  // on each other in a circle end at the tenth.
  for (int depth = 0; attributes.Find("style"); depth++) {
    std::string name = attributes.Take("style");
    auto style = styles_.find(tag + " " + name);
    if (style == styles_.end() && tag != "text") style = styles_.find("image " + name);
    if (style == styles_.end() || depth > 8) scope.source->Fail(node, "has no style \"" + name + "\"");
    for (pugi::xml_attribute attribute : style->second.node.attributes()) {
      std::string_view key = attribute.name();
      bool placed = key == "stretch" && attributes.Find("box");  // the element says itself where it lies
      if (key != "name" && !placed && !attributes.Find(attribute.name()))
        attributes.Set(attribute.name(), attribute.value());
    }
  }
}

void Compiler::SetText(const Scope& scope, pugi::xml_node node, const std::string& ink, Attributes& attributes) const {
  // The ink is the parent's: an element's own ink is meant for its children.
  if (attributes.Find("outline") && !attributes.Find("outline-color")) attributes.Set("outline-color", ink);
  if (std::string key = attributes.Take("key"); !key.empty()) {
    const std::string* text = house_.find_text(key);
    if (!text) scope.source->Fail(node, "shows \"" + key + "\", which assets/texts does not have");
    attributes.Set("text", *text);
    attributes.Set("Key", key);
  }
}

// Turns a box into a place that hangs from the parent, and finds out where the element lies on the whole screen.
Compiler::Area Compiler::Place(const Scope& scope, pugi::xml_node node, const std::string& tag, Attributes& attributes,
                               const Area& parent) const {
  auto get = [&](const char* name, std::vector<float> otherwise) {
    const std::string* text = attributes.Find(name);
    return text ? Numbers(*text) : otherwise;
  };
  std::vector<float> anchor = get("anchor", {.5f, .5f}), pivot = get("pivot", {.5f, .5f}), at = get("at", {0, 0});
  // A point serves as both corners: "0 1" becomes 0 1 0 1.
  if (anchor.size() == 2) anchor.insert(anchor.end(), {anchor[0], anchor[1]});

  Area area;
  if (attributes.Find("box")) {
    std::vector<float> box = Numbers(attributes.Take("box"));
    if (box.size() != 4) scope.source->Fail(node, "needs 4 numbers in box: x y w h");
    if (!parent.known) scope.source->Fail(node, "cannot have a box: the place of its parent is not known");
    // Boxes have y down from the top, areas y up: the box 100 200 300 400 has its low corner at x
    // 100 and y 1280 - 200 - 400 = 680.
    area = {{box[0], kScreen.y - box[1] - box[3]}, {box[2], box[3]}, true};
    std::string place;
    for (int i = 0; i < 2; i++) {
      // The pivot's place, measured from the anchor's point in the parent. With that box, the
      // whole screen as parent and the defaults of .5, x is 100 + 150 - 360 = -110 and y is 680 +
      // 200 - 640 = 240.
      float share = anchor[i] + (anchor[i + 2] - anchor[i]) * pivot[i];
      place += (i ? " " : "") + ToText(area.low[i] + pivot[i] * area.size[i] - parent.low[i] - share * parent.size[i]);
    }
    attributes.Set("at", place);
    attributes.Set("size", ToText(box[2]) + " " + ToText(box[3]));
  } else {
    glm::vec2 native{0};
    house_.find_sprite(attributes.Get("sprite"), &native);
    std::vector<float> size = get("size", {native.x, native.y}), stretch = get("stretch", {NAN, NAN, NAN, NAN});
    if (tag == "text" && !attributes.Find("size") && !attributes.Find("stretch")) stretch = {0, 0, 0, 0};
    for (int i = 0; i < 2; i++) {
      // Each axis decides by itself: held on both sides it takes its size from the parent, so 10
      // and 30 in a width of 200 leave 160. Otherwise size and at count.
      bool stretched = !std::isnan(stretch[i]) && !std::isnan(stretch[i + 2]);
      float share = anchor[i] + (anchor[i + 2] - anchor[i]) * pivot[i];
      area.size[i] = stretched ? parent.size[i] - stretch[i] - stretch[i + 2] : size[i];
      area.low[i] = parent.low[i] + (stretched ? stretch[i] : share * parent.size[i] + at[i] - pivot[i] * area.size[i]);
    }
    area.known = parent.known;
  }
  // Children of a row, or of something scaled or turned, do not lie where the sums above would put
  // them, so their area is unknown and a box among them is refused.
  bool places = Places(tag) || attributes.Find("scale") || attributes.Find("angle");
  for (const std::string& quality : engine::Words(attributes.Get("also"))) places = places || Places(quality);
  area.known = area.known && !places;
  return area;
}

// Writes one element with what lies below it, and returns what further children need, which is how
// Use adds its own. Attributes come by value, as style, text and place change them.
Compiler::Parent Compiler::Element(const Scope& scope, pugi::xml_node node, const std::string& tag,
                                   Attributes attributes, const Parent& parent) const {
  auto fail = [&](const std::string& reason) { scope.source->Fail(node, reason); };
  // A template or part that uses itself would go on forever.
  if (parent.depth > 60) fail("contains itself");
  AddStyle(scope, node, tag, attributes);
  // Box and ink are taken out before FindFault looks and do not reach the output: Place turns the
  // box into at and size, and ink goes to the children.
  std::string ink = attributes.Take("ink"), box = attributes.Take("box"), name = attributes.Get("name");
  if (tag == "text") SetText(scope, node, parent.ink, attributes);
  if (std::string fault = FindFault(tag, attributes); !fault.empty()) fail(fault);
  for (const std::string& sprite : engine::Words(attributes.Get("sprite") + " " + attributes.Get("picture")))
    if (!house_.find_sprite(sprite, nullptr)) fail("shows \"" + sprite + "\", which assets/sprites does not have");
  if (std::string figure = attributes.Get("skeleton"); !figure.empty() && !house_.has_figure(figure))
    fail("shows \"" + figure + "\", which assets/figures does not have");
  // Paths and FindBelow go by name, so siblings must differ.
  if (!name.empty() && parent.out.find_child_by_attribute("name", name.c_str())) fail("has a sibling of the same name");
  if (!box.empty()) attributes.Set("box", box);

  Parent own = parent;
  own.area = Place(scope, node, tag, attributes, parent.area);
  own.out = own.out.append_child(tag.c_str());
  own.depth++;
  if (!ink.empty()) own.ink = ink;
  if (!name.empty()) own.out.append_attribute("name") = name.c_str();
  for (const auto& [key, value] : attributes)
    if (key != "name") own.out.append_attribute(key.c_str()) = value.c_str();
  // The root adds nothing to paths: it is "panel/title", not "UI_PAUSE/panel/title". An element
  // without a name clears the list, so neither it nor what lies below it can be asked for.
  if (parent.depth > 0) {
    if (name.empty()) own.list = nullptr;
    own.path = parent.path + (parent.path.empty() ? "" : "/") + name;
    if (own.list) own.list->paths.push_back(own.path);
  }
  Children(scope, node, own);
  // Waits for Children, since the elements named here must exist by now.
  for (const auto& [key, value] : attributes)
    if (NamesDescendant(key) && !FindBelow(own.out, value)) fail("has no \"" + value + "\" for its " + key);
  return own;
}

void Compiler::Children(const Scope& scope, pugi::xml_node node, const Parent& parent) const {
  for (pugi::xml_node child : node.children()) {
    if (child.type() != pugi::node_element) continue;
    Attributes attributes = Read(scope, child);
    std::string tag = child.name();
    if (tag == "use")
      Use(scope, child, attributes, parent);
    else
      Element(scope, child, tag, attributes, parent);
  }
}

// A part with its parameters, or another template. What is no parameter goes to the root of what is used; children are
// added to it.
Compiler::Parent Compiler::Use(const Scope& scope, pugi::xml_node node, Attributes given, const Parent& parent) const {
  Parent own;
  if (std::string name = given.Take("template"); !name.empty()) {
    auto found = templates_.find(name);
    if (found == templates_.end()) scope.source->Fail(node, "uses " + name + ", which no file describes");
    own = Root(found->second, given, parent);
  } else {
    std::string part = given.Take("part");
    auto found = parts_.find(part);
    if (found == parts_.end()) scope.source->Fail(node, "uses the part \"" + part + "\", which no file describes");
    const Origin& origin = found->second;
    Attributes parameters;
    for (pugi::xml_attribute attribute : origin.node.attributes()) {
      std::string key = attribute.name();
      if (key == "name") continue;
      // Taking leaves in given what is no parameter: if the part has icon="star", a use with
      // icon="moon" at="0 10" fills {icon} with moon and hands at to the root.
      parameters.Set(key, given.Find(key) ? given.Take(key) : std::string(attribute.value()));
    }
    Scope inner{origin.source, &parameters};
    pugi::xml_node root = origin.node.find_child([](pugi::xml_node n) { return n.type() == pugi::node_element; });
    if (!root) origin.source->Fail(origin.node, "is empty");
    Attributes attributes = Read(inner, root);
    for (const auto& [key, value] : given) attributes.Set(key, value);
    try {
      own = std::string_view(root.name()) == "use" ? Use(inner, root, attributes, parent)
                                                   : Element(inner, root, root.name(), attributes, parent);
    } catch (const std::runtime_error& mistake) {  // more often the user's than the part's
      throw std::runtime_error(std::string(mistake.what()) + "\n  used in " + scope.source->Place(node));
    }
  }
  // In the user's scope, not the part's: {names} in these children mean the parameters of the
  // place where they are written.
  Children(scope, node, own);
  return own;
}

// Starts a template, on its own or inside another. The user's attributes are set after the
// template's, so they win, even over the name.
Compiler::Parent Compiler::Root(const Origin& origin, const Attributes& given, const Parent& parent) const {
  Scope scope{origin.source, nullptr};
  Attributes attributes = Read(scope, origin.node);
  std::string name = attributes.Take("template"), tag = attributes.Take("is");
  attributes.Set("name", name);
  for (const auto& [key, value] : given) attributes.Set(key, value);
  bool is_view = std::string_view(origin.node.name()) == "view";
  if (is_view && !attributes.Find("stretch")) attributes.Set("stretch", "0 0 0 0");
  Parent own = parent;
  // A widget hangs wherever its user puts it: its own box only gives its size.
  if (!is_view && parent.depth == 0) {
    // In an area of just the box, a root of that size with the default anchor, pivot and at covers
    // it, so the boxes of children come out right. Without 4 numbers the area is unknown, and
    // boxes below are refused.
    std::vector<float> box = Numbers(attributes.Take("box"));
    own.area.known = box.size() == 4;
    if (own.area.known) {
      own.area = {{box[0], kScreen.y - box[1] - box[3]}, {box[2], box[3]}, true};
      attributes.Set("size", ToText(box[2]) + " " + ToText(box[3]));
    }
  }
  return Element(scope, origin.node, tag.empty() ? "rect" : tag, attributes, own);
}

}  // namespace layouts
