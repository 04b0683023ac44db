#include "game/account/change_name_view.h"

#include <algorithm>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/common_texts.h"
#include "game/core/event_system.h"
#include "game/core/localization.h"
#include "game/core/player_names.h"
#include "game/core/pop_param.h"
#include "game/core/prefs_store.h"
#include "game/platform/platform_mgr.h"

namespace {

constexpr size_t kShortest = 3;
constexpr int kLongest = 11;

std::string Trimmed(const std::string& text) {
  size_t first = text.find_first_not_of(" \t\r\n"), last = text.find_last_not_of(" \t\r\n");
  return first == std::string::npos ? "" : text.substr(first, last + 1 - first);
}

}  // namespace

void Orvane_UIChangeNameView::OnInit() {
  PopupView::OnInit();
  engine::InputField& field = main_rect_inner_bg_name_input().input();
  field.SetLimit(kLongest);
  field.on_changed = [this](const std::string& text) { OnTyped(text); };
  main_rect_inner_bg_confirm_btn().button().OnClick = [this] { Submit(); };
}

void Orvane_UIChangeNameView::Refresh() {
  Orvane_UIChangeNameViewBinding::Refresh();
  auto& texts = LocalizationMgr::GetInstance();
  texts.SetLocalizedText(&main_rect_tittle_tittle_txt().text(), FirstInput ? "InputNameTittle" : "ChangeNameTittle",
                         LocalizationMgr::kTitle);
  texts.SetLocalizedText(&main_rect_inner_bg_desc_txt().text(), FirstInput ? "InputNameDesc" : "ChangeNameDesc",
                         LocalizationMgr::kDescription);
}

void Orvane_UIChangeNameView::OnTyped(const std::string& text) {
  bool all_allowed = true;
  std::string kept = CommonUtil::FilterName(text, &all_allowed);
  if (all_allowed) return;
  main_rect_inner_bg_name_input().input().SetText(kept);
  Complain("NameCharacterNotSupport");
}

void Orvane_UIChangeNameView::Submit() {
  CommonUtil::PlayClickSound();
  std::string name = Trimmed(main_rect_inner_bg_name_input().input().GetText());
  if (name.empty()) return Close();
  if (name.size() < kShortest) return Refuse("NameTooShort");
  if (NameBlacklist::GetInstance().CheckText(name)) return Refuse("NameHasBadWord");
  if (name == PrefsStore::GetString(cv_Z4K9Name)) return;

  PrefsStore::SetString(cv_Z4K9Name, name);
  if (!FirstInput) {
    PrefsStore::SetInt(cv_Z4K9ChangeNameCount, std::max(0, PrefsStore::GetInt(cv_Z4K9ChangeNameCount)) + 1);
  }
  PlatformMgr::SetTa([&](PlatformMgr::Props& values) { values["user_name"] = name; });
  Orvane_BackendMgr::Instance().SaveData({HaldorDefine::StringDataField("Name", name)});
  ZEventSystem::Dispatch(bw_OnNameChange);
  Close();
}

void Orvane_UIChangeNameView::Refuse(const char* key) {
  main_rect_inner_bg_name_input().input().SetText("");
  Complain(key);
}

void Orvane_UIChangeNameView::Complain(const char* key) { HintAt(main_rect_inner_bg_show_notice_rect(), key); }
