// The mailbox. A mail is listed until it is completed; completing it again does no harm.
#include <cstdlib>

#include "outside/server/operations.h"

namespace server {
namespace {

// Stored as numbers in the mails table and sent along with each listed mail, so another order
// would change the meaning of rows already saved.
enum Status { kUncompleted, kCompleted, kRead };

// The owner is part of the condition, so naming somebody else's mail changes nothing.
void Complete(World& world, const std::string& mail, const Player& me) {
  world.store.Run("UPDATE mails SET status = ?1 WHERE id = ?2 AND player = ?3", int{kCompleted},
                  std::strtoll(mail.c_str(), nullptr, 10), me.id);
}

}  // namespace

Value MailsOf(World& world, const Player& me) {
  List mails;
  for (const Row& row :
       world.store.Rows("SELECT id, category, content, status, created FROM mails WHERE player = ?1 AND "
                        "status <> ?2 ORDER BY created, id",
                        me.id, int{kCompleted})) {
    mails.push_back(List{std::to_string(row.Long(0)), row.Int(1), row.Text(2), row.Int(3), row.Long(4)});
  }
  return mails;
}

List EmailQuery(World& world, const Request&, const Player& me) { return {kOk, MailsOf(world, me)}; }

// Only an uncompleted mail becomes read. Without the condition on the old status, a read that
// comes after the completion would turn the mail back, and MailsOf would list it again.
List EmailRead(World& world, const Request& request, const Player& me) {
  world.store.Run("UPDATE mails SET status = ?1 WHERE id = ?2 AND player = ?3 AND status = ?4", int{kRead},
                  std::strtoll(request.Text("mail").c_str(), nullptr, 10), me.id, int{kUncompleted});
  return {kOk, nullptr};
}

List EmailComplete(World& world, const Request& request, const Player& me) {
  Complete(world, request.Text("mail"), me);
  return {kOk, nullptr};
}

List EmailMultiComplete(World& world, const Request& request, const Player& me) {
  // The operation table declares these as texts, so each item holds a string; with another type
  // there, std::get would throw.
  for (const Value& mail : request.Items("mails")) Complete(world, std::get<std::string>(mail.is), me);
  return {kOk, nullptr};
}

}  // namespace server
