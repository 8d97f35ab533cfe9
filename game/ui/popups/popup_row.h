// The head of a part of an item's popup: its title and, for an item, its rarity.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"

class Image;
class Label;
class RarityPad;

class PopupRow : public Component {
 public:
  COMPONENT(PopupRow, Component);

  void Header(const Text& text);                 // in capitals
  const Ref<RarityPad>& GetRarityPad() const { return _rarityPad; }
  void ShowRarityPad(bool state);

 protected:
  FIELD(headerText, Ref<Label>);
  FIELD(_rarityPad, Ref<RarityPad>);
};

// With a coloured border above.
class BorderPopupRow : public PopupRow {
 public:
  COMPONENT(BorderPopupRow, PopupRow);
  void ColorTopBorder(const Color& color);

 private:
  FIELD(topBorderImage, Ref<Image>);
};
