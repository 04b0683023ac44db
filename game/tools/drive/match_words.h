#pragma once

namespace drive {

void AddMatchWords();

}  // namespace drive
