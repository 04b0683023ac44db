// The two things that the client needs of JSON.
#pragma once

#include <string>

std::string JsonText(const std::string& text);  // in quotation marks, escaped
bool IsJsonObject(const std::string& text);
