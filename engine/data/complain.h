// The engine's own voice: what a player or developer must hear even with the game's log switched off. A missing
// picture, a damaged store, no sound device. Goes to standard error, each text once.
#pragma once

#include <string>

namespace engine {

void Complain(const std::string& text);
void ComplainOfError(const char* who);  // within a catch: what was thrown, and in whose code

// Calls somebody else's code: what it throws is told and costs only itself.
template <class Call>
void Guard(const char* who, const Call& call) {
  try {
    call();
  } catch (...) {
    ComplainOfError(who);
  }
}

}  // namespace engine
