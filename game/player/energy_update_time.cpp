#include "game/player/energy_update_time.h"

#include <fmt/format.h>

#include "game/config/files/global_setting_data.h"
#include "game/player/main_pack.h"

DESCRIBE_COMPONENT(EnergyUpdateTime);

void EnergyUpdateTime::Init(const Ptr<MainPack>& main) {
  bool hasEnergy = main->energy && GlobalSettingData::Instance()->IsUsedEnergy();
  if (!hasEnergy) return;

  _main = main;
  stopRoutines();
  start(Regenerate());
}

// Updates the shown energy each time the player regains a point, until the energy is full. MainController calls
// Init() again after each battle, because battles cost energy.
Task<> EnergyUpdateTime::Regenerate() {
  while (_main->energy && _main->energy->GetEnergy() < _main->energy->Limit()) {
    float secondsToNextPoint = _main->energy->GetExpNextEnegry();
    logInfo(fmt::format("energy: {} wait nex energy: {}", _main->energy->GetEnergy(), secondsToNextPoint));
    co_await realSeconds(secondsToNextPoint);

    _main->UpdateEnergy();
  }
}
