#include "outside/publisher/publisher.h"

#include <cstdlib>

namespace publisher {
namespace {
std::map<std::pair<std::string, std::string>, std::string> answers;
std::vector<Call> calls;
}  // namespace

std::string Ask(const std::string& operation, const std::string& argument) {
  auto it = answers.find({operation, argument});
  return it == answers.end() ? std::string() : it->second;
}

int AskNumber(const std::string& operation, const std::string& argument) {
  return std::atoi(Ask(operation, argument).c_str());
}

void Tell(const std::string& operation, Details details) { calls.push_back({operation, std::move(details)}); }

void Answer(const std::string& operation, const std::string& argument, const std::string& answer) {
  answers[{operation, argument}] = answer;
}

const std::vector<Call>& Calls() { return calls; }

}  // namespace publisher
