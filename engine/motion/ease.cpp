#include "engine/motion/ease.h"

#include <cmath>

// These are the usual easing formulas, known as Penner's equations, with their usual constants. In all functions,
// the parameter `t` is the time, from 0 to 1.
namespace {
constexpr float pi = static_cast<float>(M_PI);
constexpr float overshoot = 1.70158f;  // how far `back` goes beyond the goal
constexpr float overshootInOut = overshoot * 1.525f;
constexpr float elasticAmplitude = 1.70158f;
constexpr float elasticPeriod = 0.3f;  // one swing takes 30 % of the whole time
constexpr float elasticPeriodInOut = elasticPeriod * 1.5f;

enum class Form { in, out, inOut };

// Returns the form of an Ease: `out` for quad_out. The enum Ease begins with `linear`. After that, it has three
// values for each family, in the order of Form.
Form formOf(Ease ease) {
  int numberWithoutLinear = static_cast<int>(ease) - 1;
  return static_cast<Form>(numberWithoutLinear % 3);
}

// Returns the first Ease of the same family: quad_in for quad_in, quad_out and quad_in_out.
Ease familyOf(Ease ease) { return static_cast<Ease>(static_cast<int>(ease) - static_cast<int>(formOf(ease))); }

// Moves like a ball that falls to the floor and bounces three times, each time lower. The floor is the progress 1.
float bounceOut(float t) {
  constexpr float totalTime = 2.75f;  // until the end of the last hop
  struct Hop {
    float end, middle;  // times
    float progress;     // at the middle of the hop, where the ball is farthest from the floor
  };
  // The first hop is the fall from the start. Its middle is at the time 0, so only its second half is seen.
  constexpr Hop hops[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {totalTime, 2.625f, 0.984375f}};

  float time = t * totalTime;
  const Hop* hop = hops;
  while (time > hop->end) ++hop;
  float fromMiddle = time - hop->middle;
  return fromMiddle * fromMiddle + hop->progress;
}

// Moves back behind the start first, and then to the goal. With a larger `strength`, it moves back farther.
float backIn(float t, float strength) { return t * t * ((strength + 1) * t - strength); }

// Returns the progress for an Ease that begins slowly. `family` is such an Ease, for example sine_in. eased()
// mirrors the result to get sine_out and sine_in_out. elastic_in isn't handled here, but by elastic().
float easeIn(Ease family, float t) {
  switch (family) {
    case Ease::sine_in: return 1 - std::cos(t * pi / 2);
    case Ease::quad_in: return t * t;
    case Ease::cubic_in: return t * t * t;
    case Ease::quint_in: return t * t * t * t * t;
    case Ease::expo_in: return std::exp2(10 * (t - 1));
    case Ease::circ_in: return 1 - std::sqrt(1 - t * t);
    case Ease::back_in: return backIn(t, overshoot);
    case Ease::bounce_in: return 1 - bounceOut(1 - t);
    default: return t;
  }
}

// Returns the progress for an Ease that is slow at both ends. The first half of the way is like that of `family`,
// such as sine_in, and the second half is its mirror image.
float easeInOut(Ease family, float t) {
  auto half = [family](float time) {
    return family == Ease::back_in ? backIn(time, overshootInOut) : easeIn(family, time);
  };
  if (t < 0.5f) return half(2 * t) / 2;
  return 1 - half(2 - 2 * t) / 2;
}

// Returns the value of a sine wave around 0. Its swings become larger until the time 0, when the value is -1. Then
// they become smaller again.
float springWave(float time, float period) {
  float delay = period / (2 * pi) * std::asin(1 / elasticAmplitude);  // makes the wave exactly -1 at the time 0
  float wave = elasticAmplitude * std::sin((time - delay) * 2 * pi / period);
  return std::exp2(-10 * std::abs(time)) * wave;
}

// Swings around the start more and more, until it reaches the goal.
float elasticIn(float t, float period) {
  float growingWave = springWave(t - 1, period);  // from 0 to -1
  return -growingWave;
}

// Leaves the start at once, and swings around the goal less and less.
float elasticOut(float t, float period) {
  float fadingWave = springWave(t, period);  // from -1 to 0
  return 1 + fadingWave;
}

// Moves like a spring. `in_out` does the first half of the way like `in`, and the second half like `out`.
float elastic(Form form, float t) {
  if (form == Form::in) return elasticIn(t, elasticPeriod);
  if (form == Form::out) return elasticOut(t, elasticPeriod);

  if (t < 0.5f) return elasticIn(2 * t, elasticPeriodInOut) / 2;
  return 0.5f + elasticOut(2 * t - 1, elasticPeriodInOut) / 2;
}
}  // namespace

// Returns the progress of a change, from 0 to 1, after this share of its time.
float eased(Ease ease, float share) {
  if (share <= 0) return 0;
  if (share >= 1) return 1;
  if (ease == Ease::linear) return share;

  // For quad_out, the family is quad_in, and the form is `out`.
  Ease family = familyOf(ease);
  Form form = formOf(ease);
  if (family == Ease::elastic_in) return elastic(form, share);
  if (form == Form::in) return easeIn(family, share);
  if (form == Form::out) return 1 - easeIn(family, 1 - share);
  return easeInOut(family, share);
}
