#include "engine/motion/animator.h"

#include "engine/core/text.h"
#include "engine/motion/operation.h"
#include "engine/scene/scene.h"

DESCRIBE_COMPONENT(Animator);

namespace {
// Times have rounding errors. So an event is due if its time is at most this many seconds ahead.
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

  // A clip moves each part from the position that the part had when bind() was called. If the object was hidden at
  // that time, the program may have moved the part since then. So bind all parts again.
  for (auto& part : parts_) part.release();
  rebind();
}

// Called when the animator's object becomes active.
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
  if (!loadedController_) setController(configuredController());
}

void Animator::setController(Ptr<const Controller> controller) {
  loadedController_ = std::move(controller);
  restart();
}

// Gives all parameters their first values, and lets each layer begin with its first state.
void Animator::restart() {
  ++restarts_;  // tells running functions such as callEvents() that the layers have been replaced
  layers_.clear();
  parameters_.clear();
  if (!loadedController_) return;

  for (const auto& parameter : loadedController_->parameters) parameters_.push_back(parameter.value);
  for (const auto& layerInController : loadedController_->layers) {
    auto& layer = layers_.emplace_back();
    enter(layer, layerInController.states.front());
  }
}

// ---- Parameters

const AnimatorParameter* Animator::findParameter(std::string_view name) const {
  // loadedController_ is null until the animator begins to play.
  auto controller = loadedController_ ? loadedController_ : Controller::find(controller_);
  if (!controller) return nullptr;

  for (const auto& parameter : controller->parameters)
    if (parameter.name == name) return &parameter;
  return nullptr;
}

// Returns the index of a parameter in loadedController_. Its value has the same index in parameters_.
size_t Animator::indexOf(const AnimatorParameter& parameter) const {
  return static_cast<size_t>(&parameter - loadedController_->parameters.data());
}

void Animator::setParameter(std::string_view name, float value) {
  loadController();  // fills parameters_
  const auto* parameter = findParameter(name);
  if (parameter) parameters_[indexOf(*parameter)] = value;
}

float Animator::parameterValue(std::string_view name) const {
  const auto* parameter = findParameter(name);
  if (!parameter) return 0;
  if (!loadedController_) return parameter->value;  // the animator has no values of its own before it plays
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
    bool isTrigger = loadedController_->parameters[condition.parameterIndex].kind == ParameterKind::trigger;
    if (!isTrigger) continue;

    usedTriggers_.push_back(condition.parameterIndex);
    hasTrigger = true;
  }
  return hasTrigger;
}

// ---- States

// Returns the state that the layer must change to, or null if it stays in its current state. `layer` is what plays
// now, and `layerInController` lists its states, as the controller's file describes them.
const AnimatorState* Animator::chooseState(const Layer& layer, const AnimatorLayer& layerInController) {
  // The exits of the current state come first.
  for (const auto& exit : layer.state->exits) {
    if (!areMet(exit.when)) continue;
    useTriggers(exit.when);
    return layerInController.find(exit.to);
  }

  // Then the conditions in `enter` can start any state, unless the current one is `closed`.
  if (!layer.state->closed) return stateToEnter(layer, layerInController);

  // While a closed state plays, triggers can't start another state. Reset the triggers that would have done so,
  // because otherwise they would start that state later, when the closed one has ended.
  useUpTriggersOfEntries(layerInController);
  return nullptr;
}

bool Animator::canBeEntered(const AnimatorState& state) const {
  bool hasConditions = !state.enter.all.empty();
  return hasConditions && areMet(state.enter);
}

// Uses up the triggers that would start a state now, without starting it.
void Animator::useUpTriggersOfEntries(const AnimatorLayer& layerInController) {
  for (const auto& state : layerInController.states)
    if (canBeEntered(state)) useTriggers(state.enter);
}

// Returns the first state whose `enter` conditions are met, or null. The current state can only be started again by
// a trigger. A flag that stays on would start it in every frame.
const AnimatorState* Animator::stateToEnter(const Layer& layer, const AnimatorLayer& layerInController) {
  for (const auto& state : layerInController.states) {
    if (!canBeEntered(state)) continue;

    bool isTriggered = useTriggers(state.enter);  // the conditions contain a trigger, which is used up now
    bool isCurrentState = &state == layer.state;
    if (isTriggered || !isCurrentState) return &state;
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

  // If the clip begins at its start, no event is past, not even one at the time 0.
  bool beginsAtStart = layer.time <= 0;
  if (!beginsAtStart) skipPastEvents(layer);
}

// Skips the events up to the layer's current time, so that they aren't called.
void Animator::skipPastEvents(Layer& layer) {
  auto isPast = [&](const ClipEvent& event) { return event.at <= layer.time; };
  const auto& events = layer.clip->events;
  while (layer.nextEvent < events.size() && isPast(events[layer.nextEvent])) ++layer.nextEvent;
}

// Moves the animation on by the length of a frame, and shows the new pose.
void Animator::advance() {
  if (!loadedController_) return;
  changeStates();

  // If the animator was activated during this frame, only count the time since then.
  double seconds = std::min(gameClock.frame, gameClock.game - activatedAt_) * speed_;

  unsigned restartsBefore = restarts_;
  for (size_t i = 0; i < layers_.size(); ++i) {
    advanceLayer(layers_[i], loadedController_->layers[i], seconds);

    bool areLayersReplaced = restarts_ != restartsBefore;  // because a clip's event has set another controller
    if (areLayersReplaced) break;
  }
  if (isActive()) show();  // an event may have deactivated it
}

// Starts the states whose conditions are met. Resets the triggers only after all layers have chosen their state,
// because several layers can react to the same trigger.
void Animator::changeStates() {
  usedTriggers_.clear();  // chooseState() adds the triggers that it uses
  for (size_t i = 0; i < layers_.size(); ++i) {
    const auto* state = chooseState(layers_[i], loadedController_->layers[i]);
    if (state) enter(layers_[i], *state);
  }
  for (size_t index : usedTriggers_) parameters_[index] = 0;
}

// Continues a layer by the length of a frame. If its clip ends, the next state gets the rest of the time. This rest
// was measured at the speed of the old state, but it is so short that nobody sees the difference.
void Animator::advanceLayer(Layer& layer, const AnimatorLayer& layerInController, double seconds) {
  bool isFading = layer.fadeProgress < 1;  // never if the state's `fade` is 0, see enter()
  if (isFading)
    layer.fadeProgress = std::min(layer.fadeProgress + static_cast<float>(seconds) / layer.state->fade, 1.f);

  double secondsLeft = seconds * layer.state->speed;
  while (layer.clip) {
    auto secondsAfterEnd = playClip(layer, secondsLeft);
    if (!secondsAfterEnd) return;

    bool continues = continueAfterEnd(layer, layerInController);
    if (!continues) return;
    secondsLeft = *secondsAfterEnd;
  }

  // A state without a clip ends at once. The state after it begins to move in the next frame.
  continueAfterEnd(layer, layerInController);
}

// Continues the layer's clip. If the clip ends before the time is over, returns how many seconds are left. If this
// returns none, one of the clip's events may have destroyed `layer`, so the caller must not use it any more.
std::optional<double> Animator::playClip(Layer& layer, double seconds) {
  double length = layer.clip->length;
  double goal = layer.time + seconds;
  double until = std::min(goal, length);
  bool isInterrupted = !callEvents(layer, until);
  if (isInterrupted) return {};

  layer.time = until;
  bool hasEnded = until >= length;
  if (!hasEnded) return {};
  return goal - until;
}

// Starts the clip again if it loops, or else the next state. Returns false if there is none, so that the last
// pose stays.
bool Animator::continueAfterEnd(Layer& layer, const AnimatorLayer& layerInController) {
  if (layer.clip && layer.clip->loop) {
    layer.time = 0;
    layer.nextEvent = 0;
    return true;
  }
  if (layer.state->next.empty()) return false;

  enter(layer, *layerInController.find(layer.state->next));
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

    bool isLayerDestroyed = restarts_ != restartsBefore;
    if (isLayerDestroyed) return false;

    bool hasNewState = layer.entryCount != entriesBefore;
    bool hasNewClip = layer.clip != clip;
    if (hasNewState || hasNewClip || !isActive()) return false;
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

  const auto* found = loadedController_->layers[layer].find(state);
  if (found) enter(layers_[layer], *found);
}

bool Animator::isOver(size_t layer) const {
  auto playing = clip(layer);
  return !playing || playing->loop || layers_[layer].time >= playing->length;
}

// Waits until the first layer has reached the end of its clip, or plays something else.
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

// Returns the clips of all states.
List<Ptr<const AnimationClip>> Animator::clips() const {
  List<Ptr<const AnimationClip>> clips;

  // loadedController_ is null until the animator begins to play.
  auto controller = loadedController_ ? loadedController_ : configuredController();
  if (!controller) return clips;

  for (const auto& layer : controller->layers)
    for (const auto& state : layer.states) {
      auto clip = clipOf(state);
      if (clip && !clips.has(clip)) clips.push_back(clip);
    }
  return clips;
}

// Plays `clip` in all states whose clip has this name. If such a state is playing, its clip changes at once.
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

// Adds the movements of a layer to the poses of all parts. Positions and rotations are added, scales and colours
// are multiplied. While the layer fades from its old state, the pose of the old state is mixed with that of the
// clip.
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
