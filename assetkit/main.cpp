// assetkit KIND SOURCE_FOLDER OUTPUT_FOLDER: turns one kind of asset into what the game loads.
#include <cstdio>
#include <cstring>
#include <exception>
#include <string>
#include <vector>

#include "assetkit/data/data.h"
#include "assetkit/figures/figures.h"
#include "assetkit/layouts/layouts.h"
#include "assetkit/levels/generate.h"
#include "assetkit/sounds/sounds.h"
#include "assetkit/sprites/sprites.h"
#include "assetkit/texts/texts.h"
#include "assetkit/toys/build.h"
#include "assetkit/toys/sheet.h"

namespace {

struct Kind {
  const char* name;
  void (*build)(const std::string& source, const std::string& output);  // throws when an asset is wrong
};

const std::vector<Kind> kKinds = {
    {"sprites", sprites::BuildSprites},
    {"textures", sprites::BuildTextures},
    {"toy-atlas", sprites::BuildToyAtlas},
    {"texts", texts::BuildTexts},
    {"data", data::BuildData},
    {"layouts", layouts::BuildLayouts},
    {"show", sprites::ShowPicture},
    {"figures", figures::BuildFigures},
    {"sounds", sounds::Build},
    {"toys", toys::BuildToys},
    {"toysheet", toys::PaintSheet},      // for the eye, not for the game
    {"levels", levels::GenerateLevels},  // into the sources; docs/levels.md
};

}  // namespace

int main(int argc, char** argv) {
  for (const Kind& kind : kKinds) {
    if (argc != 4 || std::strcmp(argv[1], kind.name) != 0) continue;
    try {
      kind.build(argv[2], argv[3]);
      return 0;
    } catch (const std::exception& mistake) {
      std::fprintf(stderr, "%s\n", mistake.what());
      return 1;
    }
  }
  std::fprintf(stderr, "assetkit KIND SOURCE_FOLDER OUTPUT_FOLDER\nkinds:");
  for (const Kind& kind : kKinds) std::fprintf(stderr, " %s", kind.name);
  std::fprintf(stderr, "\n");
  return 2;
}
