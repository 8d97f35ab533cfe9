#include "game/map/places/map_object_info.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"
#include "game/config/files/map_setting_data.h"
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

void MapObjectInfo::UpdateData() {
  if (!_configData) return;
  // Every answer about the map brings new records.
  if (auto fresh = _serverData ? _main->GetGmDatumById(id) : nullptr) _serverData = fresh;
  show(_timerSwitch, false);
  show(_mapResourceCollect, false);
  show(_mapObjectPad, true);
  _isComplete = _serverData != nullptr;
  if (!_isComplete && _configData->MapType() == MapType::ruby_mine) return SetRubyMine();
  if (!std::exchange(_isSetObject, true))
    _mapObject = ::MapObject::Create(*_configData, _isComplete, _mapObjectContainer);
  SetName(::MapObjectPad::NameOf(*_configData, _isComplete));
  _isComplete ? ShowHeld() : ShowOpponent(_configData->level);
}

void MapObjectInfo::ShowHeld() {
  IndicatorExtensions::Show(_attackIndicator, false);
  if (_configData->MapType() == MapType::boss) return show(_mapObjectPad, false);
  const auto& mine = *_serverData;
  bool canGrow =
      mine.IsAllowMineUpgrade() || (mine.IsAllowStorageUpgrade() && _configData->MapType() == MapType::main_baza);
  _mapObjectPad->ShowUpgradeLabel(canGrow && _main->profile->coins >= mine.upgrade_c_mine);
  _mapObjectPad->ShowHeld(mine);
  if (_mapResourceCollect) _mapResourceCollect->InitCoins(_serverData);
}

void MapObjectInfo::ShowOpponent(int level) {
  _mapObjectPad->ShowOpponent(level);
  IndicatorExtensions::Show(_attackIndicator, _main->profile->level >= level);
}

void MapObjectInfo::Init(const Ptr<TimeActivity>& activity, MapIconType icon) {
  if (icon == MapIconType::none) icon = activity->MapIconType();
  _serverActivityData = activity;
  _main = MainServerData::Own();
  id = activity->glo_id;
  show(_mapResourceCollect, false);
  ShowOpponent(activity->level);
  if (!std::exchange(_isSetObject, true))
    _mapObject = ::MapObject::Create(GameSetting::Map().Get(icon), _mapObjectContainer);
  SetName(LocalizeKey::GetMapObjectName(nameOf(icon)));
  ShowCountdown(activity->GetExpTime(), [this] { DeInit(); });
}

void MapObjectInfo::ShowCountdown(int seconds, std::function<void()> endAction) {
  if (!_timerItem) return;
  _timerItem->SetEndTimeAction(std::move(endAction));
  _timerItem->Init(seconds);
  show(_timerSwitch, seconds > 0);
}

void MapObjectInfo::ShowSpecial(MapType kind) {
  _mapObjectPad->ShowLevelPad(false);
  _mapObjectPad->SetSpecialColor();
  SetName(LocalizeKey::GetMapObjectName(nameOf(kind)));
}

void MapObjectInfo::SetRubyMine() {
  const auto& main = *MainServerData::Own();
  ShowSpecial(MapType::ruby_mine);
  SetLock(!main.premium || !main.premium->HasPremium());
  if (_mapResourceCollect) _mapResourceCollect->InitRuby(main);
  if (_attackIndicator) _attackIndicator->Add<MapRubyMineSignal>();
}

void MapObjectInfo::SetArenaTickets(bool hasFreeTickets) {
  ShowSpecial(mapType);
  show(_mapResourceCollect, hasFreeTickets);
  if (_mapResourceCollect && hasFreeTickets) _mapResourceCollect->InitTickets();
  if (_attackIndicator) ListenToArena(*_attackIndicator);
}

void MapObjectInfo::ListenToArena(IndicatorComponent& dot) {
  dot.Add<MapArenaFreeTicketsSignal, MapArenaStartSignal, QuestsArenaIndicatorSignal, QuestsArenaAwardFirstSignal,
          QuestsArenaAwardSecondSignal, QuestsArenaAwardThirdSignal, QuestsArenaAwardMainSignal,
          QuestsArenaNewQuestSignal>();
}

void MapObjectInfo::InitEvent(const Ptr<MainPack>& main) {
  _main = main;
  UpdateEvent();
}

void MapObjectInfo::UpdateEvent() {
  auto& event = *_main->current_event;
  event.StateTimerAction.remove(this);
  object().setActive(event.State() != EventState::none);
  if (event.State() == EventState::none) return;
  event.StateTimerAction.add(this, &MapObjectInfo::UpdateEvent);
  if (GameEventController::IsAvailable) SetName(GameEventController::GetMapObjectName());
  if (_mapResourceCollect) _mapResourceCollect->InitEvent(_main);
  ShowCountdown(event.GetExpTime(), {});
  if (_attackIndicator)
    _attackIndicator->Add<EventFreeJoinSignal, EventNewChestSignal, EventClaimFreeSpinSignal, EventFreeSpinSignal>();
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
  bool isBeaten = _serverData && _configData && _configData->MapType() == MapType::boss;
  _onClickInfo = isBeaten ? nullptr : std::move(action);
}

void MapObjectInfo::SetClickClaimCoins(const std::function<void(int)>& action) {
  if (_serverData) SetClickClaimCollect([action, mine = _serverData->glo_id] { action(mine); });
}

void MapObjectInfo::SetClickClaimCollect(std::function<void()> action) {
  if (_mapResourceCollect) _mapResourceCollect->SetClickAction(std::move(action));
}

void MapObjectInfo::clicked(const Pointer&) { CallIfSet(_onClickInfo, id); }

void MapObjectInfo::UpdateIndicatorCoins(uint64_t coins) {
  if (!_mapResourceCollect) return;
  if (coins != 0) ResourceBar::FlyToResource(ResourceType::coins, _mapResourceCollect->CoinsTransform(), coins);
  _serverData = MainServerData::Own()->GetGmDatumById(id);
  if (_serverData) _mapResourceCollect->InitCoins(_serverData);
}

void MapObjectInfo::FlyRubyToResource(uint64_t rubies) {
  if (_mapResourceCollect && rubies != 0)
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

void MapObjectInfo::DeInit() {
  DestroyActivityAction();
  Delete();
}
