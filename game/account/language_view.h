// dz_Language: every language of the game by its own name. A tap changes the game's language at once, in every view
// that is loaded.
#pragma once

#include <vector>

#include "game/core/popup_view.h"
#include "game/ids/languages.h"
#include "ui/language_binding.h"

class Orvane_UILanguageNodeWidget : public Orvane_UILanguageNodeWidgetBinding {
 public:
  void SetLanguage(Language language);
  void SetSelected(bool on);

  static const char* GetLanguageName(Language language);  // as its speakers write it; "" for no language
};

class Orvane_UILanguageView : public PopupView<Orvane_UILanguageViewBinding, dz_Language> {
 public:
  void OnInit() override;
  void OnShow() override;
  void OnUpdate() override;

 private:
  void ChooseLanguage(Language language);
  void RefreshSelection();
  void OnDebugTap();

  std::vector<engine::Ref<Orvane_UILanguageNodeWidget>> rows_;
  int debug_taps_ = 0;
  double last_debug_tap_ = 0;
};
