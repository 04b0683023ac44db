// What fingers, keys and eyes do: taps, drags, texts, trees and pictures.
#include "game/tools/drive/screen_words.h"

#include <cmath>
#include <sstream>

#include "engine/app/task.h"
#include "engine/draw/camera.h"
#include "engine/draw/device.h"
#include "engine/draw/texture.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"
#include "engine/ui/pointer.h"
#include "engine/ui/text.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/z_event_listener.h"
#include "game/levelflow/show_fly.h"
#include "game/mainscreen/main_view.h"
#include "game/tools/drive/drive.h"

using engine::Object;
namespace input = engine::input;

namespace drive {

UIViewId ViewNamed(const std::string& word) {
  // A word without the "dz_" prefix is never looked up, and dz_None is refused although it is a
  // value of the enum. Callers thus get a real view's id or a Failure.
  auto id = word.starts_with("dz_") ? UIViewIdFromName(word.substr(3)) : std::nullopt;
  if (!id || *id == dz_None) throw Failure("no such view: " + word);
  return *id;
}

namespace {

// Like Object::Find; "row#3" is the third child of that name.
Object* FindBelow(Object* at, const std::string& path) {
  std::istringstream parts(path);
  // An empty path runs no round and gives back the starting object, so "dz_Pause" alone means the
  // view itself. A step that finds nothing sets at to null, which ends the loop.
  for (std::string part; at && std::getline(parts, part, '/');) {
    size_t mark = part.find('#');
    int left = mark == std::string::npos ? 1 : std::atoi(part.c_str() + mark + 1);
    Object* found = nullptr;
    for (Object* child : at->Children()) {
      // The name is compared first, so only children of that name count down. For "row#3" left
      // goes 3, 2, 1, 0 and the third one is kept; later ones take it below zero and no longer
      // match.
      if (child->Name() == part.substr(0, mark) && --left == 0) found = child;
    }
    at = found;
  }
  return at;
}

}  // namespace

// Finds the top object from the part before the first slash, then walks down the rest with
// FindBelow. It throws when either is missing, so callers can use the reference without a check.
Object& Element(const std::string& target) {
  size_t slash = target.find('/');
  std::string head = target.substr(0, slash), path = slash == std::string::npos ? "" : target.substr(slash + 1);
  Object* top = nullptr;
  if (head == "root") {
    if (auto* root = Orvane_UIViewRoot::Instance()) top = &root->GetObject();
  } else if (auto* main = UIMgr::GetInstance().GetView<Orvane_UIMainView>(dz_Main); main && head.starts_with("page")) {
    // The number follows the four letters of "page". A page that is not there leaves top null and
    // is reported as not loaded; without a main view the word goes on to ViewNamed, which refuses
    // it for lack of the prefix.
    auto* page = dynamic_cast<engine::Component*>(main->GetPage(std::atoi(head.c_str() + 4)));
    if (page) top = &page->GetObject();
  } else if (auto* view = UIMgr::GetInstance().GetView(ViewNamed(head))) {
    top = &view->GetObject();
  }
  if (!top) throw Failure(head + " is not loaded");
  if (Object* found = FindBelow(top, path)) return *found;
  throw Failure("no such element: " + target);
}

namespace {

// Splits at the first separator, so "100,-50" with a comma gives 100 and -50. Both points and
// sizes are read this way.
glm::vec2 Pair(const std::string& word, char between) {
  size_t at = word.find(between);
  if (at == std::string::npos) throw Failure("no pair of numbers: " + word);
  return {Number(word.substr(0, at)), Number(word.substr(at + 1))};
}

// Names of views, pages and the root begin with a letter, so a leading digit or minus is enough to
// tell a point from an element.
bool IsPoint(const std::string& target) {
  return !target.empty() && (std::isdigit(static_cast<unsigned char>(target[0])) || target[0] == '-');
}

// Aims at the middle of the rectangle, wherever the object's own origin lies in it. The object
// must have a rectangle; both callers test for it first.
glm::vec2 PixelOf(const Object& element) {
  const engine::Rect& rect = *element.GetRect();
  glm::vec3 middle = element.ToWorld(glm::vec3((rect.LocalMin() + rect.LocalMax()) / 2.0f, 0));
  return engine::canvases::InterfaceCamera().WorldToPixel(middle);
}

// Points count from the upper left corner in units of the canvas, y down.
glm::vec2 PixelOf(const std::string& target) {
  // Pixels count y upwards from the bottom, hence the subtraction. With 2 pixels to a unit on a
  // screen 1280 high, "100,50" becomes 200,100 and then the pixel 200,1180.
  float unit = engine::canvases::PixelsPerUnit();
  if (IsPoint(target)) {
    glm::vec2 point = Pair(target, ',') * unit;
    return {point.x, static_cast<float>(engine::device::ScreenSize().y) - point.y};
  }
  Object& element = Element(target);
  if (!element.GetRect()) throw Failure("has no rectangle: " + target);
  return PixelOf(element);
}

// A finger that is not named is finger 0, the one that Tap and Drag use.
int FingerOf(const Words& words, size_t at) { return words.size() > at ? static_cast<int>(Number(words[at])) : 0; }

// Where each finger was last put, so that "up" can lift it without being given a target.
glm::vec2 finger_places[16];

// The range is checked before the number is used as an index. Each call plays a frame after
// posting, so the phases of one gesture fall on separate frames.
void Touch(int finger, input::TouchPhase phase, glm::vec2 pixel) {
  if (finger < 0 || finger > 15) throw Failure("no such finger");
  finger_places[finger] = pixel;
  input::PostTouch(finger, phase, pixel);
  PlayFrame();
}

// Seen: active, under canvases that are on, and not faded out.
bool Shown(const Object& object) {
  // The object's own activity is not enough: a canvas that is off or an alpha of zero hides it as
  // well.
  engine::canvases::Sight sight = engine::canvases::SightOf(object);
  return object.Active() && sight.shown && sight.alpha > 0;
}

std::string TextOf(const std::string& target) {
  Object& element = Element(target);
  if (auto* text = element.Get<engine::Text>()) return text->GetText();
  if (auto* field = element.Get<engine::InputField>()) return field->GetText();
  // Returns in its first round, with the first text below the element. This lets a script name a
  // button and read its label.
  for (auto* text : element.GetAllBelow<engine::Text>()) return text->GetText();
  throw Failure("has no text: " + target);
}

// Left, top, width and height in units of the canvas, y down.
std::string BoxOf(const std::string& target) {
  engine::Rect* rect = Element(target).GetRect();
  if (!rect) throw Failure("has no rectangle: " + target);
  float unit = engine::canvases::PixelsPerUnit();
  // The two corners are the lower left and the upper right in pixels, so the top comes from the
  // upper one. On a screen 1280 high with 2 pixels to a unit, corners 40,1000 and 240,1100 give
  // "20 90 100 50".
  glm::vec2 low = engine::canvases::InterfaceCamera().WorldToPixel(rect->GetObject().ToWorld({rect->LocalMin(), 0}));
  glm::vec2 high = engine::canvases::InterfaceCamera().WorldToPixel(rect->GetObject().ToWorld({rect->LocalMax(), 0}));
  std::ostringstream line;
  line << std::lround(low.x / unit) << " "
       << std::lround((static_cast<float>(engine::device::ScreenSize().y) - high.y) / unit) << " "
       << std::lround((high.x - low.x) / unit) << " " << std::lround((high.y - low.y) / unit);
  return line.str();
}

void PrintTree(const Object& object, int depth) {
  std::ostringstream line;
  line << std::string(static_cast<size_t>(depth) * 2, ' ') << object.Name();
  if (engine::Rect* rect = object.GetRect()) {
    // These are the rectangle's own size and anchored position, not its place on the screen, which
    // BoxOf gives.
    line << "  " << std::lround(rect->Width()) << "x" << std::lround(rect->Height()) << " at "
         << std::lround(rect->AnchoredPosition().x) << " " << std::lround(rect->AnchoredPosition().y);
  }
  if (auto* text = object.Get<engine::Text>()) line << "  \"" << text->GetText() << "\"";
  // Tells only of the object's own switch. Children of an inactive object are printed too, without
  // the mark if they are themselves switched on.
  if (!object.ActiveSelf()) line << "  (inactive)";
  Print(line.str());
  for (const Object* child : object.Children()) PrintTree(*child, depth + 1);
}

// A listener counts only while it is enabled and has a handler to call; toggles and input fields
// count by being there.
bool HearsTaps(const Object& object) {
  auto* listener = object.Get<Orvane_ZEventListener>();
  return (listener && listener->ActiveAndEnabled() && (listener->OnClick || listener->OnMouseDown)) ||
         object.Get<engine::Toggle>() || object.Get<engine::InputField>();
}

// As a target names it.
std::string PathTo(const Object& object, const Object& top) {
  // Climbs from the object to the top and puts each name in front of what it has. The object must
  // lie below top or be top itself, which gives an empty path.
  std::string path;
  for (const Object* at = &object; at != &top; at = at->Parent()) {
    int place = 0;
    for (const Object* child : at->Parent()->Children()) {
      // Counts the children of the same name up to and including this one. Only places above 1 are
      // written, since FindBelow takes a bare name for the first: the second "row" becomes
      // "row#2".
      place += child->Name() == at->Name();
      if (child == at) break;
    }
    path = "/" + at->Name() + (place > 1 ? "#" + std::to_string(place) : "") + path;
  }
  return path;
}

// What a finger can tap now: no other element lies over its middle.
void PrintButtons(const Object& object, const Object& top, const std::string& view) {
  // An object that is not seen ends the search for everything below it as well.
  if (!Shown(object)) return;
  if (object.GetRect() && HearsTaps(object)) {
    glm::vec2 middle = PixelOf(object), screen = engine::device::ScreenSize();
    bool inside = middle.x >= 0 && middle.y >= 0 && middle.x < screen.x && middle.y < screen.y;
    // What lies uppermost may be a part of the button, such as its label, so the search climbs
    // from there. It stops at the object itself or at the first parent with a PointerTarget; if
    // that is another object, the button counts as covered. Middles off the screen are not tested
    // at all.
    const Object* hit = inside ? engine::pointer::FirstUnder(middle) : nullptr;
    while (hit && hit != &object && !hit->Get<engine::PointerTarget>()) hit = hit->Parent();
    if (hit == &object) Print(view + PathTo(object, top));
  }
  for (const Object* child : object.Children()) PrintButtons(*child, top, view);
}

void Drag(const Words& words) {
  if (words.size() < 2) throw Failure("drag TARGET dx,dy [seconds]");
  glm::vec2 from = PixelOf(words[0]);
  // Only the direction of y is turned here, since this is a distance and not a place on the
  // screen.
  glm::vec2 way = Pair(words[1], ',') * engine::canvases::PixelsPerUnit() * glm::vec2(1, -1);
  // Counts 60 moves to a second, so the usual 0.3 seconds make 18. At least one move is kept,
  // which also keeps the division below from dividing by zero.
  int frames = std::max(1, static_cast<int>(std::lround((words.size() > 2 ? Number(words[2]) : 0.3) * 60)));
  Touch(0, input::TouchPhase::kBegan, from);
  // Counting from 1 to frames makes the last move land exactly on the goal, so the finger lifts
  // where it already is.
  for (int i = 1; i <= frames; ++i) {
    Touch(0, input::TouchPhase::kMoved, from + way * (static_cast<float>(i) / static_cast<float>(frames)));
  }
  Touch(0, input::TouchPhase::kEnded, from + way);
}

void Resize(const Words& words) {
  // Any other number of words leaves a size of zero, which then fails the same test as a size that
  // is too small.
  glm::vec2 size = words.size() == 1 ? Pair(words[0], 'x') : glm::vec2(0);
  if (size.x < 100 || size.y < 100) throw Failure("resize 720x1280");
  engine::device::Resize(glm::ivec2(size));
  PlayFrame();
}

}  // namespace

// The finger leaves at the pixel where it came down; seconds stretches the time between for a long
// press.
void Tap(glm::vec2 pixel, double seconds) {
  Touch(0, input::TouchPhase::kBegan, pixel);
  PlaySeconds(seconds);
  Touch(0, input::TouchPhase::kEnded, pixel);
}

// Press and release get a frame each, so the key is down for one frame before it goes up.
void PressKey(const std::string& name) {
  input::PostKey(name, true);
  PlayFrame();
  input::PostKey(name, false);
  PlayFrame();
}

void AddScreenWords() {
  AddCommand("wait", [](const Words& w) { PlaySeconds(Number(w.at(0))); });
  AddCommand("frame", [](const Words& w) {
    // Without a number one frame is played; zero or less plays none.
    for (int n = w.empty() ? 1 : static_cast<int>(Number(w[0])); n > 0; --n) PlayFrame();
  });
  AddCommand("tap", [](const Words& w) { Tap(PixelOf(w.at(0))); });
  AddCommand("down", [](const Words& w) { Touch(FingerOf(w, 1), input::TouchPhase::kBegan, PixelOf(w.at(0))); });
  AddCommand("up", [](const Words& w) {
    int finger = FingerOf(w, 0);
    // The mask keeps the index inside the 16 places even for a wrong number, because the argument
    // is read before Touch can refuse it.
    Touch(finger, input::TouchPhase::kEnded, finger_places[finger & 15]);
  });
  AddCommand("drag", Drag);
  AddCommand("wheel", [](const Words& w) {
    input::PostWheel(PixelOf(w.at(0)), static_cast<float>(Number(w.at(1))));
    PlayFrame();
  });
  AddCommand("fly", [](const Words& w) {
    Orvane_ShowFlyParam param;
    param.icon = engine::Sprite::Named(w.at(0));
    param.count = static_cast<int>(Number(w.at(1)));
    param.from = {PixelOf(w.at(2)), 0};
    param.to = {PixelOf(w.at(3)), 0};
    if (!CommonUtil::FlyWithParam(param)) throw Failure("nothing flies");
  });
  AddCommand("type", [](const Words& w) {
    // The tap comes first, so the field has been touched before the text arrives.
    Tap(PixelOf(w.at(0)));
    input::PostText(w.at(1));
    PlayFrame();
  });
  AddCommand("key", [](const Words& w) { PressKey(w.at(0)); });
  AddCommand("resize", Resize);
  AddCommand("fine", [](const Words& w) { engine::device::SetFine(w.at(0) == "on"); });
  AddCommand("buttons", [](const Words&) {
    for (UIViewId id : UIMgr::GetInstance().GetOpenViews()) {
      const Object& view = UIMgr::GetInstance().GetView(id)->GetObject();
      // NameOf gives the name without its prefix, so it is put back here. The printed lines can
      // then be used as targets as they stand.
      PrintButtons(view, view, "dz_" + std::string(NameOf(id)));
    }
  });
  AddCommand("text", [](const Words& w) { Print(TextOf(w.at(0))); });
  AddCommand("rect", [](const Words& w) { Print(BoxOf(w.at(0))); });
  AddCommand("tree", [](const Words& w) { PrintTree(Element(w.at(0)), 0); });
  AddCommand("shot", [](const Words& w) {
    // The canvases are brought up to date before the drawing, and the drawing is done before the
    // picture is saved. PlayFrame is not called, so a picture costs the script no frame.
    engine::canvases::RunPass();
    engine::device::DrawFrame();
    if (!engine::device::SavePicture(FileOf(w.at(0)))) throw Failure("cannot write " + w[0]);
  });

  AddCondition("shown", [](const Words& w) { return Shown(Element(w.at(0))); });
  // Element still has to find the target: a view that is not loaded is a Failure here and does not
  // count as hidden.
  AddCondition("hidden", [](const Words& w) { return !Shown(Element(w.at(0))); });
  // The box is compared as one text of four numbers, so the wanted box has to arrive as a single
  // word.
  AddCondition("rect", [](const Words& w) { return Compare(BoxOf(w.at(0)), w.at(1), w.at(2)); });
  AddCondition("text", [](const Words& w) { return Compare(TextOf(w.at(0)), w.at(1), w.at(2)); });

  AddCount("objects", [] { return engine::scene::ObjectCount(); });
  AddCount("tasks", [] { return engine::tasks::Count(); });
  AddCount("textures", [] { return engine::Texture::Count(); });
  AddCount("locks", [] {
    // Without a root there is nothing that could hold a lock, so the count is 0.
    auto* root = Orvane_UIViewRoot::Instance();
    return root ? root->InputLockCount() : 0;
  });
}

}  // namespace drive
