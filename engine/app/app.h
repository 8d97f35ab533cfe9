// Runs the game: in a window for a person, or through a journey without a display.
#pragma once
#include <functional>

#include "engine/core/action.h"
#include "engine/core/base.h"
#include "engine/core/vector.h"

namespace app {
struct Options {
  Text title;
  Text journey;                    // a file to play; empty: a window for a person
  Text pictures;  // where a journey's pictures go; empty: it takes none and needs no graphics at all
  Vec2 pixels{540, 960};
};

// What the system tells the application. Leaving the game sends both, and so does coming back.
extern Action<bool> paused;
extern Action<bool> focused;

// Calls `start` and then runs frames until the window closes or the journey ends. The program's exit code.
int run(const Options& options, const std::function<void()>& start);
void quit();
}  // namespace app
