// The daily gift on home. It is not offered there.
#pragma once

#include "game/core/prefs_store.h"
#include "game/core/ui_mgr.h"
#include "game/mainscreen/home/home_entry.h"
#include "ui/sign_entry_binding.h"

// Brings the daily gift to home: a tap opens dz_Sign, and the claim button is there only while
// today is unsigned, looked at again on bw_OnRefreshSign.
class SignEntry final : public SignEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override { return dz_None; }
  void Click() override { UIMgr::GetInstance().OpenView(dz_Sign); }
  void Refresh() override { bg_sign_claim_btn()->SetActive(!PrefsStore::GetBool(cv_Z4K9HasSigned)); }
  std::vector<ZEventType> Events() const override { return {bw_OnRefreshSign}; }
};
