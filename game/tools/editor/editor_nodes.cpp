#include "game/tools/editor/editor_nodes.h"

#include <algorithm>

#include "game/core/res_mgr.h"

void ShowEntityPicture(const std::string& id, UIElement picture, UIElement name, float side) {
  const engine::Sprite* sprite = Orvane_ResMgr::GetInstance().GetEntitySprite(id);
  picture->SetActive(sprite != nullptr);
  picture.image().SetSprite(sprite);
  name.text().SetText(sprite ? "" : id);
  if (sprite) picture.rect().SetSizeDelta(sprite->size * std::min(side / sprite->size.x, side / sprite->size.y));
}

void Orvane_UIEditorEntityNode::SetInfo(const Orvane_LevelEntityInfo& info) {
  ShowEntityPicture(info.Id, entity_go_entity_img(), entity_go_entity_name_txt(), 70);
  Count.Show(std::to_string(info.Count));
}

void Orvane_UIEditorLevelVarient::SetVariant(int index) {
  VariantIndex = index;
  varient_txt().text().SetText(index < 0 ? "+" : std::to_string(index));
}

void Orvane_UIEditorModeScaleNode::SetStats(EntityConfigMgr::MeshSize size) {
  vert_txt().text().SetText(std::to_string(size.vertices));
  face_txt().text().SetText(std::to_string(size.faces));
}
