#include "engine/motion/animator.h"

#include "engine/core/text.h"
#include "engine/motion/operation.h"
#include "engine/scene/scene.h"

DESCRIBE_COMPONENT(Animator);

namespace {
// An event is called up to this many seconds too early, because times have rounding errors.
constexpr double timeTolerance = 1e-6;

Turns<Animator>& activeAnimators() {
  static auto* animators = new Turns<Animator>;
  return *animators;
}

void advanceAnimators() {
  activeAnimators().each([](Animator& animator) { animator.advance(); });
}
FrameStep animatorStep(Phase::animators, advanceAnimators);
}  // namespace

void Animator::created() {
  loadController();

  // Bind all parts again. A clip moves each part from the position that it had when it was bound. If that was
  // while the object was hidden, the program may have moved the part since then.
  for (auto& part : parts_) part.release();
  rebind();
}

void Animator::activated() {
  activeAnimators().join(this);
  activatedAt_ = gameClock.game;

  bool isFirstTime = !wasActivated_;
  wasActivated_ = true;
  if (startsAnew_ && !isFirstTime) restart();
  show();
}

void Animator::deactivated() { activeAnimators().leave(this); }

// ---- The controller

// Returns the controller that the template has chosen by the attribute `controller` or `clip`.
Ptr<const Controller> Animator::configuredController() const {
  bool hasOnlyClip = controller_.empty() && !clip_.empty();
  return hasOnlyClip ? Controller::of(clip_) : Controller::find(controller_);
}

void Animator::loadController() {
  if (!plan_) setController(configuredController());
}

void Animator::setController(Ptr<const Controller> controller) {
  plan_ = std::move(controller);
  restart();
}

void Animator::restart() {
  ++restarts_;  // tells running functions such as callEvents() that the layers have been replaced
  layers_.clear();
  parameters_.clear();
  if (!plan_) return;

  for (const auto& parameter : plan_->parameters) parameters_.push_back(parameter.value);
  for (const auto& layerPlan : plan_->layers) {
    auto& layer = layers_.emplace_back();
    enter(layer, layerPlan.states.front());
  }
}

// ---- Parameters

const AnimatorParameter* Animator::findParameter(std::string_view name) const {
  auto plan = plan_ ? plan_ : Controller::find(controller_);  // without a controller, there are no parameters
  if (!plan) return nullptr;

  for (const auto& parameter : plan->parameters)
    if (parameter.name == name) return &parameter;
  return nullptr;
}

// Returns the index of a parameter in plan_. Its value has the same index in parameters_.
size_t Animator::indexOf(const AnimatorParameter& parameter) const {
  return static_cast<size_t>(&parameter - plan_->parameters.data());
}

void Animator::setParameter(std::string_view name, float value) {
  loadController();  // so that findParameter() searches plan_
  const auto* parameter = findParameter(name);
  if (parameter) parameters_[indexOf(*parameter)] = value;
}

float Animator::parameterValue(std::string_view name) const {
  const auto* parameter = findParameter(name);
  if (!parameter) return 0;
  if (!plan_) return parameter->value;  // the animator has no values of its own before it plays
  return parameters_[indexOf(*parameter)];
}

bool Animator::areMet(const Conditions& conditions) const {
  auto isMet = [this](const Conditions::Condition& condition) {
    float value = parameters_[condition.parameterIndex];
    switch (condition.comparison) {
      case '<': return value < condition.value;
      case '>': return value > condition.value;
      case '=': return value == condition.value;
      default: return value != condition.value;  // '!', which stands for !=
    }
  };
  return std::all_of(conditions.all.begin(), conditions.all.end(), isMet);
}

// Notes which triggers the conditions contain, so that changeStates() can reset them after all layers have chosen
// their state. Returns false if there are none.
bool Animator::useTriggers(const Conditions& conditions) {
  bool hasTrigger = false;
  for (const auto& condition : conditions.all) {
    bool isTrigger = plan_->parameters[condition.parameterIndex].kind == ParameterKind::trigger;
    if (!isTrigger) continue;

    usedTriggers_.push_back(condition.parameterIndex);
    hasTrigger = true;
  }
  return hasTrigger;
}

// ---- States

// Returns the state that the layer must change to, or null if it stays in its current state. Tries the exits of
// the current state first, and then the `enter` conditions of all states. The triggers that have led to the
// change are used up.
const AnimatorState* Animator::chooseState(const Layer& layer, const AnimatorLayer& plan) {
  for (const auto& exit : layer.state->exits) {
    if (!areMet(exit.when)) continue;
    useTriggers(exit.when);
    return plan.find(exit.to);
  }
  return stateToEnter(layer, plan);
}

// Returns the first state whose `enter` conditions are met, or null if there is none or if the current state is
// `closed`, such as that of a defeated fighter.
const AnimatorState* Animator::stateToEnter(const Layer& layer, const AnimatorLayer& plan) {
  for (const auto& state : plan.states) {
    bool canBeEntered = !state.enter.all.empty() && areMet(state.enter);
    if (!canBeEntered) continue;

    // Use up the triggers even if the current state is `closed`, so that they don't start this state later.
    bool hasTrigger = useTriggers(state.enter);
    if (layer.state->closed) continue;

    // Only a trigger starts the current state again. A flag that stays on would start it in every frame. But the
    // flag doesn't keep the layer from entering a later state.
    bool isPlaying = &state == layer.state;
    if (isPlaying && !hasTrigger) continue;

    return &state;
  }
  return nullptr;
}

// Starts a state. The current pose fades into the clip of the new state.
void Animator::enter(Layer& layer, const AnimatorState& state) {
  layer.posesBefore = posesToFadeFrom(layer);
  bool fades = state.fade > 0 && !layer.posesBefore.empty();
  layer.fadeProgress = fades ? 0 : 1;

  layer.state = &state;
  layer.time = 0;
  ++layer.entryCount;
  setClip(layer, clipOf(state));
}

// Returns the poses that the layer shows now. Empty if the layer is at rest, because a clip that starts from rest
// needs no fade.
List<Pose> Animator::posesToFadeFrom(const Layer& layer) const {
  bool isAtRest = !layer.clip && layer.fadeProgress >= 1;
  if (isAtRest) return {};

  List<Pose> poses(parts_.size());
  addPoses(layer, poses);
  return poses;
}

// Returns the clip of a state, or the clip by which replaceClip() has replaced it.
Ptr<const AnimationClip> Animator::clipOf(const AnimatorState& state) const {
  auto replaced = replacedClips_.find(lastPart(state.clip));
  if (replaced != replacedClips_.end()) return replaced->second;
  return AnimationClip::find(state.clip);
}

// Replaces the clip of a layer. The new clip continues at the layer's current time, or at its end if
// it is shorter.
void Animator::setClip(Layer& layer, Ptr<const AnimationClip> clip) {
  layer.clip = std::move(clip);
  layer.partIndices.clear();
  layer.nextEvent = 0;
  if (!layer.clip) return;

  for (const auto& track : layer.clip->parts) layer.partIndices.push_back(partIndex(track.part));
  layer.time = std::min<double>(layer.time, layer.clip->length);

  // If the clip doesn't begin at its start, skip the events up to the current time.
  if (layer.time <= 0) return;
  const auto& events = layer.clip->events;
  while (layer.nextEvent < events.size() && events[layer.nextEvent].at <= layer.time) ++layer.nextEvent;
}

// Moves the animation on by the length of a frame, and shows the new pose.
void Animator::advance() {
  if (!plan_) return;
  changeStates();

  // If the animator was activated during this frame, only count the time since then.
  double seconds = std::min(gameClock.frame, gameClock.game - activatedAt_) * speed_;

  unsigned restartsBefore = restarts_;
  for (size_t i = 0; i < layers_.size(); ++i) {
    advanceLayer(layers_[i], plan_->layers[i], seconds);

    // A clip's event may have set another controller, which replaces all layers.
    if (restarts_ != restartsBefore) break;
  }
  if (isActive()) show();  // an event may have deactivated it
}

// Starts the states whose conditions are met. Resets the triggers only after all layers have chosen their state,
// because several layers can react to the same trigger.
void Animator::changeStates() {
  usedTriggers_.clear();  // chooseState() adds the triggers that it uses
  for (size_t i = 0; i < layers_.size(); ++i) {
    const auto* state = chooseState(layers_[i], plan_->layers[i]);
    if (state) enter(layers_[i], *state);
  }
  for (size_t index : usedTriggers_) parameters_[index] = 0;
}

// Continues the layer's clip by the length of a frame. If the clip ends, continues with the next state. Stops
// early if an event starts another state or clip.
void Animator::advanceLayer(Layer& layer, const AnimatorLayer& plan, double seconds) {
  if (layer.fadeProgress < 1)  // never for a state with a `fade` of 0, see enter()
    layer.fadeProgress = std::min(layer.fadeProgress + static_cast<float>(seconds) / layer.state->fade, 1.f);

  // If a state ends during the frame, the next one gets the rest of the time. The rest is so short that the
  // different speeds of the two states make no visible difference.
  double secondsLeft = seconds * layer.state->speed;
  while (layer.clip) {
    double length = layer.clip->length;  // always above 0, so that a looping clip uses up the time
    double goal = layer.time + secondsLeft;
    double until = std::min(goal, length);
    bool isInterrupted = !callEvents(layer, until);
    if (isInterrupted) return;

    layer.time = until;
    secondsLeft = goal - until;
    bool hasEnded = until >= length;
    if (!hasEnded) return;

    bool continues = continueAfterEnd(layer, plan);
    if (!continues) return;
  }

  // Here the layer's state has no clip, and so no length. The state after it starts now, and begins to move in
  // the next frame.
  continueAfterEnd(layer, plan);
}

// Starts the clip again if it loops, or else the next state. Returns false if there is none, so that the last
// pose stays.
bool Animator::continueAfterEnd(Layer& layer, const AnimatorLayer& plan) {
  if (layer.clip && layer.clip->loop) {
    layer.time = 0;
    layer.nextEvent = 0;
    return true;
  }
  if (layer.state->next.empty()) return false;

  enter(layer, *plan.find(layer.state->next));
  return true;
}

// Calls the clip's events up to this time. Returns false if one of them has started another state or clip, or has
// deactivated the animator. `layer` may then have been destroyed, so the caller must not use it any more.
bool Animator::callEvents(Layer& layer, double until) {
  auto clip = layer.clip;  // keeps the events alive if one of them replaces the clip
  unsigned entriesBefore = layer.entryCount;
  unsigned restartsBefore = restarts_;

  while (layer.nextEvent < clip->events.size()) {
    const auto& event = clip->events[layer.nextEvent];
    bool isReached = event.at <= until + timeTolerance;
    if (!isReached) break;

    ++layer.nextEvent;
    layer.time = event.at;
    operation::call(object(), event);

    if (restarts_ != restartsBefore) return false;  // must come first: the layer has been destroyed
    if (layer.entryCount != entriesBefore || layer.clip != clip) return false;
    if (!isActive()) return false;
  }
  return true;
}

const Text& Animator::state(size_t layer) const {
  static const Text none;
  return layer < layers_.size() ? layers_[layer].state->name : none;
}

float Animator::stateLength(size_t layer) const {
  auto playing = clip(layer);
  if (!playing) return 0;

  float speed = layers_[layer].state->speed;
  return speed > 0 ? playing->length / speed : 0;
}

Ptr<const AnimationClip> Animator::clip(size_t layer) const {
  return layer < layers_.size() ? layers_[layer].clip : nullptr;
}

void Animator::play(std::string_view state, size_t layer) {
  loadController();
  if (layer >= layers_.size()) return;

  const auto* found = plan_->layers[layer].find(state);
  if (found) enter(layers_[layer], *found);
}

bool Animator::isOver(size_t layer) const {
  auto playing = clip(layer);
  return !playing || playing->loop || layers_[layer].time >= playing->length;
}

Task<> Animator::untilOver() {
  unsigned restartsBefore = restarts_;
  unsigned entriesBefore = layers_.empty() ? 0 : layers_[0].entryCount;
  while (isActive() && !isOver()) {  // isOver() is true if there is no first layer
    bool playsSomethingElse = restarts_ != restartsBefore || layers_[0].entryCount != entriesBefore;
    if (playsSomethingElse) break;
    co_await nextFrame();
  }
}

// ---- Clips

List<Ptr<const AnimationClip>> Animator::clips() const {
  List<Ptr<const AnimationClip>> clips;
  auto plan = plan_ ? plan_ : configuredController();  // plan_ is only set when the animator begins to play
  if (!plan) return clips;

  for (const auto& layer : plan->layers)
    for (const auto& state : layer.states) {
      auto clip = clipOf(state);
      if (clip && !clips.has(clip)) clips.push_back(clip);
    }
  return clips;
}

void Animator::replaceClip(const Text& name, Ptr<const AnimationClip> clip) {
  if (!clip) return;

  replacedClips_[name] = clip;
  for (auto& layer : layers_) {
    bool isPlaying = lastPart(layer.state->clip) == name;
    if (isPlaying) setClip(layer, clip);
  }
}

// ---- Parts and their poses

void Animator::rebind() {
  for (auto& part : parts_) part.bind(findObject(part.name));
  if (wasActivated_) show();
}

Ref<SceneObject> Animator::findObject(const Text& part) const {
  return part.empty() ? Ref<SceneObject>(object()) : object().find(part);
}

// Returns the index of a part in parts_. Adds the part if no clip has used it before.
size_t Animator::partIndex(const Text& name) {
  for (size_t i = 0; i < parts_.size(); ++i)
    if (parts_[i].name == name) return i;

  parts_.emplace_back(name, findObject(name));
  return parts_.size() - 1;
}

// Adds the movements of a layer to the poses of all parts. Positions and rotations are added, scales and colours are
// multiplied. While the layer fades from its old state, the pose of the old state is mixed with that of the clip.
void Animator::addPoses(const Layer& layer, List<Pose>& poses) const {
  bool isFading = layer.fadeProgress < 1;
  if (!layer.clip && !isFading) return;

  static List<Pose> clipPoses;  // static so that its memory is reused
  clipPoses.assign(poses.size(), {});
  if (layer.clip) {
    for (size_t i = 0; i < layer.partIndices.size(); ++i)
      clipPoses[layer.partIndices[i]] = Pose::of(layer.clip->parts[i], static_cast<float>(layer.time));
  }

  for (size_t i = 0; i < poses.size(); ++i) {
    if (isFading) {
      bool hasPoseBefore = i < layer.posesBefore.size();  // false for a part that only the new clip uses
      Pose before = hasPoseBefore ? layer.posesBefore[i] : Pose();
      poses[i] = poses[i] + mix(before, clipPoses[i], layer.fadeProgress);
    } else {
      poses[i] = poses[i] + clipPoses[i];
    }
  }
}

// Shows the poses of all layers, added up.
void Animator::show() {
  poses_.assign(parts_.size(), {});
  for (const auto& layer : layers_) addPoses(layer, poses_);
  for (size_t i = 0; i < parts_.size(); ++i) parts_[i].show(poses_[i]);
}
