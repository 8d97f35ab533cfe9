// What an animator can play and when, as designers write it: "Animators/Fighter".
//
//   {"name": "walk", "clip": "Clips/Fighter/walk", "exits": [{"to": "idle", "when": "walk = 0"}]},
//   {"name": "hit", "clip": "Clips/Fighter/hit", "enter": "damage_take", "next": "idle"}
#pragma once
#include "engine/motion/clip.h"

// A trigger is switched off by the state that it leads to; setting a flag of that name sets it, too.
ENUM(ParameterKind, flag, trigger, whole, real);

struct AnimatorParameter {
  RECORD(AnimatorParameter);
  FIELD(name, Text);
  FIELD(kind, ParameterKind) = ParameterKind::flag;
  FIELD(value, float) = 0;                   // at the beginning
};

// "walk > 0, !tired": all of it must hold. Empty: nothing leads there.
struct Conditions {
  struct Condition {
    Text parameter;
    char comparison = '!';                   // = ! < >
    float value = 0;
    size_t place = 0;                        // of the parameter in its controller
  };
  List<Condition> all;
};
bool parseValue(std::string_view text, Conditions& value);
Text printValue(const Conditions& value);

struct StateExit {
  RECORD(StateExit);
  FIELD(to, Text);
  FIELD(when, Conditions);
};

struct AnimatorState {
  RECORD(AnimatorState);
  FIELD(name, Text);
  FIELD(clip, Text);                         // none: the parts rest
  FIELD(speed, float) = 1;
  FIELD(fade, float) = 0.08f;                // seconds in which the pose before passes into this one
  FIELD(enter, Conditions);                  // leads here from every other state, and starts it anew
  FIELD(closed, bool) = false;               // only its own exits lead out
  FIELD(exits, List<StateExit>);
  FIELD(next, Text);                         // after its clip has ended; empty: it stays at the end
};

struct AnimatorLayer {
  RECORD(AnimatorLayer);
  FIELD(name, Text);
  FIELD(states, List<AnimatorState>);        // it begins with the first one

  const AnimatorState* find(std::string_view state) const;
};

struct Controller {
  RECORD(Controller);
  FIELD(parameters, List<AnimatorParameter>);
  FIELD(layers, List<AnimatorLayer>);        // later ones add to what earlier ones do

  static Ptr<const Controller> find(const Text& path);
  // One that only plays this clip.
  static Ptr<const Controller> of(const Text& clip);

  void complete(const Text& path);
};
