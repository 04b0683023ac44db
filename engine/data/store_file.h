// The file behind the stored values: an SQLite database with one row a value, each under a sum of its own, so that no
// broken byte passes for a value. See store.h.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <variant>

struct sqlite3;

namespace engine::store {

using Value = std::variant<int64_t, double, std::string>;
using Values = std::map<std::string, Value>;

class File {
 public:
  enum class State { kGood, kDamaged, kUnusable };

  File() = default;
  File(const File&) = delete;
  File& operator=(const File&) = delete;
  ~File() { Close(); }

  // Adds the file's values to `values`, of any but a good one what can still be read. Only a good file is changed and
  // stays open; a missing one is made.
  State Open(const std::string& path, Values* values);
  bool IsOpen() const { return file_ != nullptr; }
  void Close();

  // Stores the changed values in one step, or takes them out when they are not among `values`. kGood, kDamaged: the
  // file is broken, or kUnusable: later perhaps.
  State Write(const Values& values, const std::set<std::string>& changed, bool wiped, std::string* error);

  // Brings the journal into the file and both onto the disk. May run while others write.
  static void Settle(const std::string& path);

  // Replaces a whole file in one step.
  static bool Save(const std::string& path, const Values& values);

  static bool IsEmpty(const std::string& path);  // or missing

  // What can be read of a file that stays as it is. True when it is whole, or there is none.
  static bool Salvage(const std::string& path, Values* values);

  // The same for single rows: between two broken pages only their names lead to them.
  static void SalvageRows(const std::string& path, const Values& named, Values* values);

 private:
  static bool Salvage(const std::string& path, const std::function<State(sqlite3*)>& rows);

  sqlite3* file_ = nullptr;
};

}  // namespace engine::store
