// How much the program has worked.
#pragma once

// By the thread that asks; waiting doesn't count.
double usedMilliseconds();
