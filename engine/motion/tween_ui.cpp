// Motions of what is seen: alpha, colour, fill.
#include "engine/motion/motion.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"

namespace engine {

// graphic is both captured and handed over as the target: the lambdas hold a bare pointer, and the
// motion is over once its target dies.
Tween Fade(Graphic* graphic, float alpha, double seconds) {
  return tweens::Value(
      graphic, [graphic](float&) { return graphic->Alpha(); }, [graphic](float a) { graphic->SetAlpha(a); }, alpha,
      seconds);
}

Tween Fade(CanvasGroup* group, float alpha, double seconds) {
  return tweens::Value(
      group, [group](float&) { return group->Alpha(); }, [group](float a) { group->SetAlpha(a); }, alpha, seconds);
}

// Moves all four components, so the fourth needs its wanted end in color too, even where only the
// first three are meant to change.
Tween Recolor(Graphic* graphic, glm::vec4 color, double seconds) {
  return tweens::Value(
      graphic, [graphic](glm::vec4&) { return graphic->Color(); }, [graphic](glm::vec4 c) { graphic->SetColor(c); },
      color, seconds);
}

Tween FillTo(Image* image, float amount, double seconds) {
  return tweens::Value(
      image, [image](float&) { return image->FillAmount(); }, [image](float a) { image->SetFillAmount(a); }, amount,
      seconds);
}

}  // namespace engine
