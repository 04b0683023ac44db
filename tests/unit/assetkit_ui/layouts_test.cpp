/*
 * Checks the layout compiler and the binding writer on XML held in strings. Each compile starts a
 * new compiler with made-up sprites, texts and figures, reads styles and parts, then the layout
 * under test, and returns its first template. The tests compare the expanded XML, the element
 * paths, the positions worked out from boxes, the error messages and the generated C++ class.
 */
#include <gmock/gmock.h>

#include "assetkit/layouts/binding.h"
#include "assetkit/layouts/compile.h"

namespace layouts {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

Compiler MakeCompiler() {
  // Static because the text lookup hands out a pointer to it, which must stay valid after this
  // function returns.
  static const std::string kPause = "Pause";
  return Compiler({
      [](const std::string& name, glm::vec2* size) {
        if (name != "panel" && name != "icon") return false;
        // The size is optional: with a null pointer the lookup just tells whether the sprite
        // exists.
        if (size) *size = name == "panel" ? glm::vec2(160, 160) : glm::vec2(128, 128);
        return true;
      },
      [](const std::string& key) { return key == "PauseTitle" ? &kPause : nullptr; },
      [](const std::string& name) { return name == "hand"; },
  });
}

// "small" builds on "title" and replaces its font size. The ink of "panel" is meant for the texts
// that lie on it.
const char* const kStyles = R"(<styles>
  <image name="panel" sprite="panel" ink="#7A3A1C"/>
  <text name="title" font="title" font-size="52" outline="10"/>
  <text name="small" style="title" font-size="42"/>
  <text name="filling" stretch="9 9 9 9"/>
</styles>)";
// The attributes beside the name are parameters with defaults: width is 400 unless a use gives
// another, and {width} is replaced by it.
const char* const kParts = R"(<parts>
  <part name="plate" key="" width="400">
    <image name="tittle" style="panel" size="{width} 160"><text name="tittle_txt" style="small" key="{key}"/></image>
  </part>
</parts>)";

Template Compile(const std::string& layout) {
  Compiler compiler = MakeCompiler();
  compiler.Read("styles.xml", kStyles);
  compiler.Read("parts.xml", kParts);
  compiler.Read("test.xml", layout);
  // Takes the first template of the layout. With none there, at() throws instead of reading past
  // the end.
  return compiler.Compile(compiler.TemplatesOf("test.xml").at(0));
}

// Returns an empty string when the layout compiles, so a mistake that goes unnoticed fails the
// comparison in the caller.
std::string ErrorOf(const std::string& layout) {
  try {
    Compile(layout);
  } catch (const std::exception& mistake) {
    return mistake.what();
  }
  return "";
}

TEST(Layouts, StylesAndPartsAreExpandedAndTextsTakeTheInkBelow) {
  // Attributes of the use that are not parameters, at and NormalSp, go to the part's outermost
  // element, and its child is added after the part's own. The panel's ink is not written out
  // itself but becomes the outline colour of the text.
  Template pause = Compile(R"(<view template="UI_PAUSE" class="Orvane_UIPauseView">
    <use part="plate" key="PauseTitle" at="0 310" NormalSp="row"><image name="icon_img" sprite="icon"/></use>
  </view>)");
  EXPECT_EQ(pause.xml,
            "<rect name=\"UI_PAUSE\" class=\"Orvane_UIPauseView\" stretch=\"0 0 0 0\">\n"
            " <image name=\"tittle\" size=\"400 160\" at=\"0 310\" NormalSp=\"row\" sprite=\"panel\">\n"
            "  <text name=\"tittle_txt\" font-size=\"42\" font=\"title\" outline=\"10\" outline-color=\"#7A3A1C\" "
            "text=\"Pause\" Key=\"PauseTitle\" />\n"
            "  <image name=\"icon_img\" sprite=\"icon\" />\n"
            " </image>\n"
            "</rect>\n");
  // Paths leave out the root and follow the order of the document, parents before children.
  EXPECT_THAT(pause.paths, ElementsAre("tittle", "tittle/tittle_txt", "tittle/icon_img"));
}

// Boxes count from the upper left corner of the whole screen, y down.
TEST(Layouts, BoxesHangFromTheirParents) {
  std::string xml = Compile(R"(<view template="UI_A">
    <image name="middle" box="40 340 640 600">
      <image name="corner" box="50 350 100 40" anchor="0 1" pivot="0 1"/>
      <rect name="stretched" stretch="100 0 - 0"><rect name="in" box="360 640 0 0"/></rect>
    </image>
    <text name="boxed" style="filling" box="310 600 100 80"/>
    <image name="sized" sprite="icon" at="0 100"><rect name="in" box="360 540 0 0"/></image>
  </view>)")
                        .xml;
  // The box's middle is 40 + 320 = 360 across and 340 + 300 = 640 down, the centre of the screen,
  // so the offset is zero.
  EXPECT_THAT(xml, HasSubstr("name=\"middle\" at=\"0 0\" size=\"640 600\""));
  // Anchor and pivot are both the upper left corner: 50 - 40 gives 10 across, and 340 - 350 gives
  // -10, since offsets count upwards while boxes count down.
  EXPECT_THAT(xml, HasSubstr("name=\"corner\" anchor=\"0 1\" pivot=\"0 1\" at=\"10 -10\" size=\"100 40\""));
  EXPECT_THAT(xml, HasSubstr("<rect name=\"in\" at=\"0 0\" size=\"0 0\" />\n  </rect>"));
  // The icon has no size of its own here and takes the sprite's. Lying 100 above the centre, its
  // middle is at 640 - 100 = 540, just where the inner box is.
  EXPECT_THAT(xml, HasSubstr("<rect name=\"in\" at=\"0 0\" size=\"0 0\" />\n </image>"));
  // The box wins over the stretch that the style brings, which must not appear in the result.
  EXPECT_THAT(xml, HasSubstr("<text name=\"boxed\" at=\"0 0\" size=\"100 80\" />"));
}

TEST(Layouts, MistakesNameFileLineAndReason) {
  struct {
    const char* line;
    const char* error;
  } cases[] = {
      {"<image name=\"a\" siz=\"1 2\"/>", "test.xml:2: <image a> knows no siz"},
      {"<image name=\"a\" size=\"12\"/>", "test.xml:2: <image a> needs 2 numbers in size=\"12\""},
      {"<image color=\"red\"/>", "test.xml:2: <image> needs a colour"},
      {"<image sprite=\"panell\"/>", "shows \"panell\", which assets/sprites does not have"},
      {"<particles picture=\"icon icno\"/>", "shows \"icno\", which assets/sprites does not have"},
      {"<particles darg=\"2\"/>", "knows no darg"},
      {"<skeleton skeleton=\"hadn\"/>", "shows \"hadn\", which assets/figures does not have"},
      {"<text key=\"Nothing\"/>", "shows \"Nothing\", which assets/texts does not have"},
      {"<text style=\"panel\"/>", "has no style \"panel\""},
      {"<imag/>", "test.xml:2: <imag> is no kind of element"},
      {"<use part=\"x\"/>", "uses the part \"x\", which no file describes"},
      {"<use part=\"plate\" kye=\"PauseTitle\"/>",
       "knows no kye=\"…\" (data of the code begins with a capital letter)\n  used in test.xml:2"},
      {"<use template=\"UI_A\" name=\"again\"/>", "contains itself"},
      {"<rect name=\"a\"/><rect name=\"a\"/>", "has a sibling of the same name"},
      {"<row><rect name=\"a\" box=\"1 2 3 4\"/></row>", "cannot have a box"},
      {"<toggle on=\"on_img\"/>", "has no \"on_img\" for its on"},
      {"<rect>", "test.xml:3: "},
  };
  for (auto& [line, error] : cases) {
    std::string layout = std::string("<view template=\"UI_A\">\n") + line + "\n</view>";
    EXPECT_THAT(ErrorOf(layout), HasSubstr(error));
  }
}

TEST(Layouts, BindingsHaveOneGetterForEachNamedElement) {
  // An element below a nameless one has no path to be found by, so "unreachable" and its parent
  // get no getter. That leaves two.
  Template view = Compile(R"(<view template="UI_A" class="Orvane_UIAView">
    <rect name="main rect"><rect><rect name="unreachable"/></rect><text name="2_txt"/></rect>
  </view>)");
  // Spaces and slashes become underscores in getter names, while the path keeps them. The parent's
  // name in front also keeps 2_txt from starting with a digit.
  EXPECT_EQ(WriteBindings("assets/ui/a.xml", {view}),
            "// The elements of assets/ui/a.xml. Written by assetkit.\n"
            "#pragma once\n\n#include \"game/core/binding.h\"\n\n"
            "class Orvane_UIAViewBinding : public ViewBinding<2> {\n public:\n"
            "  UIElement main_rect() { return At(0, \"main rect\"); }\n"
            "  UIElement main_rect_2_txt() { return At(1, \"main rect/2_txt\"); }\n"
            "};\n");
  // Shares its class with the first view but has just "main rect" in common with it.
  Template other =
      Compile(R"(<view template="UI_C" class="Orvane_UIAView"><rect name="main rect"/><rect name="b"/></view>)");
  std::string shared = WriteBindings("a.xml", {view, other});
  EXPECT_THAT(shared, HasSubstr("ViewBinding<1>")) << "what both of them have";
  // The first and the last match are the same, so the two views yield a single class.
  EXPECT_EQ(shared.find("class "), shared.rfind("class ")) << shared;
  // Both names turn into the getter a_b, which C++ could not tell apart, so writing must fail.
  Template clash = Compile(R"(<widget template="UI_B" class="B"><rect name="a_b"/><rect name="a b"/></widget>)");
  EXPECT_THROW(WriteBindings("b.xml", {clash}), std::runtime_error);
}

}  // namespace
}  // namespace layouts
