/*
 * Supplies names and portraits for players and checks texts against forbidden words. Made-up names
 * come from chance or from a hash of the player's digest, and names kept for a digest lie in the
 * prefs as one flat list: digest, name, digest, name. The name table and the blacklist each load a
 * text asset when constructed, and can be filled again through their setters. The blacklist works
 * on decoded characters, with a lowered copy for searching beside the text that is returned.
 */
#include "game/core/player_names.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <utility>

#include "engine/data/random.h"
#include "engine/data/utf8.h"
#include "game/core/binary_reader.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/random_picks.h"
#include "game/core/text_assets.h"

namespace PlayerNameGenerator {
namespace {

// NameOrMadeUp picks by place and length, so any change here gives players other made-up names.
constexpr std::string_view kCharacters = "0123456789abcdefghijklmnopqrstuvwxyz";

}  // namespace

std::string MakeDefaultName() {
  std::string name = "Player_";
  for (int i = 0; i < 4; ++i) name += kCharacters[engine::TheRandom().Int(0, static_cast<int>(kCharacters.size()))];
  return name;
}

std::string GetRankFakeName(const std::string& user_digest) {
  std::vector<std::string> pairs = PrefsStore::LoadStringList(cv_Z4K9RankFakeName);
  // Steps over pairs; a last entry without a partner is ignored.
  for (size_t i = 0; i + 1 < pairs.size(); i += 2) {
    if (pairs[i] == user_digest) return pairs[i + 1];
  }
  return {};
}

// Digest and name must hold no comma, as the stored list is split at commas and the pairs would
// shift. A name already kept is not replaced.
void AddRankFakeName(const std::string& user_digest, const std::string& name) {
  constexpr size_t kMost = 50;
  std::vector<std::string> pairs = PrefsStore::LoadStringList(cv_Z4K9RankFakeName);
  // Two entries per player, so 50 players fill the list at 100 entries.
  if (pairs.size() >= 2 * kMost || !GetRankFakeName(user_digest).empty()) return;
  pairs.insert(pairs.end(), {user_digest, name});
  PrefsStore::SaveStringList(cv_Z4K9RankFakeName, pairs);
}

std::string NameOrMadeUp(const std::string& name, const std::string& user_digest) {
  if (!name.empty()) return name;
  if (std::string kept = GetRankFakeName(user_digest); !kept.empty()) return kept;
  uint32_t sum = 2166136261;
  // The unsigned product wraps around, which is well defined. The cast makes bytes above 127 count
  // the same whether char is signed or not, so a digest gives the same name on every platform.
  for (char c : user_digest) sum = (sum ^ static_cast<unsigned char>(c)) * 16777619;
  std::string made_up = "Player_";
  // Takes base-36 digits, the lowest first: a sum of 1000 gives 28, 27, 0, 0 and so "Player_sr00".
  // There are 36^4 = 1,679,616 such names, so two digests can share one.
  for (int i = 0; i < 4; ++i, sum /= kCharacters.size()) made_up += kCharacters[sum % kCharacters.size()];
  return made_up;
}

}  // namespace PlayerNameGenerator

RandomNameTable::RandomNameTable() {
  if (auto packed = CommonUtil::LoadTextAsset("random_name_bin")) {
    SetNames(*packed);
  } else {
    GameLog::LogError("随机名称文件 random_name_bin 读取错误，严重错误！");
  }
}

void RandomNameTable::SetNames(std::string_view packed) {
  names_.clear();
  BinaryReaderEx reader;
  reader.InitRead(packed);
  int32_t count = 0;
  reader.ReadInt(&count);
  // Stops at the count or at the first string that cannot be read, and keeps what came before. A
  // count of zero or less gives no names.
  for (std::string name; count > 0 && reader.ReadString(&name); --count) names_.push_back(name);
}

std::string RandomNameTable::GetNameAt(uint64_t index) const {
  // With 5 names, index 7 gives the one at place 2. The check for empty also prevents a division
  // by zero.
  return names_.empty() ? "" : names_[index % names_.size()];
}
std::string RandomNameTable::GetRandomName() const { return CommonUtil::PickWeighted(names_, nullptr); }

namespace PortraitTable {
namespace {

// A portrait's id is its place here, so new ones belong at the end; reordering would change the
// picture behind an id.
constexpr Orvane_SpriteName kPortraits[] = {
    q_UI_ICON_HEAD_1,  q_UI_ICON_HEAD_2,  q_UI_ICON_HEAD_3,  q_UI_ICON_HEAD_4,  q_UI_ICON_HEAD_5,  q_UI_ICON_HEAD_6,
    q_UI_ICON_HEAD_7,  q_UI_ICON_HEAD_8,  q_UI_ICON_HEAD_9,  q_UI_ICON_HEAD_10, q_UI_ICON_HEAD_11, q_UI_ICON_HEAD_12,
    q_UI_ICON_HEAD_13, q_UI_ICON_HEAD_14, q_UI_ICON_HEAD_15, q_UI_ICON_HEAD_16, q_UI_ICON_HEAD_17, q_UI_ICON_HEAD_18,
};

}  // namespace

int GetPortraitCount() { return static_cast<int>(std::size(kPortraits)); }
// With 18 portraits, id 25 gives the one at place 17 and id -1 the one at place 0.
Orvane_SpriteName GetPortraitSprite(int id) { return kPortraits[std::clamp(id, 0, GetPortraitCount() - 1)]; }
int GetRandomPortraitId() { return engine::TheRandom().Int(0, GetPortraitCount()); }

}  // namespace PortraitTable

namespace {

constexpr std::u32string_view kBlanks = U" \t\r\n\v\f\u00a0\u3000";

// Changes character by character, so the length stays the same and a place found in the small text
// fits the shown one too.
std::u32string InSmallLetters(std::u32string_view text) {
  std::u32string small(text);
  std::transform(small.begin(), small.end(), small.begin(), engine::utf8::Lower);
  return small;
}

// First and last place of the word in the text, whose letters may stand max_gap apart.
std::optional<std::pair<size_t, size_t>> Find(std::u32string_view text, std::u32string_view word, int max_gap) {
  // Each occurrence of the first letter is tried as a start. The word must not be empty.
  for (size_t first = text.find(word[0]); first != text.npos; first = text.find(word[0], first + 1)) {
    size_t last = first;
    size_t matched = 1;
    for (; matched < word.size(); ++matched) {
      size_t next = text.find(word[matched], last + 1);
      // With max_gap 1 the next letter may be at most 2 places on: "abc" is found in "a-b-c", but
      // not in "a-b--c".
      if (next == text.npos || next - last > static_cast<size_t>(max_gap) + 1) break;
      last = next;
    }
    if (matched == word.size()) return std::pair(first, last);
  }
  return std::nullopt;
}

}  // namespace

NameBlacklist::NameBlacklist() {
  if (auto list = CommonUtil::LoadTextAsset("BlackListSym")) {
    SetWords(*list);
    GameLog::LogFormat("黑名单，数量：{0}", words_.size());
  } else {
    GameLog::LogFormat("文件不存在：{0}", "BlackListSym");
  }
}

void NameBlacklist::SetWords(std::string_view list) {
  words_.clear();
  while (!list.empty()) {
    size_t end = std::min(list.find_first_of("\r\n,"), list.size());
    // The check skips empty pieces, such as the one between \r and \n. Lowering here lets
    // CheckText compare without regard to case.
    if (end > 0) words_.push_back(InSmallLetters(engine::utf8::Decode(list.substr(0, end))));
    // The last word may have no separator behind it, hence the limit.
    list.remove_prefix(std::min(end + 1, list.size()));
  }
}

bool NameBlacklist::CheckText(std::string_view text, std::string* result, int max_gap, bool stop_at_first, bool trim,
                              char mask) const {
  // Decoded, so that gaps and masks count characters and not bytes.
  std::u32string shown = engine::utf8::Decode(text);
  if (trim) {
    shown.erase(0, shown.find_first_not_of(kBlanks));
    // For a text of blanks alone, the search gives npos, which plus one is 0, and the text is left
    // empty.
    shown.erase(shown.find_last_not_of(kBlanks) + 1);
  }
  std::u32string small = InSmallLetters(shown);
  bool found = false;
  for (std::u32string word : words_) {
    // A word holding the mask character would be found again in what was just masked, and the loop
    // below would not end. The word is a copy, so words_ stays whole.
    std::erase(word, static_cast<char32_t>(mask));
    if (word.empty()) continue;
    while (auto place = Find(small, word, max_gap)) {
      found = true;
      if (stop_at_first) break;
      auto [first, last] = *place;
      // Both copies are masked: shown for the result, small so that the next search moves on.
      for (std::u32string* each : {&shown, &small}) {
        std::fill(each->begin() + first, each->begin() + last + 1, static_cast<char32_t>(mask));
      }
    }
    if (found && stop_at_first) break;
  }
  // Written even when nothing was found; it then holds the text, trimmed if that was asked for.
  if (result) *result = engine::utf8::Encode(shown);
  return found;
}
