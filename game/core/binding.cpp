/*
 * Goes through the texts below an object, lets writers fill theirs and sets keyed ones from the
 * language table.
 */
#include "game/core/binding.h"

#include "game/core/localization.h"

void LocalizeTexts(engine::Object& root) {
  for (engine::Text* text : root.GetAllBelow<engine::Text>()) {
    // Before the key is looked at, so a text with both ends up with the keyed words.
    if (auto* writer = text->GetObject().Get<TextWriter>()) writer->Write();
    const std::string& key = text->GetObject().Data("Key");
    if (key.empty()) continue;
    bool title = text->GetFont()->name.starts_with("title");
    LocalizationMgr::GetInstance().SetLocalizedText(text, key,
                                                    title ? LocalizationMgr::kTitle : LocalizationMgr::kDescription);
  }
}
