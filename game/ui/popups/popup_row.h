// The heading of a section in a popup that describes an item. It has a title and can also show the item's rarity.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"

class Image;
class Label;
class RarityPad;

class PopupRow : public Component {
 public:
  COMPONENT(PopupRow, Component);

  // Sets the title. It is shown in capital letters.
  void Header(const Text& text);
  const Ref<RarityPad>& GetRarityPad() const { return _rarityPad; }
  void ShowRarityPad(bool state);

 protected:
  FIELD(headerText, Ref<Label>);
  FIELD(_rarityPad, Ref<RarityPad>);
};

// A heading with a coloured border above it.
class BorderPopupRow : public PopupRow {
 public:
  COMPONENT(BorderPopupRow, PopupRow);
  void ColorTopBorder(const Color& color);

 private:
  FIELD(topBorderImage, Ref<Image>);
};
