#include "game/ui/slots/item_pads.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(IconTypePad);
DESCRIBE_COMPONENT(LevelPad);

void IconTypePad::Set(FigureType type) {
  showSprite(_icon, IconSetting::Icons().figures.GetSprite(type));
  setText(_typeText, LocalizeKey::GetSlotType(type));
}

void IconTypePad::Set(EquipmentType type) {
  showSprite(_icon, IconSetting::Icons().armorIcon.Get(type));
  setText(_typeText, LocalizeKey::GetSlotType(type));
}

void LevelPad::SetLevel(int level, bool postfix) {
  if (!std::exchange(init, true)) {
    if (_levelText) _defaultTextColorBase = _levelText->color();
    if (_bg) _defaultBgColor = _bg->color();
  }
  if (_myProfile) {
    bool isHigher = MainServerData::Own()->profile->level < level;
    setColor(_levelText, isHigher ? _levelHigherTextColor : _defaultTextColorBase);
    setColor(_bg, isHigher ? _levelHigherBgColor : _defaultBgColor);
  }
  setText(_levelText, postfix || _addLevelWord ? LocalizeKey::GetLevel(level) : std::to_string(level));
}
