#include "outside/server/operations.h"

#include <stdexcept>

namespace server {
namespace {

constexpr Entry kOperations[] = {
    {"v1/userRegister", "country platform:int channel:int version userCategory origin campaign", UserUidRegister},
    {"v1/userUidLogin", "country platform:int channel:int version uid userCategory origin campaign uidCategory",
     UserUidLogin},
    {"v2/userLogin", "user version platform:int", UserLogin},
    {"v1/userBind", "user uidCategory uid version platform:int channel:int", UserUidBind},
    {"v2/userSaveData", "user data platform:int", UserSaveData},
    {"v1/userOverrideData", "user data platform:int", UserOverrideData},
    {"v2/queryUserData", "user platform:int", QueryUserData},
    {"v2/deleteUser", "user platform:int", DeleteUser},
    {"v1/queryServerTime", "", QueryServerTime},
};

// A list is taken element by element: an announced count that does not come true ends in an error, not in memory.
template <typename ReadItem>
List ReadList(Reader& reader, ReadItem item) {
  List list;
  for (size_t left = reader.Array(); left > 0; --left) list.push_back(item());
  return list;
}

Value ReadValue(Reader& reader, std::string_view type) {
  if (type.empty()) return reader.Text();
  if (type == "int") return int64_t{reader.Int()};
  if (type == "long") return reader.Long();
  if (type == "ints") return ReadList(reader, [&] { return Value(int64_t{reader.Int()}); });
  if (type == "texts") return ReadList(reader, [&] { return Value(reader.Text()); });
  if (type == "digests") {  // pairs of a category and the digest of what the caller has of it
    return ReadList(reader, [&] {
      if (reader.Array() != 2) throw WireError("is no pair");
      Value category = int64_t{reader.Int()};
      return Value(List{category, reader.Text()});
    });
  }
  throw std::logic_error("no such type: " + std::string(type));
}

}  // namespace

const decltype(Value::is)& Request::Find(std::string_view name) const {
  for (const auto& [key, value] : values_) {
    if (key == name) return value.is;
  }
  throw std::logic_error("the request has no value named " + std::string(name));
}

const Entry* FindOperation(std::string_view path) {
  for (const Entry& entry : kOperations) {
    if (path == entry.path) return &entry;
  }
  return nullptr;
}

List Answer(World& world, const Entry& entry, std::string_view body) {
  Reader reader(body);
  Request request;
  std::string_view name = "project";
  try {
    std::string project = reader.Text();
    std::string_view rest = entry.values;
    bool has_user = false;
    while (!rest.empty()) {
      std::string_view word = rest.substr(0, rest.find(' '));
      rest.remove_prefix(std::min(word.size() + 1, rest.size()));
      name = word.substr(0, word.find(':'));
      request.Add(name, ReadValue(reader, word.substr(std::min(name.size() + 1, word.size()))));
      has_user = has_user || name == "user";
    }
    if (!reader.AtEnd()) throw WireError("is not the last value");

    if (project != world.rules.project) return {kRefused, nullptr};
    if (!has_user) return entry.answer(world, request, {});
    std::optional<Player> me = FindUser(world, request.Text("user"));
    return me ? entry.answer(world, request, *me) : List{kRefused, nullptr};
  } catch (const WireError& error) {
    throw WireError(std::string(entry.path) + ": " + std::string(name) + " " + error.what());
  }
}

}  // namespace server
