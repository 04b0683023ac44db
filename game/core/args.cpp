/*
 * Holds one loosely typed value in a variant and converts it on reading. A reader passes its own
 * default, which comes back whenever the kind held has no conversion to the one asked for. Args
 * reads its elements through At, where a missing position becomes an empty value, so a short list
 * and a wrong kind end in the same default.
 */
#include "game/core/args.h"

#include <charconv>
#include <cmath>
#include <iterator>

namespace {
// As many digits as it takes to tell it from its neighbours, and never "1.25e+06".
std::string Number(double v) {
  char text[400];
  // A float that was widened to double is written with a float's digits: 0.1f gives "0.1", not
  // "0.10000000149011612". The buffer must hold a double in fixed form, which takes over 300
  // characters at either end of its range.
  auto single = static_cast<float>(v);
  auto end = single == v ? std::to_chars(text, std::end(text), single, std::chars_format::fixed).ptr
                         : std::to_chars(text, std::end(text), v, std::chars_format::fixed).ptr;
  return {text, end};
}
}  // namespace

Value::Value() = default;
Value::Value(const Value&) = default;
Value::Value(Value&&) noexcept = default;
Value& Value::operator=(const Value&) = default;
Value& Value::operator=(Value&&) noexcept = default;
Value::~Value() = default;

Value::Value(bool v) : data_(v) {}
Value::Value(Whole v) : data_(v.value) {}
Value::Value(double v) : data_(v) {}
Value::Value(std::string v) : data_(std::move(v)) {}
Value::Value(glm::vec3 v) : data_(v) {}
void Value::SetRecord(std::any v) { data_ = std::move(v); }
// Null for another kind; any_cast passes that null on, so AsRecord gives null both for a value
// that is no record and for a record of another type.
const std::any* Value::Record() const { return std::get_if<std::any>(&data_); }

bool Value::AsBool(bool otherwise) const {
  if (const auto* v = std::get_if<bool>(&data_)) return *v;
  if (const auto* v = std::get_if<int64_t>(&data_)) return *v != 0;
  return otherwise;
}

int64_t Value::AsInt(int64_t otherwise) const {
  if (const auto* v = std::get_if<int64_t>(&data_)) return *v;
  if (const auto* v = std::get_if<bool>(&data_)) return *v;
  const auto* v = std::get_if<double>(&data_);
  // The cast is undefined outside the range of int64_t, so the bound is tested first. NaN fails
  // the comparison too and gives the default. The fraction is cut towards zero: -1.9 becomes -1.
  return v && std::abs(*v) < 0x1p63 ? static_cast<int64_t>(*v) : otherwise;
}

double Value::AsFloat(double otherwise) const {
  if (const auto* v = std::get_if<double>(&data_)) return *v;
  if (const auto* v = std::get_if<int64_t>(&data_)) return static_cast<double>(*v);
  return otherwise;
}

std::string Value::AsText(std::string otherwise) const {
  const auto* v = std::get_if<std::string>(&data_);
  return v ? *v : otherwise;
}

glm::vec3 Value::AsVector(glm::vec3 otherwise) const {
  const auto* v = std::get_if<glm::vec3>(&data_);
  return v ? *v : otherwise;
}

std::string Value::ToText() const {
  struct {
    std::string operator()(std::monostate) { return "none"; }
    std::string operator()(bool v) { return v ? "true" : "false"; }
    std::string operator()(int64_t v) { return std::to_string(v); }
    std::string operator()(double v) { return Number(v); }
    std::string operator()(const std::string& v) { return v; }
    std::string operator()(glm::vec3 v) { return "(" + Number(v.x) + ", " + Number(v.y) + ", " + Number(v.z) + ")"; }
    std::string operator()(const std::any&) { return "<record>"; }
  } text;
  return std::visit(text, data_);
}

const Value& Args::At(size_t i) const {
  // Static, because At returns a reference that must outlive the call.
  static const Value none;
  return i < size() ? (*this)[i] : none;
}
