// Paints layouts as the game draws them, without its code:
//   look OUT.png UI_PAUSE -main_rect/close_btn                     hides an element; + shows it
//   look OUT.png UI_LANGUAGE main_rect/lan_rect=UI_LANGUAGE_NODE*10  fills a list with another template
//   look OUT.png UI_QUIT "main_rect/desc_txt:Other text" 720x1600  sets a text; another screen
#include <cstdio>
#include <string>
#include <vector>

#include "engine/data/paths.h"
#include "engine/draw/device.h"
#include "engine/draw/texture.h"
#include "engine/ui/canvas.h"
#include "engine/ui/element.h"
#include "engine/ui/templates.h"

namespace {

using namespace engine;

// Classes of the game that a layout names: here they do nothing.
void OfferClasses(const std::string& xml) {
  const std::string kClass = " class=\"";
  for (size_t at = 0; (at = xml.find(kClass, at)) != std::string::npos;) {
    // Moves past the key, which finds the start of the name and keeps the search from meeting the
    // same place again.
    at += kClass.size();
    templates::OfferClass(xml.substr(at, xml.find('"', at) - at), [] { return std::make_unique<Component>(); });
  }
}

Object* Make(const std::string& name, Object* parent) {
  std::string xml;
  paths::ReadFile(paths::Assets() + "/layouts/" + name + ".xml", &xml);
  // Comes before the template is made, so that the classes it names are already on offer.
  // Templates that fill a list pass through here too and bring their own.
  OfferClasses(xml);
  return templates::Make(name, parent);
}

// What a pop-up lies on.
void AddBackground(Object& screen) {
  auto& picture = Object::Create("picture", &screen).Add<Rect>();
  picture.SetSize({720, 1280});
  picture.GetObject().Add<RawImage>().SetTexture(Texture::Named("mainbg"));
  auto& dim = Object::Create("dim", &screen).Add<Rect>();
  // Larger than the picture, to reach beyond it on other screens; at 0.82 opacity, 18 per cent of
  // what lies below shows through.
  dim.SetSize({2000, 2000});
  dim.GetObject().Add<Image>().SetColor({0, 0, 0, 0.82f});
}

bool Change(Object& view, const std::string& order) {
  size_t fill = order.find('='), text = order.find(':');
  // A sign that is absent gives npos, the largest value, so the smaller of the two ends the path
  // at whichever sign comes first.
  std::string path = order.substr(0, std::min(fill, text));
  if (order[0] == '-' || order[0] == '+') path = order.substr(1);
  Element element(view.Find(path));
  if (!element) return false;
  if (order[0] == '-' || order[0] == '+') {
    element->SetActive(order[0] == '+');
  } else if (text < fill) {
    // The colon came first, so an equals sign after it belongs to the text: desc_txt:a=b sets a=b.
    element.text().SetText(order.substr(text + 1));
  } else {
    // lan_rect=NODE*10 makes ten of NODE; without a star it is one, and the length below then runs
    // past the end, where substr stops by itself.
    size_t times = order.find('*', fill);
    int count = times == std::string::npos ? 1 : std::stoi(order.substr(times + 1));
    while (count-- > 0) Make(order.substr(fill + 1, times - fill - 1), element);
  }
  return true;
}

}  // namespace

int main(int argc, char** argv) {
  device::Options options{.window = false};
  std::vector<std::string> orders;
  // The picture's name is argv[1]. A size may stand anywhere after it; whatever is not a size is
  // kept in order, and the first of these names the template.
  for (int i = 2; i < argc; i++)
    if (std::sscanf(argv[i], "%dx%d", &options.size.x, &options.size.y) != 2) orders.push_back(argv[i]);
  if (orders.empty()) {
    std::fprintf(stderr, "look OUT.png TEMPLATE [-PATH] [+PATH] [PATH=TEMPLATE*COUNT] [PATH:TEXT] [720x1280]\n");
    return 2;
  }
  if (!device::Open(options)) return 1;
  device::SetFine(true);

  Object& screen = Object::Create("screen");
  screen.Add<Rect>();
  screen.Add<Canvas>().SetStage(Canvas::Stage::kRoot);
  AddBackground(screen);
  Object* view = Make(orders[0], &screen);
  if (!view) return 1;
  // Orders work on the same view one after another, so a later one meets what the earlier ones
  // changed. The first that finds no element ends the run before a picture is saved.
  for (size_t i = 1; i < orders.size(); i++) {
    if (Change(*view, orders[i])) continue;
    std::fprintf(stderr, "%s: there is no such element\n", orders[i].c_str());
    return 1;
  }
  // Runs after the last order, so that the frame shows what all of them changed.
  canvases::RunPass();
  device::DrawFrame();
  return device::SavePicture(argv[1]) ? 0 : 1;
}
