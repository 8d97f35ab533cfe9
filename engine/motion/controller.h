// Tells an Animator which clips it can play, and when: each state has a clip, and conditions that start the
// state. Designers write controllers as JSON files below content/builtin/Animators:
//
//   {"name": "walk", "clip": "Clips/Fighter/walk", "exits": [{"to": "idle", "when": "walk = 0"}]},
//   {"name": "hit", "clip": "Clips/Fighter/hit", "enter": "damage_take", "next": "idle"}
//
// "walk" and "damage_take" are parameters, which the program sets: animator->setTrigger("damage_take").
#pragma once
#include "engine/motion/clip.h"

// A trigger is a flag that is switched off again when it has started a state.
ENUM(ParameterKind, flag, trigger, whole, real);

struct AnimatorParameter {
  RECORD(AnimatorParameter);
  FIELD(name, Text);
  FIELD(kind, ParameterKind) = ParameterKind::flag;
  FIELD(value, float) = 0;  // at the start
};

// Conditions that must all be true, written as "walk > 0, !tired". "!tired" is short for "tired = 0".
struct Conditions {
  struct Condition {
    Text parameter;
    char comparison = '!';  // = < > or !, which stands for !=
    float value = 0;
    size_t parameterIndex = 0;  // in Controller::parameters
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

// One of these rules ends a state and starts another one. The first that applies counts:
// 1. The conditions of one of the state's `exits` are met.
// 2. The `enter` conditions of any state are met, and the current state isn't `closed`.
// 3. The clip has ended, and the state has a `next` one.
struct AnimatorState {
  RECORD(AnimatorState);
  FIELD(name, Text);
  FIELD(clip, Text);         // empty: the parts have their position without animation
  FIELD(speed, float) = 1;
  FIELD(fade, float) = 0.08f;  // how many seconds the old pose takes to change into the pose of this clip
  // These conditions start the state while another one plays. If they contain a trigger, it can also start the
  // state again while the state itself plays. Without conditions, the state is started only as the first one of
  // its layer, by `exits` or `next` of another state, or by Animator::play().
  FIELD(enter, Conditions);
  FIELD(closed, bool) = false;  // the `enter` conditions of other states can't end this state
  FIELD(exits, List<StateExit>);
  FIELD(next, Text);           // empty: the last pose stays
};

// All layers play at the same time. Each of them plays one of its states.
struct AnimatorLayer {
  RECORD(AnimatorLayer);
  FIELD(name, Text);
  FIELD(states, List<AnimatorState>);  // the first one plays at the start

  const AnimatorState* find(std::string_view state) const;
};

struct Controller {
  RECORD(Controller);
  FIELD(parameters, List<AnimatorParameter>);
  FIELD(layers, List<AnimatorLayer>);  // their movements are added up

  // Returns the controller with this path, for example "Animators/Fighter". Returns null if its file is missing or
  // broken. The log reports such a file once.
  static Ptr<const Controller> find(const Text& path);
  // Returns a new controller that only plays this clip.
  static Ptr<const Controller> of(const Text& clip);

  // Called when the controller has been read from its file. Throws BadData if it names an unknown state or
  // parameter.
  void complete(const Text& path);
};
