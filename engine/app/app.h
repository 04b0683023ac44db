// The life of the program: its frames, one after another, until somebody asks it to end.
//
// The order of a frame: clock · fingers and keys · replies from outside · physics steps · component updates · motions,
// oldest first · tasks that are due · canvas pass · sound · drawing · tasks that waited for the frame's end · destroyed
// objects go · stored values are committed. A frame counts for at most 0.1 s.
#pragma once

#include <functional>

namespace engine::app {

void Frame(double seconds, bool draw = true);

void Quit();  // after this frame
bool Quitting();

// Nobody sees the app any more (true), or it came back. Called at once with how things are, then at every change. What
// was stored by then is safe: a phone may end an app in the background without a word.
void OnPause(std::function<void(bool)> call);
void TellPause(bool paused);  // by the window

}  // namespace engine::app
