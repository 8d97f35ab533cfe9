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

// Shows the level that an item requires, with the word for "level" if `postfix` is true. If the item
// belongs to the player himself and his level is too low, the label has a warning colour.
void LevelPad::SetLevel(int level, bool postfix) {
  KeepDefaultColors();

  bool isOwnItem = _myProfile;
  if (isOwnItem) {
    bool isTooHigh = MainServerData::Own()->profile->level < level;
    setColor(_levelText, isTooHigh ? _levelHigherTextColor : _defaultTextColorBase);
    setColor(_bg, isTooHigh ? _levelHigherBgColor : _defaultBgColor);
  }

  bool showsWord = postfix || _addLevelWord;
  setText(_levelText, showsWord ? LocalizeKey::GetLevel(level) : std::to_string(level));
}

// Stores the label's original colours when SetLevel runs for the first time, so that SetLevel can restore them
// later.
void LevelPad::KeepDefaultColors() {
  if (_hasDefaultColors) return;
  _hasDefaultColors = true;

  if (_levelText) _defaultTextColorBase = _levelText->color();
  if (_bg) _defaultBgColor = _bg->color();
}
