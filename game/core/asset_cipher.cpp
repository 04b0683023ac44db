/*
 * Enciphers and deciphers texts with AES-256 or DES, all through Run, which does one CBC pass and
 * reports failure as none. AES takes its key and IV from the asset's name and a setting, DES uses
 * its 8-byte key for both. On top of DES, one variant writes hexadecimal digits and the other
 * shifts the bytes. Where deciphering returns a plain string, a failure hands the input back
 * unchanged.
 */
#include "game/core/asset_cipher.h"

#include <openssl/evp.h>
#include <openssl/provider.h>

#include <charconv>
#include <memory>

#include "engine/data/digest.h"
#include "engine/data/settings.h"
#include "engine/data/utf8.h"
#include "game/core/format.h"

namespace {

const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::string Md5(std::string_view bytes) {
  std::string digest(16, '\0');
  EVP_Digest(bytes.data(), bytes.size(), Bytes(digest), nullptr, EVP_md5(), nullptr);
  return digest;
}

// One pass in CBC mode with PKCS#7 padding; none for a wrong key length or bad padding.
std::optional<std::string> Run(const EVP_CIPHER* cipher, bool encrypt, std::string_view input, const std::string& key,
                               const std::string& iv) {
  // OpenSSL takes key and IV as bare pointers and reads as many bytes as the cipher needs, so the
  // lengths must fit before the call. A cipher that could not be fetched is null and ends here
  // too.
  if (!cipher || static_cast<int>(key.size()) != EVP_CIPHER_get_key_length(cipher) ||
      static_cast<int>(iv.size()) != EVP_CIPHER_get_iv_length(cipher)) {
    return std::nullopt;
  }
  std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  // Padding adds between one byte and a whole block: 16 bytes of text become 32 under AES. The
  // extra block leaves room for that, and the string is cut to the real size at the end.
  std::string output(input.size() + EVP_CIPHER_get_block_size(cipher), '\0');
  int size = 0, rest = 0;
  bool done = EVP_CipherInit_ex2(context.get(), cipher, Bytes(key), Bytes(iv), encrypt, nullptr) &&
              EVP_CipherUpdate(context.get(), Bytes(output), &size, Bytes(input), static_cast<int>(input.size())) &&
              EVP_CipherFinal_ex(context.get(), Bytes(output) + size, &rest);
  if (!done) return std::nullopt;
  output.resize(size + rest);
  return output;
}

// DES lives in the provider of outdated ciphers, which stays out of everybody else's way in a context of its own.
std::optional<std::string> RunDes(bool encrypt, std::string_view input, const std::string& key) {
  // Fetched once and kept for the whole run, since the cipher belongs to the context it came from.
  static const EVP_CIPHER* des = [] {
    OSSL_LIB_CTX* context = OSSL_LIB_CTX_new();
    OSSL_PROVIDER_load(context, "legacy");
    return EVP_CIPHER_fetch(context, "DES-CBC", nullptr);
  }();
  return Run(des, encrypt, input, key, key);
}

std::optional<std::string> RunAes(bool encrypt, std::string_view input, std::string_view name) {
  std::string digest = Md5(name);
  // The key is the 16 raw digest bytes followed by the filler, so the filler must be 16 bytes long
  // to make the 32 that AES-256 takes; with any other length Run gives none. The digest alone is
  // the IV. Both depend on the name, so an asset must be deciphered under the name it was
  // enciphered with.
  return Run(EVP_aes_256_cbc(), encrypt, input, digest + engine::settings::Text("ciphers.assetFiller"), digest);
}

}  // namespace

std::string AssetCipher::Decrypt(std::string_view bytes, std::string_view name) {
  auto text = RunAes(false, bytes, name);
  // One plain text in 256 of the right length has good padding by chance: then what comes out is no text.
  if (!text || !engine::utf8::Valid(*text)) return std::string(bytes);
  // The byte order mark is three bytes in UTF-8. It would otherwise stand before the first
  // character a parser sees.
  if (text->starts_with("\ufeff")) text->erase(0, 3);
  return *text;
}

std::optional<std::string> AssetCipher::Encrypt(std::string_view text, std::string_view name) {
  return RunAes(true, text, name);
}

std::string CommonUtil::Md5Hex(std::string_view bytes) { return engine::Md5Hex(bytes); }

uint64_t CommonUtil::FoldToUInt64(std::string_view text) {
  uint64_t folded = 0;
  // Byte i is XORed into byte i % 8 of the result, lowest first: "AB" gives 0x4241, and a ninth
  // byte lands on the first again. Different texts can therefore give the same number.
  for (size_t i = 0; i < text.size(); ++i) folded ^= static_cast<uint64_t>(Bytes(text)[i]) << i % 8 * 8;
  return folded;
}

std::optional<std::string> DesHexCipher::Encrypt(std::string_view text) {
  return EncryptWithKey(text, engine::settings::Text("ciphers.desKey"));
}

std::optional<std::string> DesHexCipher::Decrypt(std::string_view digits) {
  return DecryptWithKey(digits, engine::settings::Text("ciphers.desKey"));
}

std::optional<std::string> DesHexCipher::EncryptWithKey(std::string_view text, const std::string& key) {
  auto bytes = RunDes(true, text, key);
  if (!bytes) return std::nullopt;
  std::string digits;
  // Two digits for each byte, leading zero included, because the way back reads fixed pairs. A
  // text of 3 bytes is padded to 8 and gives 16 digits.
  for (unsigned char byte : *bytes) digits += FormatText("{0:X2}", {byte});
  return digits;
}

std::optional<std::string> DesHexCipher::DecryptWithKey(std::string_view digits, const std::string& key) {
  std::string bytes;
  for (; digits.size() >= 2; digits.remove_prefix(2)) {
    unsigned char byte = 0;
    // from_chars stops at the first character that is no digit, so "4G" ends one short and is
    // refused. Small letters are read as well as capitals.
    if (std::from_chars(digits.data(), digits.data() + 2, byte, 16).ptr != digits.data() + 2) return std::nullopt;
    bytes += static_cast<char>(byte);
  }
  return RunDes(false, bytes, key);
}

std::optional<std::string> ShiftedDesCipher::Encrypt(std::string_view text) {
  return EncryptWithKey(text, engine::settings::Text("ciphers.shiftedDesKey"));
}

std::string ShiftedDesCipher::Decrypt(std::string_view bytes) {
  return DecryptWithKey(bytes, engine::settings::Text("ciphers.shiftedDesKey"));
}

std::optional<std::string> ShiftedDesCipher::EncryptWithKey(std::string_view text, const std::string& key) {
  auto bytes = RunDes(true, text, key);
  if (bytes) {
    // The shift is the length of the enciphered bytes, modulo 256: among 8 bytes, 0xFE becomes
    // 0x06. It leaves the length as it is, so the reader can take the same number off again.
    for (char& byte : *bytes) byte = static_cast<char>(byte + bytes->size());
  }
  return bytes;
}

std::string ShiftedDesCipher::DecryptWithKey(std::string_view bytes, const std::string& key) {
  std::string shifted(bytes);
  for (char& byte : shifted) byte = static_cast<char>(byte - bytes.size());
  auto text = RunDes(false, shifted, key);
  // On failure the caller gets the bytes as they came, not the shifted copy.
  return text ? *text : std::string(bytes);
}
