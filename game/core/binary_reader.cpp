/*
 * Reads values from the front of a borrowed view, which shrinks with each success, and appends
 * written ones to a buffer of its own up to a fixed capacity. Reading and writing share no state;
 * each needs its Init call first.
 */
#include "game/core/binary_reader.h"

#include <cstdio>
#include <cstring>

void BinaryReaderEx::InitRead(std::string_view bytes) { rest_ = bytes; }

void BinaryReaderEx::InitWrite(size_t capacity) {
  written_.clear();
  capacity_ = capacity;
}

bool BinaryReaderEx::Read(void* value, size_t size, const char* complaint) {
  if (rest_.size() < size) {
    std::memset(value, 0, size);
    std::puts(complaint);
    return false;
  }
  std::memcpy(value, rest_.data(), size);
  rest_.remove_prefix(size);
  return true;
}

bool BinaryReaderEx::ReadString(std::string* text) {
  text->clear();
  uint16_t size = 0;
  if (!ReadUShort(&size)) {
    std::puts("ReadString error 1");
    return false;
  }
  if (rest_.size() < size) {
    std::puts("ReadString error 2");
    return false;
  }
  *text = rest_.substr(0, size);
  rest_.remove_prefix(size);
  return true;
}

bool BinaryReaderEx::Write(const void* value, size_t size) {
  // What is written never exceeds the capacity, so this subtraction cannot wrap.
  if (size > capacity_ - written_.size()) return false;
  written_.append(static_cast<const char*>(value), size);
  return true;
}

bool BinaryReaderEx::WriteString(std::string_view text) {
  // Length and text are checked together, so that no length is written without its text.
  if (text.size() > UINT16_MAX || text.size() + 2 > capacity_ - written_.size()) return false;
  return WriteUShort(static_cast<uint16_t>(text.size())) && Write(text.data(), text.size());
}
