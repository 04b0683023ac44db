// Words about a level: starting it, picking, and how it stands.
#pragma once

namespace drive {

void AddMatchWords();

}  // namespace drive
