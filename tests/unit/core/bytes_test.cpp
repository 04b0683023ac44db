// Ciphers, digests and the byte buffer.
#include <gtest/gtest.h>

#include "engine/data/settings.h"
#include "game/core/asset_cipher.h"
#include "game/core/binary_reader.h"

namespace {

class CipherTest : public testing::Test {
 protected:
  void SetUp() override {
    engine::settings::Set("ciphers.assetFiller", "0123456789abcdef");
    engine::settings::Set("ciphers.desKey", "8 bytes.");
    engine::settings::Set("ciphers.shiftedDesKey", "8 bytes.");
  }
  void TearDown() override { engine::settings::Clear(); }
};

TEST_F(CipherTest, AssetsReadWithTheirNameOnlyAndPlainOnesAsTheyStand) {
  std::string text = "{\"LevelID\":12,\"Name\":\"鸭子\"}";
  std::string bytes = AssetCipher::Encrypt(text, "z4k9_12").value();
  EXPECT_EQ(bytes.size() % 16, 0u);
  EXPECT_EQ(AssetCipher::Decrypt(bytes, "z4k9_12"), text);
  // A wrong name gives no error: the bytes come back as they were, just like a text that was not
  // enciphered.
  EXPECT_EQ(AssetCipher::Decrypt(bytes, "z4k9_13"), bytes);
  EXPECT_EQ(AssetCipher::Decrypt(text, "z4k9_12"), text);
  EXPECT_EQ(AssetCipher::Decrypt("", "z4k9_12"), "");
  // Without the filler from the settings nothing can be enciphered.
  engine::settings::Clear();
  EXPECT_EQ(AssetCipher::Encrypt(text, "z4k9_12"), std::nullopt);
}

// One plain text in 256 deciphers without an error, into rubbish.
TEST_F(CipherTest, APlainTextIsNeverTakenForAnEncipheredOne) {
  for (int i = 0; i < 2000; ++i) {
    std::string text = "{\"Level\": " + std::to_string(100000 + i) + "}";
    // Padded to 32 bytes, a whole number of 16-byte blocks, so the length alone does not give the
    // plain text away. Of 2000 texts about 8 should decipher by chance, enough to catch a reader
    // that trusts this.
    text.resize(32, ' ');
    EXPECT_EQ(AssetCipher::Decrypt(text, "level"), text);
  }
}

TEST_F(CipherTest, TheLightCiphersGoThereAndBack) {
  std::string digits = DesHexCipher::Encrypt("seven slots").value();
  // Eleven letters are padded to 16 bytes, which gives 32 hex digits.
  EXPECT_EQ(digits, "099F28DDC4AC75B5DAB11045998E229F");
  EXPECT_EQ(DesHexCipher::Decrypt(digits), "seven slots");
  EXPECT_EQ(DesHexCipher::Decrypt("XY"), std::nullopt);
  EXPECT_EQ(ShiftedDesCipher::Decrypt(ShiftedDesCipher::Encrypt("seven slots").value()), "seven slots");
  // Unlike the hex cipher, which refuses what it cannot read, this one returns it unchanged.
  EXPECT_EQ(ShiftedDesCipher::Decrypt("plain"), "plain");
}

TEST(Digests, OfTexts) {
  EXPECT_EQ(CommonUtil::Md5Hex("abc"), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(CommonUtil::FoldToUInt64(""), 0u);
  EXPECT_EQ(CommonUtil::FoldToUInt64("a"), 0x61u);
  // Eight bytes at a time are read with the lowest first and joined by XOR, so the ninth letter,
  // 0x69, falls on the lowest byte.
  EXPECT_EQ(CommonUtil::FoldToUInt64("abcdefghi"), 0x6867666564636261u ^ 0x69u);
}

TEST(BinaryReader, ReadsWhatItWroteAndNotAByteMore) {
  BinaryReaderEx buffer;
  buffer.InitWrite(16);
  EXPECT_TRUE(buffer.WriteInt(1));
  EXPECT_TRUE(buffer.WriteString("é"));
  EXPECT_TRUE(buffer.WriteFloat(0.1f));
  // Of 16 bytes, 4 went to the int, 2 + 2 to the string and 4 to the float. "abc" needs 5 and 4
  // are left, so it is refused and nothing is written.
  EXPECT_FALSE(buffer.WriteString("abc"));
  // The length takes two bytes, lowest first, and counts bytes, not letters: "é" is 2.
  EXPECT_EQ(buffer.ToArray().substr(0, 8), std::string("\1\0\0\0\2\0\xc3\xa9", 8));

  buffer.InitRead(buffer.ToArray());
  int32_t number = 0;
  float fraction = 0;
  std::string text;
  uint8_t byte = 7;
  EXPECT_TRUE(buffer.ReadInt(&number) && buffer.ReadString(&text) && buffer.ReadFloat(&fraction));
  EXPECT_EQ(number, 1);
  EXPECT_EQ(text, "é");
  EXPECT_EQ(fraction, 0.1f);
  EXPECT_FALSE(buffer.ReadByte(&byte));
  // A failed read sets its target to zero instead of leaving the 7.
  EXPECT_EQ(byte, 0);

  // The length claims 10 bytes but 4 follow. The read fails past the length, so the next byte is
  // 'a'.
  buffer.InitRead(std::string_view("\x0a\0abcd", 6));
  EXPECT_FALSE(buffer.ReadString(&text));
  EXPECT_EQ(text, "");
  EXPECT_TRUE(buffer.ReadByte(&byte));
  EXPECT_EQ(byte, 'a');
}

}  // namespace
