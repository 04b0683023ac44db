// A picture of a template, without the game: what its layout looks like on its own, over the dimmed home island.
//
//   layout_picture UI_PAUSE out.png 720x1600                                another screen
//   layout_picture UI_PAUSE out.png -main_rect/close_btn                     hides an element; + shows it
//   layout_picture UI_QUIT out.png "main_rect/desc_rect/desc_txt:Stay?"      sets a text
//   layout_picture UI_LANGUAGE out.png main_rect/lan_rect=UI_LANGUAGE_NODE*10  fills a list with another template
#include <cstdio>
#include <string>

#include "engine/app/app.h"
#include "engine/data/paths.h"
#include "engine/draw/device.h"
#include "engine/draw/texture.h"
#include "engine/ui/element.h"
#include "engine/ui/templates.h"

using namespace engine;

namespace {

// The classes of the game are not here: empty ones stand in for all that the layout names.
void OfferEmptyClasses(const std::string& name) {
  std::string text;
  paths::ReadFile(paths::Assets() + "/layouts/" + name + ".xml", &text);
  const std::string mark = " class=\"";
  for (size_t at = text.find(mark); at != std::string::npos; at = text.find(mark, at + 1)) {
    size_t first = at + mark.size();
    templates::OfferClass(text.substr(first, text.find('"', first) - first),
                          [] { return std::make_unique<Component>(); });
  }
}

Object* Make(const std::string& name, Object* parent) {
  OfferEmptyClasses(name);
  return templates::Make(name, parent);
}

void AddBackground(Object& screen) {
  auto& island = Object::Create("island", &screen).Add<Rect>();
  island.SetSize({720, 1280});
  island.GetObject().Add<RawImage>().SetTexture(Texture::Named("mainbg"));
  auto& dim = Object::Create("dim", &screen).Add<Rect>();
  dim.SetSize({2000, 2000});
  dim.GetObject().Add<Image>().SetColor({0, 0, 0, 0.82f});
}

// False when there is no such element.
bool Change(const Object& view, const std::string& order) {
  size_t fill = order.find('='), text = order.find(':');
  bool shows = order[0] == '+', hides = order[0] == '-';
  Element element(view.Find(shows || hides ? order.substr(1) : order.substr(0, std::min(fill, text))));
  if (!element) return false;
  if (shows || hides) {
    element->SetActive(shows);
  } else if (text < fill) {
    element.text().SetText(order.substr(text + 1));
  } else if (fill != std::string::npos) {
    size_t times = std::min(order.find('*', fill), order.size());
    int count = times == order.size() ? 1 : std::atoi(order.c_str() + times + 1);
    for (int i = 0; i < count; i++) Make(order.substr(fill + 1, times - fill - 1), element);
  }
  return true;
}

}  // namespace

int main(int argc, char** argv) {
  if (argc < 3) {
    std::fprintf(stderr,
                 "layout_picture TEMPLATE PICTURE.png [-PATH] [+PATH] [PATH:TEXT] [PATH=TEMPLATE*N] [720x1280]\n");
    return 2;
  }
  device::Options options{.window = false};
  std::vector<std::string> orders;
  for (int i = 3; i < argc; i++) {
    if (std::sscanf(argv[i], "%dx%d", &options.size.x, &options.size.y) != 2) orders.push_back(argv[i]);
  }
  if (!device::Open(options)) return 1;
  device::SetFine(true);
  Object& root = Object::Create("root");
  root.Add<Canvas>().SetStage(Canvas::Stage::kRoot);
  AddBackground(root);
  Object* view = Make(argv[1], &root);
  if (!view) return 1;
  for (const std::string& order : orders) {
    if (Change(*view, order)) continue;
    std::fprintf(stderr, "%s: there is no such element\n", order.c_str());
    return 1;
  }
  for (int i = 0; i < 30; ++i) app::Frame(1 / 60.0, i == 29);
  return device::SavePicture(argv[2]) ? 0 : 1;
}
