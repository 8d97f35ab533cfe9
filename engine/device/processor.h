// CPU time, and work that is spread over several cores.
#pragma once
#include <functional>

// Returns the CPU time that the calling thread has used.
double threadCpuMilliseconds();

// Calls work(i) for each i below `count`, on several threads at the same time. After each work(i), take(i) is
// called on the calling thread, always in the order 0, 1, 2:
//
//   auto paintOne = [&](size_t i) { pictures[i] = paint(sprites[i]); };
//   auto uploadOne = [&](size_t i) { upload(pictures[i]); };
//   workTogether(sprites.size(), paintOne, uploadOne);
//
// Returns when all is done. If `work` or `take` throws, the exception is passed on to the caller,
// and `take` isn't called again.
void workTogether(size_t count, const std::function<void(size_t)>& work, const std::function<void(size_t)>& take);
