// Everything that the game ships, by its id (game/ids/), or by name where data names it.
//
// No lookup loads or fails loudly: what is not there is null, and the caller decides. What external files replaced is
// found from then on under the same value.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/texture.h"
#include "engine/scene/object.h"
#include "game/core/singleton.h"
#include "game/ids/sounds.h"
#include "game/ids/sprites.h"
#include "game/ids/templates.h"
#include "game/ids/textures.h"

struct ObjectTemplate {
  std::string Name;
  engine::Object* Make(engine::Object* parent) const;
  template <class T>
  T* Make(engine::Object* parent) const {  // by the class that its layout names
    return MakeOrEnd(parent).template Get<T>();
  }
  // For what no screen can do without: when its file is damaged, the game has said so and ends.
  engine::Object& MakeOrEnd(engine::Object* parent) const;
  glm::vec2 Size() const;
};

struct BadgeInfo {
  std::string Name;
  const engine::Sprite* Sprite = nullptr;
  bool IsFlag = false;
};

class Orvane_ResMgr final : public Singleton<Orvane_ResMgr> {
 public:
  const ObjectTemplate* GetPrefab(Orvane_PrefabName value);
  const ObjectTemplate* GetEntityTemplate(const std::string& id);
  const engine::Sprite* GetSprite(Orvane_SpriteName value);
  const engine::Sprite* GetEntitySprite(const std::string& id);
  std::shared_ptr<engine::Texture> GetTexture(Orvane_TextureName value);
  const std::string* GetAudio(Orvane_AudioName value);  // the clip's name for the sound engine
  const std::string* GetAudioByName(const std::string& name);

  const engine::Sprite* GetBadge(const std::string& name);
  const BadgeInfo* GetRandomBadge();  // never a flag
  const std::vector<BadgeInfo>& AllBadgets();
  const std::vector<std::string>& AllEntityIds();

  // What external files put in the place of the shipped assets, by the asset's name.
  void ReplaceSprite(const std::string& name, std::unique_ptr<engine::Sprite> sprite);
  void ReplaceEntitySprite(const std::string& id, std::unique_ptr<engine::Sprite> sprite);
  void ReplaceTexture(const std::string& name, std::shared_ptr<engine::Texture> texture);
  void ReplaceAudio(const std::string& name, std::string clip);

 private:
  const ObjectTemplate* Template(const std::string& name);
  std::map<std::string, ObjectTemplate> templates_;
  std::map<std::string, std::unique_ptr<engine::Sprite>> sprites_, entity_sprites_;
  std::map<std::string, std::shared_ptr<engine::Texture>> textures_;
  std::map<std::string, std::string> audios_;
  std::vector<BadgeInfo> badges_;
  std::vector<std::string> entity_ids_;
};

template <class T>
T* MakeWidget(Orvane_PrefabName name, engine::Object* parent) {
  return ObjectTemplate{std::string(NameOf(name))}.Make<T>(parent);
}
