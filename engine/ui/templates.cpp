/*
 * Turns a template name into a recipe, a tree of prepared steps, and replays that recipe for each
 * instance. Find looks on the shared Shelf; on a miss Load asks the offered makers, then has Read
 * parse a layout, and MakeFrom later runs the steps without the XML. A maker has to be offered
 * before the first request for its names, since a miss is remembered as well.
 */
#include "engine/ui/templates.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <pugixml.hpp>
#include <set>
#include <unordered_map>

#include "engine/data/complain.h"
#include "engine/data/paths.h"
#include "engine/motion/effect_kinds.h"
#include "engine/scene/rect.h"
#include "engine/ui/recipe.h"

namespace engine::templates {
namespace {

// Prepared steps keep pointers to the values in classes, so that container must leave its entries
// in place when others are added, as std::map does.
struct Shelf {
  std::unordered_map<std::string, std::unique_ptr<Recipe>> recipes;  // null: there is none
  std::map<std::string, std::function<std::unique_ptr<Component>()>> classes;
  std::vector<std::function<Step(const std::string&)>> makers;
};
Shelf& TheShelf() {
  static Shelf shelf;
  return shelf;
}

// An element that remembers what it was asked for; the rest is data.
class XmlAttributes : public Attributes {
 public:
  explicit XmlAttributes(pugi::xml_node node) : node_(node) {}
  // Counts as asking even when the attribute is absent. Text passes through here too, so either
  // call keeps a name out of Rest.
  bool Has(const char* name) const override {
    asked_.insert(name);
    return !node_.attribute(name).empty();
  }
  std::string Text(const char* name, const char* missing) const override {
    return Has(name) ? node_.attribute(name).value() : missing;
  }
  // Call it after all readers of the element have run: whatever nobody asked for by then is taken
  // as data.
  std::vector<std::pair<std::string, std::string>> Rest() const {
    std::vector<std::pair<std::string, std::string>> rest;
    for (pugi::xml_attribute a : node_.attributes()) {
      if (!asked_.contains(a.name())) rest.emplace_back(a.name(), a.value());
    }
    return rest;
  }

 private:
  pugi::xml_node node_;
  mutable std::set<std::string> asked_;
};

void PrepareClass(const std::string& class_name, Recipe& recipe) {
  auto it = TheShelf().classes.find(class_name);
  if (it == TheShelf().classes.end()) {
    recipe.broken = "nobody offers the class " + class_name;
  } else {
    // The pointer is followed at each instance, so offering the same class name again changes what
    // recipes already read will attach.
    recipe.finish.push_back([make = &it->second](Object& o) { o.Attach((*make)()); });
  }
}

Step EffectOf(const std::string& tag, const Attributes& element) {
  if (tag == "particles") return ParticlesKind(element);
  return tag == "trail" ? TrailKind(element) : nullptr;
}

std::unique_ptr<Recipe> Read(pugi::xml_node node) {
  auto recipe = std::make_unique<Recipe>();
  XmlAttributes element(node);
  recipe->name = element.Text("name", "");
  std::string class_name = element.Text("class", "");
  Prepare(node.name(), element, *recipe);
  if (Step step = EffectOf(node.name(), element)) recipe->steps.push_back(std::move(step));
  if (!class_name.empty()) PrepareClass(class_name, *recipe);
  auto rest = element.Rest();
  if (!rest.empty()) {
    // The pairs are copied, because the step outlives the XML document, which ends with Load.
    recipe->steps.push_back([rest](Object& o) {
      for (const auto& [name, value] : rest) o.SetData(name, value);
    });
  }
  for (pugi::xml_node child : node.children()) {
    if (child.type() != pugi::node_element) continue;
    recipe->children.push_back(Read(child));
    // The first fault climbs to the root, an element's own before those of its children, so Make
    // can refuse a whole tree by looking at its root.
    if (recipe->broken.empty()) recipe->broken = recipe->children.back()->broken;
  }
  return recipe;
}

// Makers come before files, in the order they were offered. Null means there is no such template;
// a file that does not parse gives a recipe that holds only the reason.
std::unique_ptr<Recipe> Load(const std::string& name) {
  for (const auto& find : TheShelf().makers) {
    if (Step step = find(name)) return std::make_unique<Recipe>(Recipe{.name = name, .steps = {std::move(step)}});
  }
  // A name may come from a level's data: it never leads out of the folder.
  bool plain = !name.empty() && std::all_of(name.begin(), name.end(),
                                            [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; });
  std::string text;
  if (!plain || !paths::ReadFile(paths::Assets() + "/layouts/" + name + ".xml", &text)) return nullptr;
  pugi::xml_document document;
  pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
  if (!result) {
    auto broken = std::make_unique<Recipe>();
    broken->broken = result.description();
    return broken;
  }
  std::unique_ptr<Recipe> recipe = Read(document.document_element());
  if (recipe->name.empty()) recipe->name = name;
  return recipe;
}

// A sound recipe is never replaced, so its pointer stays good while the map grows. A broken one is
// read anew at each request, which ends pointers to the former.
const Recipe* Find(const std::string& name) {
  auto& recipes = TheShelf().recipes;
  auto it = recipes.find(name);
  if (it == recipes.end()) it = recipes.emplace(name, Load(name)).first;
  if (it->second && !it->second->broken.empty()) it->second = Load(name);  // its class may have been offered since
  return it->second.get();
}

// Finishing steps run after the children are made, so a component attached there finds its whole
// subtree, with the children's own components already in place.
Object* MakeFrom(const Recipe& recipe, Object* parent) {
  Object& object = Object::Create(recipe.name, parent);
  for (const Step& step : recipe.steps) step(object);
  for (const auto& child : recipe.children) MakeFrom(*child, &object);
  for (const Step& step : recipe.finish) step(object);
  return &object;
}

}  // namespace

// Also true for a broken template, which Make still refuses.
bool Has(const std::string& name) { return Find(name) != nullptr; }

Object* Make(const std::string& name, Object* parent) {
  const Recipe* recipe = Find(name);
  if (!recipe || !recipe->broken.empty()) {
    Complain("template " + name + ": " + (recipe ? recipe->broken : "there is none"));
    return nullptr;
  }
  return MakeFrom(*recipe, parent);
}

glm::vec2 SizeOf(const std::string& name) {
  const Recipe* recipe = Find(name);
  if (!recipe) Complain("template " + name + ": there is none");
  return recipe ? recipe->size : glm::vec2(0);
}

void OfferClass(const std::string& class_name, std::function<std::unique_ptr<Component>()> make) {
  TheShelf().classes[class_name] = std::move(make);
}

void OfferMaker(std::function<Step(const std::string&)> find) { TheShelf().makers.push_back(std::move(find)); }

}  // namespace engine::templates
