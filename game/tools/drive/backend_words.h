// The driver's words for the online backend.
#pragma once

namespace drive {

void AddBackendWords();

}  // namespace drive
