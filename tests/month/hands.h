// Plays by touch what a player does on any screen without a plan: follows the guide's arrow, fights the battle that has
// begun, takes prizes and closes popups that are in the way. Throws if there is no way on.
//
//   Hands hands(journey);
//   hands.settle();                                            // until the main menu is open and at rest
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

  int battles = 0;  // all that were fought
  int defeats = 0;

  static Objects all(const Text& path);
  static bool sees(const Text& path) { return !all(path).empty(); }
  static bool isOn(const Text& dialog);  // this popup is the top one
  static bool isCovered();  // a loading screen or a lock covers the game

  // Plays on until `dialog` or the main menu is the top popup and nothing moves. Returns whether it is `dialog`.
  bool settle(const Text& dialog = menu);

  // Taps the first of these objects that can be reached and paid for. Returns false if there is none. After the
  // tap, it leaves all popups that have opened, until `dialog` or the main menu is on top. So name the popup that
  // must stay open:
  //
  //   hands.tap("_topButton", "TopPopup");      // opens TopPopup; without the name, it would be closed again
  bool tap(const Text& path, const Text& dialog = menu);
  bool tap(const Objects& choices, const Text& dialog = menu);
  // Taps a button that should open `dialog`. Returns whether it did.
  bool open(const Text& path, const Text& dialog) { return tap(path, dialog) && isOn(dialog); }
  // Taps until nothing is left to tap, but `most` times at most. Looks for the objects again before each tap.
  void tapAll(const Text& path, const Text& dialog = menu, int most = 10);
  // Opens a tab of the main menu.
  void openTab(const Text& tab);

 private:
  Ref<Popup> popupAtRest();
  bool touch(const Objects& choices);
  bool followGuide();
  void fight();
  void dismiss(Popup& top);
  void wait(int frames);

  Journey& journey_;
  Ref<Popup> lastTop_;  // the top popup at the last look of popupAtRest(), or null
};
