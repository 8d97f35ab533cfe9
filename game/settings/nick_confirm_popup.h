// Asks the player for a name: for nothing, or for a price.
#pragma once
#include "game/ui/popups/confirm_popup.h"

class TextInput;

class NickConfirmPopup : public ConfirmPopup {
 public:
  using NickAction = std::function<void(Text)>;
  COMPONENT(NickConfirmPopup, ConfirmPopup);

  void InitFree(NickAction action, const Text& textButton);
  void InitPrice(NickAction action, ResourceType type, uint64_t price);

  // Keeps single spaces only and none in front, and locks the button while the name is too short.
  void OnChangeInput(Text text);
  static bool IsSmall(const Text& userName);
  bool IsUserNameAllowed(const Text& userName) const { return userName != _currentNick; }

 private:
  void InitInput(NickAction action);
  void OnConfirm();

  REQUIRED_FIELD(_nickInput, Ref<TextInput>);
  Text _currentNick;
  NickAction _changeNickAction;
};
