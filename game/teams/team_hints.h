// What waits for the player in his team: the number on the main screen's tab.
#pragma once

int CountTeamHints();  // lives that others ask for, and one more when he may ask himself
