/*
 * Shows the stored name and portrait, and opens the name pop-up on a tap. Init() must come before
 * Refresh() or Portrait(), as it makes the portrait node. Refresh() reads everything anew and
 * hears no events itself, so its owner calls it after a change.
 */
#include "game/account/player_block.h"

#include "game/core/prefs_store.h"
#include "game/core/text_effects.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/state/timed_privilege.h"

namespace {

bool MayChangeName() { return PrefsStore::GetInt(cv_Z4K9ChangeNameCount) <= 0; }

void ChangeName() {
  // Checked at each tap, because the name area stays tappable when the pencil is hidden.
  if (MayChangeName()) {
    UIMgr::GetInstance().OpenView(dz_ChangeName);
  } else {
    Orvane_UIViewRoot::Instance()->ShowNotice("ChangeNameAtMax", true);
  }
}

}  // namespace

void PlayerBlock::Init(const Parts& parts) {
  parts_ = parts;
  portrait_ = MakeWidget<Orvane_UIPortraitNode>(m_UI_PORTRAIT_NODE, parts.portrait);
  portrait_->GetObject().SetLocalScale(0.75f);
  portrait_->SetRaycast(true);
  OnTap(parts.name_info, ChangeName);
  OnTap(parts.edit, ChangeName);
}

void PlayerBlock::Refresh() const {
  const std::string name = PrefsStore::GetString(cv_Z4K9Name);
  bool gold = Orvane_GoldPortraitPrivilege::GetInstance().IsActive();
  parts_.name.text().SetText(name);
  parts_.gold_name.part<Orvane_GoldName>().SetName(name);
  parts_.name->SetActive(!gold);
  parts_.gold_name->SetActive(gold);
  parts_.edit->SetActive(MayChangeName());
  portrait_->SetPortrait(PrefsStore::GetInt(cv_Z4K9PortraitId));
  portrait_->SetGoldFrame(gold);
}
