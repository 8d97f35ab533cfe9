// Finds the target below a finger, and remembers which targets were on the screen before. Input needs this to
// ignore a touch that comes too late: if a button has just replaced another one in the same place, the player meant
// the old one.
//
//   TouchMap earlier;      // remembers all targets that are on the screen
//
// A moment later, the player touches the screen:
//
//   TouchMap::Target target = TouchMap::targetAt(pixels);
//   bool comesTooLate = earlier.showsOtherControl(target, pixels);
#pragma once
#include <span>

#include "engine/ui/pointer.h"

class TouchMap {
 public:
  struct Target {
    Ref<SceneObject> object;
    Box box;                // on the screen, in device pixels
    uint64_t actionId = 0;  // changes if a touch on the object would do something else
  };

  // Returns the target that gets a touch in this place now. Its object is null if there is none.
  static Target targetAt(Vec2 pixels);

  // Remembers the targets of the current scene.
  TouchMap();
  // Returns true if another control was in this place when the map was made, or the same control with another
  // action. `targetNow` is what a finger at `pixels` touches now.
  bool showsOtherControl(const Target& targetNow, Vec2 pixels) const;

 private:
  struct Area {
    Target target;
    Ref<Component> component;  // the PointerTarget
    PointerTarget::Appearance appearance;
    Box clip;                  // the part of the screen in which the target can be seen
    int sorting;               // see SceneObject::sorting

    bool covers(Vec2 pixels) const;
    bool showsBoxAt(Vec2 pixels) const { return clip.contains(pixels) && target.box.contains(pixels); }
    std::optional<float> missDistance(Vec2 pixels) const;
  };

  // How an object's components affect its children.
  struct ForChildren {
    Box clip;                    // the part of the screen in which the children can be seen
    bool isSortingRoot = false;  // the object has a SortingRoot
  };

  void addObject(const SceneObject& object, const Box& clip, int sorting);
  ForChildren visitComponents(const SceneObject& object, const Box& clip, int sorting);
  void addTarget(const SceneObject& object, Component& component, const Box& clip, int sorting);
  void addSorted(const SceneObject& root, const Box& clip, int rootSorting);
  static void sortStably(std::span<Area> areas);
  void addBelowRoot(const SceneObject& object, const Box& clip);
  const Area* findBelow(Vec2 pixels) const;
  const Area* findBeside(Vec2 pixels, const Area* below) const;
  const Area* findEarlierTarget(const Target& targetNow, Vec2 pixels) const;

  Box onScreen(const SceneObject& object, const Box& box) const;

  Matrix toPixels_;
  List<Area> areas_;  // in drawing order, so the last one lies on top
};

// Returns the PointerTarget of a component, or null if it has none. Faster than a dynamic_cast.
PointerTarget* targetOf(Component& component);

// Returns true if the object is a control, such as a button. Returns false for panels and other backgrounds.
bool isForTouch(const SceneObject& object);
