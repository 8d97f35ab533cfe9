#include "game/map/map_controller.h"

#include "game/awards/chest_preview.h"
#include "game/config/app_settings.h"
#include "game/config/files/map_setting_data.h"
#include "game/map/main_map_page.h"
#include "game/map/map_merges.h"
#include "game/map/map_server_data.h"
#include "game/map/places/map_object_popup.h"
#include "game/map/places/map_ruby_mine_popup.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_manager.h"

namespace {
MainPack& OwnState() { return *MainServerData::Own(); }

// Claims the coins of one mine and adds them to the player's state. Returns nothing if the request has failed.
Task<std::optional<uint64_t>> Claim(int id) {
  auto form = make<MapClaimResourcePost>();
  form->id = id;
  auto answer = co_await MapClaimResourceSendServerData::Request(form);
  if (!answer) co_return std::nullopt;

  SetFromClaim(OwnState(), *answer, id);
  co_return answer->coins_add;
}

// Buys an upgrade of a mine. `what` is "mine" (coins per second) or "capacity".
Task<Ptr<MapUpgradePack>> Upgrade(int id, const Text& what) {
  return MapUpgradeSendServerData::Request(make<MapUpgradePost>(MapUpgradePost{.id = id, .what = what}));
}

// Loads the list of the prizes that a chest can contain. `chestNumber` is only needed if the map has several chests
// of this kind.
Task<Ptr<ChestPreviewPack>> LoadPrizes(const Text& chest, int level, int chestNumber = -1) {
  auto form = make<ChestPreviewPost>(chest, level);
  form->no = chestNumber;
  return ChestPreviewSendServerdata::Request(form);
}

// Claims the coins of a mine, and shows the new amount in its popup if the player hasn't closed the popup.
Task<> OnClickClaim(int id, Ref<MapObjectPopup> popup) {
  auto coins = co_await Claim(id);
  if (popup) popup->ResetMining(coins.value_or(0));
}

// Buys more coins per second for a mine, and updates its popup if the player hasn't closed the popup.
Task<> OnClickUpgradeMining(int id, Ref<MapObjectPopup> popup) {
  auto answer = co_await Upgrade(id, "mine");
  if (!answer) co_return;

  SetFromUpgradeMine(OwnState(), id, *answer);
  if (popup) popup->UpdateUpgradePanel();
}

// Buys more capacity for a mine, and updates its popup if the player hasn't closed the popup.
Task<> OnClickUpgradeStorage(int id, Ref<MapObjectPopup> popup) {
  auto answer = co_await Upgrade(id, "capacity");
  if (!answer) co_return;

  SetFromUpgradeStorage(OwnState(), id, *answer);
  if (popup) popup->UpdateUpgradePanel();
}

// Connects the buttons for claiming coins and for buying upgrades. The popup only shows these buttons if the player
// has won the place.
void ConnectOwnerButtons(const Ref<MapObjectPopup>& popup, int id) {
  popup->SetClickClaim([id, popup] { run(OnClickClaim(id, popup)); });
  popup->SetClickUpgradeMining([id, popup] { run(OnClickUpgradeMining(id, popup)); });
  popup->SetClickUpgradeStorage([id, popup] { run(OnClickUpgradeStorage(id, popup)); });
}

void OpenRubyMine(const Ptr<Globalmap>& place) {
  auto popup = PopupManager::Open<MapRubyMinePopup>(/*isOnce=*/true);
  if (!popup) return;

  popup->Init(place);
  popup->SetClickClaimRuby(
      [](std::function<void(uint64_t)> claimed) { run(MapController::OnClickClaimClaimRuby(std::move(claimed))); });
}
}  // namespace

// Opens the popup of the place or the timed activity with this id.
Task<> MapController::Init(int id, Ref<MainMapPage> page, BattleAction battle) {
  _page = page;

  auto place = AppSettings::Map()->GetById(id);
  if (place) co_await OpenPlace(place, battle);

  auto activity = OwnState().GetTimeActiveById(id);
  if (activity) co_await OpenActivity(activity, battle);
}

// Opens the popup of a permanent place. If a boss waits there, first loads the prizes that the player can win.
Task<> MapController::OpenPlace(Ptr<Globalmap> place, BattleAction battle) {
  if (place->MapType() == MapType::ruby_mine) {
    OpenRubyMine(place);
    co_return;
  }

  Ptr<ChestPreviewPack> prizes;
  bool isBoss = place->MapType() == MapType::boss;
  if (isBoss) prizes = co_await LoadPrizes(place->chest_key, place->level, place->chest_no);

  int id = place->id;
  auto popup = OpenPopup(id, /*isActivity=*/false, battle);
  if (!popup) co_return;

  ConnectOwnerButtons(popup, id);
  auto ownPlace = OwnState().GetGmDatumById(id);  // null until the player has won the place
  popup->Init(ownPlace, place, prizes);
}

// Opens the popup of a timed activity. For most activities, first loads the prizes that the player can win.
Task<> MapController::OpenActivity(Ptr<TimeActivity> activity, BattleAction battle) {
  auto kind = activity->MapIconType();
  bool isWorkshop = kind == MapIconType::enemy_workshop;
  bool isJewelry = kind == MapIconType::jewelry;
  bool showsProgress = isWorkshop || isJewelry;  // instead of the prizes

  Ptr<ChestPreviewPack> prizes;
  if (!showsProgress) prizes = co_await LoadPrizes(activity->type_, activity->level);

  auto popup = OpenPopup(activity->glo_id, /*isActivity=*/true, battle);
  if (!popup) co_return;

  if (isWorkshop) popup->InitWorkshop(activity);
  else if (isJewelry) popup->InitJewelry(activity);
  else popup->Init(activity, prizes);
}

// Opens the popup of a place or an activity. Until the popup closes, the place or activity is selected on the map.
// Returns null if the player has left the map while the caller was loading the prizes.
Ref<MapObjectPopup> MapController::OpenPopup(int id, bool isActivity, const BattleAction& battle) {
  bool isMapOpen = _page && _page->IsShow();
  if (!isMapOpen) return nullptr;

  auto popup = PopupManager::Open<MapObjectPopup>();
  if (!popup) return nullptr;

  popup->SetClickBattle([battle, id](std::function<void()> closePopup) { battle(id, std::move(closePopup)); });
  popup->CloseAction.add(this, [this, id, isActivity](Ref<Popup>) { ClosePopup(id, isActivity); });
  Select(id, isActivity, /*state=*/true);
  return popup;
}

void MapController::Select(int id, bool isActivity, bool state) {
  if (!_page) return;

  if (isActivity) _page->SelectMapTimeObject(id, state);
  else _page->SelectMapObject(id, state);
}

Task<> MapController::OnClickClaimMap(int id, Ref<MainMapPage> page) {
  auto coins = co_await Claim(id);
  if (coins && page) page->AfterClaimCoins(id, *coins);
}

Task<> MapController::OnClickClaimMapAll(Ref<MainMapPage> page) {
  auto answer = co_await MapClaimAllServerData::Request();
  if (!answer) co_return;

  SetFromMapAllCollect(OwnState(), *answer);
  if (page) page->AfterClaimCollect(answer->coins_add);
}

Task<> MapController::OnClickClaimClaimRuby(std::function<void(uint64_t)> claimed) {
  auto answer = co_await MapClaimRubyServerData::Request();
  if (!answer) {
    claimed(0);  // so that the caller updates the screen anyway
    co_return;
  }

  SetFromRubyCollect(OwnState(), *answer);
  claimed(answer->ruby_add);
}
