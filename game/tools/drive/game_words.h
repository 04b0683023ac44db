#pragma once

namespace drive {

void AddGameWords();

}  // namespace drive
