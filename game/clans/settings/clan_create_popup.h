// The popup in which a player creates a clan.
#pragma once
#include "game/ui/popups/popup.h"

class Button;
class ClanTermsBlock;
class ResourcePad;
class TextInput;

class ClanCreatePopup : public Popup {
 public:
  COMPONENT(ClanCreatePopup, Popup);

  void Init();
  // `minLevel` is the level that new members need, and `type` is the name of a ClanType.
  void SetClickCreate(std::function<void(Text name, Text descr, int minLevel, Text type)> action) {
    _clickCreateAction.set(std::move(action));
  }

 private:
  void CheckEdit();
  void Create();

  REQUIRED_FIELD(_name, Ref<TextInput>);
  REQUIRED_FIELD(_terms, Ref<ClanTermsBlock>);
  REQUIRED_FIELD(_createButton, Ref<Button>);
  REQUIRED_FIELD(_createResPad, Ref<ResourcePad>);
  Action<Text, Text, int, Text> _clickCreateAction;
};
