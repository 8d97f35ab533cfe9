// Counts the steps of a download that the player waits for, and tells how far it is. A step that fails says how to try
// it again and raises Error; whoever shows the progress decides when.
#pragma once
#include "engine/core/action.h"

class DownloadProgress {
 public:
  Action<float> Progress;          // the finished share, from 0 to 1
  Action<> Error;
  Action<> clickRetry;

  void AddWait(int count = 1) { _waitCount += count; }
  void SubWait() {
    ++_completeCount;
    Progress(static_cast<float>(_completeCount) / static_cast<float>(std::max(_waitCount, _completeCount)));
  }

 private:
  int _waitCount = 0;
  int _completeCount = 0;
};
