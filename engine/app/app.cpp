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
// The most game time that one frame can take, so that no animation jumps ahead after the computer has slept.
constexpr double maxFrameSeconds = 0.1;

// The screen shows a new frame every 1/60 second. The loop waits a little less, because waiting always takes
// longer than requested, and some frames would be too late.
constexpr double minFrameSeconds = 0.016;

constexpr double restSeconds = 35;  // after this time without input, the player seems to rest

bool isRunning = false;

// ---- Input from the system

// Returns the number by which Input knows the finger. The mouse is finger 0, so touches get numbers from 1 on.
int fingerOf(const SDL_TouchFingerEvent& touch) { return static_cast<int>(touch.fingerId % 1000) + 1; }

Vec2 placeOf(const SDL_TouchFingerEvent& touch) { return Vec2{touch.x, touch.y} * Screen::current().pixels(); }

// Returns the position of the mouse in device pixels. The system gives it in window points, each of which is several
// pixels on a dense screen.
Vec2 mousePlace(Uint32 windowId, int x, int y) {
  int width = 1;
  int height = 1;
  SDL_GetWindowSize(SDL_GetWindowFromID(windowId), &width, &height);

  Vec2 share{static_cast<float>(x) / static_cast<float>(width), static_cast<float>(y) / static_cast<float>(height)};
  return share * Screen::current().pixels();
}

// Returns false for the mouse that SDL invents for touches. SDL reports each touch twice, as a touch and as an event
// of this mouse, but it must count only once.
bool isRealMouse(Uint32 mouse) { return mouse != SDL_TOUCH_MOUSEID; }

void mouseMoved(const SDL_MouseMotionEvent& motion) {
  if (isRealMouse(motion.which)) input.move(mousePlace(motion.windowID, motion.x, motion.y));
}

void mouseButtonChanged(const SDL_MouseButtonEvent& button) {
  if (!isRealMouse(button.which) || button.button != SDL_BUTTON_LEFT) return;

  Vec2 place = mousePlace(button.windowID, button.x, button.y);
  if (button.type == SDL_MOUSEBUTTONDOWN) input.press(place);
  else input.release(place);
}

void wheelTurned(const SDL_MouseWheelEvent& wheel) {
  Vec2 place = mousePlace(wheel.windowID, wheel.mouseX, wheel.mouseY);
  input.roll(place, {wheel.preciseX, wheel.preciseY});
}

void keyPressed(SDL_Keycode code) {
  static const std::map<SDL_Keycode, Key> keys{
      {SDLK_RETURN, Key::enter}, {SDLK_BACKSPACE, Key::backspace}, {SDLK_DELETE, Key::delete_},
      {SDLK_LEFT, Key::left},    {SDLK_RIGHT, Key::right},         {SDLK_HOME, Key::home},
      {SDLK_END, Key::end},      {SDLK_ESCAPE, Key::escape},       {SDLK_AC_BACK, Key::back}};
  auto found = keys.find(code);
  if (found != keys.end()) input.key(found->second);
}

// Handles an unfinished text that is too long for a normal event. SDL allocates it, and we must free it.
void longTextComposed(const SDL_TextEditingExtEvent& event) {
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

void handleEvent(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT: return app::quit();
    case SDL_WINDOWEVENT: return windowChanged(event.window);
    case SDL_APP_DIDENTERBACKGROUND: return app::paused(true);
    case SDL_APP_WILLENTERFOREGROUND: return app::paused(false);

    case SDL_FINGERDOWN: return input.press(placeOf(event.tfinger), fingerOf(event.tfinger));
    case SDL_FINGERMOTION: return input.move(placeOf(event.tfinger), fingerOf(event.tfinger));
    case SDL_FINGERUP: return input.release(placeOf(event.tfinger), fingerOf(event.tfinger));

    case SDL_MOUSEMOTION: return mouseMoved(event.motion);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: return mouseButtonChanged(event.button);
    case SDL_MOUSEWHEEL: return wheelTurned(event.wheel);

    case SDL_TEXTINPUT: return input.text(event.text.text);
    case SDL_TEXTEDITING: return input.compose(event.edit.text);
    case SDL_TEXTEDITING_EXT: return longTextComposed(event.editExt);
    case SDL_KEYDOWN: return keyPressed(event.key.keysym.sym);
    default: return;
  }
}

// Returns true if there were any events.
bool handleEvents() {
  bool hasEvents = false;
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    handleEvent(event);
    hasEvents = true;
  }
  return hasEvents;
}

// ---- In a window, for a player

// Throws an error if there is no display. Without a display, SDL chooses a driver that shows nothing. If the user
// has chosen such a driver himself, that is no error.
void requireDisplay() {
  std::string_view driver = SDL_GetCurrentVideoDriver();
  bool isHidden = driver == "offscreen" || driver == "dummy";
  bool isWanted = SDL_GetHint(SDL_HINT_VIDEODRIVER) != nullptr;
  if (isHidden && !isWanted) throw std::runtime_error("There is no display to play on. A journey needs none.");
}

void connectKeyboard() {
  input.onTypingChange.add([](bool isTyping) {
    if (isTyping) SDL_StartTextInput();
    else SDL_StopTextInput();
  });
  SDL_StopTextInput();                                   // SDL begins with typing switched on
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // long unfinished words arrive as SDL_TEXTEDITING_EXT
}

void connectDevice(Device& device) {
  device.copier = [](const Text& text) { SDL_SetClipboardText(text.c_str()); };
  device.linkOpener = [](const Text& address) {
    bool isOpened = SDL_OpenURL(address.c_str()) == 0;
    if (!isOpened) logWarning("no program opens " + address);
  };
}

// Frees unused memory once the player has given no input for a while. This takes longer than a frame, but while
// the player rests, nobody notices it.
void freeMemoryAtRest(Renderer& renderer, bool hasInput, double now) {
  static double lastInput = now;
  static bool isFreed = false;  // since the last input
  if (hasInput) {
    lastInput = now;
    isFreed = false;
  }

  bool isResting = now > lastInput + restSeconds;
  if (!isResting || isFreed) return;

  renderer.rest();
  isFreed = true;
}

// Waits until the next frame is due, and sends and receives data meanwhile. `frameStart` is the time when the last
// frame began. Renderer::drawScene() can't be relied on to wait: it does so only if there is a new picture, and not
// with every driver.
void waitForNextFrame(double frameStart) {
  double secondsUsed = gameClock.now() - frameStart;
  http::idle(minFrameSeconds - secondsUsed);
}

// Runs the game in a window until the player quits. Returns the program's exit code.
int playInWindow(const app::Options& options, const std::function<void()>& start) {
  Renderer renderer({.title = options.title, .pixels = options.pixels});
  requireDisplay();  // checks the driver that SDL has chosen for the Renderer
  renderer.openTextures();
  connectKeyboard();
  connectDevice(Device::current());

  isRunning = true;
  start();

  double frameStart = gameClock.now();
  while (isRunning) {
    bool hasInput = handleEvents();
    freeMemoryAtRest(renderer, hasInput, frameStart);

    double lastFrameStart = frameStart;
    frameStart = gameClock.now();
    double realSeconds = frameStart - lastFrameStart;
    gameClock.advance(realSeconds, maxFrameSeconds);  // sets the times that the scene sees during this frame

    Scene::current().frame();
    renderer.drawScene();
    waitForNextFrame(frameStart);
  }
  return 0;
}

// ---- Without a display, for a journey

void savePicture(Renderer& renderer, const Text& path) {
  bool isSaved = renderer.savePicture(path);
  if (!isSaved) throw std::runtime_error("no picture could be written to " + path);
}

// Plays a journey (a file with test steps) without a display. Returns 1 if a step has failed, else 0.
int playJourney(const app::Options& options, const std::function<void()>& start) {
  gameClock.driveByHand();

  // A Renderer needs a graphics device. So it is only created if the journey must save pictures.
  std::unique_ptr<Renderer> renderer;
  if (options.pictures.empty()) Screen::current().resize(options.pixels);
  else renderer = std::make_unique<Renderer>(Renderer::Options{.pixels = options.pixels, .offscreen = true});

  Journey journey([](double seconds) {
    gameClock.advance(seconds);
    Scene::current().frame();
  });
  journey.pictures = options.pictures;
  if (renderer) journey.takePicture = [&](const Text& path) { savePicture(*renderer, path); };

  start();
  auto problem = journey.play(options.journey);
  if (problem) logError(*problem);
  return problem ? 1 : 0;
}
}  // namespace

void app::quit() { isRunning = false; }

int app::run(const Options& options, const std::function<void()>& start) {
  keepFreedMemory();
  return options.journey.empty() ? playInWindow(options, start) : playJourney(options, start);
}
