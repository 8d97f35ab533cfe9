// The map, the shop and the clan in the main menu, and the windows that open by themselves after a battle.
#include "game/clans/clan_controller.h"
#include "game/clans/main_clan_page.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/events/game_event_controller.h"
#include "game/map/activities/map_activity_popup.h"
#include "game/map/activities/map_next_activity.h"
#include "game/map/main_map_page.h"
#include "game/map/map_merges.h"
#include "game/map/map_server_data.h"
#include "game/map/tower/tower_controller.h"
#include "game/player/main_pack.h"
#include "game/pvp/arena/arena_controller.h"
#include "game/pvp/arena/arena_result_popups.h"
#include "game/pvp/arena/arena_server_data.h"
#include "game/pvp/duels/duels_controller.h"
#include "game/shell/main_controller.h"
#include "game/shell/menu/main_popup.h"
#include "game/shop/shelves/shop_popup_page.h"
#include "game/shop/shop_controller.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/hint.h"

void MainController::MapSelectPage(const Done& closeAction) {
  if (int open = AppSettings::Global()->globalmap_open_level; _mainData->profile->level < open)
    Hint::Show(LocalizeKey::GetLockLevel(open));
  else OpenMap(closeAction);
  if (closeAction) closeAction();
}

void MainController::OpenMap(const Done& closeAction) {
  run(DataUpdate());
  auto page = _mainPopup->InitMapPage(_mainData, std::exchange(_lastBattleId, 1));
  if (!page) return;
  MapController::BattleAction battle = [this](int id, const Done& startBattle) {
    run(OnClickMapBattle(id, startBattle, "map"));
  };
  page->SetClickInfo([this, page, battle](int id) { run(_mapController->Init(id, page, battle)); });
  page->SetClickClaimBase([page](int id) { run(MapController::OnClickClaimMap(id, page)); });
  page->SetClickClaimAll([page] { run(MapController::OnClickClaimMapAll(page)); });
  page->SetClickClaimRuby(
      [](const std::function<void(uint64_t)>& claimed) { run(MapController::OnClickClaimClaimRuby(claimed)); });
  page->SetClickActivityPopup([this] { OnActivityPopup(); });
  page->SetClickArena([this] { OpenArena({}); });
  page->SetClickClan([this] {
    _clanController->SetOpenPopupFromMap(_mainData);
    _mainPopup->ShowPage<MainClanPage>();
  });
  page->SetClickHunt([closeAction] { GameEventController::Open(closeAction); });
  page->SetClickTower([this, closeAction] { OpenTower(closeAction); });
  page->SetClickDuels([this, closeAction] {
    DuelsController::Instance().Open([this](bool result) { ResultClickBattleDuels(result); }, closeAction, {});
  });
  MapPageOpenedAction();
}

void MainController::OnActivityPopup() {
  if (auto popup = PopupManager::Open<MapActivityPopup>()) InitActivities(popup);
}

void MainController::InitActivities(const Ref<MapActivityPopup>& popup) {
  popup->Init(_mainData,
              [this](int id, const Done& startBattle) { run(OnClickMapBattle(id, startBattle, "map_activity")); });
}

Task<> MainController::UpdateMapData() {
  auto map = co_await MapServerData::Request(true);
  if (!map) co_return;
  SetMapData(*_mainData, *map);
  MapNextActivity::Instance().Init(_mainData);
  ChangeMapData(_mainData);
  if (auto popup = PopupManager::Get<MapActivityPopup>()) InitActivities(popup);
}

void MainController::ShopSelectPage(const Done& actionComplete) {
  int open = AppSettings::Global()->shop_open_level;
  if (_mainData->profile->level >= open) return ShopController::Instance().InitPage(_mainPopup, actionComplete);
  Hint::Show(LocalizeKey::GetLockLevel(open));
  if (actionComplete) actionComplete();
}

void MainController::ClanSelectPage(const Done& actionComplete) { _clanController->Init(_mainPopup, actionComplete); }

void MainController::OpenShopJewelry() { run(OpenShop(ShopMenuType::jewelry)); }
void MainController::OpenShopChest() { run(OpenShop(ShopMenuType::chests)); }

// From any popup to a shelf of the shop.
Task<> MainController::OpenShop(ShopMenuType menu) {
  if (!_mainPopup) co_return;
  PopupManager::CloseAll({_mainPopup});
  auto page = _mainPopup->GetPage<ShopPopupPage>();
  if (!page || _mainPopup->SelectedPage() == page) co_return;
  Loading loading;
  co_await untilCalled([this](auto done) { ShopSelectPage(done); });
  if (page) page->SelectMenu(menu);
}

void MainController::OpenArena(const Done& completeAction) {
  run(_arenaController->Open([this](const Text& id) { run(OnClickBattlePVP(id)); }, completeAction));
}

void MainController::OpenTower(const Done& closeAction) {
  run(TowerController::Instance().Open([this](bool result) { ResultClickBattleTower(result); }, closeAction));
}

void MainController::ForceOpenArenaLosePopup(const Done& completeAction) {
  OpenArena([this, completeAction] { run(ShowLostBattle(completeAction)); });
}

Task<> MainController::ShowLostBattle(Done completeAction) {
  const auto& arena = ArenaServerData::Own();
  if (!arena->no_league)
    if (auto popup = PopupManager::Open<ArenaLosePopup>(true)) {
      popup->Init(arena->last_battle_lose);
      co_await popup->CloseTask();
    }
  if (completeAction) completeAction();
}

void MainController::ForceOpenHuntPopup(const Done& completeAction) { GameEventController::Open(completeAction); }

void MainController::ForceOpenDuelsPopup(const Done& completeAction) {
  DuelsController::Instance().EndBattle([this](bool result) { ResultClickBattleDuels(result); }, completeAction);
}
