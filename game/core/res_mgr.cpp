/*
 * Finds templates, sprites, textures and sounds by id or name, and reads the lists of badges and
 * entities. Ids are turned into names first, so an id and a string lead to the same entry. For
 * sprites, textures and sounds a replacement map is searched before the shipped assets, which is
 * how the Replace methods take effect without the callers knowing. Templates, badges and entity
 * ids are looked up when first asked for and then kept.
 */
#include "game/core/res_mgr.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <sstream>

#include "engine/audio/audio.h"
#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "engine/ui/templates.h"
#include "game/core/text_assets.h"

engine::Object* ObjectTemplate::Make(engine::Object* parent) const { return engine::templates::Make(Name, parent); }
engine::Object& ObjectTemplate::MakeOrEnd(engine::Object* parent) const {
  engine::Object* made = Make(parent);
  // _Exit ends the process at once, without running static destructors or exit handlers, so
  // nothing that relies on them is saved or closed here.
  if (!made) std::_Exit(EXIT_FAILURE);
  return *made;
}
glm::vec2 ObjectTemplate::Size() const { return engine::templates::SizeOf(Name); }

const ObjectTemplate* Orvane_ResMgr::Template(const std::string& name) {
  auto it = templates_.find(name);
  if (it == templates_.end()) {
    // Existence is checked before the entry is made, so a wrong name leaves nothing in the map and
    // is checked again next time. Map nodes do not move, so the pointer handed out stays good
    // while other templates are added.
    if (name.empty() || !engine::templates::Has(name)) return nullptr;
    it = templates_.emplace(name, ObjectTemplate{name}).first;
  }
  return &it->second;
}

const ObjectTemplate* Orvane_ResMgr::GetPrefab(Orvane_PrefabName value) { return Template(std::string(NameOf(value))); }
const ObjectTemplate* Orvane_ResMgr::GetEntityTemplate(const std::string& id) { return Template(id); }

const engine::Sprite* Orvane_ResMgr::GetSprite(Orvane_SpriteName value) {
  std::string name(NameOf(value));
  if (value < 0 || name.empty()) return nullptr;
  // The map owns a replacement, so the plain pointer returned here is good until the same name is
  // replaced again.
  auto it = sprites_.find(name);
  return it != sprites_.end() ? it->second.get() : engine::Sprite::Named(name);
}

const engine::Sprite* Orvane_ResMgr::GetEntitySprite(const std::string& id) {
  auto it = entity_sprites_.find(id);
  if (it != entity_sprites_.end()) return it->second.get();
  // An entity id comes from data and may have no picture, so its existence is tested before the
  // sprite is asked for.
  return engine::Sprite::Exists(id) ? engine::Sprite::Named(id) : nullptr;
}

std::shared_ptr<engine::Texture> Orvane_ResMgr::GetTexture(Orvane_TextureName value) {
  std::string name(NameOf(value));
  if (value < 0 || name.empty()) return nullptr;
  auto it = textures_.find(name);
  return it != textures_.end() ? it->second : engine::Texture::Named(name);
}

const std::string* Orvane_ResMgr::GetAudio(Orvane_AudioName value) {
  return value < 0 ? nullptr : GetAudioByName(std::string(NameOf(value)));
}

const std::string* Orvane_ResMgr::GetAudioByName(const std::string& name) {
  auto it = audios_.find(name);
  if (it == audios_.end()) {
    // A name is accepted if it is a known id or if a clip of that name is found. It then maps to
    // itself, so shipped and replaced sounds are both answered with a pointer into the map.
    if (name == "None" || (!Orvane_AudioNameFromName(name) && !engine::AudioClip::Find(name))) return nullptr;
    it = audios_.emplace(name, name).first;
  }
  return &it->second;
}

// --- Badges and entities ---------------------------------------------------------------------------------------------

const std::vector<BadgeInfo>& Orvane_ResMgr::AllBadgets() {
  if (badges_.empty()) {
    std::istringstream lines(CommonUtil::LoadTextAsset("badges").value_or(""));
    // Reads pairs of words split by white space, so neither a name nor a kind may contain a space.
    // A kind other than "flag" makes a plain badge. If the asset is missing the list stays empty
    // and the next call tries again.
    for (std::string name, kind; lines >> name >> kind;) {
      badges_.push_back({name, engine::Sprite::Named(name), kind == "flag"});
    }
  }
  return badges_;
}

const engine::Sprite* Orvane_ResMgr::GetBadge(const std::string& name) {
  for (const BadgeInfo& badge : AllBadgets()) {
    if (badge.Name == name) return badge.Sprite;
  }
  return nullptr;
}

const BadgeInfo* Orvane_ResMgr::GetRandomBadge() {
  // Flags are sorted out before the draw, so the plain badges share one even chance and a single
  // draw is enough.
  std::vector<const BadgeInfo*> plain;
  for (const BadgeInfo& badge : AllBadgets()) {
    if (!badge.IsFlag) plain.push_back(&badge);
  }
  if (plain.empty()) return nullptr;
  return plain[static_cast<size_t>(engine::TheRandom().Int(0, static_cast<int>(plain.size())))];
}

const std::vector<std::string>& Orvane_ResMgr::AllEntityIds() {
  if (entity_ids_.empty()) {
    std::error_code error;
    // With the error code, a folder that cannot be opened gives an empty list instead of an
    // exception.
    for (const auto& file : std::filesystem::directory_iterator(engine::paths::Assets() + "/toys", error)) {
      if (file.path().extension() == ".mesh") entity_ids_.push_back(file.path().stem().string());
    }
    // Directory order is unspecified; sorting gives the same order wherever the same files are
    // present.
    std::sort(entity_ids_.begin(), entity_ids_.end());
  }
  return entity_ids_;
}

// --- Replacements ----------------------------------------------------------------------------------------------------

void Orvane_ResMgr::ReplaceSprite(const std::string& name, std::unique_ptr<engine::Sprite> sprite) {
  sprites_[name] = std::move(sprite);
}
void Orvane_ResMgr::ReplaceEntitySprite(const std::string& id, std::unique_ptr<engine::Sprite> sprite) {
  entity_sprites_[id] = std::move(sprite);
}
void Orvane_ResMgr::ReplaceTexture(const std::string& name, std::shared_ptr<engine::Texture> texture) {
  // Textures are shared, so whoever still holds the earlier one keeps it alive.
  textures_[name] = std::move(texture);
}
void Orvane_ResMgr::ReplaceAudio(const std::string& name, std::string clip) { audios_[name] = std::move(clip); }
