// The player's stored values: numbers and texts by name, in one file.
//
// Reads come from memory. Writes of a frame are stored together by Commit: a game that is killed loses at most the
// frame it was in. Flush brings them onto the disk, so that a machine that loses its power keeps them too; that also
// happens once a minute, and then a copy is made beside the file. A damaged file is set aside under another name, never
// overwritten: what can be read of it goes into a new one, the rest comes from the copy. While nothing can be written,
// values stay in memory and it is tried again. Whatever happened is told once.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine::store {

void Open(const std::string& file);
void Close();  // flushes first
void Commit();
bool Flush();   // commits and waits for the disk; false when something is not stored yet
bool Stores();  // false while values stay in memory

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
