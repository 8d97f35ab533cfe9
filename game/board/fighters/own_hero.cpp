/*
 * Takes the outfit from the player's data at the start and lets PlayerSpawner load and show it.
 */
#include "game/board/fighters/own_hero.h"

#include "game/player/main_pack.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(OwnHero);

namespace {
constexpr int noBanner = 0;
}

void OwnHero::started() {
  // The player's data must exist before this element starts.
  const auto& hero = *MainServerData::Own();
  int banner = _showsBanner ? hero.GetWearingBanner() : noBanner;
  Init(_character, hero.profile->Skin(), hero.GetWearingEquipment(/*visibleOnly=*/true), hero.profile->GlovesId(),
       banner);
}
