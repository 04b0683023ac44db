#include "engine/data/store.h"

#include <sqlite3.h>

#include <map>
#include <set>
#include <utility>
#include <variant>

#include "engine/data/complain.h"
#include "engine/data/paths.h"

namespace engine::store {
namespace {

using Value = std::variant<int64_t, double, std::string>;

sqlite3* file = nullptr;
std::map<std::string, Value> values;
std::set<std::string> changed;  // also what was deleted
bool wiped = false;

bool Run(const char* sql) { return sqlite3_exec(file, sql, nullptr, nullptr, nullptr) == SQLITE_OK; }

int Read(const std::string& order) {
  sqlite3_stmt* rows = nullptr;
  std::string sql = "SELECT name, value FROM store ORDER BY name " + order;
  int result = sqlite3_prepare_v2(file, sql.c_str(), -1, &rows, nullptr);
  if (result != SQLITE_OK) return result;
  while ((result = sqlite3_step(rows)) == SQLITE_ROW) {
    auto* name = reinterpret_cast<const char*>(sqlite3_column_text(rows, 0));
    int type = sqlite3_column_type(rows, 1);
    if (!name || type == SQLITE_NULL) continue;  // nothing that was ever stored: the file is damaged
    switch (type) {
      case SQLITE_INTEGER:
        values[name] = static_cast<int64_t>(sqlite3_column_int64(rows, 1));
        break;
      case SQLITE_FLOAT:
        values[name] = sqlite3_column_double(rows, 1);
        break;
      default:
        if (auto* text = reinterpret_cast<const char*>(sqlite3_column_text(rows, 1))) {
          values[name] = std::string(text, static_cast<size_t>(sqlite3_column_bytes(rows, 1)));
        }
    }
  }
  sqlite3_finalize(rows);
  return result;
}

enum class Found { kGood, kDamaged, kUnusable };

Found TryOpen(const std::string& path) {
  int result = sqlite3_open(path.c_str(), &file);
  if (result == SQLITE_OK) {
    sqlite3_busy_timeout(file, 2000);
    Run("PRAGMA journal_mode=WAL");
    Run("PRAGMA synchronous=NORMAL");
    result = sqlite3_exec(file, "CREATE TABLE IF NOT EXISTS store (name TEXT PRIMARY KEY, value) WITHOUT ROWID",
                          nullptr, nullptr, nullptr);
  }
  if (result == SQLITE_OK) result = Read("ASC");
  if (result == SQLITE_DONE) return Found::kGood;
  values.clear();
  sqlite3_close(file);
  file = nullptr;
  return (result & 0xff) == SQLITE_NOTADB || (result & 0xff) == SQLITE_CORRUPT || (result & 0xff) == SQLITE_ERROR
             ? Found::kDamaged
             : Found::kUnusable;
}

// What a damaged file still gives. Read from both ends, a broken page hides only what lies on it; the file stays as it
// is.
void Salvage(const std::string& path) {
  if (sqlite3_open_v2(path.c_str(), &file, SQLITE_OPEN_READONLY, nullptr) == SQLITE_OK) {
    Run("PRAGMA writable_schema=ON");  // or a file that was cut short would not be read at all
    Read("ASC");
    Read("DESC");
  }
  sqlite3_close(file);
  file = nullptr;
}

template <class T>
void Set(const std::string& name, T value) {
  auto it = values.find(name);
  if (it != values.end() && it->second == Value(value)) return;
  values[name] = std::move(value);
  changed.insert(name);
}

}  // namespace

void Open(const std::string& path) {
  Close();
  Found found = TryOpen(path);
  if (found == Found::kDamaged) {
    Salvage(path);
    auto salvaged = std::exchange(values, {});
    Complain("the stored values are damaged: " + std::to_string(salvaged.size()) +
             " of them could be read; the file is " + paths::SetAside(path));
    found = TryOpen(path);
    values = std::move(salvaged);
    for (const auto& [name, value] : values) changed.insert(name);
  }
  if (found != Found::kGood) Complain("nothing can be stored in " + path + ": values last as long as the game");
}

void Close() {
  Commit();
  if (file) sqlite3_close(file);
  file = nullptr;
  values.clear();
  changed.clear();
  wiped = false;
}

void Commit() {
  if (!file || (changed.empty() && !wiped)) return;
  bool ok = Run("BEGIN IMMEDIATE");
  if (ok && wiped) ok = Run("DELETE FROM store");
  sqlite3_stmt *put = nullptr, *drop = nullptr;
  ok = ok && sqlite3_prepare_v2(file, "INSERT OR REPLACE INTO store VALUES (?, ?)", -1, &put, nullptr) == SQLITE_OK &&
       sqlite3_prepare_v2(file, "DELETE FROM store WHERE name = ?", -1, &drop, nullptr) == SQLITE_OK;
  for (auto name = changed.begin(); ok && name != changed.end(); ++name) {
    auto it = values.find(*name);
    sqlite3_stmt* statement = it == values.end() ? drop : put;
    sqlite3_bind_text(statement, 1, name->data(), static_cast<int>(name->size()), SQLITE_STATIC);
    if (it != values.end()) {
      if (auto* i = std::get_if<int64_t>(&it->second)) sqlite3_bind_int64(put, 2, *i);
      if (auto* d = std::get_if<double>(&it->second)) sqlite3_bind_double(put, 2, *d);
      if (auto* t = std::get_if<std::string>(&it->second)) {
        sqlite3_bind_text(put, 2, t->data(), static_cast<int>(t->size()), SQLITE_STATIC);
      }
    }
    ok = sqlite3_step(statement) == SQLITE_DONE;
    sqlite3_reset(statement);
  }
  sqlite3_finalize(put);
  sqlite3_finalize(drop);
  ok = ok && Run("COMMIT");
  if (!ok) {
    Run("ROLLBACK");
    Complain(std::string("values could not be stored and will be tried again: ") + sqlite3_errmsg(file));
    return;
  }
  changed.clear();
  wiped = false;
}

bool Has(const std::string& name) { return values.contains(name); }

int64_t Int(const std::string& name, int64_t otherwise) {
  auto it = values.find(name);
  if (it == values.end()) return otherwise;
  if (auto* i = std::get_if<int64_t>(&it->second)) return *i;
  if (auto* d = std::get_if<double>(&it->second)) return static_cast<int64_t>(*d);
  return otherwise;
}

double Float(const std::string& name, double otherwise) {
  auto it = values.find(name);
  if (it == values.end()) return otherwise;
  if (auto* d = std::get_if<double>(&it->second)) return *d;
  if (auto* i = std::get_if<int64_t>(&it->second)) return static_cast<double>(*i);
  return otherwise;
}

std::string Text(const std::string& name, const std::string& otherwise) {
  auto it = values.find(name);
  auto* text = it == values.end() ? nullptr : std::get_if<std::string>(&it->second);
  return text ? *text : otherwise;
}

void SetInt(const std::string& name, int64_t value) { Set(name, value); }
void SetFloat(const std::string& name, double value) { Set(name, value); }
void SetText(const std::string& name, std::string value) { Set(name, std::move(value)); }

void Delete(const std::string& name) {
  if (values.erase(name)) changed.insert(name);
}

void DeleteAll() {
  values.clear();
  changed.clear();
  wiped = true;
}

std::vector<std::string> Names() {
  std::vector<std::string> names;
  for (const auto& [name, value] : values) names.push_back(name);
  return names;
}

}  // namespace engine::store
