// Shows the name of a rarity on a background in the colour of that rarity.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Image;
class Label;

class RarityPad : public Component {
 public:
  COMPONENT(RarityPad, Component);

  void SetRarity(RarityType rarity);
  void SetRarity(GlovesType gloves);

 private:
  void Set(const Text& name, const Color& color);

  FIELD(rarityText, Ref<Label>);
  FIELD(backRarityImage, Ref<Image>);
};
