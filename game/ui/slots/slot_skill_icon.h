// A badge on a slot that shows the item's type: the element of a gadget, or the kind of equipment or jewelry.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Colored;
class Image;
class Label;
class Sprite;

class SlotSkillIcon : public Component {
 public:
  COMPONENT(SlotSkillIcon, Component);

  void Set(FigureType type);
  void Set(EquipmentType type);
  void Set(JewelryType type);

 private:
  void Show(const Sprite& icon, const Color& back, const Text& type);

  FIELD(backImage, Ref<Colored>);  // an Image, or a Tint, which colours several images
  FIELD(iconImage, Ref<Image>);
  FIELD(_typeText, Ref<Label>);
};
