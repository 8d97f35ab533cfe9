#include "engine/motion/animator.h"

#include "engine/core/text.h"
#include "engine/motion/operation.h"
#include "engine/scene/scene.h"

DESCRIBE_COMPONENT(Animator);

namespace {
constexpr double sameMoment = 1e-6;

Turns<Animator>& running() {
  static auto* running = new Turns<Animator>;
  return *running;
}
FrameStep animators(Phase::animators, [] { running().each([](Animator& animator) { animator.advance(); }); });
}  // namespace

// Its parts rest where they lie now, whatever it was told while hidden.
void Animator::created() {
  prepare();
  for (auto& part : parts_) part.bind({});
  rebind();
}

void Animator::prepare() {
  if (!plan_) setController(authoredPlan());
}

Ptr<const Controller> Animator::authoredPlan() const {
  return clip_.empty() || !controller_.empty() ? Controller::find(controller_) : Controller::of(clip_);
}

void Animator::activated() {
  running().join(this);
  shownAt_ = gameClock.game;
  if (std::exchange(wasShown_, true) && startsAnew_) restart();
  show();
}

void Animator::deactivated() { running().leave(this); }

void Animator::setController(Ptr<const Controller> controller) {
  plan_ = std::move(controller);
  restart();
}

void Animator::restart() {
  ++starts_;
  layers_.clear();
  parameters_.clear();
  if (!plan_) return;
  for (const auto& parameter : plan_->parameters) parameters_.push_back(parameter.value);
  for (const auto& plan : plan_->layers) {
    layers_.emplace_back();
    enter(layers_.back(), plan.states.front());
    layers_.back().faded = 1;
  }
}

// ---- Parameters

const AnimatorParameter* Animator::find(std::string_view name) const {
  auto plan = plan_ ? plan_ : Controller::find(controller_);
  if (!plan) return nullptr;
  for (const auto& parameter : plan->parameters)
    if (parameter.name == name) return &parameter;
  return nullptr;
}

void Animator::set(std::string_view name, float value) {
  prepare();
  if (const auto* parameter = find(name))
    parameters_[static_cast<size_t>(parameter - plan_->parameters.data())] = value;
}

float Animator::real(std::string_view name) const {
  const auto* parameter = find(name);
  if (!parameter) return 0;
  return plan_ ? parameters_[static_cast<size_t>(parameter - plan_->parameters.data())] : parameter->value;
}

bool Animator::holds(const Conditions& conditions) const {
  return std::all_of(conditions.all.begin(), conditions.all.end(), [this](const auto& condition) {
    float value = parameters_[condition.place];
    switch (condition.comparison) {
      case '<': return value < condition.value;
      case '>': return value > condition.value;
      case '=': return value == condition.value;
      default: return value != condition.value;
    }
  });
}

void Animator::spend(const Conditions& conditions) {
  for (const auto& condition : conditions.all)
    if (plan_->parameters[condition.place].kind == ParameterKind::trigger) spent_.push_back(condition.place);
}

// ---- States

const AnimatorState* Animator::chooseState(const Layer& layer, const AnimatorLayer& plan) {
  for (const auto& exit : layer.state->exits)
    if (holds(exit.when)) {
      spend(exit.when);
      return plan.find(exit.to);
    }
  for (const auto& state : plan.states) {
    if (state.enter.all.empty() || !holds(state.enter)) continue;
    size_t spentBefore = spent_.size();
    spend(state.enter);
    bool isAsked = &state != layer.state || spent_.size() > spentBefore;
    if (isAsked && !layer.state->closed) return &state;
  }
  return nullptr;
}

void Animator::enter(Layer& layer, const AnimatorState& state) {
  if (layer.clip) {
    List<Pose> before(parts_.size());
    addPose(layer, before);
    layer.before = std::move(before);
  }
  layer.faded = state.fade > 0 && !layer.before.empty() ? 0 : 1;
  layer.state = &state;
  layer.time = 0;
  ++layer.plays;
  setClip(layer, clipOf(state));
}

Ptr<const AnimationClip> Animator::clipOf(const AnimatorState& state) const {
  auto replaced = replaced_.find(lastPart(state.clip));
  return replaced == replaced_.end() ? AnimationClip::find(state.clip) : replaced->second;
}

void Animator::setClip(Layer& layer, Ptr<const AnimationClip> clip) {
  layer.clip = std::move(clip);
  layer.parts.clear();
  layer.nextEvent = 0;
  if (!layer.clip) return;
  for (const auto& track : layer.clip->parts) layer.parts.push_back(partOf(track.part));
  layer.time = std::min<double>(layer.time, layer.clip->length);
  const auto& events = layer.clip->events;
  while (layer.time > 0 && layer.nextEvent < events.size() && events[layer.nextEvent].at <= layer.time)
    ++layer.nextEvent;
}

void Animator::advance() {
  if (!plan_) return;
  double seconds = std::min(gameClock.frame, gameClock.game - shownAt_) * speed_;
  unsigned starts = starts_;
  spent_.clear();
  for (size_t i = 0; i < layers_.size(); ++i)
    if (const auto* state = chooseState(layers_[i], plan_->layers[i])) enter(layers_[i], *state);
  for (size_t place : spent_) parameters_[place] = 0;
  for (size_t i = 0; i < layers_.size(); ++i)
    if (!moveOn(layers_[i], plan_->layers[i], seconds) && starts != starts_) break;
  if (isActive()) show();
}

// False when an event has changed what plays.
bool Animator::moveOn(Layer& layer, const AnimatorLayer& plan, double seconds) {
  if (layer.faded < 1) layer.faded = std::min(layer.faded + static_cast<float>(seconds) / layer.state->fade, 1.f);
  double left = seconds * layer.state->speed;
  while (layer.clip) {
    auto clip = layer.clip;
    double goal = layer.time + left, until = std::min<double>(goal, clip->length);
    if (!callEvents(layer, until)) return false;
    layer.time = until;
    left = goal - until;
    if (until < clip->length) return true;
    if (clip->loop) {
      layer.time = 0;
      layer.nextEvent = 0;
    } else if (!layer.state->next.empty()) {
      enter(layer, *plan.find(layer.state->next));
    } else {
      return true;
    }
  }
  if (!layer.state->next.empty()) enter(layer, *plan.find(layer.state->next));
  return true;
}

bool Animator::callEvents(Layer& layer, double until) {
  auto clip = layer.clip;
  unsigned plays = layer.plays, starts = starts_;
  while (layer.nextEvent < clip->events.size() && clip->events[layer.nextEvent].at <= until + sameMoment) {
    const auto& event = clip->events[layer.nextEvent++];
    layer.time = event.at;
    operation::call(object(), event);
    if (starts != starts_ || plays != layer.plays || clip != layer.clip || !isActive()) return false;
  }
  return true;
}

const Text& Animator::state(size_t layer) const {
  static const Text none;
  return layer < layers_.size() ? layers_[layer].state->name : none;
}

float Animator::stateLength(size_t layer) const {
  auto playing = clip(layer);
  return playing && layers_[layer].state->speed > 0 ? playing->length / layers_[layer].state->speed : 0;
}

Ptr<const AnimationClip> Animator::clip(size_t layer) const {
  return layer < layers_.size() ? layers_[layer].clip : nullptr;
}

void Animator::play(std::string_view state, size_t layer) {
  prepare();
  if (layer >= layers_.size()) return;
  if (const auto* found = plan_->layers[layer].find(state)) enter(layers_[layer], *found);
}

bool Animator::isOver(size_t layer) const {
  auto playing = clip(layer);
  return !playing || playing->loop || layers_[layer].time >= playing->length;
}

Task<> Animator::untilOver() {
  unsigned starts = starts_, plays = layers_.empty() ? 0 : layers_[0].plays;
  while (isActive() && !isOver() && starts == starts_ && plays == layers_[0].plays) co_await nextFrame();
}

// ---- Clips

List<Ptr<const AnimationClip>> Animator::clips() const {
  List<Ptr<const AnimationClip>> clips;
  if (auto plan = plan_ ? plan_ : authoredPlan())
    for (const auto& layer : plan->layers)
      for (const auto& state : layer.states)
        if (auto clip = clipOf(state); clip && !clips.has(clip)) clips.push_back(clip);
  return clips;
}

void Animator::replaceClip(const Text& name, Ptr<const AnimationClip> clip) {
  if (!clip) return;
  replaced_[name] = clip;
  for (auto& layer : layers_)
    if (lastPart(layer.state->clip) == name) setClip(layer, clip);
}

// ---- Parts

void Animator::rebind() {
  for (auto& part : parts_) part.bind(part.name.empty() ? Ref<SceneObject>(object()) : object().find(part.name));
  if (wasShown_) show();
}

size_t Animator::partOf(const Text& name) {
  for (size_t i = 0; i < parts_.size(); ++i)
    if (parts_[i].name == name) return i;
  parts_.emplace_back(name, name.empty() ? Ref<SceneObject>(object()) : object().find(name));
  return parts_.size() - 1;
}

void Animator::addPose(const Layer& layer, List<Pose>& poses) const {
  if (!layer.clip && layer.faded >= 1) return;
  static List<Pose> own;             // its room is used again
  own.assign(poses.size(), {});
  if (layer.clip)
    for (size_t i = 0; i < layer.parts.size(); ++i)
      own[layer.parts[i]] = Pose::of(layer.clip->parts[i], static_cast<float>(layer.time));
  for (size_t i = 0; i < poses.size(); ++i)
    poses[i] =
        poses[i] +
        (layer.faded < 1 ? mix(i < layer.before.size() ? layer.before[i] : Pose(), own[i], layer.faded) : own[i]);
}

void Animator::show() {
  poses_.assign(parts_.size(), {});
  for (const auto& layer : layers_) addPose(layer, poses_);
  for (size_t i = 0; i < parts_.size(); ++i) parts_[i].show(poses_[i]);
}
