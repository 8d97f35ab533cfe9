// Tests the game in a window: events of the operating system must reach the scene.
#include "engine/app/app.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/ui/input.h"
#include "tests/frames.h"

namespace {
List<Text> heard;

class Listener : public Component, public PointerTarget, public TypingTarget {
 public:
  COMPONENT(Listener, Component);
  void clicked(const Pointer& pointer) override {
    heard.push_back(fmt::format("click {} {}", pointer.in(object()).x, pointer.in(object()).y));
    input.focus(this);
  }
  bool rolled(Vec2 steps) override { return heard.push_back(fmt::format("wheel {}", steps.y)), true; }
  void typed(const Text& text) override { heard.push_back(text); }
  void composed(const Text& text) override { heard.push_back(text + "…"); }
  void keyPressed(Key key) override { heard.push_back(nameOf(key)); }
  void focusChanged(bool) override {}
};
DESCRIBE_COMPONENT(Listener);

SDL_Event mouse(Uint32 type, int x, int y) {
  SDL_Event event{.type = type};
  event.button.windowID = 1;
  event.button.button = SDL_BUTTON_LEFT;
  event.button.x = x;
  event.button.y = y;
  return event;
}
}  // namespace

// The page is twice as large as the window, and its coordinates begin in its middle. So a click 10 pixels to the
// right of the window's middle is a click at 20 0 of the page.
TEST(App, AWindowPassesOnWhatThePlayerDoes) {
  Frames frames;
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  heard.clear();
  int result = app::run({.pixels = {540, 960}}, [] {
    auto page = Screen::current().canvas().addChild();
    page->setSize(Screen::design);
    page->add<Listener>();
    SDL_Event wheel{.wheel = {.type = SDL_MOUSEWHEEL, .windowID = 1, .preciseY = -2, .mouseX = 10, .mouseY = 10}};
    SDL_Event unfinished{.edit = {.type = SDL_TEXTEDITING, .text = "に"}};
    SDL_Event text{.text = {.type = SDL_TEXTINPUT, .text = "Ж"}};
    SDL_Event key{.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_RETURN}}};
    for (auto event : {mouse(SDL_MOUSEBUTTONDOWN, 280, 480), mouse(SDL_MOUSEBUTTONUP, 280, 480), wheel, unfinished,
                       text, key, SDL_Event{.type = SDL_QUIT}})
      SDL_PushEvent(&event);
  });
  EXPECT_EQ(result, 0);
  EXPECT_EQ(heard, (List<Text>{"click 20 0", "wheel -2", "に…", "Ж", "enter"}));
}
