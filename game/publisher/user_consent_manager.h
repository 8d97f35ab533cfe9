// Asks the player for consent to the use of their data, where the law wants it.
#pragma once
#include <functional>

#include "engine/task/task.h"
#include "game/core/singleton.h"

class UserConsentManager : public Singleton<UserConsentManager> {
 public:
  // Calls back when all is answered.
  void StartFlow(const std::function<void()>& onFinished);
  bool GdprConsent() const;
  void GdprConsent(bool isGiven);

  // Whether the settings offer the two windows below in place of plain links.
  bool NeedShowCmpButton() const;
  // Our own window; ends when the player has read it.
  Task<> ShowGdprWindow(bool fromSettings);
  // The consent service's window, with a choice for each service.
  Task<> ShowCmpFromSettings();
};
