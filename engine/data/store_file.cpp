/*
 * Reads, checks, writes and rescues the SQLite database of the values. Open lets a file pass after
 * SQLite's own check, the sums of its rows and the journal's sums agree, and only then switches on
 * the journal and changes anything; otherwise it closes the file and salvages rows through a
 * connection that cannot write. Write stores a set of changes in one transaction, which stays in
 * the journal until a checkpoint. Settle makes that checkpoint over a connection of its own, and
 * Save builds a whole file under another name before it takes the old one's place. StateOf turns
 * SQLite's results into the three states that callers act on.
 */
#include "engine/data/store_file.h"

#include <sqlite3.h>
#include <zlib.h>

#include <cstring>
#include <filesystem>
#include <string_view>

#include "engine/data/paths.h"

namespace engine::store {
namespace {

namespace fs = std::filesystem;

// JournalIsWhole finds the frames by this size: 24 bytes of head and one page, 4120 together.
constexpr int kPageSize = 4096;

int Run(sqlite3* file, const char* sql) { return sqlite3_exec(file, sql, nullptr, nullptr, nullptr); }

// The sum runs over the name, its closing zero byte and the bytes of the value. The zero keeps
// name "ab" with text "c" apart from name "a" with text "bc", and the name ties a value to its own
// row.
int64_t Sum(std::string_view name, const Value& value) {
  auto add = [sum = crc32(0, nullptr, 0)](const void* bytes, size_t size) mutable {
    return sum = crc32(sum, static_cast<const Bytef*>(bytes), static_cast<uInt>(size));
  };
  add(name.data(), name.size() + 1);
  if (auto* text = std::get_if<std::string>(&value)) return static_cast<int64_t>(add(text->data(), text->size()));
  if (auto* number = std::get_if<double>(&value)) return static_cast<int64_t>(add(number, sizeof *number));
  return static_cast<int64_t>(add(&std::get<int64_t>(value), sizeof(int64_t)));
}

std::string TextOf(sqlite3_stmt* row, int column) {
  auto* text = reinterpret_cast<const char*>(sqlite3_column_text(row, column));
  // The size is asked after the text, when any conversion is done. It is needed because a text may
  // hold zero bytes.
  return text ? std::string(text, static_cast<size_t>(sqlite3_column_bytes(row, column))) : std::string();
}

Value ValueOf(sqlite3_stmt* row, int column) {
  switch (sqlite3_column_type(row, column)) {
    case SQLITE_INTEGER:
      return static_cast<int64_t>(sqlite3_column_int64(row, column));
    case SQLITE_FLOAT:
      return sqlite3_column_double(row, column);
    default:
      return TextOf(row, column);
  }
}

// SQLITE_DONE when every row is sound. Files of the game's first days have no sums.
int Read(sqlite3* file, const std::string& which, Values* values, const std::string& name = {}) {
  sqlite3_stmt* rows = nullptr;
  auto prepare = [&](const char* sum) {
    std::string sql = std::string("SELECT name, value, ") + sum + " FROM store " + which;
    return sqlite3_prepare_v2(file, sql.c_str(), -1, &rows, nullptr);
  };
  int result = prepare("sum");
  // A missing column fails when the statement is prepared; NULL then stands for the sum. Without
  // the table this fails as well, and the error is returned.
  if (result == SQLITE_ERROR) result = prepare("NULL");
  if (result != SQLITE_OK) return result;
  sqlite3_bind_text(rows, 1, name.data(), static_cast<int>(name.size()), SQLITE_STATIC);  // refused where none is asked
  bool broken = false;
  while ((result = sqlite3_step(rows)) == SQLITE_ROW) {
    std::string name = TextOf(rows, 0);
    Value value = ValueOf(rows, 1);
    bool summed = sqlite3_column_type(rows, 2) != SQLITE_NULL;
    bool sound = summed ? sqlite3_column_int64(rows, 2) == Sum(name, value)
                        : !name.empty() && sqlite3_column_type(rows, 1) != SQLITE_NULL;
    // A broken row is left out and the reading goes on. emplace keeps a value that is there
    // already, so a second pass over the same file does no harm.
    sound ? void(values->emplace(std::move(name), std::move(value))) : void(broken = true);
  }
  sqlite3_finalize(rows);
  // Broken rows make a finished walk count as damage; a walk that ended early keeps its own error.
  return broken && result == SQLITE_DONE ? SQLITE_CORRUPT : result;
}

constexpr char kUp[] = "ORDER BY name ASC", kDown[] = "ORDER BY name DESC", kOne[] = "WHERE name = ?";

// The game was closed before the first value could be stored.
bool HoldsNothing(sqlite3* file) {
  sqlite3_stmt* pages = nullptr;
  // The first page holds the schema and a table needs another one, so a file of one page has no
  // table that Read could ask.
  bool one = sqlite3_prepare_v2(file, "PRAGMA page_count", -1, &pages, nullptr) == SQLITE_OK &&
             sqlite3_step(pages) == SQLITE_ROW && sqlite3_column_int64(pages, 0) <= 1;
  sqlite3_finalize(pages);
  return one;
}

int Check(sqlite3* file) {
  sqlite3_stmt* answer = nullptr;
  // The check stops at the first fault. A sound file answers with the single row "ok".
  int result = sqlite3_prepare_v2(file, "PRAGMA quick_check(1)", -1, &answer, nullptr);
  if (result == SQLITE_OK) result = sqlite3_step(answer);
  if (result == SQLITE_ROW) result = TextOf(answer, 0) == "ok" ? SQLITE_OK : SQLITE_CORRUPT;
  sqlite3_finalize(answer);
  return result;
}

uint32_t Number(const std::string& bytes, size_t at) {  // the highest byte first
  auto byte = [&](size_t i) { return uint32_t{static_cast<uint8_t>(bytes[at + i])}; };
  return byte(0) << 24 | byte(1) << 16 | byte(2) << 8 | byte(3);
}

// SQLite silently leaves out what follows a broken frame of the journal; how many it took stands in the journal's
// index. Frames behind them are no damage when a game was killed amid a commit: then they continue the sums of those
// before, to the end, where one may be incomplete.
bool JournalIsWhole(const std::string& path) {
  // Call it after SQLite has read the file, for that is when the journal's index is filled.
  std::string journal, index;
  if (!paths::ReadFile(path + "-wal", &journal) || journal.empty()) return true;
  constexpr size_t kHead = 32, kFrame = 24 + kPageSize, kTaken = 16, kSalt = 8, kSum = 16;
  if (journal.size() < kHead || !paths::ReadFile(path + "-shm", &index) || index.size() < kTaken + 4) return false;
  uint32_t taken = 0;
  // Unlike the numbers in the journal's heads, the index is in the byte order of the machine, so
  // Number would not do here.
  std::memcpy(&taken, &index[kTaken], sizeof taken);
  // `at` is the first frame that was not taken, `last` the sum it continues. With 2 taken, at = 32
  // + 2 * 4120 = 8272 and last = 4168, the sum in the second frame; with none taken it is the sum
  // in the journal's head.
  size_t at = kHead + taken * kFrame, last = taken ? at - kFrame + kSum : kHead - 8;
  for (; at + kFrame <= journal.size(); last = at + kSum, at += kFrame) {
    // A journal that starts over raises this salt by one, so a frame with the salt before it is a
    // leftover and ends the search.
    if (Number(journal, at + kSalt) + 1 == Number(journal, kHead - 16)) return true;  // of the journal before
    uint32_t a = Number(journal, last), b = Number(journal, last + 4);
    auto add = [&](size_t from, size_t size) {
      for (size_t i = from; i < from + size; i += 8) {
        uint32_t pair[2];
        std::memcpy(pair, &journal[i], sizeof pair);
        a += pair[0] + b;
        b += pair[1] + a;
      }
    };
    // A sum covers the first 8 bytes of the frame's head and the page; the salts and the sum
    // itself are left out.
    add(at, 8);
    add(at + 24, kPageSize);
    if (a != Number(journal, at + kSum) || b != Number(journal, at + kSum + 4)) return false;
  }
  return true;
}

File::State StateOf(int result) {
  // The low byte is the plain result, the rest tells details: 267 & 0xff is 11, SQLITE_CORRUPT.
  switch (result & 0xff) {
    case SQLITE_OK:
    case SQLITE_DONE:
      return File::State::kGood;
    case SQLITE_CORRUPT:
    case SQLITE_NOTADB:
    // While reading, this means that the table or its columns are not as expected. Write treats it
    // differently.
    case SQLITE_ERROR:
      return File::State::kDamaged;
    default:
      return File::State::kUnusable;
  }
}

}  // namespace

bool File::IsEmpty(const std::string& path) {
  std::error_code missing;
  // For a missing file the size is -1 and the error is set, so the second test catches it.
  return fs::file_size(path, missing) == 0 || missing;
}

File::State File::Open(const std::string& path, Values* values) {
  Close();
  // SQLite would take this for a new file and throw the journal away.
  if (IsEmpty(path) && !IsEmpty(path + "-wal")) return State::kDamaged;
  // Asked before SQLite opens the file, since afterwards a new one could not be told from an old
  // one.
  bool made = IsEmpty(path);
  int result = sqlite3_open(path.c_str(), &file_);
  sqlite3_db_config(file_, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);  // a damaged file stays as it is
  sqlite3_busy_timeout(file_, 2000);
  if (result == SQLITE_OK && !made) {
    result = Check(file_);
    // A file without a table has no rows to read and counts as read to its end.
    if (result == SQLITE_OK) result = HoldsNothing(file_) ? SQLITE_DONE : Read(file_, kUp, values);
    if (result == SQLITE_DONE && !JournalIsWhole(path)) result = SQLITE_CORRUPT;
  }
  if (StateOf(result) == State::kGood) {
    Run(file_, "PRAGMA journal_mode=WAL");
    Run(file_, "PRAGMA synchronous=NORMAL");
    Run(file_, "PRAGMA journal_size_limit=0");      // no old frames may lie behind new ones:
    Run(file_, "PRAGMA wal_checkpoint(TRUNCATE)");  // neither of a journal that was used up nor of half a commit
    result = Run(file_, "CREATE TABLE IF NOT EXISTS store (name TEXT PRIMARY KEY, value, sum) WITHOUT ROWID");
    // Rows from before this column keep NULL as their sum, which Read accepts, until they are
    // written again.
    if (result == SQLITE_OK && !made) Run(file_, "ALTER TABLE store ADD COLUMN sum");  // refused when it is there
  }
  State state = StateOf(result);
  // From here on closing may move the journal into the file, which Save relies on.
  if (state == State::kGood) sqlite3_db_config(file_, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 0, nullptr);
  if (state != State::kGood) Close();
  // Salvage opens the file anew and adds to what Read has found so far.
  if (state != State::kGood) Salvage(path, values);
  return state;
}

void File::Close() {
  // Closing a null handle does nothing, so Close may be called again at any time.
  sqlite3_close(file_);
  file_ = nullptr;
}

// Read from both ends, a broken page hides only what lies on it.
bool File::Salvage(const std::string& path, Values* values) {
  return Salvage(path, [values](sqlite3* file) {
    int result = Read(file, kUp, values);
    // If a page in the middle is broken, the way up ends before it and the way down brings the
    // rows behind it.
    if (StateOf(result) != State::kGood) Read(file, kDown, values);
    return StateOf(result);
  });
}

void File::SalvageRows(const std::string& path, const Values& named, Values* values) {
  Salvage(path, [&](sqlite3* file) {
    for (const auto& [name, value] : named) {
      // A search by name goes from the root down to one row and touches just the pages on its way.
      // The names come from the copy, so a row that is new since then is not found like this.
      if (!values->contains(name)) Read(file, kOne, values, name);
    }
    return State::kGood;
  });
}

bool File::Salvage(const std::string& path, const std::function<State(sqlite3*)>& rows) {
  if (IsEmpty(path)) return true;
  auto read = [&](sqlite3* file) {
    Run(file, "PRAGMA writable_schema=ON");  // or a file that was cut short would not be read at all
    return rows(file);
  };
  sqlite3* file = nullptr;
  State state = State::kUnusable;
  if (sqlite3_open_v2(path.c_str(), &file, SQLITE_OPEN_READONLY, nullptr) == SQLITE_OK) state = read(file);
  sqlite3_close(file);
  if (state != State::kUnusable) return state == State::kGood;

  // Where nothing can be written there is no room for the journal's index either: the file alone, from memory.
  std::string bytes;
  constexpr size_t kVersions = 18;  // two bytes: with a journal, or without
  if (!paths::ReadFile(path, &bytes) || bytes.size() < kPageSize) return false;
  // A database in memory cannot have a journal of this kind, so both bytes are set to "without".
  // Values that stand in the journal alone are missing from this reading.
  bytes[kVersions] = bytes[kVersions + 1] = 1;
  auto size = static_cast<sqlite3_int64>(bytes.size());
  if (sqlite3_open(":memory:", &file) == SQLITE_OK &&
      sqlite3_deserialize(file, "main", reinterpret_cast<unsigned char*>(bytes.data()), size, size,
                          SQLITE_DESERIALIZE_READONLY) == SQLITE_OK) {
    state = read(file);
  }
  // SQLite reads from `bytes` without owning them, so the database has to be closed before they
  // go.
  sqlite3_close(file);
  return state == State::kGood;
}

File::State File::Write(const Values& values, const std::set<std::string>& changed, bool wiped, std::string* error) {
  // Takes the right to write at once, so a file that is busy shows here, before any row is
  // touched.
  int result = Run(file_, "BEGIN IMMEDIATE");
  // Emptying comes before the changes, which may hold values set after the wipe.
  if (result == SQLITE_OK && wiped) result = Run(file_, "DELETE FROM store");
  sqlite3_stmt *put = nullptr, *drop = nullptr;
  auto prepare = [&](const char* sql, sqlite3_stmt** statement) {
    // After a failure nothing more is prepared, and the first error is kept for the end.
    if (result == SQLITE_OK) result = sqlite3_prepare_v2(file_, sql, -1, statement, nullptr);
  };
  prepare("INSERT OR REPLACE INTO store VALUES (?, ?, ?)", &put);
  prepare("DELETE FROM store WHERE name = ?", &drop);
  for (auto name = changed.begin(); result == SQLITE_OK && name != changed.end(); ++name) {
    auto it = values.find(*name);
    // A changed name without a value was deleted.
    sqlite3_stmt* statement = it == values.end() ? drop : put;
    sqlite3_bind_text(statement, 1, name->data(), static_cast<int>(name->size()), SQLITE_STATIC);
    if (it != values.end()) {
      if (auto* i = std::get_if<int64_t>(&it->second)) sqlite3_bind_int64(put, 2, *i);
      if (auto* d = std::get_if<double>(&it->second)) sqlite3_bind_double(put, 2, *d);
      if (auto* t = std::get_if<std::string>(&it->second)) {
        sqlite3_bind_text(put, 2, t->data(), static_cast<int>(t->size()), SQLITE_STATIC);
      }
      sqlite3_bind_int64(put, 3, Sum(*name, it->second));
    }
    result = sqlite3_step(statement);
    if (result == SQLITE_DONE) result = SQLITE_OK;
    // A statement must be reset before it takes the next values. After a failure it is left alone,
    // so that the message can still be read.
    if (result == SQLITE_OK) sqlite3_reset(statement);
  }
  if (result == SQLITE_OK) result = Run(file_, "COMMIT");
  // Fetched before the rollback, whose own result would replace it.
  if (result != SQLITE_OK) *error = sqlite3_errmsg(file_);
  sqlite3_finalize(put);
  sqlite3_finalize(drop);
  if (result != SQLITE_OK) Run(file_, "ROLLBACK");
  // The file was sound when it was opened, so a plain error is taken as a refusal that may pass,
  // not as damage.
  State state = result == SQLITE_ERROR ? State::kUnusable : StateOf(result);
  // A damaged file is to be set aside as it is, so closing must not write the journal into it.
  if (state == State::kDamaged) sqlite3_db_config(file_, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
  return state;
}

void File::Settle(const std::string& path) {
  sqlite3* file = nullptr;
  if (sqlite3_open_v2(path.c_str(), &file, SQLITE_OPEN_READWRITE, nullptr) == SQLITE_OK) {
    sqlite3_db_config(file, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    Run(file, "PRAGMA schema_version");  // until it reads it knows of no journal
    // Passive: it moves the frames it can without waiting for other connections, so a commit in
    // the game's thread is not held up.
    sqlite3_wal_checkpoint_v2(file, nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr);
  }
  sqlite3_close(file);
}

bool File::Save(const std::string& path, const Values& values) {
  std::error_code error;
  const std::string next = path + ".new";
  for (const char* part : {"", "-wal", "-shm"}) fs::remove(next + part, error);  // of a game that was killed over it
  std::set<std::string> names;
  for (const auto& [name, value] : values) names.insert(name);
  File file;
  Values none;
  std::string reason;
  // On failure the file at `path` has not been touched.
  if (file.Open(next, &none) != State::kGood || file.Write(values, names, false, &reason) != State::kGood) return false;
  // Closing brings the journal into the file and removes it. Renamed before that, the file would
  // leave its values behind in a journal of the old name.
  file.Close();
  fs::rename(next, path, error);
  return !error;
}

}  // namespace engine::store
