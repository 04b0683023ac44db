// Little-endian values in a byte buffer, one after the other. Texts are a 16-bit length and UTF-8.
//
// A read past the end says so on standard output, gives zero and false, and moves nothing; only a text that is cut
// short has its length consumed. A write past the capacity is refused whole.
#pragma once

#include <bit>
#include <cstdint>
#include <string>
#include <string_view>

static_assert(std::endian::native == std::endian::little);

class BinaryReaderEx {
 public:
  void InitRead(std::string_view bytes);  // which must outlive the reading
  void InitWrite(size_t capacity);

  bool ReadByte(uint8_t* value) { return Read(value, sizeof *value, "ReadByte error"); }
  bool ReadUShort(uint16_t* value) { return Read(value, sizeof *value, "ReadUShort error"); }
  bool ReadInt(int32_t* value) { return Read(value, sizeof *value, "ReadInt error"); }
  bool ReadUInt(uint32_t* value) { return Read(value, sizeof *value, "ReadUInt error"); }
  bool ReadLong(int64_t* value) { return Read(value, sizeof *value, "ReadLong error"); }
  bool ReadFloat(float* value) { return Read(value, sizeof *value, "ReadFloat error"); }
  bool ReadString(std::string* text);

  bool WriteByte(uint8_t value) { return Write(&value, sizeof value); }
  bool WriteUShort(uint16_t value) { return Write(&value, sizeof value); }
  bool WriteInt(int32_t value) { return Write(&value, sizeof value); }
  bool WriteUInt(uint32_t value) { return Write(&value, sizeof value); }
  bool WriteLong(int64_t value) { return Write(&value, sizeof value); }
  bool WriteFloat(float value) { return Write(&value, sizeof value); }
  bool WriteString(std::string_view text);

  const std::string& ToArray() const { return written_; }

 private:
  bool Read(void* value, size_t size, const char* complaint);
  bool Write(const void* value, size_t size);

  std::string_view rest_;
  std::string written_;
  size_t capacity_ = 0;
};
