// A screen that shows one award: the player's tap closes it and goes on. Which kind of award has which stands in award_screens.cpp.
#pragma once
#include "game/core/item_data.h"
#include "game/ui/popups/popup_manager.h"

class Label;
class SquareButtons;

class AwardScreen : public Popup {
 public:
  COMPONENT(AwardScreen, Popup);

  virtual void Init(Ptr<AwardItem> item, std::function<void()> action) = 0;

  // Those without one are only opened, counted or turned into others before they are shown.
  static bool HasScreen(AwardType type);
  // None when this kind of award has no screen, or its template is missing.
  static Ref<AwardScreen> Open(AwardType type);

 protected:
  // From now on, or once the player had the time to look, a tap on the button closes the screen and runs the action. To be
  // started with run(): it has to go on while another dialog covers the screen.
  Task<> SetContinueButton(Ref<SquareButtons> button, std::function<void()> action);

  FIELD(_tapToContinue, Ref<Label>);       // tells so
  FIELD(_tapBlockTime, float) = 0;         // seconds in which taps are ignored
};
