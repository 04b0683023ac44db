// What operators tune without a new build: one JSON document for each kind, shipped with the game; remote texts are
// merged over it. Features read single values by their path, and a zero value where there is none.
//
//   GlobalConfigTable::GetInstance().GetConfig(gl_gift, {"weekend_gift", "time_after_last_buy"}).GetInt()
#pragma once

#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/singleton.h"
#include "game/ids/levels.h"
#include "game/ids/parameters.h"

// One value of a document. It keeps what it was read from, also when the document changes.
class Orvane_GlboalConfigData {
 public:
  Orvane_GlboalConfigData() = default;
  explicit Orvane_GlboalConfigData(std::shared_ptr<const void> token) : token_(std::move(token)) {}

  Orvane_GlboalConfigData operator[](std::string_view key) const;  // of an object; of a list by the number in the text
  int GetInt() const;                                              // the nearest, for a broken number
  float GetFloat() const;
  std::string GetString() const;  // of a text or a number
  bool GetBool() const;           // a number is no truth
  std::vector<Orvane_GlboalConfigData> GetArray() const;
  explicit operator bool() const { return token_ != nullptr; }

 private:
  std::shared_ptr<const void> token_;
};

class GlobalConfigTable final : public Singleton<GlobalConfigTable> {
 public:
  void LoadShipped();  // every kind that has an asset

  // The first text of a kind stays, unless told otherwise. A broken one makes an empty document that nothing fills.
  void AddConfig(GlobalConfigId kind, const std::string& text, bool overwrite);
  // Lays a remote text over the kind's own, in place of the last one: it adds and replaces values, lists as a whole;
  // null changes nothing. Only for kinds that are there. A text that is no JSON object counts as none and is logged.
  void MergeConfig(GlobalConfigId kind, const std::string& text) { LayOver(kind, text, false); }
  // The same, but only what the kind has itself, and as the same type of value.
  void MergeMatching(GlobalConfigId kind, const std::string& text) { LayOver(kind, text, true); }
  Orvane_GlboalConfigData GetConfig(GlobalConfigId kind, std::initializer_list<std::string_view> keys) const;
  void LogRoot(GlobalConfigId kind) const;  // the whole document, as it counts now

 private:
  struct Document {
    std::shared_ptr<const void> own, merged;
  };
  void LayOver(GlobalConfigId kind, const std::string& text, bool matching);
  std::map<GlobalConfigId, Document> documents_;
};

namespace CommonUtil {

bool IsUnlocked(std::string_view feature);  // the player has the level from which on it opens (gift.json)
bool IsCrownOpen(int level, GameMode mode);
bool CheckVersion(bool* forced);  // whether there is a newer one; forced: this one must not be played on

}  // namespace CommonUtil
