/*
 * Writes and tests JSON without throwing over invalid UTF-8, which is replaced, or unparsable
 * text.
 */
#include "game/backend/client/json_text.h"

#include <nlohmann/json.hpp>

std::string JsonText(const std::string& text) {
  return nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

bool IsJsonObject(const std::string& text) { return nlohmann::json::parse(text, nullptr, false).is_object(); }
