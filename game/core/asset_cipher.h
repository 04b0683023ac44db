// Hides shipped texts (levels, entities, parameters) from idle eyes: AES-256 with a key made from the asset's own name
// and the setting "ciphers.assetFiller". A text that was never enciphered reads as it stands, so data can be written by
// hand. This keeps no secret: the key ships with the game.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace AssetCipher {

std::string Decrypt(std::string_view bytes, std::string_view name);
std::optional<std::string> Encrypt(std::string_view text, std::string_view name);

}  // namespace AssetCipher

namespace CommonUtil {

std::string Md5Hex(std::string_view bytes);    // 32 small hexadecimal digits; for texts too
uint64_t FoldToUInt64(std::string_view text);  // 0 for an empty text

}  // namespace CommonUtil

// Two light ciphers for texts, DES with an 8-byte key: the caller's, or the settings "ciphers.desKey" and
// "ciphers.shiftedDesKey". None when the key has another length or the text was not written by them.
namespace DesHexCipher {

std::optional<std::string> Encrypt(std::string_view text);  // to capital hexadecimal digits
std::optional<std::string> Decrypt(std::string_view digits);
std::optional<std::string> EncryptWithKey(std::string_view text, const std::string& key);
std::optional<std::string> DecryptWithKey(std::string_view digits, const std::string& key);

}  // namespace DesHexCipher

namespace ShiftedDesCipher {

std::optional<std::string> Encrypt(std::string_view text);
std::string Decrypt(std::string_view bytes);  // what does not decipher comes back as it is
std::optional<std::string> EncryptWithKey(std::string_view text, const std::string& key);
std::string DecryptWithKey(std::string_view bytes, const std::string& key);

}  // namespace ShiftedDesCipher
