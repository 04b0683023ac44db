// Small operations on lists and texts.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/args.h"

namespace ObjectUtil {

// The element at the place, or the nearest one; an empty T for an empty list.
template <class T>
T GetClamped(const std::vector<T>& list, int index) {
  if (list.empty()) return T();
  return list[std::clamp(index, 0, static_cast<int>(list.size()) - 1)];
}

// "[1, 2, 3]"
template <class T>
std::string ToListText(const std::vector<T>& list) {
  std::string text = "[";
  for (size_t i = 0; i < list.size(); ++i) text += (i > 0 ? ", " : "") + Value(T(list[i])).ToText();
  return text + "]";
}

// The text with one prefix in place of another; what already has the new one stays as it is.
std::string ReplacePrefix(std::string_view text, std::string_view old_prefix, std::string_view new_prefix);

}  // namespace ObjectUtil
