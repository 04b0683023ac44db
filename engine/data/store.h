// The player's stored values: numbers and texts by name, in one file.
//
// Reads come from memory. Writes of a frame are stored together by Commit: a game that is killed loses at most the
// frame it was in. A damaged file is set aside under another name, never overwritten, and what can still be read of it
// goes into a new one. When the file cannot be written at all, values live as long as the game, and the player is told
// once.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine::store {

void Open(const std::string& file);
void Close();  // commits first
void Commit();

bool Has(const std::string& name);
int64_t Int(const std::string& name, int64_t otherwise = 0);  // numbers convert, texts do not
double Float(const std::string& name, double otherwise = 0);
std::string Text(const std::string& name, const std::string& otherwise = {});
void SetInt(const std::string& name, int64_t value);
void SetFloat(const std::string& name, double value);
void SetText(const std::string& name, std::string value);
void Delete(const std::string& name);
void DeleteAll();
std::vector<std::string> Names();

}  // namespace engine::store
