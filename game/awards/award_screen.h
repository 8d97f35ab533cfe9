// A screen that shows one award: the player's tap closes it and goes on. A feature gives its awards a screen of their own by
// deriving one, with a template of that name, and joining in its source file:
//
//   const AwardScreen::For<ScreenGlovesUpgradePopup> gloves{AwardType::gloves};
//
// Awards without one are shown by ScreenResourcePopup.
#pragma once
#include "game/core/item_data.h"
#include "game/ui/popups/popup_manager.h"

class Label;
class SquareButtons;

class AwardScreen : public Popup {
 public:
  COMPONENT(AwardScreen, Popup);

  virtual void Init(Ptr<AwardItem> item, std::function<void()> action) = 0;

  // None when this kind of award has no screen of its own, or its template is missing.
  static Ref<AwardScreen> Open(AwardType type);

  template <class T>
  struct For {
    For(std::initializer_list<AwardType> types) {
      for (auto type : types) Screens()[type] = [] { return Ref<AwardScreen>(PopupManager::Open<T>()); };
    }
  };

 protected:
  // From now on, or once the player had the time to look, a tap on the button closes the screen and runs the action. To be
  // started with run(): it has to go on while another dialog covers the screen.
  Task<> SetContinueButton(Ref<SquareButtons> button, std::function<void()> action);

  FIELD(_tapToContinue, Ref<Label>);       // tells so
  FIELD(_tapBlockTime, float) = 0;         // seconds in which taps are ignored

 private:
  using Opener = Ref<AwardScreen> (*)();
  static Map<AwardType, Opener>& Screens();
};
