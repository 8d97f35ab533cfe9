// A journey is a text file that plays the game, one step in each line, as a person would. The tests use journeys, and
// people can play them, too: `./play --journey FILE`.
//
//   wait MainPopup 20          until an object with this name or class is visible; fails after 20 s of game time
//   gone DownloadPopup 20      until no such object is visible any more
//   tap _battleButton          scrolls the object into view, waits until nothing covers it, and taps it
//                              NAME#2 is the second object of that name; A/B is an object B somewhere below an A
//   twice _buyButton           taps it, and taps the same place again after 180 ms, whatever is there then
//   drag 3:4 3:5 4:5           presses the first object and moves over the others (cells of the board: column:row)
//   swipe ListView 0 400       drags from the middle of the object, here 0 design pixels to the right and 400 up
//   type Pip                   types into the field that has the focus
//   submit Ahoy                types and presses the enter key
//   see Gull Cliffs            fails if no visible text contains these words
//   pass 2.5                   lets 2.5 seconds of game time pass, at full speed
//   taps 1000 7                taps 1000 times, in turn any place and any button; 7 is the seed of the random numbers
//   shot home.png              saves a picture of the screen in the folder for pictures, if there is one
//   do offline                 a step that the game adds by Journey::offer(), with its arguments
//
// The `do` steps at the beginning of a file run before the first frame. Empty lines and lines with # are skipped.
#pragma once
#include <functional>

#include "engine/core/base.h"
#include "engine/core/object.h"

class SceneObject;

class Journey {
 public:
  // Adds a step of the game's own:
  //
  //   Journey::offer("offline", [](const Text& arguments) { … });
  //
  // The line `do offline` in a journey then calls this function.
  using CustomStep = std::function<void(const Text& arguments)>;
  static void offer(const Text& name, CustomStep step);
  // Adds a step whose function also gets the journey, so that it can play further steps or let time pass.
  using CustomStepWithJourney = std::function<void(Journey& journey, const Text& arguments)>;
  static void offer(const Text& name, CustomStepWithJourney step);

  // The journey calls frame(seconds) to run one frame of the game. `seconds` is the game time that passes in the
  // frame.
  explicit Journey(std::function<void(double)> frame) : frame_(std::move(frame)) {}

  Text pictures = ".";                                // the folder for `shot`
  std::function<void(const Text& path)> takePicture;  // if not set, `shot` does nothing

  // Plays a file until a step fails. Returns "file:line: step: what went wrong", or none if all steps have worked.
  std::optional<Text> play(const Text& path);

  // ---- For code that plays the game itself, such as a step that was added by offer()

  void step(const Text& line);                 // plays one step; throws std::runtime_error if it fails
  void pass(double seconds);                   // lets game time pass
  bool hasBegun() const { return hasBegun_; }  // a frame has run
  // Taps an object. Returns false if a finger can't reach it now, even after scrolling.
  bool tryTap(Ref<SceneObject> object);
  // Returns all objects that match a path such as "A/B", in drawing order. Searches `top` and everything below it.
  static List<Ref<SceneObject>> findAll(SceneObject& top, const Text& path);

 private:
  std::function<void(double)> frame_;
  bool hasBegun_ = false;
};
