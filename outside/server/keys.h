// Who is who. A player proves himself by his user id alone, so no user id and no device id is ever kept: user ids are
// made anew from the server's secret and the player's number, device ids are kept as digests. What everybody may know
// of a player is the MD5 of his user id.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace server {

class Keys {
 public:
  // The secret lies in `file`, readable by its owner alone, and is made at the first start. A seed takes its place
  // where a test wants the same ids every time.
  explicit Keys(const std::string& file);
  explicit Keys(uint64_t seed);

  std::string UserId(int64_t player) const;  // 128 bits in hexadecimal
  bool IsUserId(std::string_view id, int64_t player) const;
  std::string Digest(std::string_view category, std::string_view uid) const;

 private:
  std::string Make(std::string_view purpose, std::string_view text) const;

  std::string secret_;
};

}  // namespace server
