/*
 * Writes the name of a rarity in capitals on a background of its colour; both overloads look up
 * name and colour and leave the drawing to Set.
 */
#include "game/ui/slots/rarity_pad.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"
#include "game/config/text/localize_key.h"

DESCRIBE_COMPONENT(RarityPad);

void RarityPad::SetRarity(RarityType rarity) {
  Set(LocalizeKey::GetRarityName(rarity), GameSetting::Colors().rarityColor.Get(rarity));
}

void RarityPad::SetRarity(GlovesType gloves) {
  Set(LocalizeKey::GetRarityName(gloves), GameSetting::Colors().rarityColor.Get(gloves));
}

void RarityPad::Set(const Text& name, const Color& color) {
  setText(rarityText, upperCase(name));
  setColor(backRarityImage, color);
}
