// Names and portraits of players, made up where there are none, and words that a name must not hold.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/singleton.h"
#include "game/ids/sprites.h"

namespace PlayerNameGenerator {

std::string MakeDefaultName();  // "Player_" and four characters
// Of a player who has not named himself: the one that was kept for him, else one made of his digest, the same each
// time.
std::string NameOrMadeUp(const std::string& name, const std::string& user_digest);
std::string GetRankFakeName(const std::string& user_digest);                    // "" when none was kept
void AddRankFakeName(const std::string& user_digest, const std::string& name);  // the first 50 are kept, for ever

}  // namespace PlayerNameGenerator

// Prepared names, for whoever wants better ones than "Player_4k2x".
class RandomNameTable final : public Singleton<RandomNameTable> {
 public:
  RandomNameTable();  // reads assets/lists/random_name_bin.txt as built

  void SetNames(std::string_view packed);
  std::string GetNameAt(uint64_t index) const;  // after the last one the first again; "" when there are none
  std::string GetRandomName() const;

 private:
  std::vector<std::string> names_;
};

namespace PortraitTable {

int GetPortraitCount();
Orvane_SpriteName GetPortraitSprite(int id);  // the nearest one for an id out of range
int GetRandomPortraitId();

}  // namespace PortraitTable

// The list wants long words: as letters may stand apart, a short one also finds innocent names ("slut" is in "salute").
class NameBlacklist final : public Singleton<NameBlacklist> {
 public:
  NameBlacklist();  // reads assets/lists/BlackListSym.txt as built; without one every text passes

  void SetWords(std::string_view list);  // one word a line, or several with commas

  // Whether a listed word occurs, whatever its case, with at most max_gap other characters between two of its letters.
  // The result is the text with each find masked; with stop_at_first it stays as it is.
  bool CheckText(std::string_view text, std::string* result = nullptr, int max_gap = 1, bool stop_at_first = true,
                 bool trim = false, char mask = '*') const;

 private:
  std::vector<std::u32string> words_;  // in small letters
};
