// The races whose rivals the backend gathers, as it numbers them.
#pragma once

enum Group { kGraduates, kCupRace, kSkyRace, kSpaceMission };
