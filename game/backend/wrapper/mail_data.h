// The player's mails as the game reads them.
#pragma once

#include <string>

namespace HaldorDefine {

enum class EmailType {
  None = 0,
  Normal = 1,
  LevelUp = 2,
  FeedbackAward = 4,
  GameNotify = 5,
  TeamGiveLife = 6,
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
