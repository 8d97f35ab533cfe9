// Starts the service that reports crashes. The first scene of the game contains this component.
#pragma once
#include "engine/scene/component.h"

class CrashlyticsInit : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(CrashlyticsInit, Component);

  static inline bool IsInit = false;
  // Logs the message in development builds, if the service has started.
  static void SetLog(const Text& message);

  void started() override { run(Start()); }

 private:
  static Task<> Start();
};
