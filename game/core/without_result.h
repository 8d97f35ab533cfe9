// Ignores the result of a task, so that the task can be awaited together with others that return something else:
//
//   co_await all(WithoutResult(LoadIcon()), WithoutResult(LoadName()));
#pragma once
#include "engine/task/task.h"

template <class T>
Task<> WithoutResult(Task<T> task) {
  co_await task;
}
