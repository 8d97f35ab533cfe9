// Starts the connection to the social network.
#pragma once
#include "engine/task/task.h"

class FaceBookController {
 public:
  // Ends when the connection is ready, or has failed.
  static Task<> InitializationTask();
};
