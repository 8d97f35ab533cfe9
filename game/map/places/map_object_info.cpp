#include "game/map/places/map_object_info.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/map_setting.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/events/game_event_controller.h"
#include "game/map/places/map_object_parts.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/resource_bar.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(MapObjectInfo);

void MapObjectInfo::Init(const Ptr<GmDatum>& mine, const Ptr<Globalmap>& place) {
  _serverData = mine;
  _configData = place;
  _main = MainServerData::Own();
  _onClickInfo = nullptr;
  if (place) id = place->id;

  UpdateData();
}

// Shows the place as it is now in the player's state.
void MapObjectInfo::UpdateData() {
  if (!_configData) return;

  RefreshServerData();
  _isComplete = _serverData != nullptr;

  show(_timerSwitch, false);
  show(_mapResourceCollect, false);
  show(_mapObjectPad, true);

  // Normally, the player can't win the ruby mine: it is open while he has premium. But if the server sends the mine
  // as a won place, the mine looks like every won place.
  bool dependsOnPremium = _configData->MapType() == MapType::ruby_mine && !_isComplete;
  if (dependsOnPremium) SetRubyMine();
  else ShowPlace();
}

// Gets the record of the player's mine again, because each answer of the server replaces all records.
void MapObjectInfo::RefreshServerData() {
  if (!_serverData) return;

  auto currentRecord = _main->GetGmDatumById(id);
  if (currentRecord) _serverData = currentRecord;
}

// Shows a place that the player has won, or for which he can fight.
void MapObjectInfo::ShowPlace() {
  // The model depends on whether the player has won the place. It never has to be replaced, because the player wins
  // places in battles, and the game creates a new map after each battle.
  if (!_isSetObject) {
    _isSetObject = true;
    _mapObject = ::MapObject::Create(*_configData, _isComplete, _mapObjectContainer);
  }
  SetName(::MapObjectPad::NameOf(*_configData, _isComplete));
  if (_isComplete) ShowHeld();
  else ShowOpponent(_configData->level, _configData->MapIconType());
}

// Shows a place that the player has won.
void MapObjectInfo::ShowHeld() {
  IndicatorExtensions::Show(_attackIndicator, false);

  bool isBeatenBoss = _configData->MapType() == MapType::boss;
  if (isBeatenBoss) {
    show(_mapObjectPad, false);  // a beaten boss has no level, no upgrades and no coins
    return;
  }

  setText(_ownLevelText, LocalizeKey::GetLevel(_main->profile->level));
  _mapObjectPad->ShowUpgradeLabel(CanBuyUpgrade());
  _mapObjectPad->ShowHeld(*_serverData);
  if (_mapResourceCollect) _mapResourceCollect->InitCoins(_serverData);
}

bool MapObjectInfo::CanBuyUpgrade() const {
  const auto& mine = *_serverData;
  bool isMainBase = _configData->MapType() == MapType::main_baza;
  bool hasUpgrade = mine.IsAllowMineUpgrade() || (isMainBase && mine.IsAllowStorageUpgrade());
  bool canPay = _main->profile->coins >= mine.upgrade_c_mine;  // this ignores the price of more storage
  return hasUpgrade && canPay;
}

// Shows a place or an activity for which the player can fight: the opponent's level and the prize. If the player's
// own level is high enough, also shows a red dot.
void MapObjectInfo::ShowOpponent(int level, MapIconType kind) {
  _mapObjectPad->ShowOpponent(level);
  showSprite(_fightPrize, MapSetting::Map().GetPrize(kind));
  if (_prizeText) _prizeText->setText(JsonLocalization::Localize("Popup.Main.Map.prize." + nameOf(kind)));
  IndicatorExtensions::Show(_attackIndicator, _main->profile->level >= level);
}

// Shows a timed activity, or announces the next one. The server doesn't send a record of the next activity. So the
// caller passes the record of the running activity, and the kind of the next one as `icon`.
void MapObjectInfo::Init(const Ptr<TimeActivity>& activity, MapIconType icon) {
  bool announcesNext = icon != MapIconType::none;
  ShowActivity(activity, /*kind=*/announcesNext ? icon : activity->MapIconType());
}

// Shows a timed activity with the model and the name of this kind.
void MapObjectInfo::ShowActivity(const Ptr<TimeActivity>& activity, MapIconType kind) {
  _serverActivityData = activity;
  _main = MainServerData::Own();
  id = activity->glo_id;

  show(_mapResourceCollect, false);
  ShowOpponent(activity->level, kind);
  if (!_isSetObject) {  // a view always shows the same kind of activity, so it needs only one model
    _isSetObject = true;
    _mapObject = ::MapObject::Create(GameSetting::Map().Get(kind), _mapObjectContainer);
  }
  SetName(LocalizeKey::GetMapObjectName(nameOf(kind)));
  ShowCountdown(activity->GetExpTime(), [this] { DeInit(); });
}

void MapObjectInfo::ShowCountdown(int seconds, std::function<void()> endAction) {
  if (!_timerItem) return;

  _timerItem->SetEndTimeAction(std::move(endAction));
  _timerItem->Init(seconds);
  show(_timerSwitch, seconds > 0);
}

// Shows the name of an object that has no level, such as the arena, in the colours for such objects.
void MapObjectInfo::ShowSpecial(MapType kind) {
  _mapObjectPad->ShowLevelPad(false);
  _mapObjectPad->SetSpecialColor();
  SetName(LocalizeKey::GetMapObjectName(nameOf(kind)));
}

void MapObjectInfo::SetRubyMine() {
  const auto& main = *MainServerData::Own();
  bool hasPremium = main.premium && main.premium->HasPremium();

  ShowSpecial(MapType::ruby_mine);
  SetLock(!hasPremium);
  if (_mapResourceCollect) _mapResourceCollect->InitRuby(main);

  // The player gets premium when he has won the last battle of his chapter. Each won battle brings him to the next
  // level. So the lock shows the level that he reaches by this battle.
  if (main.campaign_data) {
    int levelOfLastBattle = main.campaign_data->last_camp;
    setText(_openLevelText, LocalizeKey::GetLevel(levelOfLastBattle + 1));
  }
  if (_attackIndicator) _attackIndicator->Add<MapRubyMineSignal>();
}

void MapObjectInfo::SetArenaTickets(bool hasFreeTickets) {
  ShowSpecial(mapType);
  show(_mapResourceCollect, hasFreeTickets);
  if (_mapResourceCollect && hasFreeTickets) _mapResourceCollect->InitTickets();
  if (_attackIndicator) AddArenaSignals(*_attackIndicator);
}

void MapObjectInfo::AddArenaSignals(IndicatorComponent& indicator) {
  indicator.Add<MapArenaFreeTicketsSignal, MapArenaStartSignal, QuestsArenaIndicatorSignal, QuestsArenaAwardFirstSignal,
                QuestsArenaAwardSecondSignal, QuestsArenaAwardThirdSignal, QuestsArenaAwardMainSignal,
                QuestsArenaNewQuestSignal>();
}

void MapObjectInfo::InitEvent(const Ptr<MainPack>& main) {
  _main = main;
  UpdateEvent();
}

// Shows the event, or hides the view if there is no event. While the view is visible, this function is called again
// each time the event changes its state.
void MapObjectInfo::UpdateEvent() {
  auto& event = *_main->current_event;
  bool hasEvent = event.State() != EventState::none;
  object().setActive(hasEvent);
  if (!hasEvent) {
    event.StateTimerAction.remove(this);
    return;
  }

  event.StateTimerAction.add(this, &MapObjectInfo::UpdateEvent);  // replaces the subscription of an earlier call
  if (GameEventController::IsAvailable) SetName(GameEventController::GetMapObjectName());
  if (_mapResourceCollect) _mapResourceCollect->InitEvent(_main);
  ShowCountdown(event.GetExpTime(), /*endAction=*/{});

  // In spite of its name, this red dot isn't only for fights. For example, it also announces free spins.
  if (_attackIndicator) {
    _attackIndicator->Add<EventFreeJoinSignal, EventNewChestSignal, EventClaimFreeSpinSignal, EventFreeSpinSignal>();
  }
}

void MapObjectInfo::InitDuels(const Ptr<MainPack>& main) {
  _main = main;
  UpdateDuels();
}

void MapObjectInfo::UpdateDuels() {
  object().setActive(true);
  ShowCountdown(_main->duel->TillEndTime(), [this] { show(_timerSwitch, false); });
  if (_attackIndicator) _attackIndicator->Add<DuelsBattleSignal, DuelsNewRivalSignal>();
}

void MapObjectInfo::SetClickInfo(std::function<void(int)> action) {
  bool isBeatenBoss = _serverData && _configData && _configData->MapType() == MapType::boss;
  if (isBeatenBoss) _onClickInfo = nullptr;
  else _onClickInfo = std::move(action);
}

void MapObjectInfo::SetClickClaimCoins(const std::function<void(int)>& action) {
  if (!_serverData) return;
  SetClickClaimCollect([action, mineId = _serverData->glo_id] { action(mineId); });
}

void MapObjectInfo::SetClickClaimCollect(std::function<void()> action) {
  if (_mapResourceCollect) _mapResourceCollect->SetClickAction(std::move(action));
}

void MapObjectInfo::clicked(const Pointer&) { CallIfSet(_onClickInfo, id); }

// Lets the claimed coins fly from the bubble to their counter. Then the bubble shows what is left in the mine.
void MapObjectInfo::UpdateIndicatorCoins(uint64_t claimedCoins) {
  if (!_mapResourceCollect) return;

  if (claimedCoins > 0) {
    ResourceBar::FlyToResource(ResourceType::coins, _mapResourceCollect->CoinsTransform(), claimedCoins);
  }

  auto mine = MainServerData::Own()->GetGmDatumById(id);
  _serverData = mine;
  if (mine) _mapResourceCollect->InitCoins(mine);
}

void MapObjectInfo::FlyRubyToResource(uint64_t rubies) {
  if (!_mapResourceCollect || rubies == 0) return;
  ResourceBar::FlyToResource(ResourceType::ruby, _mapResourceCollect->CoinsTransform(), rubies);
}

void MapObjectInfo::ChangeSpriteOrder(bool isSelected) {
  object().setSorting(isSelected ? spriteOrderActive : spriteOrder);
}

void MapObjectInfo::SetScaleMapObject(float factor) {
  if (sprite) sprite->setScale(sprite->scale() * factor);
}

void MapObjectInfo::SetLock(bool state) { show(_lockSwitch, state); }

void MapObjectInfo::SetName(const Text& name) { setText(_objectNameText, upperCase(name)); }

// Destroys this view, because its activity has ended.
void MapObjectInfo::DeInit() {
  DestroyActivityAction();
  Delete();
}
