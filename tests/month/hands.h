// Taps buttons for tests that play the game by a plan, such as Robot. After each tap, Hands does by itself what any
// player would do next: it follows the guide's arrow, fights the battle that has begun, takes prizes and closes popups
// that are in the way. It throws if the game doesn't go on.
//
//   Hands hands(journey);
//   hands.settle();                                            // plays on until the main menu is open and at rest
//   if (hands.open("_topButton", "TopPopup")) hands.tap("closeButton");
//
// Objects are found by names and paths as in a journey, but only in the top popup.
#pragma once
#include "engine/app/journey.h"
#include "engine/scene/scene_object.h"

class Popup;

class Hands {
 public:
  using Objects = List<Ref<SceneObject>>;
  static constexpr const char* menu = "MainPopup";

  explicit Hands(Journey& journey) : journey_(journey) {}

  int battles = 0;  // how many were fought, with the defeats
  int defeats = 0;

  static Objects all(const Text& path);  // the visible objects with this path
  static bool sees(const Text& path) { return !all(path).empty(); }
  static bool isOn(const Text& popup);  // whether this popup is the top one
  static bool isCovered();              // whether a loading screen or a lock covers the game

  // Plays on until `popup` or the main menu is the top popup and nothing moves. Returns whether it is `popup`.
  bool settle(const Text& popup = menu);

  // Taps the first of these objects that can be reached and paid for. Returns false if there is none. After the
  // tap, settle() closes all popups that have opened, except `popup`. So name the popup that must stay open:
  //
  //   hands.tap("_topButton", "TopPopup");      // opens TopPopup; without the name, it would be closed again
  bool tap(const Text& path, const Text& popup = menu);
  bool tap(const Objects& choices, const Text& popup = menu);
  // Taps a button that should open `popup`. Returns whether it did.
  bool open(const Text& path, const Text& popup) { return tap(path, popup) && isOn(popup); }
  bool open(const Objects& choices, const Text& popup) { return tap(choices, popup) && isOn(popup); }
  // Taps the objects with this path until none is left, but at most `mostTaps` times. Looks for them again before each
  // tap, because a tap can remove or add some.
  void tapAll(const Text& path, const Text& popup = menu, int mostTaps = 10);
  // Opens a tab of the main menu.
  void openTab(const Text& tab);

 private:
  bool touch(const Objects& choices);
  bool followGuide();
  void fight();
  void dismiss(Popup& top);
  void wait(int frames);

  Journey& journey_;
};
