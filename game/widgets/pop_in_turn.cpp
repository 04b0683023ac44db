/*
 * Builds one sequence in which each thing grows from scale 0 at its own time, in one tween or two.
 */
#include "game/widgets/pop_in_turn.h"

using engine::Ease;

engine::Sequence PopInTurn(const std::vector<PopIn>& things) {
  engine::Sequence all;
  auto grow = [&all](const PopIn& pop, double after, float scale, double seconds, Ease ease) {
    all.Insert(pop.at + after, engine::ScaleTo(pop.what, scale, seconds).SetEase(ease));
  };
  for (const PopIn& pop : things) {
    pop.what->SetLocalScale(0);
    switch (pop.kind) {
      case PopKind::kSpring:
        grow(pop, 0, 1, 0.5, Ease::kOutBack);
        break;
      case PopKind::kTitle:
        grow(pop, 0, 1.2f, 0.3, Ease::kOutCubic);
        // Growth ends at 0.3 s and this starts at 0.35, so a title due at 1 s is at 1.2 from 1.3
        // to 1.35 and settles at 1.5.
        grow(pop, 0.35, 1, 0.15, Ease::kOutSine);
        break;
      case PopKind::kSwell:
        grow(pop, 0, 1.1f, 0.33, Ease::kOutSine);
        grow(pop, 0.33, 1, 0.17, Ease::kInSine);
        break;
    }
  }
  return all;
}
