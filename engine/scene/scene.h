// All that is on the stage, and the frame loop that moves it. There is one scene in the process; loading another scene
// means opening its template at the root.
#pragma once
#include <functional>

#include "engine/scene/turns.h"

// What runs beside the components' own steps, in this order within a frame: see Scene::frame(). Systems join a phase
// with a static `FrameStep step(Phase::tweens, moveTweens);`.
enum class Phase { input, tweens, animators, camera, layout, endOfFrame, count };

struct FrameStep {
  FrameStep(Phase phase, void (*run)());
};

class Scene {
 public:
  static Scene& current();

  Scene();
  SceneObject& root() { return *root_; }

  // One frame; whoever shows it draws afterwards. The clock has been advanced before.
  void frame();
  // Destroys everything and forgets all waiting flows: between tests.
  void clear();

  template <class T>
  Ref<T> find(bool alsoHidden = false) {
    return root_->first<T>(alsoHidden);
  }

  bool needsDrawing = true;          // something visible has changed since the last drawing
  bool keepsPicture = false;         // what changes isn't shown yet
  bool needsLayout = true;

 private:
  friend class SceneObject;
  friend class Component;

  void runStarts();
  void runFixedSteps();
  void bury();

  Keep<SceneObject> root_;
  List<Keep<SceneObject>> dyingObjects_;
  List<Keep<Component>> dyingComponents_;
  List<Ref<Component>> starting_;
  Turns<Component> updating_, fixedStepping_;
  double fixedTime_ = 0;
};
