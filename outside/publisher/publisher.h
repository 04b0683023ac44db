// The publisher's game services as the game meets them on this machine: nobody is behind them, so they answer what a
// script has laid down, else nothing, and keep a list of what they were told.
#pragma once

#include <map>
#include <string>
#include <vector>

namespace publisher {

using Details = std::map<std::string, std::string>;
struct Call {
  std::string operation;
  Details details;
};

// Questions are answered with a text, "" when nothing is laid down. The argument names what is asked about, if
// anything.
std::string Ask(const std::string& operation, const std::string& argument = {});
int AskNumber(const std::string& operation, const std::string& argument = {});
void Tell(const std::string& operation, Details details = {});

// For scripts.
void Answer(const std::string& operation, const std::string& argument, const std::string& answer);
const std::vector<Call>& Calls();

}  // namespace publisher
