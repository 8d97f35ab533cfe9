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
MainPack& Mine() { return *MainServerData::Own(); }

// The coins of one place; nothing when the server hasn't given them.
Task<std::optional<uint64_t>> Claim(int id) {
  auto form = make<MapClaimResourcePost>();
  form->id = id;
  auto answer = co_await MapClaimResourceSendServerData::Request(form);
  if (!answer) co_return std::nullopt;
  SetFromClaim(Mine(), *answer, id);
  co_return answer->coins_add;
}

Task<Ptr<MapUpgradePack>> Upgrade(int id, const Text& what) {
  return MapUpgradeSendServerData::Request(make<MapUpgradePost>(MapUpgradePost{.id = id, .what = what}));
}

Task<Ptr<ChestPreviewPack>> Preview(const Text& chest, int level, int number = -1) {
  auto form = make<ChestPreviewPost>(chest, level);
  form->no = number;
  return ChestPreviewSendServerdata::Request(form);
}

// What the buttons of a place's popup do. An activity's may lie over it by the time of the answer, or it may be closed.
Task<> OnClickClaim(int id, Ref<MapObjectPopup> popup) {
  auto coins = co_await Claim(id);
  if (popup) popup->ResetMining(coins.value_or(0));
}

Task<> OnClickUpgradeMining(int id, Ref<MapObjectPopup> popup) {
  auto answer = co_await Upgrade(id, "mine");
  if (!answer) co_return;
  SetFromUpgradeMine(Mine(), id, *answer);
  if (popup) popup->UpdateUpgradePanel();
}

Task<> OnClickUpgradeStorage(int id, Ref<MapObjectPopup> popup) {
  auto answer = co_await Upgrade(id, "capacity");
  if (!answer) co_return;
  SetFromUpgradeStorage(Mine(), id, *answer);
  if (popup) popup->UpdateUpgradePanel();
}
}  // namespace

Task<> MapController::Init(int id, Ref<MainMapPage> page, BattleAction battle) {
  _page = page;
  if (auto place = AppSettings::Map()->GetById(id)) co_await OpenPlace(place, battle);
  if (auto activity = Mine().GetTimeActiveById(id)) co_await OpenActivity(activity, battle);
}

Task<> MapController::OpenPlace(Ptr<Globalmap> place, BattleAction battle) {
  if (place->MapType() == MapType::ruby_mine) {
    auto grotto = PopupManager::Open<MapRubyMinePopup>(true);
    if (!grotto) co_return;
    grotto->Init(place);
    grotto->SetClickClaimRuby(
        [](std::function<void(uint64_t)> claimed) { run(OnClickClaimClaimRuby(std::move(claimed))); });
    co_return;
  }
  Ptr<ChestPreviewPack> preview;
  if (place->MapType() == MapType::boss) preview = co_await Preview(place->chest_key, place->level, place->chest_no);
  int id = place->id;
  auto popup = OpenPopup(id, false, battle);
  if (!popup) co_return;
  popup->SetClickClaim([id, popup] { run(OnClickClaim(id, popup)); });
  popup->SetClickUpgradeMining([id, popup] { run(OnClickUpgradeMining(id, popup)); });
  popup->SetClickUpgradeStorage([id, popup] { run(OnClickUpgradeStorage(id, popup)); });
  popup->Init(Mine().GetGmDatumById(id), place, preview);
}

Task<> MapController::OpenActivity(Ptr<TimeActivity> activity, BattleAction battle) {
  auto kind = activity->MapIconType();
  Ptr<ChestPreviewPack> preview;
  if (kind != MapIconType::enemy_workshop && kind != MapIconType::jewelry)
    preview = co_await Preview(activity->type_, activity->level);
  auto popup = OpenPopup(activity->glo_id, true, battle);
  if (!popup) co_return;
  if (kind == MapIconType::enemy_workshop) popup->InitWorkshop(activity);
  else if (kind == MapIconType::jewelry) popup->InitJewelry(activity);
  else popup->Init(activity, preview);
}

// None when the player has left the map meanwhile.
Ref<MapObjectPopup> MapController::OpenPopup(int id, bool isActivity, const BattleAction& battle) {
  auto popup = _page && _page->IsShow() ? PopupManager::Open<MapObjectPopup>() : nullptr;
  if (!popup) return nullptr;
  popup->SetClickBattle([battle, id](std::function<void()> close) { battle(id, std::move(close)); });
  popup->CloseAction.add(this, [this, id, isActivity](Ref<Popup>) { ClosePopup(id, isActivity); });
  Select(id, isActivity, true);
  return popup;
}

void MapController::Select(int id, bool isActivity, bool state) {
  if (_page) isActivity ? _page->SelectMapTimeObject(id, state) : _page->SelectMapObject(id, state);
}

Task<> MapController::OnClickClaimMap(int id, Ref<MainMapPage> page) {
  auto coins = co_await Claim(id);
  if (coins && page) page->AfterClaimCoins(id, *coins);
}

Task<> MapController::OnClickClaimMapAll(Ref<MainMapPage> page) {
  auto answer = co_await MapClaimAllServerData::Request();
  if (!answer) co_return;
  SetFromMapAllCollect(Mine(), *answer);
  if (page) page->AfterClaimCollect(answer->coins_add);
}

Task<> MapController::OnClickClaimClaimRuby(std::function<void(uint64_t)> claimed) {
  auto answer = co_await MapClaimRubyServerData::Request();
  if (!answer) co_return claimed(0);
  SetFromRubyCollect(Mine(), *answer);
  claimed(answer->ruby_add);
}
