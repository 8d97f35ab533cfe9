/*
 * Passes each value straight on to a widget and stores nothing in the row itself, so the last call
 * to a setter wins.
 */
#include "game/ui/popups/popup_row.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/ui/slots/rarity_pad.h"

DESCRIBE_COMPONENT(PopupRow);
DESCRIBE_COMPONENT(BorderPopupRow);

void PopupRow::Header(const Text& text) { setText(headerText, upperCase(text)); }
void PopupRow::ShowRarityPad(bool state) { show(_rarityPad, state); }
void BorderPopupRow::ColorTopBorder(const Color& color) { setColor(topBorderImage, color); }
