// What a player does on any screen without thinking: he follows the guide's arrow, fights the battle that has begun,
// takes his prizes and closes what is in his way. All by touches; who is stuck throws.
#pragma once
#include "engine/app/journey.h"
#include "engine/scene/scene_object.h"

class Popup;

class Hands {
 public:
  using Objects = List<Ref<SceneObject>>;
  static constexpr const char* menu = "MainPopup";

  explicit Hands(Journey& journey) : journey_(journey) {}

  int battles = 0, defeats = 0;

  // Names and paths are a journey's; they mean what is shown in the top popup.
  static Objects all(const Text& path);
  static bool sees(const Text& path) { return !all(path).empty(); }
  static bool isOn(const Text& dialog);
  static bool isCovered();                 // the game is loading

  // Until all is calm on this popup or on the menu. Whether it is this popup.
  bool settle(const Text& dialog = menu);
  // Taps the first of that name that he can reach and pay, and settles. Whether there was one.
  bool tap(const Text& path, const Text& dialog = menu);
  bool tap(const Objects& choices, const Text& dialog = menu);
  bool open(const Text& path, const Text& dialog) { return tap(path, dialog) && isOn(dialog); }
  // Again and again while there is one; he begins anew at each tap.
  void tapAll(const Text& path, const Text& dialog = menu, int most = 10);
  void openTab(const Text& tab);

 private:
  bool touch(const Objects& choices);
  bool followGuide();
  void fight();
  void dismiss(Popup& top);
  void wait(int frames);

  Journey& journey_;
};
