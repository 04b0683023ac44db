// Texts in the player's language, and the font that goes with it.
//
// A language value is read anew at every lookup, so a change shows wherever a text is set again. A key without a text
// gives an empty one, a language that the table lacks the English one.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/ui/text.h"
#include "game/core/format.h"
#include "game/core/singleton.h"

class LocalizationMgr final : public Singleton<LocalizationMgr> {
 public:
  enum FontKind { kTitle = 0, kDescription = 1 };

  const std::string& GetText(const std::string& key);
  const engine::Font* GetFont(int kind) const;  // only the lowest bit counts

  void SetText(engine::Text* component, const std::string& text, int kind, bool best_fit);
  void SetLocalizedText(engine::Text* component, const std::string& key, int kind) {
    SetText(component, GetText(key), kind, true);
  }
  template <class... T>
  void SetLocalizedFormat(engine::Text* component, const std::string& key, int kind, const T&... values) {
    SetText(component, FormatText(GetText(key), {Value(values)...}), kind, true);
  }
  void SetRawText(engine::Text* component, const std::string& text, int kind, bool best_fit) {
    SetText(component, text, kind, best_fit);
  }
  bool IsEnglish() const;

 private:
  void Load();
  std::unordered_map<std::string, std::vector<std::string>> texts_;
  bool loaded_ = false;
};

// Shrinks a text to one line: the rectangle keeps the width that it was given last.
class Orvane_EnsureTextSingle : public engine::Component {
 public:
  void Fit();

 private:
  glm::vec2 size_{0}, fitted_{0};  // as others gave it, and as Fit left it
};
