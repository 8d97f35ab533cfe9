// A tab of the main menu: selected, its picture grows and its plate comes up.
#pragma once
#include "engine/motion/tween.h"
#include "game/ui/widgets/select_item.h"

class Label;

class MenuItem_Anim : public SelectItem {
 public:
  COMPONENT(MenuItem_Anim, SelectItem);

  void Init() override;
  void OnSelect();
  void OnDeselect();
  // A locked tab looks faded, and stays so.
  void SetBlock(bool state);

  void destroyed() override;

 private:
  FIELD(menuIco, Ref<SceneObject>);
  FIELD(menuBg, Ref<SceneObject>);
  FIELD(icoScaleActive, float) = 1;              // of the picture while selected
  FIELD(_curve, Curve) = Ease::back_out;         // of the plate
  FIELD(_textNameRT, Ref<Label>);
  FIELD(_menuIco, Ref<Image>);
  Tween onSelect, onDeSelect;
};
