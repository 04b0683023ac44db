// What the tags and attributes of a compiled layout mean (docs/layouts.md).
#include <algorithm>
#include <cstdlib>

#include "engine/data/words.h"
#include "engine/draw/sorting.h"
#include "engine/draw/texture.h"
#include "engine/motion/skeleton.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/recipe.h"
#include "engine/ui/spin.h"

namespace engine::templates {

// --- Values ----------------------------------------------------------------------------------------------------------

std::vector<std::string> Attributes::Words(const char* name) const { return engine::Words(Text(name)); }

std::vector<float> Attributes::Numbers(const char* name) const {
  std::vector<float> numbers;
  // A word that is no number counts as 0, and "12px" as 12.
  for (const std::string& word : Words(name)) numbers.push_back(std::strtof(word.c_str(), nullptr));
  return numbers;
}

float Attributes::Number(const char* name, float missing) const {
  std::vector<float> n = Numbers(name);
  return n.empty() ? missing : n[0];
}

// Anything but "0" switches on, even "false"; the default counts when the attribute is absent.
bool Attributes::Switch(const char* name, bool missing) const { return Has(name) ? Text(name) != "0" : missing; }

glm::vec2 Attributes::Pair(const char* name, glm::vec2 missing) const {
  std::vector<float> n = Numbers(name);
  // A single number stands for both: "5" gives 5 and 5.
  return n.empty() ? missing : glm::vec2(n[0], n.size() > 1 ? n[1] : n[0]);
}

glm::vec4 Attributes::Four(const char* name, glm::vec4 missing) const {
  std::vector<float> n = Numbers(name);
  // Fewer than four numbers are not filled up; the default replaces them as a whole.
  return n.size() < 4 ? missing : glm::vec4(n[0], n[1], n[2], n[3]);
}

glm::vec4 Attributes::Color(const char* name, glm::vec4 missing) const { return ReadColor(Text(name), missing); }

glm::vec4 ReadColor(const std::string& text, glm::vec4 missing) {
  // Takes #rrggbb or #rrggbbaa. The first character is skipped unread, and another length gives
  // the default.
  if (text.size() != 7 && text.size() != 9) return missing;
  auto bits = static_cast<uint32_t>(std::strtoul(text.c_str() + 1, nullptr, 16));
  // Six digits get a full alpha: #ff8000 becomes ff8000ff, which gives 1, about 0.5, 0 and 1.
  if (text.size() == 7) bits = bits << 8 | 0xff;
  return glm::vec4(bits >> 24, bits >> 16 & 255, bits >> 8 & 255, bits & 255) / 255.0f;
}

// --- Places ----------------------------------------------------------------------------------------------------------

namespace {

using Steps = std::vector<Step>;

// Where an element stands in its parent, kept as plain values so that one recipe can place many
// objects. On a stretched axis, low and high are distances from the parent's edges and replace
// size and anchors.
struct Place {
  glm::vec2 anchor_min{0.5f}, anchor_max{0.5f}, pivot{0.5f}, at{0}, size{0}, low{0}, high{0};
  bool stretched[2] = {false, false};
  float depth = 0;

  void Give(Object& object) const {
    Rect& rect = object.Add<Rect>();
    glm::vec2 min = anchor_min, max = anchor_max, delta = size, position = at;
    for (int axis = 0; axis < 2; ++axis) {
      if (!stretched[axis]) continue;
      min[axis] = 0, max[axis] = 1;
      // In a parent 200 wide, with 10 left, 30 right and a pivot of 0.5, delta is -40 and the
      // position 10 - 20 = -10. The element is then 160 wide around 90, from 10 to 170.
      delta[axis] = -low[axis] - high[axis];
      position[axis] += low[axis] + delta[axis] * pivot[axis];
    }
    rect.SetAnchors(min, max);
    rect.SetPivot(pivot);
    rect.SetSizeDelta(delta);
    rect.SetAnchoredPosition(position);
    // Comes after the anchored position, because it reads x and y back to change the depth alone.
    if (depth != 0) object.SetLocalPosition({glm::vec2(object.LocalPosition()), depth});
  }
};

glm::vec2 Align(const Attributes& element) {  // shares, 0 0 lower left
  glm::vec2 align{0.5f};
  // The order of the words does not matter, and an axis that none of them names stays centered.
  for (const std::string& word : element.Words("align")) {
    if (word == "left") align.x = 0;
    if (word == "right") align.x = 1;
    if (word == "bottom") align.y = 0;
    if (word == "top") align.y = 1;
  }
  return align;
}

void PreparePlace(const std::string& tag, const Attributes& element, Recipe& recipe) {
  std::vector<float> at = element.Numbers("at"), anchor = element.Numbers("anchor");
  if (tag == "object" || tag == "particles" || tag == "trail") {
    // These three get no rectangle, just a position; missing numbers are filled up with 0.
    at.resize(3);
    recipe.steps.push_back([at](Object& o) { o.SetLocalPosition({at[0], at[1], at[2]}); });
  } else {
    Place place;
    if (at.size() > 1) place.at = {at[0], at[1]};
    if (at.size() > 2) place.depth = at[2];
    // Two numbers make a point, four a span from the lower left to the upper right share.
    if (anchor.size() > 1) place.anchor_min = place.anchor_max = {anchor[0], anchor[1]};
    if (anchor.size() > 3) place.anchor_max = {anchor[2], anchor[3]};
    place.pivot = element.Pair("pivot", {0.5f, 0.5f});
    std::vector<std::string> edges = element.Words("stretch");
    // A text with neither stretch nor size fills its parent.
    if (edges.empty() && tag == "text" && !element.Has("size")) edges = {"0", "0", "0", "0"};
    // The order is left, bottom, right, top, and another count than four is ignored. "10 - 20 0"
    // stretches sideways with 10 left and 20 right; the "-" keeps the height from size, and the
    // last word is not read.
    for (int axis = 0; axis < 2 && edges.size() == 4; ++axis) {
      if (edges[axis] == "-") continue;
      place.stretched[axis] = true;
      place.low[axis] = std::strtof(edges[axis].c_str(), nullptr);
      place.high[axis] = std::strtof(edges[axis + 2].c_str(), nullptr);
    }
    const std::string sprite = element.Text("sprite");
    // Without a size of its own, an element is as large as its sprite; without a sprite it is 0 by
    // 0.
    place.size = element.Has("size") ? element.Pair("size")
                 : sprite.empty()    ? glm::vec2(0)
                                     : Sprite::Named(sprite)->size;
    recipe.size = place.size;
    recipe.steps.push_back([place](Object& o) { place.Give(o); });
  }
  if (element.Has("scale")) {
    std::vector<float> s = element.Numbers("scale");
    glm::vec3 scale =
        s.size() > 1 ? glm::vec3(s[0], s[1], s.size() > 2 ? s[2] : 1) : glm::vec3(element.Number("scale", 1));
    recipe.steps.push_back([scale](Object& o) { o.SetLocalScale(scale); });
  }
  if (element.Has("angle")) {
    std::vector<float> a = element.Numbers("angle");
    // Fewer than three numbers mean a turn in the plane by the first.
    glm::vec3 angles = a.size() > 2 ? glm::vec3(a[0], a[1], a[2]) : glm::vec3(0, 0, element.Number("angle"));
    recipe.steps.push_back([angles](Object& o) { o.SetLocalAngles(angles); });
  }
  // Runs before the steps that add pictures and qualities, so those are added to an object that is
  // already switched off.
  if (!element.Switch("active", true)) recipe.steps.push_back([](Object& o) { o.SetActive(false); });
  if (float turn = element.Number("spin")) recipe.steps.push_back([turn](Object& o) { o.Add<Spin>().SetSpeed(turn); });
}

// --- Looks -----------------------------------------------------------------------------------------------------------

struct Looks {
  glm::vec4 color{1};
  bool taps = true, maskable = true;

  Looks(const Attributes& element, bool own_alpha) : color(element.Color("color")) {
    // The attribute replaces the alpha of the color, it does not multiply it. Without own_alpha it
    // is left to the element's group, or the picture would fade twice.
    if (own_alpha && element.Has("alpha")) color.a = element.Number("alpha", 1);
    taps = element.Switch("taps", true);
    maskable = element.Switch("maskable", true);
  }
  void Give(Graphic& graphic) const {
    graphic.SetColor(color);
    graphic.SetTakesTaps(taps);
    graphic.SetMaskable(maskable);
  }
};

void PrepareImage(const Attributes& element, Recipe& recipe, bool own_alpha) {
  // Both lists are cast by index to the enums of Image, so their order has to match those.
  static constexpr const char* kKinds[] = {"simple", "sliced", "tiled"};
  static constexpr const char* kFills[] = {"right", "left", "up", "down", "radial"};
  auto index = [](const auto& names, const std::string& word) {
    auto it = std::find_if(std::begin(names), std::end(names), [&](const char* name) { return word == name; });
    // -1 for an absent or unknown word: the step then leaves the image's own default alone.
    return it == std::end(names) ? -1 : static_cast<int>(it - std::begin(names));
  };
  Looks looks(element, own_alpha);
  std::string name = element.Text("sprite");
  // Looked up once, while the recipe is made. The step keeps the bare pointer, so the sprite has
  // to live as long as the recipe is used.
  const Sprite* sprite = name.empty() ? nullptr : Sprite::Named(name);
  int kind = index(kKinds, element.Text("kind")), fill = index(kFills, element.Text("fill"));
  float amount = element.Number("amount", 1);
  bool keep_aspect = element.Switch("keep-aspect");
  // Captures by value, as the step may run after the element is gone, and more than once.
  recipe.steps.push_back([=](Object& o) {
    Image& image = o.Add<Image>();
    looks.Give(image);
    image.SetSprite(sprite);
    if (kind >= 0) image.SetKind(static_cast<Image::Kind>(kind));
    if (fill >= 0) image.SetFill(static_cast<Image::Fill>(fill));
    image.SetFillAmount(amount);
    image.SetKeepAspect(keep_aspect);
  });
}

void PrepareRaw(const Attributes& element, Recipe& recipe) {
  Looks looks(element, true);
  std::string texture = element.Text("texture");
  glm::vec4 window = element.Four("window", {0, 0, 1, 1});
  recipe.steps.push_back([=](Object& o) {
    RawImage& image = o.Add<RawImage>();
    looks.Give(image);
    // Unlike a sprite, the texture is looked up when an object is made, not with the recipe.
    if (!texture.empty()) image.SetTexture(Texture::Named(texture));
    image.SetWindow(window);
  });
}

void PrepareText(const Attributes& element, Recipe& recipe) {
  Looks looks(element, true);
  std::string words = element.Text("text");
  const Font* font = Font::Named(element.Text("font", "text"));
  float size = element.Number("font-size", 28), spacing = element.Number("spacing", 1),
        outline = element.Number("outline");
  glm::vec4 outline_color = element.Color("outline-color", {0, 0, 0, 1});
  glm::vec2 align = Align(element), fit = element.Pair("best-fit");
  bool wraps = element.Switch("wraps", true);
  // Exact comparison is fine here, since Align gives nothing but 0, 0.5 and 1.
  auto align_x = align.x == 0 ? AlignX::kLeft : align.x == 1 ? AlignX::kRight : AlignX::kCenter;
  auto align_y = align.y == 0 ? AlignY::kBottom : align.y == 1 ? AlignY::kTop : AlignY::kMiddle;
  recipe.steps.push_back([=](Object& o) {
    ::engine::Text& text = o.Add<::engine::Text>();
    looks.Give(text);
    text.SetFont(font);
    text.SetFontSize(size);
    text.SetLineSpacing(spacing);
    text.SetAlignment(align_x, align_y);
    text.SetWraps(wraps);
    if (outline > 0) text.SetOutline(outline, outline_color);
    // A single number in best-fit gives the same value for both ends, and 0 as the second leaves
    // best fit off.
    if (fit.y > 0) text.SetBestFit(true, fit.x, fit.y);
    text.SetText(words);
  });
}

// --- Qualities -------------------------------------------------------------------------------------------------------

Object* Part(const Object& object, const std::string& path) { return path.empty() ? nullptr : object.Find(path); }

template <class T>
T* Part(const Object& object, const std::string& path) {
  // Null both when the path leads nowhere and when the object there lacks the component.
  Object* part = Part(object, path);
  return part ? part->Get<T>() : nullptr;
}

void PrepareCanvas(const Attributes& element, Recipe& recipe) {
  // Naming a layer or an order is what makes the canvas sort by itself.
  bool sorts = element.Has("layer") || element.Has("order"), touch = element.Switch("touch", true);
  int layer = SortingLayerByName(element.Text("layer")), order = static_cast<int>(element.Number("order"));
  recipe.steps.push_back([=](Object& o) {
    Canvas& canvas = o.Add<Canvas>();
    canvas.SetOverrideSorting(sorts);
    canvas.SetSortingLayer(layer);
    canvas.SetSortingOrder(order);
    // Presses reach graphics under a raycaster, so touch="0" leaves it out.
    if (touch) o.Add<Raycaster>();
  });
}

void PrepareGroup(const Attributes& element, Recipe& recipe) {
  float alpha = element.Number("alpha", 1);
  bool touch = element.Switch("touch", true);
  recipe.steps.push_back([=](Object& o) {
    CanvasGroup& group = o.Add<CanvasGroup>();
    group.SetAlpha(alpha);
    group.SetTakesTaps(touch);
  });
}

// The flow is a template parameter, so that the three layouts fit the plain function pointer in
// kQualities.
template <LayoutGroup::Flow flow>
void PrepareLayout(const Attributes& element, Recipe& recipe) {
  glm::vec2 spacing = element.Pair("spacing"), align = Align(element);
  glm::vec4 padding = element.Four("padding");
  int columns = static_cast<int>(element.Number("columns"));
  bool counts_scale = element.Switch("counts-scale"), fits = element.Switch("fits");
  recipe.steps.push_back([=](Object& o) {
    LayoutGroup& group = o.Add<LayoutGroup>();
    group.Set(flow, spacing, align, padding);
    group.SetColumns(columns);
    group.SetCountsScale(counts_scale);
    group.SetFitsContent(fits);
  });
}

void PrepareMask(const Attributes&, Recipe& recipe) {
  recipe.steps.push_back([](Object& o) { o.Add<RectMask>(); });
}

void PrepareButton(const Attributes& element, Recipe& recipe) {
  if (element.Switch("press", true)) recipe.steps.push_back([](Object& o) { o.Add<ButtonPress>(); });
}

void PrepareScroll(const Attributes& element, Recipe& recipe) {
  std::string axes = element.Text("axes", "vertical"), content = element.Text("content");
  std::string viewport = element.Text("viewport", "viewport");
  bool elastic = element.Switch("elastic", true);
  // Among the finishing steps, because viewport and content are sought among the children, which
  // have to stand by then.
  recipe.finish.push_back([=](Object& o) {
    ScrollView& scroll = o.Add<ScrollView>();
    // Another word than the two, such as "both", opens both axes.
    scroll.SetAxes(axes != "vertical", axes != "horizontal");
    scroll.SetElastic(elastic);
    // When there is no such child, the element is its own viewport.
    Object* view = o.Find(viewport) ? o.Find(viewport) : &o;
    // The viewport may have a mask already from its own element.
    view->GetOrAdd<RectMask>();
    scroll.SetViewport(view->GetRect());
    // Without a name, the viewport's first child is moved. A name that leads nowhere gives no
    // content, and ScrollView then ignores drags.
    Object* moved = !content.empty() ? o.Find(content) : view->Children().empty() ? nullptr : view->Children().front();
    scroll.SetContent(moved ? moved->GetRect() : nullptr);
  });
}

void PrepareInput(const Attributes& element, Recipe& recipe) {
  std::string written = element.Text("written"), placeholder = element.Text("placeholder");
  int limit = static_cast<int>(element.Number("limit"));
  bool lines = element.Switch("lines", false);
  recipe.finish.push_back([=](Object& o) {
    InputField& field = o.Add<InputField>();
    // A limit of 0 lets the field take text of any length.
    field.SetLimit(limit);
    field.SetParts(Part<::engine::Text>(o, written), Part(o, placeholder), lines);
  });
}

void PrepareToggle(const Attributes& element, Recipe& recipe) {
  std::string on = element.Text("on"), off = element.Text("off");
  bool checked = element.Switch("checked");
  recipe.finish.push_back([=](Object& o) {
    Toggle& toggle = o.Add<Toggle>();
    // Each path is optional; one left out hands over a null part.
    toggle.SetParts(Part(o, on), Part(o, off));
    toggle.SetOn(checked);
  });
}

void PrepareSlider(const Attributes& element, Recipe& recipe) {
  std::string bar = element.Text("bar"), handle = element.Text("handle");
  float value = element.Number("value");
  recipe.finish.push_back([=](Object& o) {
    Slider& slider = o.Add<Slider>();
    slider.SetParts(Part<Image>(o, bar), Part<Rect>(o, handle));
    slider.SetValue(value);
  });
}

void PrepareTextFrame(const std::string& path, float widest, Recipe& recipe) {
  if (path.empty()) return;
  // The text is a child, so this waits for the finishing steps too. If it is not found,
  // TextFrame::Follow does nothing.
  recipe.finish.push_back([=](Object& o) { o.Add<TextFrame>().Set(Part<::engine::Text>(o, path), widest); });
}

void PrepareSkeleton(const Attributes& element, Recipe& recipe) {
  std::string name = element.Text("skeleton"), motion = element.Text("motion", "idle");
  bool loop = element.Switch("loop", true);
  recipe.steps.push_back([=](Object& o) {
    Skeleton& skeleton = o.Add<Skeleton>();
    skeleton.Load(name);
    // Without the attribute "idle" is played; an empty motion starts nothing.
    if (!motion.empty()) skeleton.Play(motion, loop);
  });
}

// One ability an element can have, by its tag or by a word in "also". The two flags tell Prepare
// what to add beside it: something that catches taps, or no picture.
struct Quality {
  const char* name;
  void (*prepare)(const Attributes&, Recipe&);
  bool takes_taps = false;  // seen or not
  bool is_graphic = false;  // there is no picture beside it
};
// Qualities are prepared in the order of this table, whatever order the element names them in.
constexpr Quality kQualities[] = {
    {"canvas", PrepareCanvas},
    {"group", PrepareGroup},
    {"mask", PrepareMask},
    {"row", PrepareLayout<LayoutGroup::Flow::kRow>},
    {"column", PrepareLayout<LayoutGroup::Flow::kColumn>},
    {"grid", PrepareLayout<LayoutGroup::Flow::kGrid>},
    {"button", PrepareButton, true},
    {"scroll", PrepareScroll, true},
    {"input", PrepareInput, true},
    {"toggle", PrepareToggle, true},
    {"slider", PrepareSlider, true},
    {"skeleton", PrepareSkeleton, false, true},
    {"raw", PrepareRaw, false, true},
    {"text", PrepareText, false, true},
};

}  // namespace

void Prepare(const std::string& tag, const Attributes& element, Recipe& recipe) {
  // First, so that the rectangle is there before the steps that follow add their components.
  PreparePlace(tag, element, recipe);
  std::vector<std::string> names = element.Words("also");
  names.push_back(tag);
  std::vector<const Quality*> qualities;
  // Going through the table takes a quality once, even if both the tag and "also" name it. An
  // unknown tag matches nothing and gets its place, and a picture if it has a sprite or a color.
  for (const Quality& quality : kQualities) {
    if (std::find(names.begin(), names.end(), quality.name) != names.end()) qualities.push_back(&quality);
  }
  auto any = [&](auto suits) { return std::any_of(qualities.begin(), qualities.end(), suits); };
  bool graphic = any([](const Quality* q) { return q->is_graphic; });
  // A quality that takes taps sets the default, and the attribute overrules it in both directions.
  bool taps = element.Switch("taps", any([](const Quality* q) { return q->takes_taps; }));
  // A button with a sprite gets an image, which takes the taps. Without sprite and color it gets
  // an unseen TapArea, and with taps="0" neither.
  if (tag == "image" || (!graphic && (element.Has("sprite") || element.Has("color")))) {
    // With a group on the same object, alpha goes to the group, which PrepareGroup sets up.
    bool own_alpha = !any([](const Quality* q) { return q->prepare == PrepareGroup; });
    PrepareImage(element, recipe, own_alpha);
  } else if (!graphic && taps) {
    recipe.steps.push_back([](Object& o) { o.Add<TapArea>(); });
  }
  for (const Quality* quality : qualities) quality->prepare(element, recipe);
  PrepareTextFrame(element.Text("fits-text"), element.Number("widest"), recipe);
}

}  // namespace engine::templates
