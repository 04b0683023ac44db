#include "game/state/launch.h"
namespace PrefsStore {
void InitEarly() {}
void InitOnLaunch() {}
void TrackLaunch(bool) {}
}
