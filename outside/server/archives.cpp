// Save archives: one for each player, the latest.
#include "outside/server/operations.h"

namespace server {

// An unknown user or another project gets a default Archive and nothing is written. The reply
// repeats the upload code but not the bytes.
Archive StoreArchive(World& world, const std::string& project, const std::string& user, const Archive& archive) {
  std::optional<Player> me = FindUser(world, user);
  if (!me || project != world.rules.project) return {};
  // The cast makes the column hold a blob whatever type the bytes were bound as.
  world.store.Run("INSERT OR REPLACE INTO archives VALUES (?1, ?2, CAST(?3 AS BLOB))", me->id, archive.upload_code,
                  archive.bytes);
  return {kOk, archive.upload_code, ""};
}

// A known player without an archive gets kGone, unlike the default Archive of an unknown one.
Archive FetchArchive(World& world, const std::string& project, const std::string& user) {
  std::optional<Player> me = FindUser(world, user);
  if (!me || project != world.rules.project) return {};
  std::optional<Row> row = world.store.One("SELECT code, bytes FROM archives WHERE player = ?1", me->id);
  return row ? Archive{kOk, row->Text(0), row->Text(1)} : Archive{kGone, "", ""};
}

}  // namespace server
