// A button that shows one of several options, and unfolds them all when it is touched.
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

  Action<int> ChangeAction;                      // the player has chosen another one

  void Init(List<Option> options, int index);
  void deactivated() override { Unfold(false); }

 private:
  void Choose(int index);
  void ShowOption(int index);
  void Unfold(bool state);

  REQUIRED_FIELD(_button, Ref<Button>);
  REQUIRED_FIELD(_captionText, Ref<Label>);
  REQUIRED_FIELD(_captionImage, Ref<Image>);
  REQUIRED_FIELD(_list, Ref<SelectBox>);
  REQUIRED_FIELD(_outside, Ref<Button>);         // a touch anywhere else folds it

  List<Option> _options;
  int _index = 0;
};
