#include "engine/motion/ease.h"

#include <cmath>

namespace {
constexpr float pi = static_cast<float>(M_PI);
constexpr float overshoot = 1.70158f;
constexpr float elasticAmplitude = 1.70158f;
constexpr float elasticPeriod = 0.3f;            // of the whole time

// Four hops, each lower than the last.
float bounceOut(float t) {
  constexpr float height = 7.5625f, span = 2.75f;
  struct Hop {
    float end, middle, floor;
  };
  constexpr Hop hops[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {span, 2.625f, 0.984375f}};
  const Hop* hop = hops;
  while (t * span > hop->end) ++hop;
  float away = t - hop->middle / span;
  return height * away * away + hop->floor;
}

float backIn(float t, float past) { return t * t * ((past + 1) * t - past); }

// The families that run out as they run in, mirrored.
float in(Ease family, float t) {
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

float elastic(int direction, float t) {
  float period = direction == 2 ? elasticPeriod * 1.5f : elasticPeriod;
  float shift = period / (2 * pi) * std::asin(1 / elasticAmplitude);
  auto wave = [&](float at) { return elasticAmplitude * std::sin((at - shift) * 2 * pi / period); };
  if (direction == 0) return -std::exp2(10 * (t - 1)) * wave(t - 1);
  if (direction == 1) return std::exp2(-10 * t) * wave(t) + 1;
  float centred = 2 * t - 1;
  return centred < 0 ? -std::exp2(10 * centred) * wave(centred) / 2 : std::exp2(-10 * centred) * wave(centred) / 2 + 1;
}
}  // namespace

float eased(Ease ease, float share) {
  if (share <= 0) return 0;
  if (share >= 1) return 1;
  if (ease == Ease::linear) return share;
  int place = static_cast<int>(ease) - 1, direction = place % 3;      // in, out, in and out
  auto family = static_cast<Ease>(place - direction + 1);
  if (family == Ease::elastic_in) return elastic(direction, share);
  if (direction == 0) return in(family, share);
  if (direction == 1) return 1 - in(family, 1 - share);
  auto half = [&](float t) { return family == Ease::back_in ? backIn(t, overshoot * 1.525f) : in(family, t); };
  return share < 0.5f ? half(2 * share) / 2 : 1 - half(2 - 2 * share) / 2;
}
