// How the shared enumerations of game/ids are written: one list, from which come the enumeration and its names.
//
//   IDS(GameStateId, gv_Init = 0, gv_Start, gv_Main, gv_Game)
//
// gives the enumerators as they stand and
//   NameOf(gv_Main)                  "Main": without the prefix, as logs and stored keys write it; empty for no member
//   GameStateIdFromName("Main")      gv_Main; none for an unknown name
//   GameStateIdCount                 one more than the last member: the size of a table
//   GameStateIdMembers()             every member with its name, in the order of the list
// A number may follow a member; without one it is the one before it plus 1. The tables are built when first asked for.
#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace ids {

template <class E>
struct Member {
  std::string_view name;
  E value;
};

// The names of one enumeration, read from the text of its list.
class Names {
 public:
  static const Names& Read(std::string_view list);  // lives as long as the program
  std::string_view Find(int32_t value) const;
  const int32_t* Find(std::string_view name) const;
  const std::vector<Member<int32_t>>& members() const { return members_; }

 private:
  explicit Names(std::string_view list);
  std::vector<Member<int32_t>> members_;
  std::unordered_map<std::string_view, int32_t> values_;
  std::unordered_map<int32_t, std::string_view> names_;
};

}  // namespace ids

#define IDS(Type, ...)                                                                                      \
  enum Type : int32_t { __VA_ARGS__ };                                                                      \
  struct Type##Numbers {                                                                                    \
    enum : int32_t { __VA_ARGS__, kCount };                                                                 \
  };                                                                                                        \
  inline constexpr int Type##Count = Type##Numbers::kCount;                                                 \
  inline const ids::Names& Type##Names() {                                                                  \
    static const ids::Names& names = ids::Names::Read(#__VA_ARGS__);                                        \
    return names;                                                                                           \
  }                                                                                                         \
  inline std::string_view NameOf(Type value) { return Type##Names().Find(value); }                          \
  template <class T = Type>                                                                                 \
  std::optional<T> Type##FromName(std::string_view name) {                                                  \
    const int32_t* value = Type##Names().Find(name);                                                        \
    if (!value) return std::nullopt;                                                                        \
    return static_cast<T>(*value);                                                                          \
  }                                                                                                         \
  template <class T = Type>                                                                                 \
  std::vector<ids::Member<T>> Type##Members() {                                                             \
    std::vector<ids::Member<T>> all;                                                                        \
    for (const auto& [name, value] : Type##Names().members()) all.push_back({name, static_cast<T>(value)}); \
    return all;                                                                                             \
  }                                                                                                         \
  static_assert(true)
