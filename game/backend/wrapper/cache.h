// Inside of the wrapper: what the backend said last, in a file each below the home folder, shown until the next answer,
// or without one.
#pragma once

#include <string>

#include "game/backend/wrapper/json_record.h"
#include "game/backend/wrapper/work.h"

namespace backend_cache {

std::string Read(const std::string& name);  // empty when there is none
void Write(const std::string& name, const std::string& text);

// False, with a line in the log, for what cannot be read; false for what was never written.
template <json_record::Record T>
bool Load(const std::string& name, T* record) {
  const std::string text = Read(name);
  if (text.empty()) return false;
  if (json_record::FromJson(text, record)) return true;
  backend_work::LogError("加载缓存出错:{0}", name);
  return false;
}
template <json_record::Record T>
void Save(const std::string& name, const T& record) {
  Write(name, json_record::ToJson(record));
}

}  // namespace backend_cache
