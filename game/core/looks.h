// Which sprite and colour belongs to a kind of reward and to a difficulty. q_None where a kind has none.
#pragma once

#include <glm/vec4.hpp>

#include "game/ids/levels.h"
#include "game/ids/resources.h"
#include "game/ids/sprites.h"

struct UIElement;

namespace CommonUtil {

Orvane_SpriteName GetResourceIcon(ResKind kind);
void ShowIcon(const UIElement& picture, ResKind kind, bool native = false);  // native: in the icon's own size
Orvane_SpriteName GetResourceBannerIcon(ResKind kind);
Orvane_SpriteName GetSignInIcon(int day, ResKind kind);  // coins have one on the days 4 and 6 only
glm::vec4 GetResourceOutlineColor(ResKind kind);         // of an award's label

Orvane_SpriteName GetDifficultyBg(Difficulty difficulty);
Orvane_SpriteName GetDifficultyTitle(Difficulty difficulty);
Orvane_SpriteName GetDifficultyInnerBg(Difficulty difficulty);
Orvane_SpriteName GetDifficultyCrownBg(Difficulty difficulty);
Orvane_SpriteName GetDifficultyStarBg(Difficulty difficulty);
glm::vec4 GetDifficultyTitleOutlineColor(Difficulty difficulty);
glm::vec4 GetDifficultyTextOutlineColor(Difficulty difficulty);
glm::vec4 GetDifficultyLabelOutlineColor(Difficulty difficulty);

constexpr glm::vec4 ColorFromRgb(int rgb) {  // 0xRRGGBB
  return {(rgb >> 16 & 255) / 255.f, (rgb >> 8 & 255) / 255.f, (rgb & 255) / 255.f, 1.f};
}

}  // namespace CommonUtil
