/*
 * Ties pauses to the lifetime of an object: each hold adds one and takes it back when it dies.
 */
#include "game/match/pause_hold.h"

#include "game/match/entity_picker.h"
#include "game/match/game_mgr.h"

ClockHold::ClockHold() { Orvane_GameMgr::GetInstance().AddPause(1); }
ClockHold::~ClockHold() { Orvane_GameMgr::GetInstance().AddPause(-1); }
FingerHold::FingerHold() { Orvane_EntityPicker::GetInstance().AddPause(1); }
FingerHold::~FingerHold() { Orvane_EntityPicker::GetInstance().AddPause(-1); }
