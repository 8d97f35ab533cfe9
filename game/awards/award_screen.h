// AwardScreen is the base of the screens that show one award each. A tap of the player closes the screen, and
// calls what follows it. AwardControler opens them:
//
//   if (auto screen = AwardScreen::Open(award->AwardType)) screen->Init(award, next);
//
// To add a screen, derive a class that overrides Fill(), and add it to the list in award_screens.cpp.
#pragma once
#include "game/core/item_data.h"
#include "game/ui/popups/popup_manager.h"

class ChargeResourcePad;
class ItemPopup_Anim;
class Label;
class LocalizedText;
class ProgressBar;
class SquareButtons;

class AwardScreen : public Popup {
 public:
  COMPONENT(AwardScreen, Popup);

  // Returns false for awards that are never shown.
  static bool HasScreen(AwardType type);
  // Returns null if there is no screen for this type, or if its template is missing.
  static Ref<AwardScreen> Open(AwardType type);

  // Fills the screen. `next` is called once, when the player has closed the screen.
  void Init(Ptr<AwardItem> award, std::function<void()> next);

 protected:
  // Fills the screen with what is special for this kind of award.
  virtual void Fill(const Ptr<AwardItem>& award) = 0;

  // If this returns false, the screen closes at once, and the next award is shown.
  virtual bool CanShow(const AwardItem&) const { return true; }

  // Called after Fill(). By default, a tap closes the screen. Override it if the first tap does something else.
  virtual void WaitForTap() { SetContinueButton(); }

  // Returns the text that says what the award is good for. Called after Fill(). An empty text isn't shown.
  virtual Text UseOf(const AwardItem& award) const;

  // Returns how many pieces the player still needs, for example "7 more for a talent point". If the template has no
  // bar, or if the bar is full, returns "". `name` is the last part of the text's key.
  Text MissingText(const Text& name) const;

  // Shows another header than the template has.
  void SetHeader(const Text& localizationKey);

  // Hides the text that says what the award is good for.
  void HideUse();

  // Makes the next tap close the screen and call `next`.
  void SetContinueButton();

  // Makes the next tap call `action`. Taps are ignored for the first _tapBlockTime seconds, so that the player
  // has time to look. Call it as run(AllowTap(…)), and not as start(AllowTap(…)): a task of start() ends when
  // another popup covers the screen, and the player could never close the award.
  Task<> AllowTap(std::function<void()> action);

  // Calls the function `next` that was passed to Init().
  void CallNext() const;

 private:
  void ShowUse(const AwardItem& award);

  REQUIRED_FIELD(_squareButton, Ref<SquareButtons>);     // covers the whole screen
  FIELD(header, Ref<LocalizedText>);
  FIELD(_usePanel, Ref<SceneObject>);
  FIELD(_useText, Ref<Label>);
  FIELD(_useBar, Ref<ProgressBar>);                      // shows how many pieces the player has
  FIELD(_tapToContinue, Ref<Label>);                     // hidden while taps are ignored
  FIELD(_tapBlockTime, float) = 0;                       // in seconds
  FIELD(_popup_Anim, Ref<ItemPopup_Anim>);
  FIELD(_sound, Text) = "Items_prize";                   // played when the screen opens; may be empty

  std::function<void()> _next;
};

// Shows an amount of a resource, and its name.
class AmountAwardScreen : public AwardScreen {
 public:
  COMPONENT(AmountAwardScreen, AwardScreen);

 protected:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourcePad, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_resourceName, Ref<Label>);
};
