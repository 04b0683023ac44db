/*
 * Measures in pixels how far the target's edge lies from its pivot and passes that on, in canvas
 * units, as the offset of dz_ShowBubble.
 */
#include "game/widgets/box_bubble.h"

#include "engine/ui/canvas.h"
#include "game/core/view_flow.h"

void ShowBubbleAt(engine::Rect& target, ShowBubbleParam content, float gap) {
  glm::vec2 pivot = engine::canvases::ToPixel(target);
  glm::vec4 box = engine::canvases::PixelBox(target);  // left, bottom, right, top
  bool down = CommonUtil::IsInUpperHalf(target);
  float to_middle = (box.x + box.z) / 2 - pivot.x, to_edge = down ? pivot.y - box.y : box.w - pivot.y;
  content.target = &target;
  content.direction = down ? ly_Down : ly_Up;
  // The view turns y round for ly_Down, so distance and gap both count away from the target: 40
  // pixels at 2 per unit with a gap of 5 give 25.
  content.offset = glm::vec2(to_middle, to_edge) / engine::canvases::PixelsPerUnit() + glm::vec2(0, gap);
  UIMgr::GetInstance().OpenView(dz_ShowBubble, {Value::Of(content)});
}

void BubbleOnTap(const UIElement& box, std::function<std::vector<Orvane_PropConfig>()> inside, float gap) {
  // The rewards are asked for at each tap, not when the handler is set.
  box.button().OnClick = [target = &box.rect(), inside = std::move(inside), gap] {
    std::vector<Orvane_PropConfig> rewards = inside();
    if (!rewards.empty()) ShowBubbleAt(*target, {.isProps = true, .props = rewards}, gap);
  };
}
