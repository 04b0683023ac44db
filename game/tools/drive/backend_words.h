// The driver's words for the online backend.
#pragma once

#include <functional>
#include <string>

#include "engine/app/task.h"
#include "game/tools/drive/drive.h"

namespace drive {

void AddBackendWords();

// A call that "backend NAME …" makes, and waits for.
using Operation = std::function<engine::Task(const Words& words)>;
void AddOperation(const std::string& name, Operation operation);

}  // namespace drive
