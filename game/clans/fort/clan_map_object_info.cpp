#include "game/clans/fort/clan_map_object_info.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/player/clan.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(ClanMapObjectInfo);

// Shows the level of the fort and the current build.
void ClanMapObjectInfo::InitClan(const Ptr<Clan>& clan) {
  bool hasFort = clan->level > 0;
  _levelText->setText(std::to_string(clan->level));
  show(_levelSwitch, hasFort);
  show(_completeObjecthSwitch, hasFort);     // the picture of the fort
  show(_uncompleteObjecthSwitch, !hasFort);  // the picture of the empty rock

  // `room` is null if nothing is being built. `StartLevel` is true for the first level of a room.
  auto room = AppSettings::Forts()->GetItem(clan->BuildingType(), clan->BuildingIndex());
  bool isNewRoom = room && room->StartLevel;
  bool isUpgrade = room && !room->StartLevel;
  show(_buildEffecSwitch, isNewRoom);
  show(_upgradeEffectSwitch, isUpgrade);

  show(_buildBlockSwitch, clan->IsBuilding());
  if (clan->IsBuilding()) _timerItem->Init(clan->GetBuildExpTime());
}
