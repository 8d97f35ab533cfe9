// The scene holds all objects that exist, and runs the frames:
//
//   while (isRunning) {
//     gameClock.advance(secondsSinceLastFrame);
//     Scene::current().frame();
//     renderer.drawScene();
//   }
//
// There is one scene for the whole life of the process. To show something else, open another template below
// root().
#pragma once
#include <functional>

#include "engine/scene/turns.h"

// The parts of a frame in which systems such as tweens and layouts run, in this order. Scene::frame() shows what
// happens between them. A system adds a function to a phase with a static object:
//
//   static FrameStep step(Phase::tweens, moveTweens);
enum class Phase { input, tweens, animators, camera, layout, endOfFrame, count };

struct FrameStep {
  FrameStep(Phase phase, void (*run)());
};

class Scene {
 public:
  static Scene& current();

  Scene();
  SceneObject& root() { return *root_; }

  // Returns the first component of this class in the whole scene.
  template <class T>
  Ref<T> find(bool alsoHidden = false) {
    return root_->first<T>(alsoHidden);
  }

  void frame();  // runs one frame
  // Destroys all objects. Tests call this at their end.
  void clear();

  bool needsDrawing = true;   // something visible has changed since the scene was last drawn
  bool keepsPicture = false;  // the window keeps its old picture, because a new screen is still loading
  bool needsLayout = true;    // some object below the root needs a new layout

 private:
  friend class SceneObject;
  friend class Component;

  void runStarts();
  void runFixedSteps();
  void endDestroyed();
  void endComponents();
  void endObjects();

  Keep<SceneObject> root_;

  // What was destroyed in this frame. Its memory is kept until the end of the frame.
  List<Keep<SceneObject>> dyingObjects_;
  List<Keep<Component>> dyingComponents_;

  List<Ref<Component>> starting_;  // new components, whose started() must be called
  Turns<Component> updating_, fixedStepping_;
  double timeToCatchUp_ = 0;  // game time that the next fixed steps must cover
};
