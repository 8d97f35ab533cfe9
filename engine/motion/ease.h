// Formulas that make a change faster or slower between its start and its goal:
//
//   float progress = eased(Ease::quad_out, elapsed / length);
//
// Each family, such as `quad`, has three forms. They say where the change is slow: `in` at the start, `out` at
// the end, `in_out` at both. The families differ in strength: sine is the softest, expo the hardest. `back` and
// `elastic` go beyond the goal and come back, `bounce` falls back from it like a ball from the floor.
#pragma once
#include "engine/core/enum.h"

ENUM(Ease, linear,
     sine_in, sine_out, sine_in_out,
     quad_in, quad_out, quad_in_out,
     cubic_in, cubic_out, cubic_in_out,
     quint_in, quint_out, quint_in_out,
     expo_in, expo_out, expo_in_out,
     circ_in, circ_out, circ_in_out,
     back_in, back_out, back_in_out,
     bounce_in, bounce_out, bounce_in_out,
     elastic_in, elastic_out, elastic_in_out);

// Returns the progress of a change: 0 at its start, 1 at its goal. `share` is the time: 0 at the start,
// 1 at the end.
float eased(Ease ease, float share);
