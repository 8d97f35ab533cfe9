/*
 * Fills the parts of a popup row; a part that isn't set is skipped, so a row may lack it.
 */
#include "game/shell/popup_row.h"

#include "engine/core/language.h"
#include "engine/draw/image.h"
#include "engine/draw/label.h"
#include "game/ui/rarity_pad.h"

DESCRIBE_COMPONENT(PopupRow);
DESCRIBE_COMPONENT(BorderPopupRow);

void PopupRow::Header(const Text& text) {
  // Converts the text here, so callers can pass it in any case.
  if (headerText) headerText->setText(upperCase(text));
}

void PopupRow::ShowRarityPad(bool state) {
  if (_rarityPad) _rarityPad->object().setActive(state);
}

void BorderPopupRow::ColorTopBorder(const Color& color) {
  if (topBorderImage) topBorderImage->setColor(color);
}
