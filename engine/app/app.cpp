#include "engine/app/app.h"

#include <SDL2/SDL.h>

#include "engine/app/journey.h"
#include "engine/device/device.h"
#include "engine/device/memory.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/net/http.h"
#include "engine/scene/scene.h"
#include "engine/ui/input.h"

Action<bool> app::paused;
Action<bool> app::focused;

namespace {
// A frame that took longer than this (the program was stopped, the machine slept) counts only so much game time.
constexpr double longestFrame = 0.1;
// A little less than a screen's beat: sleeping always takes longer than asked, and every so often a beat would be
// missed.
constexpr double shortestFrame = 0.016;
constexpr double restSeconds = 35;           // without a touch: then nobody minds a long frame

bool isRunning = false;

// The mouse counts as finger 0 and touches as their own, told apart by the system's number.
int fingerOf(const SDL_TouchFingerEvent& touch) { return static_cast<int>(touch.fingerId % 1000) + 1; }

Vec2 placeOf(const SDL_TouchFingerEvent& touch) { return Vec2{touch.x, touch.y} * Screen::current().pixels(); }

// The system counts the mouse in window points, which on dense screens are several pixels.
Vec2 placeOf(SDL_Window* window, int x, int y) {
  int width = 1, height = 1;
  SDL_GetWindowSize(window, &width, &height);
  return Vec2{static_cast<float>(x) / static_cast<float>(width), static_cast<float>(y) / static_cast<float>(height)} *
         Screen::current().pixels();
}

void turnWheel(const SDL_MouseWheelEvent& wheel) {
  input.roll(placeOf(SDL_GetWindowFromID(wheel.windowID), wheel.mouseX, wheel.mouseY),
             {wheel.preciseX, wheel.preciseY});
}

void keyDown(SDL_Keycode code) {
  static const std::map<SDL_Keycode, Key> keys{
      {SDLK_RETURN, Key::enter}, {SDLK_BACKSPACE, Key::backspace}, {SDLK_DELETE, Key::delete_},
      {SDLK_LEFT, Key::left},    {SDLK_RIGHT, Key::right},         {SDLK_HOME, Key::home},
      {SDLK_END, Key::end},      {SDLK_ESCAPE, Key::escape},       {SDLK_AC_BACK, Key::back}};
  if (auto found = keys.find(code); found != keys.end()) input.key(found->second);
}

void composeLong(const SDL_TextEditingExtEvent& event) {
  input.compose(event.text);
  SDL_free(event.text);
}

void windowChanged(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_MINIMIZED: return app::paused(true);
    case SDL_WINDOWEVENT_RESTORED: return app::paused(false);
    case SDL_WINDOWEVENT_FOCUS_LOST: return app::focused(false);
    case SDL_WINDOWEVENT_FOCUS_GAINED: return app::focused(true);
    default: return;
  }
}

void take(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT: return app::quit();
    case SDL_WINDOWEVENT: return windowChanged(event.window);
    case SDL_APP_DIDENTERBACKGROUND: return app::paused(true);
    case SDL_APP_WILLENTERFOREGROUND: return app::paused(false);
    case SDL_FINGERDOWN: return input.press(placeOf(event.tfinger), fingerOf(event.tfinger));
    case SDL_FINGERMOTION: return input.move(placeOf(event.tfinger), fingerOf(event.tfinger));
    case SDL_FINGERUP: return input.release(placeOf(event.tfinger), fingerOf(event.tfinger));
    case SDL_MOUSEWHEEL: return turnWheel(event.wheel);
    case SDL_TEXTINPUT: return input.text(event.text.text);
    case SDL_TEXTEDITING: return input.compose(event.edit.text);
    case SDL_TEXTEDITING_EXT: return composeLong(event.editExt);
    case SDL_KEYDOWN: return keyDown(event.key.keysym.sym);
    default: break;
  }
  bool isMouse = event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_MOUSEBUTTONUP || event.type == SDL_MOUSEMOTION;
  if (!isMouse || event.button.which == SDL_TOUCH_MOUSEID) return;
  auto* window = SDL_GetWindowFromID(event.button.windowID);
  if (event.type == SDL_MOUSEMOTION) return input.move(placeOf(window, event.motion.x, event.motion.y));
  if (event.button.button != SDL_BUTTON_LEFT) return;
  Vec2 place = placeOf(window, event.button.x, event.button.y);
  event.type == SDL_MOUSEBUTTONDOWN ? input.press(place) : input.release(place);
}

void passOnToSystem(Device& device) {
  device.copier = [](const Text& text) { SDL_SetClipboardText(text.c_str()); };
  device.linkOpener = [](const Text& address) {
    if (SDL_OpenURL(address.c_str()) != 0) logWarning("no program opens " + address);
  };
}

int playForPerson(const app::Options& options, const std::function<void()>& start) {
  Renderer renderer({.title = options.title, .pixels = options.pixels});
  std::string_view driver = SDL_GetCurrentVideoDriver();
  if ((driver == "offscreen" || driver == "dummy") && !SDL_GetHint(SDL_HINT_VIDEODRIVER))
    throw std::runtime_error("There is no display to play on. A journey needs none.");
  renderer.reserve();
  input.typing.add([](bool on) { on ? SDL_StartTextInput() : SDL_StopTextInput(); });
  SDL_StopTextInput();
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
  passOnToSystem(Device::current());
  isRunning = true;
  start();
  for (double last = gameClock.now(), restsSince = last; isRunning;) {
    SDL_Event event;
    for (; SDL_PollEvent(&event); restsSince = last) take(event);
    if (last > restsSince + restSeconds) {
      restsSince = INFINITY;
      renderer.rest();
    }
    double now = gameClock.now();
    gameClock.advance(now - last, longestFrame);
    last = now;
    Scene::current().frame();
    renderer.drawScene();
    // Nothing else holds the loop back when there is no new picture, or when the screen doesn't wait for its beam.
    http::idle(shortestFrame - (gameClock.now() - now));
  }
  return 0;
}

int playJourney(const app::Options& options, const std::function<void()>& start) {
  gameClock.driveByHand();
  std::unique_ptr<Renderer> renderer;
  if (!options.pictures.empty())
    renderer = std::make_unique<Renderer>(Renderer::Options{.pixels = options.pixels, .offscreen = true});
  else Screen::current().resize(options.pixels);
  isRunning = true;
  Journey journey([](double length) {
    gameClock.advance(length);
    Scene::current().frame();
  });
  journey.pictures = options.pictures;
  if (renderer)
    journey.takePicture = [&](const Text& path) {
      if (!renderer->savePicture(path)) throw std::runtime_error("no picture could be written to " + path);
    };
  start();
  auto problem = journey.play(options.journey);
  if (problem) logError(*problem);
  return problem ? 1 : 0;
}
}  // namespace

void app::quit() { isRunning = false; }

int app::run(const Options& options, const std::function<void()>& start) {
  keepFreedMemory();
  return options.journey.empty() ? playForPerson(options, start) : playJourney(options, start);
}
