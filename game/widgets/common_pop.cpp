/*
 * Shows one message at a time in a single bubble, which is fitted to its text, placed at the
 * target's height and then run through one sequence. Init must have given the camera before Show,
 * as the height is found through it.
 */
#include "game/widgets/common_pop.h"

#include "engine/ui/canvas.h"
#include "game/core/localization.h"

using engine::Ease;

void Orvane_UICommonPop::Show(const Orvane_PopParam& param) {
  // The old sequence would otherwise go on moving and scaling the bubble under the new message.
  Hide();
  auto& texts = LocalizationMgr::GetInstance();
  std::string words = param.IsLangKey ? texts.GetText(param.Message) : param.Message;
  // Arguments count only for a text that was looked up by key.
  if (param.IsLangKey && !param.FormatArgs.empty()) words = FormatText(words, param.FormatArgs);

  engine::Rect& text = ui_pop_node_rect_ui_pop_txt().rect();
  // Plenty of room while the text is set, cut afterwards to the height it needs.
  text.SetHeight(1000);
  texts.SetText(&ui_pop_node_rect_ui_pop_txt().text(), words, LocalizationMgr::kDescription, true);
  text.SetHeight(ui_pop_node_rect_ui_pop_txt().text().PreferredHeight());

  engine::Object& bubble = *ui_pop_node_rect();
  engine::Rect& place = *bubble.GetRect();
  place.SetSizeDelta(text.Size());
  place.SetAnchoredPosition({0, HeightOf(param)});
  bubble.SetActive(true);
  bubble.SetLocalScale(0.4f);
  engine::Sequence rise;
  rise.Append(engine::ScaleTo(&bubble, 1, 0.1).SetEase(Ease::kOutSine));
  // The goal is reckoned now, from the position just set: a bubble 80 high at 200 rises to 330.
  rise.Append(engine::MoveY(&place, place.AnchoredPosition().y + place.Height() + 50, 1.5).SetEase(Ease::kOutCubic));
  rise.AppendInterval(0.86);
  rise.Append(engine::ScaleTo(&bubble, 0, 0.14).SetEase(Ease::kInSine));
  // It goes with what it concerns, too.
  auto seen = [target = param.Target] {
    return target && target->Active() && engine::canvases::SightOf(*target).shown;
  };
  // Watched only if the target is in sight at the start; otherwise the hint plays to its end. Once
  // hidden this way, it does not come back with the target.
  if (seen()) {
    rise.OnUpdate([this, seen] {
      if (!seen()) ui_pop_node_rect()->SetActive(false);
    });
  }
  rise_ = rise.OnComplete([this] { ui_pop_node_rect()->SetActive(false); });
}

float Orvane_UICommonPop::HeightOf(const Orvane_PopParam& param) const {
  const engine::Rect& own = *GetObject().GetRect();
  // A given world position wins, then the target, then this widget itself.
  const engine::Object* target = param.Target ? param.Target.Get() : &GetObject();
  glm::vec3 world = param.UseWorldPos ? param.WorldPos : target->Position();
  return engine::canvases::ToLocal(own, camera_->WorldToPixel(world)).y;
}

void Orvane_UICommonPop::Hide() {
  rise_.Kill();
  ui_pop_node_rect()->SetActive(false);
}
