#include "game/clans/fort/clan_map_object_info.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/player/clan.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(ClanMapObjectInfo);

void ClanMapObjectInfo::InitClan(const Ptr<Clan>& clan) {
  bool hasFort = clan->level > 0;
  _levelText->setText(std::to_string(clan->level));
  show(_levelSwitch, hasFort);
  show(_completeObjecthSwitch, hasFort);
  show(_uncompleteObjecthSwitch, !hasFort);

  // A room's first level has the flag StartLevel.
  auto room = AppSettings::Forts()->GetItem(clan->BuildingType(), clan->BuildingIndex());
  show(_buildEffecSwitch, room && room->StartLevel);
  show(_upgradeEffectSwitch, room && !room->StartLevel);

  show(_buildBlockSwitch, clan->IsBuilding());
  if (clan->IsBuilding()) _timerItem->Init(clan->GetBuildExpTime());
}
