/*
 * Checks the toy recipe parser without building a mesh. One table pairs faulty recipes with the
 * start of the complaint they must raise, including the line number. The other test parses a
 * single part and asks its body for the distance at chosen points, which shows where a shape
 * landed.
 */
#include "assetkit/toys/recipe.h"

#include <gtest/gtest.h>

namespace toys {
namespace {

TEST(Recipe, NamesFileLineAndReasonOfAMistake) {
  // The second text follows directly on the file name. An empty recipe has no line to blame and
  // reports 0, and a part without a shape is blamed on the line that opens it.
  const std::pair<const char*, const char*> mistakes[] = {
      {"", ":0: a toy needs a part"},
      {"ball 1", ":1: this belongs below a part"},
      {"part a", ":1: expected a colour"},
      {"part a pinkish", ":1: \"pinkish\" is no colour"},
      {"part a #12345g", ":1: \"#12345g\" is no colour"},
      {"part a sun gloss 2", ":1: gloss goes from 0 to 1"},
      {"part a sun", ":1: the part \"a\" has no shape"},
      {"part a sun\nball 1\npart a sun\nball 1", ":3: there is already a part \"a\""},
      {"part a sun\n\nbowl 1", ":3: \"bowl\" is no shape"},
      {"part a sun\nball 1,2", ":2: \"1,2\" has 2 numbers"},
      {"part a sun\nball 1,,2", ":2: \"1,,2\" is no list of numbers"},
      {"part a sun\nball 1 2", ":2: a ball takes 1 to 1 points"},
      {"part a sun\nball 0", ":2: a ball has a radius above 0"},
      {"part a sun\nball 1 at", ":2: expected numbers"},
      {"part a sun\nball 1 upwards", ":2: a shape has no \"upwards\""},
      {"part a sun\n- ball 1", ":2: there is nothing yet to cut from"},
      {"part a sun\nlike b", ":2: there is no part \"b\" above"},
      {"part a sun\nball 1\npaint white", ":3: this paint has no shape"},
      {"part a sun\nball 1\nramp red 0,0,0 0,1,0", ":3: \"red\" is no colour"},
      {"size 9\npart a sun\nball 1", ":1: a toy is 0.5 to 2 units long"},
  };
  for (auto& [text, complaint] : mistakes) {
    try {
      ParseRecipe("Food/plum.toy", "Food_plum", text);
      ADD_FAILURE() << "took: " << text;
    } catch (const Mistake& mistake) {
      // Searching backwards from position 0 finds the text only at the very start, so this asks
      // for a prefix and lets the message go on after it.
      EXPECT_EQ(std::string(mistake.what()).rfind("Food/plum.toy" + std::string(complaint), 0), 0u) << mistake.what();
    }
  }
}

// Puts a part line before the shapes and measures from p to the surface: positive outside,
// negative inside.
float DistanceAt(const char* shapes, glm::vec3 p) {
  return ParseRecipe("", "", std::string("part a sun\n") + shapes).parts[0].body.At(p);
}

TEST(Recipe, PlacesShapesWhereTheLineSays) {
  EXPECT_NEAR(DistanceAt("ball .5 at 1,0,0", {2, 0, 0}), 0.5f, 1e-5f);
  EXPECT_NEAR(DistanceAt("ball .5 at 1,0,0 mirror", {-1, 0, 0}), -0.5f, 1e-5f);
  // Four copies stand a quarter turn apart about the y axis, so one has its centre at this point,
  // .5 deep.
  EXPECT_NEAR(DistanceAt("ball .5 at 1,0,0 ring 4", {0, 0, 1}), -0.5f, 1e-5f);
  EXPECT_NEAR(DistanceAt("ball .5 at 0,1,0 ringz 2", {0, -1, 0}), -0.5f, 1e-5f);
  // The sizes are half lengths: upright, the box ends at y = 1, which is .5 below the point.
  EXPECT_NEAR(DistanceAt("box 1,.1,.1 rot 0,0,90", {0, 1.5f, 0}), 0.5f, 1e-5f);
  EXPECT_NEAR(DistanceAt("cyl .5,1 round 0", {0, 1.25f, 0}), 0.25f, 1e-5f);
  EXPECT_NEAR(DistanceAt("lathe 0,-1 .5,-1 .5,1 0,1 hard", {0, 0, 0.75f}), 0.25f, 1e-5f);
  // The point is 1 deep in the large ball but .5 deep in the hole, so the nearest surface is the
  // hole's, .5 away.
  EXPECT_NEAR(DistanceAt("ball 1\n- ball .5", {0, 0, 0}), 0.5f, 1e-5f);
  EXPECT_NEAR(DistanceAt("ball 1\n& below", {0, 0.25f, 0}), 0.25f, 1e-5f);
  // Without the blend this point would lie just outside both balls, at about .0025. The blend must
  // fill the crease between them.
  EXPECT_LT(DistanceAt("ball .5\n+ ball .5 at 1,0,0 blend .5", {0.5f, 0.05f, 0}), -0.05f);
}

}  // namespace
}  // namespace toys
