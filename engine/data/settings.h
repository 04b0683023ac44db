// The settings of a build: hosts, keys, switches. assets/settings.json gives them, a settings.json in the home folder
// overrides single values. Names are paths: "backend.port". A missing name takes what the caller says.
#pragma once

#include <string>

namespace engine::settings {

// Reads the file over what is there; false when there is none, or when it is no JSON object (which is complained about
// and changes nothing).
bool Read(const std::string& file);
void Clear();

std::string Text(const std::string& name, const std::string& otherwise = {});
double Number(const std::string& name, double otherwise = 0);
int Int(const std::string& name, int otherwise = 0);
bool Flag(const std::string& name, bool otherwise = false);

// For tests and the command line.
void Set(const std::string& name, const std::string& value);

}  // namespace engine::settings
