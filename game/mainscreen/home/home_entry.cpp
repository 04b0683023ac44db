/*
 * A tap opens whatever view the entry names at that moment.
 */
#include "game/mainscreen/home/home_entry.h"

#include "game/core/ui_mgr.h"

void HomeEntry::Click() { UIMgr::GetInstance().OpenView(View()); }
