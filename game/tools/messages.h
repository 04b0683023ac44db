// How the tools speak: a toast when something is done, a notice that stays when it is not.
#pragma once

#include <string>

#include "game/core/log.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"

inline void ShowToast(const std::string& text) { Orvane_UIViewRoot::Instance()->ShowNotice(text, false); }

// The log may be told in other words.
inline void ShowFailure(const std::string& reason, const std::string& logged = {}) {
  GameLog::LogError(logged.empty() ? reason : logged);
  UIMgr::GetInstance().OpenView(dz_EditorNotice, {reason});
}
