// AwardScreen is the base of the screens that show one award each. A tap closes the screen, and calls a function
// that shows the next award. AwardControler opens the screens:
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

  // Returns whether there is a screen for this type of award. Some awards are never shown.
  static bool HasScreen(AwardType type);
  // Opens the screen for this type of award. Returns null if there is none, or if its template is missing.
  static Ref<AwardScreen> Open(AwardType type);

  // Fills the screen. `next` is called once, when the player has closed the screen.
  void Init(Ptr<AwardItem> award, std::function<void()> next);

 protected:
  // Fills the parts of the screen that only this kind of award has.
  virtual void Fill(const Ptr<AwardItem>& award) = 0;

  // Returns whether the award can be shown. If it can't, the screen closes at once, and the next award is shown.
  virtual bool CanShow(const AwardItem&) const { return true; }

  // Decides what the first tap does. By default, it closes the screen. Called after Fill().
  virtual void WaitForTap() { SetContinueButton(); }

  // Returns a text about the use of the award, for example "They buy chests full of gear." An empty text isn't
  // shown. Called after Fill().
  virtual Text UseOf(const AwardItem& award) const;

  // Returns a text such as "7 more for a talent point". The number is what the screen's progress bar still lacks.
  // If the bar is full or missing, returns "". `name` is the end of the text's key: "tal_pcs" for
  // "Popup.Reward.missing_tal_pcs".
  Text MissingText(const Text& name) const;

  // Replaces the header of the template by another text.
  void SetHeader(const Text& localizationKey);

  // Hides the text about the use of the award.
  void HideUse();

  // Makes the next tap close the screen and show the next award.
  void SetContinueButton();

  // Makes the next tap call `action`. Taps are ignored for the first _tapBlockTime seconds, so that the player has
  // time to look. Start this task with run(), not with start(): a task of start() ends when another popup covers the
  // screen, and then the player could never close the award.
  Task<> AllowTap(std::function<void()> action);

  // Calls the function `next` that was passed to Init().
  void CallNext() const;

 private:
  void PlayOpening();
  void ExplainUse(const AwardItem& award);
  void IgnoreTaps();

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
