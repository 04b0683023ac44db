// What travels: MessagePack values, scrambled with one byte. A request is a bare run of values that is read by
// position; a reply is one array. Reading trusts no announced count: memory is taken only for what really came.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace server {

struct Value;
using List = std::vector<Value>;
struct Map {
  std::vector<std::pair<Value, Value>> pairs;
};
// Values that follow each other without a header of their own; a test may put wrong bytes before them.
struct Run {
  List items;
  std::string before = {};
};

struct Value {
  std::variant<std::nullptr_t, bool, int64_t, std::string, List, Map, Run> is;

  Value() : is(nullptr) {}
  Value(std::nullptr_t) : is(nullptr) {}
  Value(bool value) : is(value) {}
  Value(int value) : is(int64_t{value}) {}
  Value(int64_t value) : is(value) {}
  Value(std::string value) : is(std::move(value)) {}
  Value(const char* value) : is(std::string(value)) {}
  Value(List value) : is(std::move(value)) {}
  Value(Map value) : is(std::move(value)) {}
  Value(Run value) : is(std::move(value)) {}
};

std::string Write(const List& reply);

// Every byte is changed with the key; doing it twice gives the text back.
std::string Scramble(std::string bytes, uint8_t key);

struct WireError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Reads a request's values. Numbers come in fixed width: an int as d2, a long as d3. Anything else throws a WireError.
class Reader {
 public:
  explicit Reader(std::string_view bytes) : rest_(bytes) {}

  std::string Text();
  int32_t Int();
  int64_t Long();
  size_t Array();  // how many elements are announced; they may not all be there
  bool AtEnd() const { return rest_.empty(); }

 private:
  uint8_t Byte();
  uint64_t Number(int bytes);

  std::string_view rest_;
};

}  // namespace server
