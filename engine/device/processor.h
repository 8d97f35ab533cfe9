// CPU time, and work that is spread over several cores.
#pragma once
#include <functional>

// Returns the CPU time that the calling thread has used.
double threadCpuMilliseconds();

// Calls work(i) for each i below `count`, on several threads at the same time. As soon as the pieces before it are
// done, each result is handed to take(i), in order and on the calling thread:
//
//   workTogether(sprites.size(), [&](size_t i) { pictures[i] = paint(sprites[i]); }, [&](size_t i) {
//   upload(pictures[i]); });
//
// Returns when all is done. If `work` or `take` throws, the remaining results aren't taken, and the exception
// reaches the caller.
void workTogether(size_t count, const std::function<void(size_t)>& work, const std::function<void(size_t)>& take);
