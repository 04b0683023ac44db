/*
 * Fills one lose node from its record: the sprite is fitted into the node, and the count is
 * written only when it is above zero.
 */
#include "game/levelflow/lose_nodes.h"

#include <algorithm>

void Orvane_UIGameLoseNode::SetData(const Orvane_CollectShowData& entry) {
  engine::Rect& icon = icon_img().rect();
  icon_img().image().SetSprite(entry.Icon);
  icon_img().image().SetNativeSize();
  // The smaller ratio decides, so a 200x100 sprite in a 100x100 node becomes 100x50 and keeps its
  // proportions.
  glm::vec2 room = GetRect()->Size() / icon.Size();
  icon.SetSize(icon.Size() * std::min(room.x, room.y));
  icon.SetAnchoredPosition({0, entry.Count > 0 ? 0 : -3});
  icon_img()->SetLocalScale(entry.Large ? 1.3f : 1.0f);
  count_txt().text().SetText(entry.Count > 0 ? "x" + std::to_string(entry.Count) : "");
}
