// Tells that there is no connection, and closes by itself as soon as there is one again. Requests wait on their own.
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
  FIELD(_neworkCheckInterval, float) = 2;        // seconds
  Routine _check;
};
