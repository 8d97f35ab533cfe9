/*
 * Turns an item's type into a badge: each Set overload looks up an icon, a colour and the type's
 * name, and Show applies them.
 */
#include "game/ui/slots/slot_skill_icon.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"

DESCRIBE_COMPONENT(SlotSkillIcon);

void SlotSkillIcon::Show(const Sprite& icon, const Color& back, const Text& type) {
  showSprite(iconImage, icon);
  setColor(backImage, back);
  // The name serves as a key, so it is translated first and only then put in upper case.
  if (_typeText) _typeText->setText(upperCase(LocalizeKey::GetSlotType(type)));
}

void SlotSkillIcon::Set(FigureType type) {
  Show(IconSetting::Icons().skills.GetIconByFigure(type), GameSetting::Colors().skillColors.GetColor(type),
       nameOf(type));
}
void SlotSkillIcon::Set(EquipmentType type) {
  Show(IconSetting::Icons().armorIcon.Get(type), GameSetting::Colors().skillColors.GetColor(type), nameOf(type));
}
void SlotSkillIcon::Set(JewelryType type) {
  // Unlike the other types, all jewelry shares one default colour.
  Show(IconSetting::Icons().jewelryIcons.Get(type), GameSetting::Colors().skillColors.DefaultColor, nameOf(type));
}
