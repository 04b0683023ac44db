#include "game/match/toys.h"

#include <filesystem>

#include "engine/data/paths.h"
#include "engine/draw/mesh.h"
#include "engine/physics/physics.h"
#include "engine/ui/templates.h"

void OfferToys() {
  auto knows = [](const std::string& name) {
    return name.find('_') != std::string::npos && name.find('/') == std::string::npos &&
           std::filesystem::exists(engine::paths::Assets() + "/toys/" + name + ".mesh");
  };
  engine::templates::OfferMaker(knows, [](const std::string& name, engine::Object* parent) -> engine::Object* {
    auto mesh = engine::Mesh::Toy(name);
    if (!mesh) return nullptr;
    engine::Object& toy = engine::Object::Create(name, parent);
    toy.SetLayer(engine::LayerByName("Entity"));
    toy.Add<engine::Collider>().SetHulls(mesh->Hulls());
    toy.Add<engine::MeshRenderer>().SetMesh(mesh);
    return &toy;
  });
}
