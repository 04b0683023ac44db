// All state, in one SQLite file. One change, one transaction: what Commit returned from survives a kill of the program.
// Not safe for several threads at once; the Backend lets one in at a time. Errors throw a StoreError.
#pragma once

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace server {

struct StoreError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

class Row {
 public:
  using Cell = std::variant<std::nullptr_t, int64_t, std::string>;

  explicit Row(std::vector<Cell> cells) : cells_(std::move(cells)) {}
  int64_t Long(size_t column) const {  // 0 for NULL
    const int64_t* number = std::get_if<int64_t>(&cells_.at(column));
    return number ? *number : 0;
  }
  int Int(size_t column) const { return static_cast<int>(Long(column)); }
  const std::string& Text(size_t column) const { return std::get<std::string>(cells_.at(column)); }

 private:
  std::vector<Cell> cells_;
};

class Store {
 public:
  // Opens the file, or makes it; one that cannot be read is set aside. Only one program at a time can have it.
  explicit Store(const std::string& file);
  ~Store();
  Store(const Store&) = delete;
  Store& operator=(const Store&) = delete;

  void Begin();
  void Commit();
  void Rollback() noexcept;

  // `sql` is a literal with ?1, ?2 ... for the arguments: numbers and texts.
  template <typename... Arguments>
  std::vector<Row> Rows(const char* sql, const Arguments&... arguments) {
    sqlite3_stmt* statement = Prepare(sql);
    int index = 0;
    (Bind(statement, ++index, arguments), ...);
    return Step(statement);
  }
  template <typename... Arguments>
  std::optional<Row> One(const char* sql, const Arguments&... arguments) {
    std::vector<Row> rows = Rows(sql, arguments...);
    if (rows.empty()) return std::nullopt;
    return std::move(rows.front());
  }
  // The first cell of the first row, 0 when there is none.
  template <typename... Arguments>
  int64_t Number(const char* sql, const Arguments&... arguments) {
    std::optional<Row> row = One(sql, arguments...);
    return row ? row->Long(0) : 0;
  }
  // How many rows changed.
  template <typename... Arguments>
  int Run(const char* sql, const Arguments&... arguments) {
    Rows(sql, arguments...);
    return Changes();
  }
  int64_t NewId() const;  // of the row that was inserted last

 private:
  int Open(const std::string& file);  // SQLite's result; without success nothing stays open
  bool IsSound();
  sqlite3_stmt* Prepare(const char* sql);
  std::vector<Row> Step(sqlite3_stmt* statement);
  int Changes() const;
  void Check(int result, const char* what) const;

  template <typename Argument>
  void Bind(sqlite3_stmt* statement, int index, const Argument& value) {
    if constexpr (std::is_integral_v<Argument>) {
      BindNumber(statement, index, static_cast<int64_t>(value));
    } else {
      BindText(statement, index, value);
    }
  }
  void BindNumber(sqlite3_stmt* statement, int index, int64_t value);
  void BindText(sqlite3_stmt* statement, int index, const std::string& value);

  sqlite3* database_ = nullptr;
  std::unordered_map<const char*, sqlite3_stmt*> statements_;
};

}  // namespace server
