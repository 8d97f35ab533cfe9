// Shows a large picture of a gadget, its name and its damage, on a background in the colours of its element:
//
//   screen->ShowBack(*gadget);      // when the gadget is used
//   screen->Hide();
#pragma once
#include "engine/scene/component.h"

class Gadget;
class Image;
class Label;

class BattleGadgetScreen : public Component {
 public:
  COMPONENT(BattleGadgetScreen, Component);

  void Init() { Hide(); }
  void ShowBack(const Gadget& gadget);
  void Hide() { _screenSwitch->setActive(false); }

 private:
  REQUIRED_FIELD(_screenSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_gadgetIcon, Ref<Image>);
  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_damageText, Ref<Label>);
  REQUIRED_FIELD(_fireBack, Ref<SceneObject>);
  REQUIRED_FIELD(_poisonBack, Ref<SceneObject>);
  REQUIRED_FIELD(_iceBack, Ref<SceneObject>);
  REQUIRED_FIELD(_electroBack, Ref<SceneObject>);
  REQUIRED_FIELD(_beastBack, Ref<SceneObject>);
  FIELD(_soundGadgetPopup, Text) = "Gadget_Popup";
};
