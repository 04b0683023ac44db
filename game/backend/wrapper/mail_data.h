// The player's mails as the game reads them.
#pragma once

#include <string>

#include "game/backend/client/constants.h"

namespace HaldorDefine {

enum class EmailType {
  None = 0,
  Normal = Constants::email_category_normal,
  LevelUp = Constants::email_category_levelUp,
  FeedbackAward = Constants::email_category_feedbackAward,
  GameNotify = Constants::email_category_gameNotify,
  TeamGiveLife = Constants::email_category_teamGiveLife,
  Trash = 999  // taken here, and not yet confirmed by the backend
};

struct EmailTeamGiveLifeData {
  std::string nickname;  // of the team mate who gave the life
  bool operator==(const EmailTeamGiveLifeData&) const = default;
  void Members(auto& member) { member("nickname", nickname); }
};

struct EmailData {
  std::string Id;
  EmailType Type = EmailType::None;
  EmailTeamGiveLifeData TeamGiveLifeData;
  bool operator==(const EmailData&) const = default;
  void Members(auto& member) {
    int type = static_cast<int>(Type);
    member("Id", Id), member("Type", type), member("TeamGiveLifeData", TeamGiveLifeData);
    Type = static_cast<EmailType>(type);
  }
};

}  // namespace HaldorDefine
