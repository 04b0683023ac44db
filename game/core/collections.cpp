/*
 * Swaps the prefix of a text; one without the old prefix still gets the new one.
 */
#include "game/core/collections.h"

namespace ObjectUtil {

std::string ReplacePrefix(std::string_view text, std::string_view old_prefix, std::string_view new_prefix) {
  // Tested first, since the new prefix may begin with the old: from "ui" to "ui_new", "ui_new_a"
  // would become "ui_new_new_a".
  if (!new_prefix.empty() && text.starts_with(new_prefix)) return std::string(text);
  if (text.starts_with(old_prefix)) text.remove_prefix(old_prefix.size());
  return std::string(new_prefix) + std::string(text);
}

}  // namespace ObjectUtil
