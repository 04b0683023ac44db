// Records as JSON objects. A record names its members once, for both ways:
//
//   struct BattleTeam {
//     std::string teamId;
//     int contribution = 0;
//     void Members(auto& member) { member("teamId", teamId), member("contribution", contribution); }
//   };
//
// What is read may come from anybody: a member that is missing or of another kind leaves the value as it is, and an
// entry of a list that is of another kind is a fresh one. Members: numbers, flags, texts, records, and lists of these.
// A record may have a Mend(), which sees what was read last.
#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace json_record {

std::string Written(float value);  // the shortest text that reads as the same number
std::string Written(const std::string& value);

class In;
template <class T>
concept Record = requires(T& record, In& in) {
  record.Members(in);
};
template <Record T>
std::string ToJson(T record);

class In {
 public:
  template <class T>
  void operator()(const char* name, T& value) {
    if (const void* found = Member(name)) Read(found, value);
  }

 private:
  template <Record T>
  friend bool FromJson(std::string_view text, T* record);

  explicit In(const void* object) : object_(object) {}
  static std::shared_ptr<const void> Parse(std::string_view text);  // null for what is no object
  const void* Member(const char* name) const;
  static bool IsObject(const void* node);
  static size_t Count(const void* node);  // of a list; 0 for anything else
  static const void* Entry(const void* node, size_t index);

  static void Read(const void* node, int32_t& value);
  static void Read(const void* node, int64_t& value);
  static void Read(const void* node, float& value);
  static void Read(const void* node, bool& value);
  static void Read(const void* node, std::string& value);
  template <Record T>
  static void Read(const void* node, T& record) {
    In inner(node);
    if (IsObject(node)) inner.Fill(record);
  }
  template <Record T>
  void Fill(T& record) {
    record.Members(*this);
    if constexpr (requires { record.Mend(); }) record.Mend();
  }
  template <class T>
  static void Read(const void* node, std::vector<T>& list) {
    list.clear();
    for (size_t i = 0; i < Count(node); ++i) Read(Entry(node, i), list.emplace_back());
  }

  const void* object_;
};

class Out {
 public:
  template <class T>
  void operator()(const char* name, const T& value) {
    text_ += text_.size() > 1 ? ",\"" : "\"";
    text_ += name;
    text_ += "\":";
    text_ += Value(value);
  }

 private:
  template <Record T>
  friend std::string ToJson(T record);

  static std::string Value(int32_t value) { return std::to_string(value); }
  static std::string Value(int64_t value) { return std::to_string(value); }
  static std::string Value(bool value) { return value ? "true" : "false"; }
  static std::string Value(float value) { return Written(value); }
  static std::string Value(const std::string& value) { return Written(value); }
  template <Record T>
  static std::string Value(const T& record) {
    return ToJson(record);
  }
  template <class T>
  static std::string Value(const std::vector<T>& list) {
    std::string text = "[";
    for (const T& entry : list) text += (text.size() > 1 ? "," : "") + Value(entry);
    return text + "]";
  }

  std::string text_ = "{";
};

// False, and nothing is changed, when the text is no JSON object.
template <Record T>
bool FromJson(std::string_view text, T* record) {
  auto parsed = In::Parse(text);
  if (!parsed) return false;
  In(parsed.get()).Fill(*record);
  return true;
}

template <Record T>
std::string ToJson(T record) {
  Out out;
  record.Members(out);
  return out.text_ + "}";
}

}  // namespace json_record
