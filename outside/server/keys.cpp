/*
 * Derives every id from one secret by HMAC-SHA256. The secret is read from a file, or made and
 * stored when the file cannot be read; a seed can stand in for it. Make does the work for user ids
 * and digests alike, so another secret, purpose or cut length changes all ids already given out.
 */
#include "outside/server/keys.h"

#include <fcntl.h>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <unistd.h>

#include <stdexcept>

#include "engine/data/digest.h"
#include "engine/data/paths.h"

namespace server {
namespace {

constexpr size_t kSecretBytes = 32;

std::string NewSecret(const std::string& file) {
  std::string secret(kSecretBytes, '\0');
  if (RAND_bytes(reinterpret_cast<unsigned char*>(secret.data()), kSecretBytes) != 1) {
    throw std::runtime_error("no random numbers to be had");
  }
  // Written aside and renamed: a start that is killed here leaves no half secret.
  std::string next = file + ".new";
  int out = open(next.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  // The bytes must be on disk before the rename, or a crash could leave the final name on an empty
  // file.
  bool ok =
      out >= 0 && write(out, secret.data(), secret.size()) == static_cast<ssize_t>(secret.size()) && fsync(out) == 0;
  if (out >= 0) close(out);
  if (!ok || rename(next.c_str(), file.c_str()) != 0) throw std::runtime_error("cannot write " + file);
  return secret;
}

}  // namespace

Keys::Keys(const std::string& file) {
  if (!engine::paths::ReadFile(file, &secret_)) secret_ = NewSecret(file);
  if (secret_.size() != kSecretBytes) throw std::runtime_error(file + " is damaged: without it no player is known");
}

// This secret skips the length check; HMAC takes keys of any length.
Keys::Keys(uint64_t seed) : secret_("seed " + std::to_string(seed)) {}

std::string Keys::Make(std::string_view purpose, std::string_view text) const {
  // The zero byte keeps "ab" with "c" apart from "a" with "bc".
  std::string message = std::string(purpose) + '\0' + std::string(text);
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned int size = 0;
  HMAC(EVP_sha256(), secret_.data(), static_cast<int>(secret_.size()),
       reinterpret_cast<const unsigned char*>(message.data()), message.size(), digest, &size);
  return engine::Hex({reinterpret_cast<const char*>(digest), 16});
}

std::string Keys::UserId(int64_t player) const { return Make("user", std::to_string(player)); }

bool Keys::IsUserId(std::string_view id, int64_t player) const {
  std::string right = UserId(player);
  // The lengths must agree first, as CRYPTO_memcmp reads right.size() bytes of both. Its time does
  // not tell where they differ.
  return id.size() == right.size() && CRYPTO_memcmp(id.data(), right.data(), right.size()) == 0;
}

std::string Keys::Digest(std::string_view category, std::string_view uid) const { return Make(category, uid); }

}  // namespace server
