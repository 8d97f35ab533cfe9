// Runs the program: in a window for a player, or through a journey without a display (engine/app/journey.h).
//
//   int main() {
//     return app::run({.title = "Kestrow"}, [] { openFirstScreen(); });
//   }
#pragma once
#include <functional>

#include "engine/core/action.h"
#include "engine/core/base.h"
#include "engine/core/vector.h"

namespace app {
struct Options {
  Text title;
  Text journey;   // the file of a journey; if empty, a window opens for a player
  Text pictures;  // the folder for the journey's pictures; if empty, it takes none and needs no graphics device
  Vec2 pixels{540, 960};
};

// When the player leaves the game or returns to it, usually both `paused` and `focused` are called.
extern Action<bool> paused;   // true: the game isn't visible any more
extern Action<bool> focused;  // false: another window or program gets the input

// Calls `start`, and then runs frames until the window closes or the journey ends. Returns the program's exit code.
int run(const Options& options, const std::function<void()>& start);
// Ends the program after the current frame.
void quit();
}  // namespace app
