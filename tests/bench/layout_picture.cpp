// A picture of a template, without the game: what its layout looks like on its own.
//
//   layout_picture TEMPLATE PICTURE.png [720x1280]
#include <cstdio>
#include <string>

#include "engine/app/app.h"
#include "engine/data/paths.h"
#include "engine/draw/device.h"
#include "engine/ui/canvas.h"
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

}  // namespace

int main(int argc, char** argv) {
  device::Options options{.window = false};
  if (argc < 3 || (argc > 3 && std::sscanf(argv[3], "%dx%d", &options.size.x, &options.size.y) != 2)) {
    std::fprintf(stderr, "layout_picture TEMPLATE PICTURE.png [720x1280]\n");
    return 2;
  }
  if (!device::Open(options)) return 1;
  device::SetFine(true);
  OfferEmptyClasses(argv[1]);
  Object& root = Object::Create("root");
  root.Add<Canvas>().SetStage(Canvas::Stage::kRoot);
  if (!templates::Make(argv[1], &root)) return 1;
  for (int i = 0; i < 30; ++i) app::Frame(1 / 60.0, i == 29);
  return device::SavePicture(argv[2]) ? 0 : 1;
}
