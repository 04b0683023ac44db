/*
 * Hides the flag for 0 or less, else writes the percentage above the translated key, with tighter
 * lines in English.
 */
#include "game/shop/discount.h"

#include "game/core/localization.h"

void ShowDiscount(const UIElement& flag, const UIElement& text, int percent, const std::string& key) {
  flag->SetActive(percent > 0);
  if (percent <= 0) return;
  auto& texts = LocalizationMgr::GetInstance();
  text.text().SetLineSpacing(texts.IsEnglish() ? 0.8f : 1);
  texts.SetRawText(&text.text(), FormatText("{0}%\n{1}", {percent, texts.GetText(key)}), LocalizationMgr::kTitle, true);
}
