#include "game/hero/banners/battle_banner_perk_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/hero/trophies.h"
#include "game/player/main_pack.h"
#include "game/ui/slots/stars_level_pad.h"
#include "game/ui/widgets/row_info.h"

DESCRIBE_COMPONENT(BattleBannerPerkItem);
DESCRIBE_COMPONENT(BattleBannerPerkBlock);

void BattleBannerPerkItem::Init(int level, BonusesType bonus, int value) {
  _levelPad->SetLevel(level);
  _rowInfo->SetIcon(IconSetting::Icons().perksIcon.Get(nameOf(bonus)));
  _rowInfo->SetValueText(nameOf(bonus), value);
}

void BattleBannerPerkItem::SetLock(bool state) {
  show(_switchLock, state);
  show(_switchComplete, !state);
}

// Adds a row for each number of stars that the banner has or can still get.
void BattleBannerPerkBlock::Init(const Ptr<MainPack>& main, int id) {
  setText(_nameText, LocalizeKey::GetBannerName(id));
  setClick(_equipButton, this, [this] { CallIfSet(_clickEquipAction); });
  _container->destroyChildren();

  int currentLevel = main->GetBannerById(id)->lvl;
  auto info = AppSettings::Banners()->GetById(id);
  if (!info || info->Bonus() == BonusesType::none) return;

  int firstLevel = std::max(currentLevel, 1);
  for (int level = firstLevel; level <= mostStars; ++level) {
    int value = info->GetBonusValue(level);
    if (value == 0) continue;

    auto row = _itemPrefab.instantiate(_container);
    row->Init(level, info->Bonus(), value);
    row->SetLock(level != currentLevel);
  }
}
