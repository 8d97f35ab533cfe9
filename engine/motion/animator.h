// Moves the objects below its own by clips: a fighter that breathes, a chest that opens, stars that pop up.
//
//   <Animator controller="Animators/Fighter"/>       plays the states of a controller (controller.h)
//   <Animator clip="Clips/Gadgets/coil_shot"/>       plays only this clip
//
//   animator->setTrigger("damage_take");             the controller decides what that starts
//
// It runs on game time, even outside of the screen. While its object is inactive, it stops, but keeps its state
// and its parameters.
#pragma once
#include "engine/motion/controller.h"
#include "engine/motion/pose.h"
#include "engine/scene/component.h"

class Animator : public Component {
 public:
  COMPONENT(Animator, Component);

  // ---- Parameters of the controller
  //
  // If the controller has no parameter of the name, setting it does nothing, and reading it gives 0.

  bool hasParameter(std::string_view name) const { return findParameter(name); }
  bool hasParameter(std::string_view name, ParameterKind kind) const {
    const auto* parameter = findParameter(name);
    return parameter && parameter->kind == kind;
  }
  void setFlag(std::string_view name, bool on) { setParameter(name, on); }
  void setWhole(std::string_view name, int value) { setParameter(name, static_cast<float>(value)); }
  void setTrigger(std::string_view name) { setParameter(name, 1); }
  void resetTrigger(std::string_view name) { setParameter(name, 0); }
  bool flag(std::string_view name) const { return parameterValue(name) != 0; }
  int whole(std::string_view name) const { return static_cast<int>(parameterValue(name)); }

  // ---- The states that are playing
  //
  // A controller can have several layers, each of which plays one of its states. Most controllers have only one.

  void play(std::string_view state, size_t layer = 0);  // starts this state, whatever its conditions say
  size_t layerCount() const { return layers_.size(); }
  const Text& state(size_t layer = 0) const;
  Ptr<const AnimationClip> clip(size_t layer = 0) const;  // null if the state has none
  float stateLength(size_t layer = 0) const;  // in seconds, at the state's own speed
  // Returns true if the clip has reached its end. Also true if no clip plays, or if it loops, because there is no
  // end to wait for.
  bool isOver(size_t layer = 0) const;
  // Waits until the first layer has reached the end of its clip, or plays something else.
  Task<> untilOver();

  float speed() const { return speed_; }
  void setSpeed(float speed) { speed_ = std::max(speed, 0.f); }  // 1 is normal; 0 stops the animation

  // ---- Changing what it can play

  void setController(Ptr<const Controller> controller);
  // Returns the clips of all states. You can call it before the animator has played anything, for example to find
  // out how long an animation will take.
  List<Ptr<const AnimationClip>> clips() const;
  // Plays `clip` in all states whose clip is called `name`, such as "walk" for "Clips/Fighter/walk". If such a
  // state is playing, its clip changes at once.
  void replaceClip(const Text& name, Ptr<const AnimationClip> clip);
  // Searches again for the objects that the clips move, by their names. Call this after you have added or
  // replaced objects below the animator.
  void rebind();

  void created() override;
  void activated() override;
  void deactivated() override;

  void advance();  // the frame loop calls it once in every frame

 private:
  struct Layer {
    const AnimatorState* state;
    Ptr<const AnimationClip> clip;
    List<size_t> partIndices;  // for each track of the clip, the index of its part in parts_
    double time = 0;           // within the clip
    size_t nextEvent = 0;
    unsigned entryCount = 0;   // how many states have begun; shows whether an event or a caller has started one
    float fadeProgress = 1;    // 0.3: the shown pose is 30 % of the clip and 70 % of `posesBefore`
    List<Pose> posesBefore;    // the poses of all parts when the state began; empty if it doesn't fade in
  };

  // ---- Parameters

  const AnimatorParameter* findParameter(std::string_view name) const;
  size_t indexOf(const AnimatorParameter& parameter) const;
  float parameterValue(std::string_view name) const;
  void setParameter(std::string_view name, float value);
  bool areMet(const Conditions& conditions) const;
  bool useTriggers(const Conditions& conditions);

  // ---- States

  Ptr<const Controller> configuredController() const;
  void loadController();
  void restart();
  const AnimatorState* chooseState(const Layer& layer, const AnimatorLayer& layerInController);
  bool canBeEntered(const AnimatorState& state) const;
  void useUpTriggersOfEntries(const AnimatorLayer& layerInController);
  const AnimatorState* stateToEnter(const Layer& layer, const AnimatorLayer& layerInController);
  void enter(Layer& layer, const AnimatorState& state);
  List<Pose> posesToFadeFrom(const Layer& layer) const;
  void setClip(Layer& layer, Ptr<const AnimationClip> clip);
  static void skipPastEvents(Layer& layer);
  Ptr<const AnimationClip> clipOf(const AnimatorState& state) const;
  void changeStates();
  void advanceLayer(Layer& layer, const AnimatorLayer& layerInController, double seconds);
  std::optional<double> playClip(Layer& layer, double seconds);
  bool continueAfterEnd(Layer& layer, const AnimatorLayer& layerInController);
  bool callEvents(Layer& layer, double until);

  // ---- Poses

  Ref<SceneObject> findObject(const Text& part) const;
  size_t partIndex(const Text& name);
  void addPoses(const Layer& layer, List<Pose>& poses) const;
  void show();

  FIELD(controller_, Text);          // "Animators/Fighter"
  FIELD(clip_, Text);                // plays only this clip, if there is no controller
  FIELD(speed_, float) = 1;
  FIELD(startsAnew_, bool) = false;  // starts from the beginning whenever its object becomes active

  Ptr<const Controller> loadedController_;
  List<float> parameters_;      // the values of the controller's parameters
  List<size_t> usedTriggers_;   // the parameters that have started a state in this frame
  List<Layer> layers_;
  unsigned restarts_ = 0;       // grows when all layers are replaced
  Map<Text, Ptr<const AnimationClip>> replacedClips_;

  List<AnimatedPart> parts_;
  List<Pose> poses_;        // of the parts; a member so that its memory is reused
  double activatedAt_ = 0;  // in game time
  bool wasActivated_ = false;
};
