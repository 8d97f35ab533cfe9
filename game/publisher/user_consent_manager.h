// Asks the player for consent to the use of their data, where the law wants it.
#pragma once
#include <functional>

#include "game/core/singleton.h"

class UserConsentManager : public Singleton<UserConsentManager> {
 public:
  // Calls back when all is answered.
  void StartFlow(const std::function<void()>& onFinished);
  bool GdprConsent() const;
  void GdprConsent(bool isGiven);
};
