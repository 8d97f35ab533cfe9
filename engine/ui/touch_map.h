// Lists all targets on the screen that a finger can touch. Input makes a new map to find the target below a
// finger, and keeps older maps to know which target was there 0.3 seconds ago.
#pragma once
#include <span>

#include "engine/ui/pointer.h"

class TouchMap {
 public:
  struct Target {
    Ref<SceneObject> object;
    Box box;                // on the screen, in device pixels
    uint64_t actionId = 0;  // see PointerTarget::actionId
  };

  // Collects the targets of the current scene.
  TouchMap();

  // Returns the target that gets a touch in this place. Only valid until the scene changes.
  Target at(Vec2 pixels) const;
  // Call this for an older map, to find out what the player saw before. `target` is what a finger at `pixels`
  // touches now. Returns true if this map has another control there, or the same control with another action.
  // Also works after the scene has changed.
  bool showsOtherControl(const Target& target, Vec2 pixels) const;

 private:
  struct Area {
    Target target;
    Box clip;                        // the part of the screen in which the target can be seen
    int sorting;                     // see SceneObject::sorting
    PointerTarget::Appearance appearance;
    const PointerTarget* component;  // not valid any more once the scene has changed

    bool covers(Vec2 pixels) const;
    std::optional<float> missDistance(Vec2 pixels) const;
  };

  // What the components of an object mean for its children.
  struct ForChildren {
    Box clip;                    // the part of the screen in which the children can be seen
    bool isSortingRoot = false;  // the object has a SortingRoot
  };

  void addObject(const SceneObject& object, const Box& clip, int sorting);
  ForChildren addTargetsOf(const SceneObject& object, const Box& clip, int sorting);
  void addTarget(const SceneObject& object, const PointerTarget& target, const Box& clip, int sorting);
  void addSorted(const SceneObject& root, const Box& clip, int rootSorting);
  static void sortStably(std::span<Area> areas);
  void addBelowRoot(const SceneObject& object, const Box& clip);
  const Area* findBelow(Vec2 pixels) const;
  const Area* findBeside(Vec2 pixels, const Area* below) const;

  Box onScreen(const SceneObject& object, const Box& box) const;

  Matrix toPixels_;
  List<Area> areas_;  // in drawing order, so the last one lies on top
};

// Returns the PointerTarget of a component, or null if it has none. Faster than a dynamic_cast.
PointerTarget* targetOf(Component& component);

// Returns true if the object is a control, such as a button. Returns false for panels and other backgrounds.
bool isForTouch(const SceneObject& object);
