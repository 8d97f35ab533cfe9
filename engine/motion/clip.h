// A piece of animation that an Animator plays, such as a fighter's strike. Designers write clips as JSON files
// below content/builtin/Clips; docs/clips.md explains the format.
//
//   auto clip = AnimationClip::find("Clips/Fighter/strike");
//
// A clip contains differences from the position, rotation and so on that a part has without animation. So the
// same clip can move bodies of different shapes.
#pragma once
#include "engine/core/type.h"
#include "engine/motion/keys.h"

// Makes the animator call an operation of the components on its object (operation.h) at a certain
// time of the clip.
struct ClipEvent {
  RECORD(ClipEvent);
  FIELD(at, float) = 0;  // seconds
  FIELD(call, Text);     // the name of the operation
  // The operation's parameter: `text`, `number` or `value`, depending on its type.
  FIELD(text, Text);
  FIELD(number, int) = 0;
  FIELD(value, float) = 0;
};

// What a clip does with one part of the body.
struct ClipTrack {
  RECORD(ClipTrack);
  FIELD(part, Text);          // the name of an object below the animator; empty: the animator's own object
  FIELD(move, Keys<Vec2>);    // added to the part's position
  FIELD(turn, Keys<float>);   // added to its rotation, in degrees counter-clockwise
  FIELD(scale, Keys<Vec2>);   // multiplies its scale
  FIELD(color, Keys<Color>);  // multiplies its colour
  FIELD(sprite, Keys<Sprite>);
  FIELD(active, Keys<bool>);
};

struct AnimationClip {
  RECORD(AnimationClip);
  FIELD(length, float) = 0;  // seconds; 0: until the last key or event
  FIELD(loop, bool) = false;
  FIELD(parts, List<ClipTrack>);
  FIELD(events, List<ClipEvent>);

  Text name;  // the last part of its path: "strike"

  // Returns the clip, or null if its file is missing or broken. The log reports such a file once.
  static Ptr<const AnimationClip> find(const Text& path);
  // Returns how many events have this text as their parameter. For example, countEvents("attack") is the number of
  // hits in a strike.
  int countEvents(std::string_view text) const;

  // Called when the clip has been read from its file. Sets its name, and its length if that is missing. Throws
  // BadData if the clip makes no sense.
  void complete(const Text& path);
};
