// How a change runs over its time: share of the time in, share of the way out. `quad_out` starts fast and ends softly;
// back, elastic and bounce pass the goal or fall back on the way.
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

float eased(Ease ease, float share);
