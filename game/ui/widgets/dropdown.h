// A button that shows the selected option. When the player presses it, a list with all options opens.
//
//   _language->ChangeAction.set([this](int index) { SetLanguage(index); });
//   _language->Init({{"English", englishFlag}, {"Deutsch", germanFlag}}, /*index=*/0);
#pragma once
#include "engine/core/action.h"
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class Button;
class Image;
class Label;
class SelectBox;

class Dropdown : public Component {
 public:
  COMPONENT(Dropdown, Component);

  struct Option {
    Text text;
    Sprite icon;
  };

  Action<int> ChangeAction;  // runs when the player has selected another option, with its index

  // Sets the options. `index` is the option that is selected at first.
  void Init(List<Option> options, int index);
  void deactivated() override { ShowList(false); }

 private:
  void AddItem(int index);
  void Choose(int index);
  void ShowOption(int index);
  void ShowList(bool state);

  REQUIRED_FIELD(_button, Ref<Button>);
  REQUIRED_FIELD(_captionText, Ref<Label>);
  REQUIRED_FIELD(_captionImage, Ref<Image>);
  REQUIRED_FIELD(_list, Ref<SelectBox>);
  REQUIRED_FIELD(_outside, Ref<Button>);  // an invisible button around the list, which closes it

  List<Option> _options;
  int _index = 0;
};
