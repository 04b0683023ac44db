// The language of the backend: MessagePack values, one after another.
//
// A record says once, in its Deserialize, which fields come in which order; everything else is done here. Nothing that
// came from the network is trusted: no memory is set aside for an announced count, and a reply that breaks off, holds
// another type than expected or a number too wide throws an Error.
#pragma once

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

namespace wire {

// A text that may be missing, which is not the same as empty. A missing one can be read but never written.
using Text = std::optional<std::string>;

struct Error : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Pairs in the order in which they came.
template <class K, class V>
class Dictionary {
 public:
  // A new, empty value under the key; a key that is there keeps its place.
  V& Renew(const K& key) {
    auto [place, added] = places_.try_emplace(key, pairs_.size());
    if (added) {
      pairs_.emplace_back(key, V{});
    } else {
      pairs_[place->second].second = V{};
    }
    return pairs_[place->second].second;
  }
  const V* Find(const K& key) const {
    auto place = places_.find(key);
    return place == places_.end() ? nullptr : &pairs_[place->second].second;
  }
  size_t size() const { return pairs_.size(); }
  bool empty() const { return pairs_.empty(); }
  auto begin() const { return pairs_.begin(); }
  auto end() const { return pairs_.end(); }

 private:
  std::vector<std::pair<K, V>> pairs_;
  std::unordered_map<K, size_t> places_;
};

// Writes a request: bare values without an array around them, integers always in their full width.
class Writer {
 public:
  template <class... T>
  void operator()(const T&... values) {
    (Put(values), ...);
  }
  const std::string& Bytes() const { return bytes_; }

 private:
  void Put(int32_t value) { Number(0xd2, static_cast<uint32_t>(value), 4); }
  void Put(int64_t value) { Number(0xd3, static_cast<uint64_t>(value), 8); }
  void Put(const std::string& text);
  void Put(const Text& text) { Put(text ? *text : throw Error("a text is missing")); }
  template <class T>
  void Put(const std::vector<T>& list) {
    ArrayOf(list.size());
    for (const T& value : list) Put(value);
  }
  template <class K, class V>
  void Put(const Dictionary<K, V>& pairs) {
    ArrayOf(pairs.size());
    for (const auto& [key, value] : pairs) ArrayOf(2), Put(key), Put(value);
  }
  void ArrayOf(size_t count);
  void Number(uint8_t type, uint64_t value, int width);

  std::string bytes_;
};

// Reads a reply. A record is an array whose count is not looked at, then its fields; its type may say
//   kEmptyIsNone   an empty array in a list stands for no record
//   kNilIsNone     a nil in a list stands for no record
class Reader {
 public:
  explicit Reader(std::string_view bytes) : bytes_(bytes) {}

  template <class... T>
  void operator()(T&... fields) {
    (Get(fields), ...);
  }
  // A list or dictionary that stays absent when there is nothing in it.
  template <class T>
  void Some(std::optional<T>& list) {
    if (uint32_t count = Count(static_cast<T*>(nullptr))) Fill(list.emplace(), count);
  }
  template <class F>
  void Each(F read_element) {
    for (uint32_t left = Array(); left > 0; --left) read_element();
  }
  uint32_t Array() { return static_cast<uint32_t>(Expect(Kind::kArray, "an array")); }
  uint32_t Map() { return static_cast<uint32_t>(Expect(Kind::kMap, "a map")); }
  bool TakeNil();  // whether the next value is nil, which is then passed
  void Skip();     // passes one value with all that is in it

 private:
  enum class Kind : uint8_t { kNever, kNil, kBool, kInt, kFloat, kText, kBytes, kExtra, kArray, kMap };
  struct Head {
    Kind kind;
    uint64_t value;  // the number, or how much follows
    bool negative = false;
  };

  void Get(int32_t& value) { value = static_cast<int32_t>(Integer(INT32_MIN, INT32_MAX)); }
  void Get(int64_t& value) { value = Integer(INT64_MIN, INT64_MAX); }
  void Get(bool& value) { value = Expect(Kind::kBool, "yes or no") != 0; }
  void Get(std::string& text);
  void Get(Text& text) { TakeNil() ? text.reset() : Get(text.emplace()); }
  template <class T>
  void Get(std::optional<T>& value) {
    Get(value.emplace());
  }
  template <class T>
  void Get(std::vector<T>& list) {
    Fill(list, Array());
  }
  template <class K, class V>
  void Get(Dictionary<K, V>& pairs) {
    Fill(pairs, Map());
  }
  template <class T>
  void Get(T& record) {
    Array();
    record.Deserialize(*this);
  }

  template <class T>
  uint32_t Count(std::vector<T>*) {
    return Array();
  }
  template <class K, class V>
  uint32_t Count(Dictionary<K, V>*) {
    return Map();
  }
  template <class T>
  void Fill(std::vector<T>& list, uint32_t count) {
    for (; count > 0; --count) {
      if constexpr (requires { T::kNilIsNone; }) {
        if (TakeNil()) continue;
      }
      if constexpr (requires { T::kEmptyIsNone; }) {
        if (Array() > 0) list.emplace_back().Deserialize(*this);
      } else {
        Get(list.emplace_back());
      }
    }
  }
  template <class K, class V>
  void Fill(Dictionary<K, V>& pairs, uint32_t count) {
    for (; count > 0; --count) {
      K key;
      Get(key);
      Get(pairs.Renew(key));
    }
  }

  Head Next();
  uint64_t Expect(Kind kind, const char* what);
  int64_t Integer(int64_t least, int64_t most);
  uint64_t Number(int width);
  std::string_view Take(uint64_t count);
  [[noreturn]] void Fail(const std::string& why) const;

  std::string_view bytes_;
  size_t at_ = 0;
};

// The name of a record's type, as the log shows it.
template <class T>
constexpr std::string_view NameOf() {
  std::string_view text = __PRETTY_FUNCTION__;  // "... [T = Res_TeamJoin]"
  text.remove_prefix(text.rfind("= ") + 2);
  return text.substr(0, text.size() - 1);
}

// Reads a whole reply: an array of the code and, unless a nil says that there is none, the data. Data comes with the
// code 200, or with the record's kDataCodes; a record with kAlwaysData has neither nil nor condition. What follows the
// last field is left unread.
template <class T>
T ReadReply(std::string_view bytes) {
  Reader reader(bytes);
  T reply;
  reader.Array();
  reader(reply.code);
  if constexpr (requires { T::kAlwaysData; }) {
    reply.Deserialize(reader);
  } else if constexpr (requires { reply.Deserialize(reader); }) {
    if (reader.TakeNil()) return reply;
    bool data = reply.code == 200;
    if constexpr (requires { T::kDataCodes; }) {
      data = false;
      for (int32_t code : T::kDataCodes) data |= code == reply.code;
    }
    if (data) reply.Deserialize(reader);
  }
  return reply;
}

}  // namespace wire
