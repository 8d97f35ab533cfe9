// What a finger would touch anywhere on the screen at one moment, in the order in which it is drawn.
#pragma once
#include "engine/ui/pointer.h"

class TouchMap {
 public:
  struct Target {
    Ref<SceneObject> object;
    Box box;                                     // in pixels
    uint64_t meaning = 0;                        // see PointerTarget
  };

  TouchMap();                                    // of now

  // Who gets a touch there, as long as nothing has changed.
  Target at(Vec2 pixels) const;
  // Whether the player could touch something else in this one's place, or this one with another meaning. Also after
  // everything has changed.
  bool offeredOther(const Target& target, Vec2 pixels) const;

 private:
  struct Area {
    Target target;
    Box clip;
    int sorting;
    PointerTarget::Look look;
    const PointerTarget* component;

    bool covers(Vec2 pixels) const;
    float miss(Vec2 pixels) const;
  };

  void visit(const SceneObject& object, Box clip, int sorting, bool together);
  void visitTogether(const SceneObject& object, const Box& clip, int sorting);

  Matrix toPixels_;
  List<Area> areas_;
};

// The component as what fingers touch; null when it isn't.
PointerTarget* targetOf(Component& component);
// Whether a tap on the object can have an effect.
bool isForTouch(const SceneObject& object);
