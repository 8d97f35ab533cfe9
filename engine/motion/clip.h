// A piece of animation as designers write it, a file below content/builtin: "Clips/Fighter/strike". Its values are
// differences from how each part lies in its template, so one clip serves every body.
#pragma once
#include "engine/core/type.h"
#include "engine/motion/keys.h"

// What happens at a moment of a clip: an operation of a component beside the animator is called (operation.h).
struct ClipEvent {
  RECORD(ClipEvent);
  FIELD(at, float) = 0;
  FIELD(call, Text);
  FIELD(text, Text);
  FIELD(number, int) = 0;
  FIELD(value, float) = 0;
};

struct ClipTrack {
  RECORD(ClipTrack);
  FIELD(part, Text);                 // its name, anywhere below the animator; empty: the animator's own object
  FIELD(move, Keys<Vec2>);
  FIELD(turn, Keys<float>);          // degrees, counter-clockwise
  FIELD(scale, Keys<Vec2>);
  FIELD(color, Keys<Color>);         // multiplies the part's own
  FIELD(sprite, Keys<Sprite>);
  FIELD(active, Keys<bool>);
};

struct AnimationClip {
  RECORD(AnimationClip);
  FIELD(length, float) = 0;          // seconds; 0: up to the last key or event
  FIELD(loop, bool) = false;
  FIELD(parts, List<ClipTrack>);
  FIELD(events, List<ClipEvent>);

  Text name;                         // "strike"

  // Null when there is no such clip or it is broken; the log says so once.
  static Ptr<const AnimationClip> find(const Text& path);
  int countEvents(std::string_view text) const;          // with this text parameter

  void complete(const Text& path);   // after reading; throws BadData
};
