// A screen that shows one award: the player's tap closes it and goes on. Which kind of award has which stands in
// award_screens.cpp. Whatever an award lacks, its screen can be closed.
#pragma once
#include "game/core/item_data.h"
#include "game/ui/popups/popup_manager.h"

class ChargeResourcePad;
class ItemPopup_Anim;
class Label;
class SquareButtons;

class AwardScreen : public Popup {
 public:
  COMPONENT(AwardScreen, Popup);

  void Init(Ptr<AwardItem> award, std::function<void()> next);

  // Those without one are only opened, counted or turned into others before they are shown.
  static bool HasScreen(AwardType type);
  // None when this kind of award has no screen, or its template is missing.
  static Ref<AwardScreen> Open(AwardType type);

 protected:
  virtual bool CanShow(const AwardItem&) const { return true; }      // else the next award comes at once
  virtual void Fill(const Ptr<AwardItem>& award) = 0;
  virtual void WaitForTap() { SetContinueButton(); }
  void GoOn() const;                       // to what follows this screen
  // The next tap closes the screen and goes on.
  void SetContinueButton();
  // Once the player had the time to look, his next tap runs the action. To be started with run(): it has to go on while
  // another popup covers the screen.
  Task<> AllowTap(std::function<void()> action);

 private:
  REQUIRED_FIELD(_squareButton, Ref<SquareButtons>);
  FIELD(_tapToContinue, Ref<Label>);
  FIELD(_tapBlockTime, float) = 0;  // seconds in which taps are ignored
  FIELD(_popup_Anim, Ref<ItemPopup_Anim>);
  FIELD(_sound, Text) = "Items_prize";  // as it opens

  std::function<void()> _next;
};

// An amount of something, under its name.
class AmountAwardScreen : public AwardScreen {
 public:
  COMPONENT(AmountAwardScreen, AwardScreen);

 protected:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourcePad, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_resourceName, Ref<Label>);
};
