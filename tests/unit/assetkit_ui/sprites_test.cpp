/*
 * Builds atlas pages from small SVG drawings and reads the index and the pages back. The fixture
 * lays out two drawings in nested folders and a file of further names, and each test then changes
 * that tree and builds again. Checked are sizes, borders, pixel values, partial rebuilding and
 * error messages that name the faulty file.
 */
#include "assetkit/sprites/sprites.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "assetkit/files.h"
#include "engine/data/atlas_file.h"
#include "tests/unit/folder.h"

namespace sprites {
namespace {

namespace fs = std::filesystem;

struct Sprites : testing::Test {
  const Folder folder;
  // The order matters: folder comes first, then root, then the two paths made from it.
  const std::string root = folder.Path(), from = root + "/from", to = root + "/to";
  Sprites() {
    fs::create_directories(from + "/home/top");
    Draw("/home/panel.svg", "Nine-slice: left 4, top 2, right 3, bottom 6.", "#FF0000");
    Draw("/home/top/coin.svg", "A coin.", "#00FF0080");
    WriteChanged(from + "/names.txt", "# names\nUI_ICON_COIN coin\n");
  }
  // The drawing's description goes into an SVG comment, which is where the build finds the
  // nine-slice widths.
  void Draw(const std::string& file, const std::string& comment, const std::string& color) {
    WriteChanged(from + file, "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"10\" height=\"20\"><!-- " + comment +
                                  " --><rect width=\"10\" height=\"20\" fill=\"" + color + "\"/></svg>");
  }
  std::string ErrorOf() {
    try {
      BuildSprites(from, to);
    } catch (const std::exception& mistake) {
      return mistake.what();
    }
    return "";
  }
};

TEST_F(Sprites, BecomePagesWithSizesBordersAndFurtherNames) {
  BuildSprites(from, to);
  engine::AtlasIndex index;
  std::string error;
  ASSERT_TRUE(index.Read(to, &error)) << error;
  ASSERT_TRUE(index.Find("panel"));
  EXPECT_EQ(index.Find("panel")->size, glm::vec2(10, 20));
  // The border is stored as left, bottom, right, top, while the drawing's comment names top before
  // right and bottom last.
  EXPECT_EQ(index.Find("panel")->border, glm::vec4(4, 6, 3, 2));
  const engine::AtlasSprite* coin = index.Find("UI_ICON_COIN");
  ASSERT_TRUE(coin);
  // The page is named after the folders of its drawings, joined by an underscore, with a number
  // behind.
  EXPECT_EQ(coin->page, "home_top-1.picture");
  auto page = engine::ReadPicture(to + "/" + coin->page, &error);
  ASSERT_TRUE(page);
  // The byte offset of the pixel at column 7, row 15 of the coin, with four bytes to a pixel. The
  // sprite's own corner on the page is added first.
  size_t middle = static_cast<size_t>(4 * ((coin->y + 15) * page->width + coin->x + 7));
  // Alpha 80 in hexadecimal is 128, and full green times 128/255 is 128 as well.
  EXPECT_EQ(std::vector<int>(page->rgba.begin() + middle, page->rgba.begin() + middle + 4),
            (std::vector<int>{0, 128, 0, 128}));  // premultiplied

  // Only what changed is made again; what is gone is gone.
  auto old = fs::last_write_time(to + "/home-1.picture");
  fs::remove_all(from + "/home/top");
  // The further name has to go along with the drawing, since a name for a missing drawing is a
  // mistake.
  WriteChanged(from + "/names.txt", "");
  BuildSprites(from, to);
  EXPECT_EQ(fs::last_write_time(to + "/home-1.picture"), old);
  engine::AtlasIndex later;
  ASSERT_TRUE(later.Read(to, &error));
  EXPECT_FALSE(later.Find("coin"));
}

TEST_F(Sprites, MistakesNameTheFile) {
  WriteChanged(from + "/names.txt", "A coin\nB cion\n");
  EXPECT_THAT(ErrorOf(), testing::EndsWith("names.txt:2: there is no drawing \"cion\""));
  WriteChanged(from + "/names.txt", "");
  // Sprites are found by file name without the folder, so this one collides with the coin in
  // home/top.
  Draw("/home/coin.svg", "Again.", "red");
  EXPECT_THAT(ErrorOf(), testing::HasSubstr("coin.svg has the same name"));
  Draw("/home/coin.svg", "Nine-slice: left 4, top 2.", "red");
  // Removes the other coin, so that the clash is gone and the incomplete nine-slice is what gets
  // reported.
  fs::remove_all(from + "/home/top");
  EXPECT_THAT(ErrorOf(), testing::HasSubstr("coin.svg: the nine-slice has no width for \"bottom \""));
  WriteChanged(from + "/home/coin.svg", "<svg width=\"1\" height=\"1\"><rect</svg>");
  EXPECT_THAT(ErrorOf(), testing::HasSubstr("coin.svg: "));
}

}  // namespace
}  // namespace sprites
