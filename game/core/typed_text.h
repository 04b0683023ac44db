// What players write for others to read. A hint says why something was not taken.
//
//   TypedText::Filter(name_input());
//   if (TypedText::HasListedWord(name, create_btn(), "TeamNameHasBadWord")) return name_input().input().SetText("");
#pragma once

#include <string>

#include "engine/ui/element.h"

namespace TypedText {

// From now on the field keeps only what CommonUtil::FilterName allows, whoever writes into it. Without a place of its
// own the hint rises at the field.
void Filter(const engine::Element& field, bool signs = false, engine::Object* hint_at = nullptr);

bool HasListedWord(const std::string& text, engine::Object* hint_at, const char* key);

// What others wrote may be of any length: it ends after so many letters.
std::string Beginning(const std::string& text, size_t letters);

}  // namespace TypedText
