// Starts the service that reports crashes of the game to its developers. The first scene of the game contains
// this component.
#pragma once
#include "engine/scene/component.h"

class CrashlyticsInit : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(CrashlyticsInit, Component);

  static inline bool IsInit = false;  // the service has started
  // Logs a message. Does nothing in release builds, or if the service hasn't started. Not used at present.
  static void SetLog(const Text& message);

  void started() override { run(Start()); }

 private:
  static Task<> Start();
};
