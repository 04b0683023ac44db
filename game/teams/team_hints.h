// What waits for the player in his team: the number on the main screen's tab. There are no teams yet.
#pragma once

inline int CountTeamHints() { return 0; }
