// The driver's words for teams, mails and leaderboards.
#pragma once

namespace drive {

void AddTeamWords();

}  // namespace drive
