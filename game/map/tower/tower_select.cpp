#include "game/map/tower/tower_select.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/map/tower/tower_resource.h"
#include "game/map/tower/tower_rules.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(TowerAmpView);
DESCRIBE(TowerSelectData);
DESCRIBE_COMPONENT(TowerSelect);
DESCRIBE_COMPONENT(TowerMapObject);

void AddTowerSignals(const Ref<IndicatorComponent>& indicator) {
  if (indicator) indicator->Add<TowerFreeKeySignal, TowerAwardPathSignal, TowerNewPathSignal>();
}

void TowerAmpView::ShowAmp(TowerType type, const TowerData& tower, const Ptr<TowerResource>& resource) {
  if (resource) {
    for (const auto& image : _colorImages) setColor(image, resource->GetColorPad(type));
  }
  setText(_name, upperCase(LocalizeKey::GetTowerName(type)));
  setText(_level, std::to_string(tower.GetTowerLevel(type)));
}

// Shows the picture of the tower for today's amp (amplifier), which adds damage to the figures of one element. On
// Sundays, the player chooses the amp. Then a special picture is shown, and beside it the stone of the chosen amp.
void TowerSelect::Init(const TowerData& tower, const Ptr<TowerResource>& resource) {
  AddTowerSignals(_indicator);

  auto amp = tower.TowerType();  // on Sundays, this is `none` until the player has chosen an amp
  if (IsSunday(tower)) {
    ShowTower(TowerType::select_stone);
    showSprite(_selectStone, IconSetting::Icons().tower.GetStone(amp));  // no stone for `none`
  } else {
    ShowTower(amp);
  }

  if (amp != TowerType::none) ShowAmp(amp, tower, resource);
}

void TowerSelect::ShowTower(TowerType amp) {
  for (const auto& tower : _towers) show(tower._tower, tower._type == amp);
}

void TowerMapObject::Init(const MainPack& main, const Ptr<TowerResource>& resource) {
  if (_towerSelect) _towerSelect->Init(*main.tower_data, resource);
}

void TowerMapObject::SetClick(std::function<void()> action) { _towerButton->ClickDown(std::move(action)); }
