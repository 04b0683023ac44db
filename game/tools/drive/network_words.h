// Words about the way to the online backend.
#pragma once

namespace drive {

void AddNetworkWords();

// Whether the local server keeps back the reply to everything that is on its way, because a script said "server hold".
bool AllRepliesHeld();

}  // namespace drive
