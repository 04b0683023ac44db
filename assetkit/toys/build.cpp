/*
 * Makes a mesh, a picture and a card for each recipe, and from all cards the catalogue. The jobs
 * are found and sorted, then run on all cores, each filling in its own card or its own mistake. A
 * job whose stored card still names the same ingredients takes that card over and builds nothing.
 * Once all jobs have ended without a mistake, leftovers of vanished recipes are removed and the
 * catalogue is written from the cards in memory.
 */
#include "assetkit/toys/build.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <glm/geometric.hpp>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>
#include <vector>

#include "assetkit/parallel.h"
#include "assetkit/toys/digest.h"
#include "assetkit/toys/model.h"
#include "assetkit/toys/pose.h"
#include "assetkit/toys/recipe.h"
#include "engine/data/paths.h"
#include "engine/draw/toy_light.h"

namespace toys {
namespace {

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

// RunJob fills `card`, either from disk or anew; BuildToys fills `mistake` if the job throws.
// WriteCatalogue relies on every card being filled.
struct Job {
  fs::path recipe;
  std::string id;
  Json card;  // what the catalogue says about the toy, and what it was made from
  std::string mistake;
};

std::vector<Job> FindJobs(const fs::path& source) {
  std::vector<Job> jobs;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(source)) {
    const fs::path& path = entry.path();
    if (path.extension() == ".toy")
      jobs.push_back({path, path.parent_path().filename().string() + "_" + path.stem().string(), {}, {}});
  }
  // Sorting by id makes the catalogue and the list of mistakes independent of the order in which
  // the disk lists files.
  std::sort(jobs.begin(), jobs.end(), [](const Job& a, const Job& b) { return a.id < b.id; });
  return jobs;
}

// The toys fall into ten groups by their main colour, "random_0" to "random_9": a level that takes one of each shows
// things that nobody mixes up.
std::string FindColourGroup(const engine::MeshData& mesh) {
  // Red, green and blue from 0 to 1. The place in this list is the number in the tag, so
  // reordering it renames the groups.
  const glm::vec3 groups[10] = {{.95f, .22f, .25f}, {1, .50f, .10f},    {1, .78f, .12f},    {.36f, .75f, .18f},
                                {.13f, .78f, .68f}, {.15f, .55f, .95f}, {.55f, .30f, .90f}, {1, .42f, .70f},
                                {.60f, .36f, .20f}, {.95f, .94f, .92f}};
  float areas[10] = {};
  const engine::IndexRange solid = mesh.levels[0].solid;
  for (uint32_t i = solid.first; i < solid.first + solid.count; i += 3) {
    const engine::MeshVertex *a = &mesh.vertices[mesh.indices[i]], *b = &mesh.vertices[mesh.indices[i + 1]],
                             *c = &mesh.vertices[mesh.indices[i + 2]];
    // The first corner's colour speaks for the whole triangle. Bytes 255, 128, 26 become about 1,
    // .50, .10, which is nearest to group 1.
    const glm::vec3 colour = glm::vec3(a->colour[0], a->colour[1], a->colour[2]) / 255.0f;
    auto nearest = std::min_element(groups, groups + 10, [&](glm::vec3 x, glm::vec3 y) {
      return glm::distance(x, colour) < glm::distance(y, colour);
    });
    // The cross product's length is twice the triangle's area. The factor is the same for all ten
    // sums and does not affect which is largest.
    areas[nearest - groups] += glm::length(glm::cross(b->Position() - a->Position(), c->Position() - a->Position()));
  }
  // In a tie the lower number wins; a mesh without solid triangles therefore gets "random_0".
  return "random_" + std::to_string(std::max_element(areas, areas + 10) - areas);
}

Json MakeCard(const Recipe& recipe, const engine::MeshData& mesh) {
  Json card;
  card["Type"] = recipe.special ? 0 : 1;
  card["Tags"] = recipe.tags;
  // Special toys get no colour tag, so choosing by colour group does not find them.
  if (!recipe.special) card["Tags"].push_back(FindColourGroup(mesh));
  SlotPose pose = FindSlotPose(mesh, recipe.view);
  // Rounds in double to keep the numbers short: .27f is 0.2700000107 as a double, and becomes 270
  // / 1000, written as 0.27.
  auto rounded = [](float value) { return std::round(double(value) * 1000) / 1000; };
  card["Slot"] = {{"PosX", rounded(pose.offset.x)},  {"PosY", rounded(pose.offset.y)},
                  {"PosZ", rounded(pose.offset.z)},  {"RotX", rounded(pose.degrees.x)},
                  {"RotY", rounded(pose.degrees.y)}, {"RotZ", rounded(pose.degrees.z)},
                  {"Scale", rounded(pose.scale)}};
  return card;
}

void RunJob(Job* job, const fs::path& output) {
  std::string text, card;
  if (!engine::paths::ReadFile(job->recipe.string(), &text))
    throw std::runtime_error(job->recipe.string() + ": cannot be read");
  const std::string mesh = output / (job->id + ".mesh"), picture = output / "pictures" / (job->id + ".png");
  const std::string card_file = output / "cards" / (job->id + ".json");
  // The whole recipe text is kept, not a hash, together with the code's digest and the toy light.
  // A change in any of them makes the toy anew.
  const std::string made_from = std::string(CODE_DIGEST) + engine::kToyLight + text;
  if (engine::paths::ReadFile(card_file, &card) && fs::exists(mesh) && fs::exists(picture)) {
    // With exceptions off, a damaged card parses to a value that is no object, and the toy is
    // simply built again.
    job->card = Json::parse(card, nullptr, false);
    if (job->card.is_object() && job->card.value("From", "") == made_from) return;
  }
  Recipe recipe = ParseRecipe(job->recipe.string(), job->id, text);
  Model model = BuildModel(recipe);
  Picture portrait = PaintPortrait(model.fine, recipe.view, 256);
  job->card = MakeCard(recipe, model.mesh);
  job->card["From"] = made_from;
  std::string error;
  if (!engine::WriteMesh(mesh, model.mesh, &error)) throw std::runtime_error(error);
  // The card comes last, and || skips it if the picture fails: new ingredients are recorded only
  // after the mesh and the picture were written.
  if (!WritePng(picture, portrait) || !engine::paths::WriteFile(card_file, job->card.dump()))
    throw std::runtime_error(output.string() + ": cannot be written");
}

void RemoveLeftovers(const std::vector<Job>& jobs, const fs::path& output) {
  // Every toy id has an underscore, which Entity.json, AdjustEntity.json and the two subfolders
  // lack; that is what spares them. Any other file here with an underscore in its name would be
  // deleted. Each folder is listed completely before anything is removed from it.
  std::set<std::string> ids;
  for (const Job& job : jobs) ids.insert(job.id);
  for (const fs::path& folder : {output, output / "pictures", output / "cards"})
    for (const fs::directory_entry& entry : std::vector(fs::directory_iterator(folder), {}))
      if (entry.path().stem().string().find('_') != std::string::npos && !ids.count(entry.path().stem().string()))
        fs::remove(entry.path());
}

void WriteCatalogue(const std::vector<Job>& jobs, const fs::path& output) {
  Json entities{{"List", Json::array()}, {"Tags", Json::array()}};
  Json slots{{"Default",
              {{"Name", ""},
               {"PosX", 0},
               {"PosY", -0.27},
               {"PosZ", -0.3},
               {"RotX", -55},
               {"RotY", 0},
               {"RotZ", 0},
               {"Scale", 0.6}}},
             {"List", Json::array()}};
  // The set drops repeated tags and sorts them, so the list does not depend on which toy brought a
  // tag first.
  std::set<std::string> tags;
  for (const Job& job : jobs) {
    entities["List"].push_back({{"id", job.id}, {"Type", job.card["Type"]}, {"Tags", job.card["Tags"]}});
    for (const Json& tag : job.card["Tags"]) tags.insert(tag);
    Json slot{{"Name", job.id}};
    // Adds the position, turn and scale behind the name; ordered_json keeps them in this order in
    // the file.
    slot.update(job.card["Slot"]);
    slots["List"].push_back(slot);
  }
  entities["Tags"] = tags;
  for (auto& [name, json] : {std::pair("Entity.json", &entities), std::pair("AdjustEntity.json", &slots)}) {
    std::string text = json->dump() + "\n";
    // One more line break is enough: 4096 bytes become 4097, and the JSON means the same.
    if (text.size() % 16 == 0) text += "\n";  // such a length could be taken for an enciphered file
    if (!engine::paths::WriteFile(output / name, text))
      throw std::runtime_error(output.string() + ": cannot be written");
  }
}

}  // namespace

void BuildToys(const std::string& source, const std::string& output) {
  // Both folders must exist before the jobs start, because they write into them, and
  // RemoveLeftovers lists them even if there are no recipes.
  fs::create_directories(fs::path(output) / "pictures");
  fs::create_directories(fs::path(output) / "cards");
  std::vector<Job> jobs = FindJobs(source);
  OnAllCores(jobs.size(), [&](size_t i) {
    // Caught for each job, so that one bad recipe does not hide the mistakes in the others.
    try {
      RunJob(&jobs[i], output);
    } catch (const std::exception& mistake) {
      jobs[i].mistake = mistake.what();
    }
  });
  std::string mistakes;
  for (const Job& job : jobs)
    if (!job.mistake.empty()) mistakes += (mistakes.empty() ? "" : "\n") + job.mistake;
  // Throws before anything is removed or the catalogue replaced. Toys that succeeded keep their
  // new cards, so the next run can skip them.
  if (!mistakes.empty()) throw std::runtime_error(mistakes);
  RemoveLeftovers(jobs, output);
  WriteCatalogue(jobs, output);
}

}  // namespace toys
