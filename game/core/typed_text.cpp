/*
 * Checks text that players type: a handler on the field strips characters that are not allowed, a
 * list lookup finds bad words, and long text is cut by characters.
 */
#include "game/core/typed_text.h"

#include "engine/data/utf8.h"
#include "engine/ui/controls.h"
#include "game/core/common_texts.h"
#include "game/core/player_names.h"
#include "game/core/pop_param.h"

void TypedText::Filter(const engine::Element& field, bool signs, engine::Object* hint_at) {
  engine::InputField& input = field.input();
  // Assigned, so a second Filter call replaces the first handler.
  input.on_changed = [&input, signs, hint_at = hint_at ? hint_at : &*field](const std::string& text) {
    bool all_allowed = true;
    std::string kept = CommonUtil::FilterName(text, &all_allowed, signs);
    if (all_allowed) return;
    input.SetText(kept);
    HintAt(hint_at, signs ? "TextCharacterNotSupport" : "NameCharacterNotSupport");
  };
}

bool TypedText::HasListedWord(const std::string& text, engine::Object* hint_at, const char* key) {
  const bool listed = NameBlacklist::GetInstance().CheckText(text);
  if (listed) HintAt(hint_at, key);
  return listed;
}

std::string TypedText::Beginning(const std::string& text, size_t letters) {
  // Cut after decoding, so no multi-byte character is split; shorter text comes back whole.
  return engine::utf8::Encode(engine::utf8::Decode(text).substr(0, letters));
}
