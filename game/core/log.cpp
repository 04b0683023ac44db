/*
 * Hands each line to the sink if one is set, and otherwise writes it to standard error with a mark
 * for its level.
 */
#include "game/core/log.h"

#include <cstdio>

namespace GameLog {
namespace {

std::function<void(Level, const std::string&)> the_sink;

}  // namespace

void SetSink(std::function<void(Level, const std::string&)> sink) { the_sink = std::move(sink); }
bool HasSink() { return the_sink != nullptr; }

void Write(Level level, const std::string& message) {
  if (the_sink) return the_sink(level, message);
  // Indexed by Level, so the marks must follow the order of that enumeration.
  static constexpr const char* kMarks[] = {"", "warning: ", "error: "};
  std::fprintf(stderr, "%s%s\n", kMarks[static_cast<int>(level)], message.c_str());
}

}  // namespace GameLog
