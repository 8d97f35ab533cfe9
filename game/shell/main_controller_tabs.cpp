// Opens the map, the shop and the clan page of the main menu. After a battle, it also opens the popup from which
// the player started the battle.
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
#include "game/map/places/map_object_info.h"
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

namespace {
// Shows the result of an arena battle, and returns when the player has closed it.
Task<> ShowDefeat(LastBattleLose result) {
  auto popup = PopupManager::Open<ArenaLosePopup>(/*isOnce=*/true);  // if one is open already, uses that one
  if (!popup) co_return;
  popup->Init(result);
  co_await popup->CloseTask();
}
}  // namespace

// Opens the map, and then calls `closeAction`, which shows offers and other popups that appear by themselves. It
// is called again when the player returns to the map from the popup of a hunt, the tower or the duels.
void MainController::MapSelectPage(const Done& closeAction) {
  OpenMapIfUnlocked(/*onPopupClosed=*/closeAction);
  if (closeAction) closeAction();
}

// Opens the map, or tells the player which level he needs for it.
void MainController::OpenMapIfUnlocked(const Done& onPopupClosed) {
  int requiredLevel = AppSettings::Global()->globalmap_open_level;
  bool isLocked = _mainData->profile->level < requiredLevel;
  if (isLocked) Hint::Show(LocalizeKey::GetLockLevel(requiredLevel));
  else OpenMap(onPopupClosed);
}

// Shows the map with the data that is loaded already, and loads it again if it is out of date.
void MainController::OpenMap(const Done& onPopupClosed) {
  run(DataUpdate());

  // After a battle, the place of this battle is in the middle of the map. The next time, it is the main base again.
  int startId = std::exchange(_lastBattleId, MapObjectInfo::mainBaseId);
  auto page = _mainPopup->InitMapPage(_mainData, startId);
  if (!page) return;

  SetMapActions(page, onPopupClosed);
  MapPageOpenedAction();
}

// Sets what the buttons of the map do.
void MainController::SetMapActions(const Ref<MainMapPage>& page, const Done& onPopupClosed) {
  MapController::BattleAction startBattle = [this](int id, const Done& onStarted) {
    run(OnClickMapBattle(id, onStarted, "map"));
  };
  page->SetClickInfo([this, page, startBattle](int id) { run(_mapController->Init(id, page, startBattle)); });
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
  page->SetClickHunt([onPopupClosed] { GameEventController::Open(onPopupClosed); });
  page->SetClickTower([this, onPopupClosed] { OpenTower(onPopupClosed); });
  page->SetClickDuels([this, onPopupClosed] {
    DuelsController::Instance().Open([this](bool result) { ResultClickBattleDuels(result); }, onPopupClosed, {});
  });
}

void MainController::OnActivityPopup() {
  auto popup = PopupManager::Open<MapActivityPopup>();
  if (popup) InitActivities(popup);
}

void MainController::InitActivities(const Ref<MapActivityPopup>& popup) {
  auto startBattle = [this](int id, const Done& onStarted) { run(OnClickMapBattle(id, onStarted, "map_activity")); };
  popup->Init(_mainData, startBattle);
}

// Loads the map again while the player is looking at it, and updates the open popup with its activities.
Task<> MainController::UpdateMapData() {
  auto map = co_await MapServerData::Request(/*isSilent=*/true);
  if (!map) co_return;

  SetMapData(*_mainData, *map);
  MapNextActivity::Instance().Init(_mainData);
  ChangeMapData(_mainData);  // an event: tells the map's page about the new data

  auto popup = PopupManager::Get<MapActivityPopup>();
  if (popup) InitActivities(popup);
}

// Opens the shop, or tells the player which level he needs for it.
void MainController::ShopSelectPage(const Done& actionComplete) {
  int requiredLevel = AppSettings::Global()->shop_open_level;
  bool isLocked = _mainData->profile->level < requiredLevel;
  if (!isLocked) {
    ShopController::Instance().InitPage(_mainPopup, actionComplete);
    return;
  }

  Hint::Show(LocalizeKey::GetLockLevel(requiredLevel));
  if (actionComplete) actionComplete();
}

// Opens the clan page. It shows the player's clan, or a search if he has none. In spite of its name, Init() opens
// the page.
void MainController::ClanSelectPage(const Done& actionComplete) { _clanController->Init(_mainPopup, actionComplete); }

void MainController::OpenShopJewelry() { run(OpenShop(ShopMenuType::jewelry)); }
void MainController::OpenShopChest() { run(OpenShop(ShopMenuType::chests)); }

// Closes all popups above the menu and opens the shop at the section `menu`. If the shop is open already, it
// keeps the section that the player has chosen.
Task<> MainController::OpenShop(ShopMenuType menu) {
  if (!_mainPopup) co_return;
  PopupManager::CloseAll(/*except=*/{_mainPopup});

  auto page = _mainPopup->GetPage<ShopPopupPage>();
  if (!page) co_return;
  bool isOpen = _mainPopup->SelectedPage() == page;
  if (isOpen) co_return;

  Loading loading;
  co_await untilCalled([this](auto done) { ShopSelectPage(done); });
  if (page) page->SelectMenu(menu);  // the menu may have been closed meanwhile
}

void MainController::OpenArena(const Done& completeAction) {
  run(_arenaController->Open([this](const Text& id) { run(OnClickBattlePVP(id)); }, completeAction));
}

void MainController::OpenTower(const Done& closeAction) {
  run(TowerController::Instance().Open([this](bool result) { ResultClickBattleTower(result); }, closeAction));
}

// Opens the arena, and above it the result of the battle that the player has lost.
void MainController::ForceOpenArenaLosePopup(const Done& completeAction) {
  OpenArena([this, completeAction] { run(ShowLostBattle(completeAction)); });
}

// Shows the result of the lost arena battle, and calls `completeAction` when the player has closed it.
Task<> MainController::ShowLostBattle(Done completeAction) {
  const auto& arena = ArenaServerData::Own();

  // A player without a league must beat the arena master first. Instead of his defeat, he only sees the popup in
  // which he can try again. OpenArena() has opened it.
  bool wasAgainstMaster = arena->no_league;
  if (!wasAgainstMaster) co_await ShowDefeat(arena->last_battle_lose);
  if (completeAction) completeAction();
}

void MainController::ForceOpenHuntPopup(const Done& completeAction) { GameEventController::Open(completeAction); }

void MainController::ForceOpenDuelsPopup(const Done& completeAction) {
  DuelsController::Instance().EndBattle([this](bool result) { ResultClickBattleDuels(result); }, completeAction);
}
