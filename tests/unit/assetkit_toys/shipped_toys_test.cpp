// The toys that the build made: what the game and the other toys need of each.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "engine/data/mesh_file.h"
#include "engine/data/paths.h"

namespace {

namespace fs = std::filesystem;

TEST(ShippedToys, AreEnoughAndHoldThoseTheGameAsksForByName) {
  const fs::path toys = fs::path(engine::paths::Assets()) / "toys";
  // Counts the directory entries by walking to the end iterator, which the empty braces stand for.
  EXPECT_GE(std::distance(fs::directory_iterator(toys / "pictures"), {}), 120);
  for (const char* id : {"AdorableItems_watermelon", "AdorableItems_key", "OtherPack_lightning", "OtherPack_extraTime"})
    EXPECT_TRUE(fs::exists(toys / (std::string(id) + ".mesh"))) << id;
}

TEST(ShippedToys, CanBeSeenTappedAndDrawnFast) {
  for (const fs::directory_entry& entry : fs::directory_iterator(fs::path(engine::paths::Assets()) / "toys")) {
    if (entry.path().extension() != ".mesh") continue;
    // Adds the toy's name to failures in this pass of the loop, whose checks do not mention it
    // themselves.
    SCOPED_TRACE(entry.path().stem().string());
    std::string error;
    auto mesh = engine::ReadMesh(entry.path(), &error);
    ASSERT_TRUE(mesh) << error;
    const uint32_t most[] = {2136, 1000, 600};
    for (size_t i = 0; i < 3; i++) EXPECT_LE((mesh->levels[i].solid.count + mesh->levels[i].clear.count) / 3, most[i]);
    EXPECT_LE(mesh->shadow.count / 3, 260u);
    glm::vec3 sides = mesh->high - mesh->low;
    float widths[] = {sides.x, sides.y, sides.z};
    // Sorting makes the checks independent of how a toy lies: the last width is the longest and
    // the middle one decides whether it can be tapped. Sides of 1.2, .1 and .4 pass, since the
    // thinnest is not limited.
    std::sort(widths, widths + 3);
    EXPECT_GE(widths[2], 0.9f);
    EXPECT_LE(widths[2], 1.55f);
    EXPECT_GE(widths[1], 0.3f) << "hard to tap";
    for (auto& hull : mesh->hulls) EXPECT_LE(hull.size(), 24u);
  }
}

}  // namespace
