// Where things lie. Assets are found from the program's own place; the home folder holds what the player owns and is
// the game's working folder.
#pragma once

#include <string>

namespace engine::paths {

std::string Assets();  // the built assets: build/assets, or share/quorynth beside an installed program
void SetAssets(std::string folder);

std::string Home();  // made when missing
void SetHome(std::string folder);

// Takes the home for this program, until it ends. False when another has it.
bool LockHome();

// A whole file; false when it cannot be read or written, and errno tells why. Writing replaces the file in one step: a
// reader sees the old text or the new one, also after a crash.
bool ReadFile(const std::string& path, std::string* text);
bool WriteFile(const std::string& path, const std::string& text);

// Keeps a file that cannot be read out of the way of the one that takes its place: "values.db.damaged-1". The journal
// of a database goes with it: left behind, it would be played into the new one. With `leave` the file stays too. The
// new name.
std::string SetAside(const std::string& path, bool leave = false);

}  // namespace engine::paths
