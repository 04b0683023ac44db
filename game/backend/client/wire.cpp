/*
 * Turns values into MessagePack bytes and back. Writer appends to its own buffer and picks the
 * shortest head for texts and arrays. Reader moves a position over bytes it does not own: Next
 * decodes the head of a value, and the caller then takes the content or the elements. Bytes are
 * consumed through Take, which checks the bounds, and a failure throws with the position reached.
 */
#include "game/backend/client/wire.h"

#include "engine/data/utf8.h"

namespace wire {

// Writes the type, then the lowest width bytes of the value, highest first: type 0xda with 300 and
// width 2 gives da 01 2c. Width 0 writes the type alone.
void Writer::Number(uint8_t type, uint64_t value, int width) {
  bytes_ += static_cast<char>(type);
  while (width-- > 0) bytes_ += static_cast<char>(value >> (8 * width));
}

// The length counts bytes, not characters. Five bytes get the head a5, forty get d9 28.
void Writer::Put(const std::string& text) {
  const size_t size = text.size();
  if (size < 32) {
    Number(static_cast<uint8_t>(0xa0 + size), 0, 0);
  } else if (size <= 0xff) {
    Number(0xd9, size, 1);
  } else if (size <= 0xffff) {
    Number(0xda, size, 2);
  } else {
    Number(0xdb, size, 4);
  }
  bytes_ += text;
}

void Writer::ArrayOf(size_t count) {
  if (count < 16) {
    Number(static_cast<uint8_t>(0x90 + count), 0, 0);
  } else if (count <= 0xffff) {
    Number(0xdc, count, 2);
  } else {
    Number(0xdd, count, 4);
  }
}

void Reader::Fail(const std::string& why) const { throw Error(why + " at byte " + std::to_string(at_)); }

std::string_view Reader::Take(uint64_t count) {
  // Comparing with what is left, instead of adding count to at_, cannot overflow however large the
  // announced count is.
  if (count > bytes_.size() - at_) Fail("the reply breaks off");
  at_ += count;
  return bytes_.substr(at_ - count, count);
}

uint64_t Reader::Number(int width) {
  uint64_t value = 0;
  // Without the cast a byte from 0x80 up could be extended with its sign and spoil the higher
  // bits.
  for (char byte : Take(width)) value = value << 8 | static_cast<uint8_t>(byte);
  return value;
}

// The first bytes of a value, up to where its content begins.
Reader::Head Reader::Next() {
  const auto type = static_cast<uint8_t>(Take(1)[0]);
  if (type < 0x80) return {Kind::kInt, type};
  if (type < 0x90) return {Kind::kMap, type & 15u};
  if (type < 0xa0) return {Kind::kArray, type & 15u};
  if (type < 0xc0) return {Kind::kText, type & 31u};
  // 0xff is -1. The value is kept in 64 bits of two's complement, and the flag tells it from a
  // huge unsigned number.
  if (type >= 0xe0) return {Kind::kInt, static_cast<uint64_t>(static_cast<int8_t>(type)), true};

  // From 0xc0 on: what it is, and how many bytes its number or length takes.
  static constexpr struct {
    Kind kind;
    int width;
  } kTypes[32] = {{Kind::kNil, 0},   {Kind::kNever, 0}, {Kind::kBool, 0},  {Kind::kBool, 0},  {Kind::kBytes, 1},
                  {Kind::kBytes, 2}, {Kind::kBytes, 4}, {Kind::kExtra, 1}, {Kind::kExtra, 2}, {Kind::kExtra, 4},
                  {Kind::kFloat, 4}, {Kind::kFloat, 8}, {Kind::kInt, 1},   {Kind::kInt, 2},   {Kind::kInt, 4},
                  {Kind::kInt, 8},   {Kind::kInt, 1},   {Kind::kInt, 2},   {Kind::kInt, 4},   {Kind::kInt, 8},
                  {Kind::kExtra, 0}, {Kind::kExtra, 0}, {Kind::kExtra, 0}, {Kind::kExtra, 0}, {Kind::kExtra, 0},
                  {Kind::kText, 1},  {Kind::kText, 2},  {Kind::kText, 4},  {Kind::kArray, 2}, {Kind::kArray, 4},
                  {Kind::kMap, 2},   {Kind::kMap, 4}};
  const auto [kind, width] = kTypes[type - 0xc0];
  uint64_t value = Number(width);
  if (kind == Kind::kBool) return {kind, type & 1u};
  // The five fixed sizes double from 0xd4 on: 1, 2, 4, 8 and 16 bytes.
  if (kind == Kind::kExtra && width == 0) return {kind, 1ull << (type - 0xd4)};
  if (kind == Kind::kInt && type >= 0xd0) {  // with a sign
    // Shifting up and back down spreads the sign: d0 fe has 56 unused bits and becomes -2.
    const int unused = 64 - 8 * width;
    const int64_t number = static_cast<int64_t>(value << unused) >> unused;
    return {kind, static_cast<uint64_t>(number), number < 0};
  }
  return {kind, value};
}

uint64_t Reader::Expect(Kind kind, const char* what) {
  const Head head = Next();
  if (head.kind != kind) Fail(std::string("not ") + what);
  return head.value;
}

int64_t Reader::Integer(int64_t least, int64_t most) {
  const Head head = Next();
  if (head.kind != Kind::kInt) Fail("not a whole number");
  const auto number = static_cast<int64_t>(head.value);
  // An unsigned number from 2^63 up turns negative in the cast while its flag says otherwise, so
  // it is refused instead of passing as, say, -1.
  if ((number < 0) != head.negative || number < least || number > most) Fail("too large a number");
  return number;
}

// Another player's name may hold anything; past this point every text is sound UTF-8, broken bytes are U+FFFD.
void Reader::Get(std::string& text) {
  text = engine::utf8::Encode(engine::utf8::Decode(Take(Expect(Kind::kText, "a text"))));
}

bool Reader::TakeNil() {
  // A reply that ends here is an error, not a nil. Otherwise the byte is only looked at, and
  // passed if it is nil.
  if (at_ == bytes_.size()) Fail("the reply breaks off");
  if (static_cast<uint8_t>(bytes_[at_]) != 0xc0) return false;
  ++at_;
  return true;
}

void Reader::Skip() {
  // Counts the values still to pass instead of recursing, so deep nesting costs no stack. An array
  // of two adds two, a map of two pairs adds four.
  for (uint64_t left = 1; left > 0; --left) {
    const Head head = Next();
    if (head.kind == Kind::kNever) Fail("no value");
    if (head.kind == Kind::kText || head.kind == Kind::kBytes) Take(head.value);
    // The extra byte is the extension's own type, which its length leaves out.
    if (head.kind == Kind::kExtra) Take(head.value + 1);
    if (head.kind == Kind::kArray) left += head.value;
    if (head.kind == Kind::kMap) left += 2 * head.value;
  }
}

}  // namespace wire
