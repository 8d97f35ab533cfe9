// The popup that tells the player that there is no internet connection. It closes itself when the connection is
// back.
#pragma once
#include "game/ui/popups/popup.h"

class Label;

class DisconnectPopup : public Popup {
 public:
  COMPONENT(DisconnectPopup, Popup);
  void activated() override;

 private:
  Task<> CheckConnection();

  FIELD(headerText, Ref<Label>);
  FIELD(reviewText, Ref<Label>);
  FIELD(_neworkCheckInterval, float) = 2;  // seconds
  Routine _check;
};
