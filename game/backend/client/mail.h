// The player's mailbox.
#pragma once

#include "engine/app/pending.h"
#include "game/backend/client/account.h"
#include "game/backend/client/wire.h"

// One mail as it stands in the mailbox reply and in the launch reply's mail section.
struct UserEmail {
  static constexpr bool kNilIsNone = true;
  wire::Text id;
  int32_t category = 0;  // Constants::email_category_*
  wire::Text content;
  int32_t status = 0;  // Constants::email_status_*
  int64_t createTime = 0;

  // The fields reach the reader without names, so this order is the reply's format: a field moved
  // here would take its neighbour's value.
  void Deserialize(auto& r) { r(id, category, content, status, createTime); }
};

struct Res_EmailQuery {
  int32_t code = 0;
  std::optional<std::vector<UserEmail>> userEmailsList;  // absent when the mailbox is empty

  // Reads the list alone; `code` is not among the fields taken here.
  void Deserialize(auto& r) { r.Some(userEmailsList); }
};

namespace HaldorSdk {

engine::Pending<Res_EmailQuery> EmailQuery(const wire::Text& userId);
engine::Pending<Res_OperationStatus> EmailRead(const wire::Text& userId, const wire::Text& emailId);
// `data` may be missing or empty, but both ids are checked before the request is posted.
engine::Pending<Res_OperationStatus> EmailComplete(const wire::Text& userId, const wire::Text& emailId,
                                                   const wire::Text& data);
engine::Pending<Res_OperationStatus> EmailMultiComplete(const wire::Text& userId,
                                                        const std::vector<wire::Text>& emailIdList,
                                                        const wire::Text& data);

}  // namespace HaldorSdk
