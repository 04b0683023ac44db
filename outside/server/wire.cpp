/*
 * Turns values into MessagePack bytes and reads the values of a request back, moving through the
 * bytes once from front to back. Write sends the reply's list through Writer, which visits nested
 * values and appends to one string. Reader cuts what it has read off its view, so calls must come
 * in the order of the values, and the viewed bytes must outlive it.
 */
#include "outside/server/wire.h"

namespace server {
namespace {

// The highest byte goes first, as MessagePack wants: 300 in 2 bytes becomes 01 2c.
void Put(std::string& out, uint8_t type, uint64_t number, int bytes) {
  out += static_cast<char>(type);
  for (int i = bytes - 1; i >= 0; --i) out += static_cast<char>(number >> (8 * i));
}

// A size has a short form below `limit` and then forms of 1, 2 and 4 bytes; a type of 0 means that the form does not
// exist.
void PutSize(std::string& out, size_t size, uint8_t fix, size_t limit, uint8_t type8, uint8_t type16, uint8_t type32) {
  // A text of 40 bytes gets d9 28. A list of 20 has no form of one byte, so it gets dc 00 14.
  if (size < limit) {
    out += static_cast<char>(fix | size);
  } else if (type8 && size <= 0xff) {
    Put(out, type8, size, 1);
  } else if (size <= 0xffff) {
    Put(out, type16, size, 2);
  } else {
    Put(out, type32, size, 4);
  }
}

struct Writer {
  std::string& out;

  void operator()(std::nullptr_t) { out += '\xc0'; }
  void operator()(bool value) { out += value ? '\xc3' : '\xc2'; }
  void operator()(int64_t value) {
    // These fit the one-byte form, where -32 is e0. Reader::Int wants d2 even for small numbers,
    // so it can't read them back.
    if (value >= -32 && value <= 127) {
      out += static_cast<char>(value);
    } else if (value >= INT16_MIN && value <= INT16_MAX) {
      Put(out, 0xd1, static_cast<uint64_t>(value), 2);
    } else if (value >= INT32_MIN && value <= INT32_MAX) {
      Put(out, 0xd2, static_cast<uint64_t>(value), 4);
    } else {
      Put(out, 0xd3, static_cast<uint64_t>(value), 8);
    }
  }
  void operator()(const std::string& value) {
    PutSize(out, value.size(), 0xa0, 32, 0xd9, 0xda, 0xdb);
    out += value;
  }
  void operator()(const List& value) {
    PutSize(out, value.size(), 0x90, 16, 0, 0xdc, 0xdd);
    for (const Value& item : value) std::visit(*this, item.is);
  }
  void operator()(const Map& value) {
    PutSize(out, value.pairs.size(), 0x80, 16, 0, 0xde, 0xdf);
    for (const auto& [key, item] : value.pairs) {
      std::visit(*this, key.is);
      std::visit(*this, item.is);
    }
  }
  // A Run inside a list counts as one item in that list's header, however many values it writes.
  void operator()(const Run& value) {
    out += value.before;
    for (const Value& item : value.items) std::visit(*this, item.is);
  }
};

}  // namespace

std::string Write(const List& reply) {
  std::string out;
  Writer{out}(reply);
  return out;
}

std::string Scramble(std::string bytes, uint8_t key) {
  for (char& byte : bytes) byte = static_cast<char>(byte ^ key);
  return bytes;
}

uint8_t Reader::Byte() {
  if (rest_.empty()) throw WireError("the bytes end too early");
  uint8_t byte = static_cast<uint8_t>(rest_.front());
  rest_.remove_prefix(1);
  return byte;
}

uint64_t Reader::Number(int bytes) {
  uint64_t number = 0;
  for (int i = 0; i < bytes; ++i) number = number << 8 | Byte();
  return number;
}

std::string Reader::Text() {
  uint8_t type = Byte();
  uint64_t size = 0;
  if ((type & 0xe0) == 0xa0) {
    size = type & 0x1f;
  } else if (type >= 0xd9 && type <= 0xdb) {
    // The types d9, da and db give 1, 2 and 4 bytes of size.
    size = Number(1 << (type - 0xd9));
  } else {
    throw WireError("is no text");
  }
  // Checked before the copy, so a huge announced size takes no memory.
  if (size > rest_.size()) throw WireError("is a text that ends too early");
  std::string text(rest_.substr(0, size));
  rest_.remove_prefix(size);
  return text;
}

int32_t Reader::Int() {
  if (Byte() != 0xd2) throw WireError("is no int of fixed width");
  return static_cast<int32_t>(Number(4));
}

int64_t Reader::Long() {
  if (Byte() != 0xd3) throw WireError("is no long of fixed width");
  return static_cast<int64_t>(Number(8));
}

size_t Reader::Array() {
  uint8_t type = Byte();
  if ((type & 0xf0) == 0x90) return type & 0x0f;
  if (type == 0xdc) return Number(2);
  if (type == 0xdd) return Number(4);
  throw WireError("is no list");
}

}  // namespace server
