/*
 * Builds the four mailbox requests: each checks its texts through Call and then posts its fields
 * by position. Only the query reads the settings, for the language; the others name the user and
 * the mail or mails concerned.
 */
#include "game/backend/client/mail.h"

#include "engine/data/words.h"
#include "game/backend/client/call.h"

namespace HaldorSdk {
namespace {

// Missing and empty data both become an empty JSON object, so completing a mail without data still
// sends a text.
Text OrNothing(const Text& data) { return data && !data->empty() ? data : "{}"; }

}  // namespace

Pending<Res_EmailQuery> EmailQuery(const Text& userId) {
  // The language goes out in lower case here, whatever its case in the settings.
  return Call("Req_EmailQuery", "v2/queryUserEmail")
      .NeedsText(userId, "EmailQuery userId")
      .Post<Res_EmailQuery>(userId, engine::LowerCase(Settings().language));
}

Pending<Res_OperationStatus> EmailRead(const Text& userId, const Text& emailId) {
  return Call("Req_UserEmailRead", "v1/readUserEmail")
      .NeedsText(userId, "read user email userId")
      .NeedsText(emailId, "read user email emailId")
      .Post<Res_OperationStatus>(userId, emailId);
}

Pending<Res_OperationStatus> EmailComplete(const Text& userId, const Text& emailId, const Text& data) {
  return Call("Req_UserEmailComplete", "v1/completeUserEmail")
      .NeedsText(userId, "complete user email userId")
      .NeedsText(emailId, "complete user email emailId")
      .Post<Res_OperationStatus>(userId, emailId, OrNothing(data));
}

Pending<Res_OperationStatus> EmailMultiComplete(const Text& userId, const std::vector<Text>& emailIdList,
                                                const Text& data) {
  // Only the list as a whole is checked here, not the ids in it. One data text serves all of them.
  return Call("Req_UserEmailMultiComplete", "v1/multiCompleteUserEmail")
      .NeedsText(userId, "complete user email userId")
      .Needs(!emailIdList.empty(), "### complete user emailIdList could not to be null or empty")
      .Post<Res_OperationStatus>(userId, emailIdList, OrNothing(data));
}

}  // namespace HaldorSdk
