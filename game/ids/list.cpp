/*
 * Turns the text of an enumeration's list into tables that lead from number to name and back. The
 * constructor repeats the compiler's counting, so "fm_Normal = 1, fm_Round" gives Normal 1 and
 * Round 2. The names are views into that text, which must outlive the tables; the literal made by
 * IDS does.
 */
#include "game/ids/list.h"

#include <algorithm>
#include <charconv>

namespace ids {

Names::Names(std::string_view list) {
  int32_t next = 0;
  while (!list.empty()) {
    std::string_view item = list.substr(0, list.find(','));
    list.remove_prefix(std::min(item.size() + 1, list.size()));
    item.remove_prefix(std::min(item.find_first_not_of(' '), item.size()));
    if (item.empty()) continue;
    if (size_t number = item.find("= "); number != item.npos) {
      std::from_chars(item.data() + number + 2, item.data() + item.size(), next);
    }
    std::string_view name = item.substr(0, item.find(' '));
    name.remove_prefix(name.find('_') + 1);
    members_.push_back({name, next});
    values_.emplace(name, next);
    names_.emplace(next, name);
    ++next;
  }
}

const Names& Names::Read(std::string_view list) { return *new Names(list); }

// An unknown number gives an empty view. Where two members share a number, the one listed first is
// found, since emplace keeps the earlier entry.
std::string_view Names::Find(int32_t value) const {
  auto found = names_.find(value);
  return found == names_.end() ? std::string_view() : found->second;
}

const int32_t* Names::Find(std::string_view name) const {
  auto found = values_.find(name);
  return found == values_.end() ? nullptr : &found->second;
}

}  // namespace ids
