// Moves the parts below its object by clips: a breathing fighter, a chest that opens, stars that pop up. It keeps what
// it plays and its parameters while it is hidden, and runs on game time whether or not it can be seen.
#pragma once
#include "engine/motion/controller.h"
#include "engine/motion/pose.h"
#include "engine/scene/component.h"

class Animator : public Component {
 public:
  COMPONENT(Animator, Component);

  // Parameters, by name. Unknown ones change nothing and read as 0.
  bool hasParameter(std::string_view name) const { return find(name); }
  bool hasParameter(std::string_view name, ParameterKind kind) const { return find(name) && find(name)->kind == kind; }
  void setFlag(std::string_view name, bool on) { set(name, on); }
  void setWhole(std::string_view name, int value) { set(name, static_cast<float>(value)); }
  void setTrigger(std::string_view name) { set(name, 1); }
  void resetTrigger(std::string_view name) { set(name, 0); }
  bool flag(std::string_view name) const { return real(name) != 0; }
  int whole(std::string_view name) const { return static_cast<int>(real(name)); }
  float real(std::string_view name) const;

  // What it plays. A layer without a clip has none.
  size_t layerCount() const { return layers_.size(); }
  const Text& state(size_t layer = 0) const;
  float stateLength(size_t layer = 0) const;               // in seconds, at its own speed
  Ptr<const AnimationClip> clip(size_t layer = 0) const;
  void play(std::string_view state, size_t layer = 0);     // from its beginning
  bool isOver(size_t layer = 0) const;                     // at the end of a clip that doesn't loop
  Task<> untilOver();                                      // at once when it is

  float speed() const { return speed_; }
  void setSpeed(float speed) { speed_ = std::max(speed, 0.f); }    // 0 freezes it

  // All clips of its controller, with those that have been put in place of others; also in a template's model.
  List<Ptr<const AnimationClip>> clips() const;
  // From now on plays this one wherever the controller asks for a clip of that name, also at this moment.
  void replaceClip(const Text& name, Ptr<const AnimationClip> clip);

  // Finds its parts again after some have been added or moved.
  void rebind();
  void setController(Ptr<const Controller> controller);

  void created() override;
  void activated() override;
  void deactivated() override;

  void advance();                                          // every frame

 private:
  struct Layer {
    const AnimatorState* state;
    Ptr<const AnimationClip> clip;
    List<size_t> parts;              // where the clip's tracks lead
    double time = 0;
    size_t nextEvent = 0;
    unsigned plays = 0;              // another one: something else plays
    float faded = 1;                 // share of this pose in what is seen; the rest is `before`
    List<Pose> before;
  };

  Ptr<const Controller> authoredPlan() const;
  const AnimatorParameter* find(std::string_view name) const;
  void set(std::string_view name, float value);
  bool holds(const Conditions& conditions) const;
  void spend(const Conditions& conditions);

  void prepare();
  void restart();
  const AnimatorState* chooseState(const Layer& layer, const AnimatorLayer& plan);
  void enter(Layer& layer, const AnimatorState& state);
  void setClip(Layer& layer, Ptr<const AnimationClip> clip);
  Ptr<const AnimationClip> clipOf(const AnimatorState& state) const;
  bool moveOn(Layer& layer, const AnimatorLayer& plan, double seconds);
  bool callEvents(Layer& layer, double until);

  size_t partOf(const Text& name);
  void addPose(const Layer& layer, List<Pose>& poses) const;
  void show();

  FIELD(controller_, Text);          // "Animators/Fighter"
  FIELD(clip_, Text);                // instead of a controller: only this clip
  FIELD(speed_, float) = 1;
  FIELD(startsAnew_, bool) = false;  // whenever it is shown

  Ptr<const Controller> plan_;
  List<float> parameters_;
  List<Layer> layers_;
  List<AnimatedPart> parts_;
  List<size_t> spent_;               // triggers that have led somewhere in this frame
  List<Pose> poses_;
  unsigned starts_ = 0;              // another one: all layers are new
  double shownAt_ = 0;
  bool wasShown_ = false;
  Map<Text, Ptr<const AnimationClip>> replaced_;
};
