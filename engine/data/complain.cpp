/*
 * Writes each distinct text to standard error once per process, remembering them in a set that a
 * mutex guards across threads.
 */
#include "engine/data/complain.h"

#include <cstdio>
#include <exception>
#include <mutex>
#include <set>

namespace engine {

void Complain(const std::string& text) {
  static std::mutex mutex;
  static std::set<std::string> said;
  std::lock_guard lock(mutex);
  if (said.insert(text).second) std::fprintf(stderr, "quorynth: %s\n", text.c_str());
}

void ComplainOfError(const char* who) {
  std::string text = std::string(who) + " ended with an error";
  try {
    // Rethrows the exception being handled, to learn its type.
    throw;
  } catch (const std::exception& error) {
    text += std::string(": ") + error.what();
  } catch (...) {
  }
  Complain(text);
}

}  // namespace engine
