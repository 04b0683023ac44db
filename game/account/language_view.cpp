/*
 * Builds one row per language and keeps the mark on the row of the stored one. A tap on a row runs
 * ChooseLanguage(), which stores and reports the choice, refreshes the views and then lets
 * RefreshSelection() read it back. Apart from that, OnDebugTap() and OnUpdate() share a tap
 * counter that opens dz_Debug after enough quick taps.
 */
#include "game/account/language_view.h"

#include "engine/data/clock.h"
#include "engine/ui/templates.h"
#include "game/core/prefs_store.h"
#include "game/core/res_mgr.h"
#include "game/platform/platform_mgr.h"

namespace {

// Indexed by the Language value, so the order must follow the enum; the assert below checks only
// the number of names.
constexpr const char* kNames[] = {"English",  "Français", "Русский",  "中文简体", "Deutsch",
                                  "Italiano", "Español",  "中文繁體", "日本語",   "한국어"};
static_assert(std::size(kNames) == LanguageCount, "the name of each language");
constexpr int kDebugTaps = 8;  // each at most a second after the one before
constexpr double kDebugSeconds = 1;

}  // namespace

// --- A row -----------------------------------------------------------------------------------------------------------

const char* Orvane_UILanguageNodeWidget::GetLanguageName(Language language) {
  return language >= 0 && language < LanguageCount ? kNames[language] : "";
}

void Orvane_UILanguageNodeWidget::SetLanguage(Language language) {
  lan_txt().text().SetText(GetLanguageName(language));
}

void Orvane_UILanguageNodeWidget::SetSelected(bool on) {
  const engine::Object& row = GetObject();
  row.Get<engine::Image>()->SetSprite(row.Data(on ? "SelectSp" : "NormalSp"));
  lan_txt().text().SetOutlineColor(engine::templates::ReadColor(row.Data(on ? "SelectOutline" : "NormalOutline")));
  select_go()->SetActive(on);
}

// --- The view --------------------------------------------------------------------------------------------------------

void Orvane_UILanguageView::OnInit() {
  PopupView::OnInit();
  debug_go().button().OnClick = [this] { OnDebugTap(); };
  for (const auto& [name, language] : LanguageMembers()) {
    auto* widget = MakeWidget<Orvane_UILanguageNodeWidget>(m_UI_LANGUAGE_NODE, main_rect_lan_rect());
    widget->SetLanguage(language);
    // The lambda keeps its own copy of the language, since the loop variable is gone by the time
    // of a tap.
    OnTap(&widget->GetObject(), [this, chosen = language] { ChooseLanguage(chosen); });
    rows_.emplace_back(widget);
  }
}

void Orvane_UILanguageView::OnShow() { RefreshSelection(); }

void Orvane_UILanguageView::OnUpdate() {
  // A pause of more than a second drops the whole count, so eight taps may take up to about seven
  // seconds.
  if (debug_taps_ > 0 && engine::TheClock().Now() - last_debug_tap_ > kDebugSeconds) debug_taps_ = 0;
}

void Orvane_UILanguageView::ChooseLanguage(Language language) {
  PrefsStore::SetInt(cv_Z4K9CurrentLanguage, language);
  PlatformMgr::SetTa([&](PlatformMgr::Props& values) { values["language"] = std::string(NameOf(language)); });
  UIMgr::GetInstance().RefreshAllViews();
  RefreshSelection();
}

void Orvane_UILanguageView::RefreshSelection() {
  int current = PrefsStore::GetInt(cv_Z4K9CurrentLanguage);
  // The place in rows_ is compared with the stored language value, so LanguageMembers() must give
  // the languages in the order of their values, from 0 without gaps.
  for (size_t i = 0; i < rows_.size(); ++i) {
    if (rows_[i]) rows_[i]->SetSelected(static_cast<int>(i) == current);
  }
}

void Orvane_UILanguageView::OnDebugTap() {
  if (!UIMgr::GetInstance().GetCtrl(dz_Debug)) return;  // players have no testers' panel
  ++debug_taps_;
  last_debug_tap_ = engine::TheClock().Now();
  if (debug_taps_ < kDebugTaps) return;
  // Starts over, so the next opening takes eight taps again.
  debug_taps_ = 0;
  UIMgr::GetInstance().OpenView(dz_Debug);
  Close();
}
