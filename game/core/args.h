// Open arguments of views and payloads of events: a short list of loosely typed values.
//
// A reader asks for an element by position and says what it takes when the element is missing or of another kind, so a
// sender may leave trailing elements out.
#pragma once

#include <any>
#include <cstdint>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

class Value {
 public:
  Value();
  // Compiled once, not in every file that sends an event.
  Value(const Value&);
  Value(Value&&) noexcept;
  Value& operator=(const Value&);
  Value& operator=(Value&&) noexcept;
  ~Value();
  Value(bool v);
  template <class T>
  requires(std::is_integral_v<T> && !std::is_same_v<T, bool>) || std::is_enum_v<T> Value(T v)
      : Value(Whole{static_cast<int64_t>(v)}) {}
  Value(float v) : Value(static_cast<double>(v)) {}
  Value(double v);
  Value(const char* v) : Value(std::string(v)) {}
  Value(std::string v);
  Value(std::string_view v) : Value(std::string(v)) {}
  Value(glm::vec2 v) : Value(glm::vec3(v, 0)) {}
  Value(glm::vec3 v);
  // Records, callbacks and references to objects.
  template <class T>
  static Value Of(T v) {
    Value value;
    value.SetRecord(std::move(v));
    return value;
  }

  bool Empty() const { return std::holds_alternative<std::monostate>(data_); }
  bool AsBool(bool otherwise) const;
  int64_t AsInt(int64_t otherwise) const;  // also takes a bool or a float, cut off
  double AsFloat(double otherwise) const;  // also takes an integer
  std::string AsText(std::string otherwise) const;
  glm::vec3 AsVector(glm::vec3 otherwise) const;
  template <class T>
  const T* AsRecord() const {
    return std::any_cast<T>(Record());
  }
  // For logs and the test driver: 12, true, 0.5, a text as it stands, (1, 2, 3), and <record>.
  std::string ToText() const;

 private:
  struct Whole {
    int64_t value;
  };
  explicit Value(Whole v);
  void SetRecord(std::any v);
  const std::any* Record() const;  // none when it is something else
  std::variant<std::monostate, bool, int64_t, double, std::string, glm::vec3, std::any> data_;
};

class Args : public std::vector<Value> {
 public:
  using std::vector<Value>::vector;

  bool Bool(size_t i, bool otherwise = false) const { return At(i).AsBool(otherwise); }
  int Int(size_t i, int otherwise = 0) const { return static_cast<int>(At(i).AsInt(otherwise)); }
  int64_t Long(size_t i, int64_t otherwise = 0) const { return At(i).AsInt(otherwise); }
  float Float(size_t i, float otherwise = 0) const { return static_cast<float>(At(i).AsFloat(otherwise)); }
  std::string Text(size_t i, std::string otherwise = {}) const { return At(i).AsText(std::move(otherwise)); }
  glm::vec3 Vector(size_t i, glm::vec3 otherwise = {}) const { return At(i).AsVector(otherwise); }
  template <class E>
  E Enum(size_t i, E otherwise) const {
    return static_cast<E>(At(i).AsInt(static_cast<int64_t>(otherwise)));
  }
  template <class T>
  const T* Record(size_t i) const {
    return At(i).template AsRecord<T>();
  }

 private:
  const Value& At(size_t i) const;
};
