// Plays the game from a text file, one step a line, as a person would: people and tests use the same journeys.
//
//   wait MainPopup 20          until something of this name or class is on the screen (at most 20 s of game time)
//   gone DownloadPopup 20      until nothing of this name is
//   tap _battleButton          once it is scrolled into view and free; also NAME#2, the second of that name,
//                              and A/B, a B somewhere below an A
//   twice _buyButton           the same, and 180 ms later again in that place, whatever has come up there
//   drag 3:4 3:5 4:5           presses on the first and moves over the others (board cells are named column:row)
//   swipe ListView 0 400       drags from the middle of something by so many design pixels
//   type Pip                   into the field that has the focus
//   submit Ahoy                the same, and then the enter key
//   see Gull Cliffs            a visible text that contains this
//   pass 2.5                   seconds of game time, at full speed
//   taps 1000 7                a thousand taps, in turn at any place and on any button; the seed is 7
//   shot home.png              a picture of the screen, in the folder of pictures; without such a folder none
//   do offline                 something that the game offers to journeys by name, with its arguments; those before
//                              the first other step are done before the first frame
#pragma once
#include <functional>

#include "engine/core/base.h"
#include "engine/core/object.h"

class SceneObject;

class Journey {
 public:
  // Things that only the game or its test bed can do, such as losing the connection.
  using CustomStep = std::function<void(const Text& arguments)>;
  static void offer(const Text& name, CustomStep step);
  // One that takes steps and time of its own.
  using CustomStepWithJourney = std::function<void(Journey& journey, const Text& arguments)>;
  static void offer(const Text& name, CustomStepWithJourney step);

  // Called for every frame, with the length of the frame in seconds.
  explicit Journey(std::function<void(double)> frame) : frame_(std::move(frame)) {}

  Text pictures = ".";                       // the folder for `shot`
  std::function<void(const Text& path)> takePicture;

  // Plays a file; the first step that can't be done ends it and is returned as "file:line: what went wrong".
  std::optional<Text> play(const Text& path);
  void step(const Text& line);               // throws std::runtime_error
  void pass(double seconds);                 // of game time
  bool hasBegun() const { return hasBegun_; }

  // For players that choose their own way.
  static List<Ref<SceneObject>> findAll(SceneObject& top, const Text& path);  // all that A/B can mean, in drawing order
  bool tryTap(const SceneObject& object);  // false when no finger reaches it now, also after scrolling

 private:
  std::function<void(double)> frame_;
  bool hasBegun_ = false;
};
