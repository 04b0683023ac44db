/*
 * Runs the popup in which a player enters a name, either for the first time or to change it.
 * OnInit limits and filters the typing, Refresh picks the wording, and Submit checks the trimmed
 * name before storing and announcing it. FirstInput tells the two uses apart.
 */
#include "game/account/change_name_view.h"

#include <algorithm>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/event_system.h"
#include "game/core/localization.h"
#include "game/core/pop_param.h"
#include "game/core/prefs_store.h"
#include "game/core/typed_text.h"
#include "game/platform/platform_mgr.h"

namespace {

constexpr size_t kShortest = 3;
constexpr int kLongest = 11;

// Blanks inside stay: " Bo b " gives "Bo b". Text of nothing but blanks gives an empty string.
std::string Trimmed(const std::string& text) {
  size_t first = text.find_first_not_of(" \t\r\n"), last = text.find_last_not_of(" \t\r\n");
  return first == std::string::npos ? "" : text.substr(first, last + 1 - first);
}

}  // namespace

void Orvane_UIChangeNameView::OnInit() {
  PopupView::OnInit();
  main_rect_inner_bg_name_input().input().SetLimit(kLongest);
  TypedText::Filter(main_rect_inner_bg_name_input(), false, main_rect_inner_bg_show_notice_rect());
  OnTap(main_rect_inner_bg_confirm_btn(), [this] { Submit(); });
}

void Orvane_UIChangeNameView::Refresh() {
  Orvane_UIChangeNameViewBinding::Refresh();
  auto& texts = LocalizationMgr::GetInstance();
  texts.SetLocalizedText(&main_rect_tittle_tittle_txt().text(), FirstInput ? "InputNameTittle" : "ChangeNameTittle",
                         LocalizationMgr::kTitle);
  texts.SetLocalizedText(&main_rect_inner_bg_desc_txt().text(), FirstInput ? "InputNameDesc" : "ChangeNameDesc",
                         LocalizationMgr::kDescription);
}

// Checks run from cheap to final: an empty name closes the popup unsaved, a short or listed one
// clears the field, and an unchanged one leaves everything as it is.
void Orvane_UIChangeNameView::Submit() {
  engine::InputField& field = main_rect_inner_bg_name_input().input();
  const UIElement notice = main_rect_inner_bg_show_notice_rect();
  std::string name = Trimmed(field.GetText());
  if (name.empty()) return Close();
  if (name.size() < kShortest) {
    field.SetText("");
    return HintAt(notice, "NameTooShort");
  }
  if (TypedText::HasListedWord(name, notice, "NameHasBadWord")) return field.SetText("");
  if (name == PrefsStore::GetString(cv_Z4K9Name)) return;

  // Stored before the event goes out, so listeners that read the preferences find the new name.
  PrefsStore::SetString(cv_Z4K9Name, name);
  if (!FirstInput) {
    // The first naming is not counted. A negative stored count is taken as 0, so -1 becomes 1.
    PrefsStore::SetInt(cv_Z4K9ChangeNameCount, std::max(0, PrefsStore::GetInt(cv_Z4K9ChangeNameCount)) + 1);
  }
  PlatformMgr::SetTa([&](PlatformMgr::Props& values) { values["user_name"] = name; });
  Orvane_BackendMgr::Instance().SaveData({HaldorDefine::StringDataField("Name", name)});
  ZEventSystem::Dispatch(bw_OnNameChange);
  Close();
}
