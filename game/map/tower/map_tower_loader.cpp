#include "game/map/tower/map_tower_loader.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/map/tower/tower_controller.h"
#include "game/map/tower/tower_resource.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/ui/loading/circle_loading.h"

DESCRIBE_COMPONENT(MapTowerLoader);

// Shows the locked tower, or downloads the open one and shows it.
Task<> MapTowerLoader::Init(Ptr<MainPack> main, Cancellation cancellation, std::function<void()> click) {
  _clickAction = std::move(click);
  show(_towerButtonSwitch, false);  // until the tower has been downloaded
  _loading->Show(false);

  bool isOpen = TowerController::IsAvailable();
  show(_mapObjectLock, !isOpen);
  show(_mapObject, isOpen);
  if (!isOpen) {
    ShowLockedTower();
    co_return;
  }

  if (!_mapObject) co_await Load(cancellation);
  if (isAlive() && _mapObject) ShowTower(*main);
}

void MapTowerLoader::ShowLockedTower() {
  _mapObjectLock->SetClick(_clickAction);
  setText(_openLevelText, LocalizeKey::GetLevel(AppSettings::Global()->tower_open_level));
}

void MapTowerLoader::ShowTower(const MainPack& main) {
  _mapObject->Init(main, _resource);
  _mapObject->SetClick(_clickAction);
  ShowButton(main.tower_data->TowerType());
}

// Downloads the tower and creates it on the map. If this task runs several times at once, because Init() was called
// several times, only the first task that ends creates the tower.
Task<> MapTowerLoader::Load(Cancellation cancellation) {
  auto downloadProgress = make<AddressableHandler>();
  _loading->Init(downloadProgress);
  try {
    _resource = co_await TowerController::Instance().GetResourceTask(cancellation, downloadProgress);
  } catch (const Cancelled&) {
    co_return;  // the page is being destroyed, so `_loading` needn't be hidden
  }
  if (!isAlive()) co_return;

  if (_resource && !_mapObject) _mapObject = _resource->MapObjectPrefab().instantiate(_container);
  _loading->Show(false);
}

void MapTowerLoader::ShowButton(TowerType amp) {
  show(_towerButtonSwitch, true);
  setClick(_towerButton, this, _clickAction);
  showSprite(_iconStoneImage, IconSetting::Icons().tower.GetStone(amp));
  setColor(_colorButtonImage, _resource->GetColorPad(amp));
  AddTowerSignals(_towerIndicator);
}
