#include "game/player/energy_update_time.h"

#include <fmt/format.h>

#include "game/config/files/global_setting_data.h"
#include "game/player/main_pack.h"

DESCRIBE_COMPONENT(EnergyUpdateTime);

void EnergyUpdateTime::Init(const Ptr<MainPack>& main) {
  if (!main->energy || !GlobalSettingData::Instance()->IsUsedEnergy()) return;
  _main = main;
  stopRoutines();
  start(Regenerate());
}

Task<> EnergyUpdateTime::Regenerate() {
  while (_main->energy && _main->energy->GetEnergy() < _main->energy->Limit()) {
    auto wait = _main->energy->GetExpNextEnegry();
    logInfo(fmt::format("energy: {} wait nex energy: {}", _main->energy->GetEnergy(), wait));
    co_await realSeconds(wait);
    _main->UpdateEnergy();
  }
}
