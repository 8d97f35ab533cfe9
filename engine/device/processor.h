// How much the program has worked, and work that all cores share.
#pragma once
#include <functional>

// By the thread that asks; sleeping doesn't count.
double usedMilliseconds();

// Calls work(i) for each i below `count`, on this thread and on others at once; then take(i), on this thread and in
// order. What either throws ends the taking and reaches the caller. This thread doesn't sleep meanwhile.
void workTogether(size_t count, const std::function<void(size_t)>& work, const std::function<void(size_t)>& take);
