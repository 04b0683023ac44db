// The life of the program: its frames, one after another, until somebody asks it to end.
//
// The order of a frame: clock · fingers and keys · replies from outside · physics steps · component updates · motions, oldest
// first · tasks that are due · canvas pass · sound · drawing · tasks that waited for the frame's end · destroyed objects go · stored
// values are committed. A frame counts for at most 0.1 s.
#pragma once

#include <functional>

namespace engine::app {

void Frame(double seconds, bool draw = true);

void Quit();  // after this frame
bool Quitting();

// The app went to the background (true) or came back.
void OnPause(std::function<void(bool)> call);
void TellPause(bool paused);

}  // namespace engine::app
