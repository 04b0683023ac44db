// Words about the publisher: what it answers and says, what it was told, buying and watching without a button.
#pragma once

#include "game/tools/drive/drive.h"

namespace drive {

void AddPublisherWords();

// Of what the publisher was told since the last mark: "SetTa is_shake=false".
size_t TimesTold(const Words& words);
void ForgetTold();

}  // namespace drive
