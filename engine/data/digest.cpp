/*
 * Turns bytes into lower-case hexadecimal text, and data into its MD5 digest in that form.
 */
#include "engine/data/digest.h"

#include <openssl/evp.h>

namespace engine {

std::string Hex(std::string_view bytes) {
  std::string text;
  for (char byte : bytes) {
    // The mask drops the sign bits of a negative char: -1 gives 15 twice, so "ff".
    for (int digit : {byte >> 4 & 15, byte & 15}) text += "0123456789abcdef"[digit];
  }
  return text;
}

std::string Md5Hex(std::string_view bytes) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned int size = 0;
  EVP_Digest(bytes.data(), bytes.size(), digest, &size, EVP_md5(), nullptr);
  return Hex({reinterpret_cast<const char*>(digest), size});
}

}  // namespace engine
