/*
 * Reads a tab-separated table of texts at the first lookup and picks a cell of the key's row by
 * the stored language number. Setting a text also chooses the font for that language, and a
 * component with Orvane_EnsureTextSingle is resized afterwards to suit its new text.
 */
#include "game/core/localization.h"

#include <string_view>

#include "engine/data/complain.h"
#include "engine/data/paths.h"
#include "game/core/prefs_store.h"
#include "game/ids/languages.h"

void LocalizationMgr::Load() {
  // Set before the reading, so a missing file is complained about once and not tried again at each
  // lookup.
  loaded_ = true;
  std::string table;
  if (!engine::paths::ReadFile(engine::paths::Assets() + "/texts/Language", &table)) {
    engine::Complain("the texts of the game are missing");
    return;
  }
  bool header = true;
  std::string_view rest = table;
  while (!rest.empty()) {
    size_t end = std::min(rest.find('\n'), rest.size());
    std::string_view line = rest.substr(0, end);
    rest.remove_prefix(std::min(end + 1, rest.size()));
    if (line.ends_with('\r')) line.remove_suffix(1);
    if (line.empty()) continue;
    if (std::exchange(header, false)) continue;
    std::vector<std::string> cells;
    // With <= a trailing tab still yields an empty last cell, so the row keeps its number of
    // columns.
    for (size_t start = 0; start <= line.size();) {
      size_t tab = std::min(line.find('\t', start), line.size());
      cells.emplace_back(line.substr(start, tab - start));
      start = tab + 1;
    }
    std::string key = std::move(cells.front());
    cells.erase(cells.begin());
    texts_.emplace(std::move(key), std::move(cells));  // the first line with a key wins
  }
}

const std::string& LocalizationMgr::GetText(const std::string& key) {
  static const std::string none;
  if (key.empty()) return none;
  if (!loaded_) Load();
  auto it = texts_.find(key);
  if (it == texts_.end() || it->second.empty()) return none;
  // A negative number turns into a huge one here and so ends at English below.
  size_t language = static_cast<size_t>(PrefsStore::GetInt(cv_Z4K9CurrentLanguage));
  return it->second[language < it->second.size() ? language : fk_English];
}

const engine::Font* LocalizationMgr::GetFont(int kind) const {
  // Title and Korean make "title-kr"; a language without a case below uses the plain name.
  std::string name = kind & 1 ? "text" : "title";
  switch (PrefsStore::GetInt(cv_Z4K9CurrentLanguage)) {
    case fk_TraditionalChinese:
      name += "-tc";
      break;
    case fk_Japanese:
      name += "-jp";
      break;
    case fk_Korean:
      name += "-kr";
      break;
    default:
      break;
  }
  return engine::Font::Named(name);
}

void LocalizationMgr::SetText(engine::Text* component, const std::string& text, int kind, bool best_fit) {
  if (!component) return;
  component->SetFont(GetFont(kind));
  component->SetText(text);
  if (best_fit && !component->BestFit()) component->SetBestFit(true, 2, component->FontSize());
  // Comes last, since it measures the text in its new font.
  if (auto* single = component->GetObject().Get<Orvane_EnsureTextSingle>()) single->Fit();
}

bool LocalizationMgr::IsEnglish() const { return PrefsStore::GetInt(cv_Z4K9CurrentLanguage) == fk_English; }

void Orvane_EnsureTextSingle::Fit() {
  auto* text = GetObject().Get<engine::Text>();
  if (!text) return;
  engine::Rect& rect = *GetRect();
  for (int axis = 0; axis < 2; ++axis) {
    // A size other than the one Fit left was set by someone else and is taken over. Without this
    // test Fit would take its own result for the wanted size.
    if (rect.Size()[axis] != fitted_[axis]) size_[axis] = rect.Size()[axis];
  }
  // Widened for the measuring, so the old width does not limit it.
  rect.SetSize({1000, size_.y});
  float width = text->PreferredWidth(), height = text->PreferredHeight();
  // The height keeps the text's proportions: a preferred 400 by 50 in a width of 200 gets 25. A
  // text without width keeps the given height, which also avoids dividing by zero.
  rect.SetSize({size_.x, width > 0 ? height * size_.x / width : size_.y});
  fitted_ = rect.Size();
}
