// The progress of a download while the player waits. The downloading code announces its steps and reports each
// finished one, and a dialog shows the progress:
//
//   progress->AddWait(files.size());      // before the first step
//   progress->SubWait();                  // after each step
//
// If a step fails, the downloading code sets the callback `clickRetry`, which repeats the step, and then runs
// `Error`. The dialog shows an error message and calls `clickRetry` after some seconds.
#pragma once
#include "engine/core/action.h"

class DownloadProgress {
 public:
  Action<float> Progress;                 // raised after each step with the finished share, from 0 to 1
  Action<> Error;
  Action<> clickRetry;

  // Announces further steps.
  void AddWait(int count = 1) { _waitCount += count; }
  // Reports that one of the steps from AddWait is finished.
  void SubWait() {
    ++_completeCount;

    // After a failure, files that were finished before are counted again. So there may be more finished steps
    // than announced ones. Make sure that the progress never exceeds 1.
    int allSteps = std::max(_waitCount, _completeCount);
    Progress(static_cast<float>(_completeCount) / static_cast<float>(allSteps));
  }

 private:
  int _waitCount = 0;                     // steps that were announced
  int _completeCount = 0;
};

// Reports a finished step. Does nothing if nobody watches the progress.
inline void ReportFinishedStep(const std::shared_ptr<DownloadProgress>& progress) {
  if (progress) progress->SubWait();
}
