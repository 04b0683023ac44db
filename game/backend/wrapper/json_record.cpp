/*
 * Turns JSON text into a tree of nodes and hands out values from it, so that the header's
 * templates need no JSON library of their own. Parse owns the tree; Member and Entry return bare
 * pointers into it, which hold only as long as Parse's result lives. Each Read writes its value
 * only if the node's kind and range fit, so a default set beforehand survives.
 */
#include "game/backend/wrapper/json_record.h"

#include <charconv>
#include <cmath>
#include <limits>
#include <nlohmann/json.hpp>

#include "game/backend/client/json_text.h"

namespace json_record {
namespace {

using nlohmann::json;
const json& At(const void* node) { return *static_cast<const json*>(node); }

// The parser stores whole numbers without a minus as unsigned, so the second branch meets negative
// ones and checks just the lower bound. For int32_t, 3000000000 exceeds 2147483647 and changes
// nothing; 5.0 is a fraction to the parser and is passed over too.
template <class T>
void ReadWhole(const json& node, T& value) {
  if (node.is_number_unsigned()) {
    if (node.get<uint64_t>() <= static_cast<uint64_t>(std::numeric_limits<T>::max())) value = node.get<T>();
  } else if (node.is_number_integer()) {
    if (node.get<int64_t>() >= std::numeric_limits<T>::min()) value = node.get<T>();
  }
}

}  // namespace

std::string Written(float value) {
  // JSON has no way to write infinity or NaN.
  if (!std::isfinite(value)) return "0";
  char text[32];
  return {text, std::to_chars(text, text + sizeof text, value).ptr};
}
std::string Written(const std::string& value) { return JsonText(value); }

std::shared_ptr<const void> In::Parse(std::string_view text) {
  // With false as the third argument, broken text gives a discarded value instead of an exception,
  // and that is no object either.
  json root = json::parse(text, nullptr, false);
  return root.is_object() ? std::make_shared<const json>(std::move(root)) : nullptr;
}

const void* In::Member(const char* name) const {
  auto found = At(object_).find(name);
  return found == At(object_).end() ? nullptr : &*found;
}
bool In::IsObject(const void* node) { return At(node).is_object(); }
size_t In::Count(const void* node) { return At(node).is_array() ? At(node).size() : 0; }
const void* In::Entry(const void* node, size_t index) { return &At(node)[index]; }

void In::Read(const void* node, int32_t& value) { ReadWhole(At(node), value); }
void In::Read(const void* node, int64_t& value) { ReadWhole(At(node), value); }
void In::Read(const void* node, float& value) {
  // A number such as 1e300 becomes infinite as a float, hence the check after the conversion.
  if (At(node).is_number() && std::isfinite(At(node).get<float>())) value = At(node).get<float>();
}
void In::Read(const void* node, bool& value) {
  if (At(node).is_boolean()) value = At(node).get<bool>();
}
void In::Read(const void* node, std::string& value) {
  if (At(node).is_string()) value = At(node).get<std::string>();
}

}  // namespace json_record
