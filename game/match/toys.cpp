/*
 * Registers a maker that turns a mesh's name into a build step, or into nothing when the name is
 * no toy's.
 */
#include "game/match/toys.h"

#include <filesystem>

#include "engine/data/paths.h"
#include "engine/draw/mesh.h"
#include "engine/physics/physics.h"
#include "engine/ui/templates.h"

void OfferToys() {
  engine::templates::OfferMaker([](const std::string& name) -> engine::templates::Step {
    // The text tests come before the disk is asked: "Food_apple" goes on to it, "apple" and
    // "ui/Food_apple" do not.
    bool is_toy = name.find('_') != std::string::npos && name.find('/') == std::string::npos &&
                  std::filesystem::exists(engine::paths::Assets() + "/toys/" + name + ".mesh");
    auto mesh = is_toy ? engine::Mesh::Toy(name) : nullptr;
    if (!mesh) return nullptr;
    return [mesh](engine::Object& toy) {
      toy.SetLayer(engine::LayerByName("Entity"));
      toy.Add<engine::Collider>().SetHulls(mesh->Hulls());
      toy.Add<engine::MeshRenderer>().SetMesh(mesh);
    };
  });
}
