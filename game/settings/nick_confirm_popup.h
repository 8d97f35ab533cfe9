// Asks the player for a new name. The first change is free, later ones have a price.
//
//   auto popup = PopupManager::Open<NickConfirmPopup>();
//   popup->InitPrice([](const Text& nick) { … }, ResourceType::ruby, 50);
#pragma once
#include "game/ui/popups/confirm_popup.h"

class TextInput;

class NickConfirmPopup : public ConfirmPopup {
 public:
  using NickAction = std::function<void(Text nick)>;
  COMPONENT(NickConfirmPopup, ConfirmPopup);

  // `action` gets the name that the player has typed. It has to close the popup.
  void InitFree(NickAction action, const Text& textButton);
  void InitPrice(NickAction action, ResourceType type, uint64_t price);

  // Returns false for the name that the player has already.
  bool IsUserNameAllowed(const Text& userName) const { return userName != _currentNick; }

 private:
  void InitInput(NickAction action);
  void OnChangeInput(Text text);
  void LockButtonIf(bool isTooShort);
  void SetConfirmAction();
  void FollowRubies();
  void ShowProblem();
  void ShowPayButton();
  uint64_t MissingRubies() const;
  Text ProblemOf(const Text& nick) const;
  void OnConfirm();
  static bool IsSmall(const Text& userName);  // returns whether the name is too short

  REQUIRED_FIELD(_nickInput, Ref<TextInput>);
  REQUIRED_FIELD(_ruleText, Ref<Label>);  // how long a name may be, or in red why the button doesn't work
  FIELD(_currentText, Ref<Label>);        // the name that the player has now
  FIELD(_priceSwitch, Ref<SceneObject>);  // the price, if the change isn't free
  FIELD(_payText, Ref<Label>);            // what the button with the price does
  bool _isFree = false;  // the change of the name has no price
  Text _currentNick;
  NickAction _changeNickAction;
};
