// Starts the service that reports crashes. It stands in the first scene.
#pragma once
#include "engine/scene/component.h"

class CrashlyticsInit : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(CrashlyticsInit, Component);

  static inline bool IsInit = false;
  // For developers, once the service runs.
  static void SetLog(const Text& message);

  void started() override { run(Start()); }

 private:
  static Task<> Start();
};
