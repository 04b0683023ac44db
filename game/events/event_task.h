// What the publisher's analytics hear of an event's run: that it began, each step that the player came on, its end.
//
//   TellTask("Process", "taskCycle_winStreak", {{"task_process", stage}});
#pragma once

#include <map>
#include <string>

#include "outside/publisher/publisher.h"

inline void TellTask(const std::string& step, const std::string& task, const std::map<std::string, int>& values = {}) {
  publisher::Details details{{"task_id", task}};
  for (const auto& [name, value] : values) details[name] = std::to_string(value);
  publisher::Tell("onEventTask" + step, std::move(details));
}
