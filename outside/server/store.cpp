/*
 * Holds one SQLite connection and the statements prepared on it. The templates of the header pass
 * each query through Prepare, the binding functions and Step, which copies all rows out and resets
 * the statement, so that the next call with the same literal can use it again.
 */
#include "outside/server/store.h"

#include <sqlite3.h>
#include <sys/stat.h>

#include <cstring>
#include <utility>

#include "engine/data/complain.h"
#include "engine/data/paths.h"
#include "outside/server/schema.h"

namespace server {

Store::Store(const std::string& file) {
  int result = Open(file);
  // Only damage moves the file away. A locked or unreadable file stays where it is and ends in the
  // exception below. Open has closed its handle by now, so the file is free to be moved.
  if (result == SQLITE_NOTADB || result == SQLITE_CORRUPT) {
    engine::Complain("server: the world is damaged and begins anew; the old one is " + engine::paths::SetAside(file));
    result = Open(file);
  }
  if (result != SQLITE_OK) {
    throw StoreError(file + ": " + sqlite3_errstr(result) + " (is another server using this folder?)");
  }
}

int Store::Open(const std::string& file) {
  int result = sqlite3_open_v2(file.c_str(), &database_, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
  if (result == SQLITE_OK) chmod(file.c_str(), 0600);  // what SQLite keeps beside it gets the same rights
  sqlite3_busy_timeout(database_, 2000);               // a server that is just ending may still hold the file
  // The first failure skips the rest. The locking mode comes before WAL, so that SQLite needs no
  // shared memory file. foreign_keys has no effect inside a transaction, so it comes before BEGIN.
  // BEGIN IMMEDIATE takes the write lock, which exclusive mode then keeps; a second program fails
  // here after the timeout.
  for (const char* sql : {"PRAGMA locking_mode = EXCLUSIVE", "PRAGMA journal_mode = WAL", "PRAGMA synchronous = NORMAL",
                          "PRAGMA foreign_keys = ON", "BEGIN IMMEDIATE", kSchema, "COMMIT"}) {
    if (result == SQLITE_OK) result = sqlite3_exec(database_, sql, nullptr, nullptr, nullptr);
  }
  if (result == SQLITE_OK && !IsSound()) result = SQLITE_CORRUPT;
  // SQLite usually hands out a handle even when opening fails, so it has to be closed. The null
  // keeps the destructor from closing it twice.
  if (result != SQLITE_OK) sqlite3_close(std::exchange(database_, nullptr));
  return result;
}

bool Store::IsSound() {
  bool sound = false;
  // A sound file gives the single row "ok"; anything else, or no row, leaves false.
  auto read = [](void* sound, int, char** cells, char**) {
    *static_cast<bool*>(sound) = cells[0] && !std::strcmp(cells[0], "ok");
    return 0;
  };
  return sqlite3_exec(database_, "PRAGMA quick_check(1)", read, &sound, nullptr) == SQLITE_OK && sound;
}

Store::~Store() {
  // sqlite3_close refuses while statements are left, so they go first.
  for (const auto& [sql, statement] : statements_) sqlite3_finalize(statement);
  sqlite3_close(database_);
}

void Store::Begin() { Run("BEGIN IMMEDIATE"); }
void Store::Commit() { Run("COMMIT"); }

void Store::Rollback() noexcept { sqlite3_exec(database_, "ROLLBACK", nullptr, nullptr, nullptr); }

int64_t Store::NewId() const { return sqlite3_last_insert_rowid(database_); }
int Store::Changes() const { return sqlite3_changes(database_); }

void Store::Check(int result, const char* what) const {
  if (result != SQLITE_OK) throw StoreError(std::string(what) + ": " + sqlite3_errmsg(database_));
}

sqlite3_stmt* Store::Prepare(const char* sql) {
  // The key is the address of the literal, not its text. A reused buffer with other SQL in it
  // would get the old statement.
  sqlite3_stmt*& statement = statements_[sql];
  if (!statement) Check(sqlite3_prepare_v3(database_, sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr), sql);
  return statement;
}

std::vector<Row> Store::Step(sqlite3_stmt* statement) {
  std::vector<Row> rows;
  int result;
  while ((result = sqlite3_step(statement)) == SQLITE_ROW) {
    std::vector<Row::Cell> cells;
    for (int column = 0; column < sqlite3_column_count(statement); ++column) {
      int type = sqlite3_column_type(statement, column);
      if (type == SQLITE_NULL) {
        cells.emplace_back(nullptr);
      } else if (type == SQLITE_INTEGER) {
        cells.emplace_back(int64_t{sqlite3_column_int64(statement, column)});
      } else {
        const char* bytes = static_cast<const char*>(sqlite3_column_blob(statement, column));
        // SQLite returns null for a blob of no bytes, which becomes an empty string.
        cells.emplace_back(
            std::string(bytes ? bytes : "", static_cast<size_t>(sqlite3_column_bytes(statement, column))));
      }
    }
    rows.emplace_back(std::move(cells));
  }
  // The message is copied before the reset, and the reset comes before the throw, so a failed
  // statement can be used again.
  std::string reason = result == SQLITE_DONE ? "" : sqlite3_errmsg(database_);
  sqlite3_reset(statement);
  sqlite3_clear_bindings(statement);
  if (!reason.empty()) throw StoreError(std::string(sqlite3_sql(statement)) + ": " + reason);
  return rows;
}

void Store::BindNumber(sqlite3_stmt* statement, int index, int64_t value) {
  Check(sqlite3_bind_int64(statement, index, value), "bind");
}

void Store::BindText(sqlite3_stmt* statement, int index, const std::string& value) {
  // SQLITE_TRANSIENT makes SQLite copy the text, so the argument need not outlive the call.
  Check(sqlite3_bind_text64(statement, index, value.data(), value.size(), SQLITE_TRANSIENT, SQLITE_UTF8), "bind");
}

}  // namespace server
