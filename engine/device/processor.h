// Functions that measure CPU time and start work on other threads.
#pragma once
#include <functional>

// Returns the CPU time that the calling thread has used.
double threadCpuMilliseconds();

// Runs `work` on a thread of its own and doesn't wait for its end. Throws std::system_error if the machine can't start
// another thread.
void startThread(std::function<void()> work);

// Calls work(i) for each i below `count`, on several threads at the same time. When work(i) is done, the calling
// thread uses its result by useResult(i), always in the order 0, 1, 2:
//
//   auto paintOne = [&](size_t i) { pictures[i] = paint(sprites[i]); };
//   auto uploadOne = [&](size_t i) { upload(pictures[i]); };
//   workTogether(sprites.size(), paintOne, uploadOne);
//
// Returns when all is done. If `work` or `useResult` throws, the exception is passed on to the caller,
// and `useResult` isn't called again.
void workTogether(size_t count, const std::function<void(size_t)>& work, const std::function<void(size_t)>& useResult);
