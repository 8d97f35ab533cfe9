// The progress of a download that the player waits for. The code that downloads counts its steps, and a dialog shows
// the progress:
//
//   progress->AddWait(files.size());      // before the first step
//   progress->SubWait();                  // after each step
//
// If a step fails, the code that downloads sets `clickRetry` and then raises `Error`. The dialog shows the error for
// some seconds and then calls `clickRetry`, which repeats the step.
#pragma once
#include "engine/core/action.h"

class DownloadProgress {
 public:
  Action<float> Progress;                 // raised after each step with the finished share, from 0 to 1
  Action<> Error;
  Action<> clickRetry;

  void AddWait(int count = 1) { _waitCount += count; }
  void SubWait() {
    ++_completeCount;

    // If a step is repeated, the files that it had finished before count twice. The share must not exceed 1 then.
    int allSteps = std::max(_waitCount, _completeCount);
    Progress(static_cast<float>(_completeCount) / static_cast<float>(allSteps));
  }

 private:
  int _waitCount = 0;                     // steps that were announced
  int _completeCount = 0;
};
