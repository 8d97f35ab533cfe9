#include "game/events/moon/event_map.h"

#include <ranges>

#include "engine/core/language.h"
#include "engine/core/log.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/text/json_localization.h"
#include "game/events/game_event_controller.h"
#include "game/events/moon/moon_answers.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(EventMapObject);
DESCRIBE_COMPONENT(EventMapPanel);

namespace {
Text TitleOf(const EventMapInfo& info) {
  const char* kind = info.IsBoss() ? "boss" : info.IsFirstMiniboss() || info.IsSecondMiniboss() ? "miniboss" : "base";
  return upperCase(JsonLocalization::Localize(fmt::format("EventMapObject.{}.{}", GameEventController::Key(), kind)));
}
}  // namespace

void EventMapObject::Init(const MoonPack& data, const HuntSettingData& dataInfo, const MainPack& main) {
  for (const auto* pads :
       {&_premiumNotActiveSwitches, &_passivePadSwitches, &_premiumPadSwitches, &_passivePremiumPadSwitches})
    show(*pads, false);
  auto info = dataInfo.GetMapInfoByKey(_keyword);
  if (!info) return logError("not mapInfo: " + _keyword);
  bool needsPass = !info->IsCommon() && main.current_event->PassType() == 0;
  MapState = needsPass ? EvenMapState::next
                       : dataInfo.GetStateMapByKeyword(_keyword, info->IsCommon() ? data.common_id : data.eventpass_id);
  bool isComplete = MapState == EvenMapState::complete;
  ShowKind(*info);
  ShowPads(info->IsCommon());
  show(_premiumNotActiveSwitches, needsPass);
  show(_completeCheckSwitch, isComplete);
  show(_headerSwitch, !isComplete);
  show(_numberText, !isComplete && !needsPass);
  _headerText->setText(TitleOf(*info));
  _numberText->setText(std::to_string(info->id));
  _button->ClickDown([this] {
    if (MapState != EvenMapState::complete && _clickAction) _clickAction(_keyword);
  });
}

void EventMapObject::ShowKind(const EventMapInfo& info) {
  _look = MapState == EvenMapState::complete ? _completeSwitch
          : info.IsBoss()                    ? _bossSwitch
          : info.IsFirstMiniboss()           ? _firstMinibossSwitch
          : info.IsSecondMiniboss()          ? _secondMinibossSwitch
                                             : _baseSwitch;
  for (const auto& look : {_completeSwitch, _bossSwitch, _firstMinibossSwitch, _secondMinibossSwitch, _baseSwitch})
    show(look, look == _look);
  _button->object().setSize(_look->size());
}

void EventMapObject::ShowPads(bool isCommon) {
  bool isCurrent = MapState == EvenMapState::current;
  show(_indicator, isCurrent);
  show(_currentSwitches, isCurrent);
  show(_passivePadSwitches, isCommon && !isCurrent);
  show(_premiumPadSwitches, !isCommon && isCurrent);
  show(_passivePremiumPadSwitches, !isCommon && !isCurrent);
}

float EventMapObject::Height() const { return (_look ? _look : _baseSwitch)->size().y; }

void EventMapPanel::Init(const MainPack& main, const MoonPack& data, const HuntSettingData& dataInfo) {
  _mapObjects = object().all<EventMapObject>(true);        // the page is still hidden
  std::erase_if(_mapObjects, [](const auto& place) { return !isShown(place); });
  for (const auto& place : _mapObjects) place->Init(data, dataInfo, main);
}

void EventMapPanel::SetClick(const std::function<void(const Text&)>& action) {
  for (const auto& place : _mapObjects) place->SetClick(action);
}

Ref<EventMapObject> EventMapPanel::GetCurrentMapObject() const {
  for (const auto& place : _mapObjects)
    if (place->MapState == EvenMapState::current) return place;
  return nullptr;
}

Ref<EventMapObject> EventMapPanel::GetLastCompleteObject() const {
  for (const auto& place : _mapObjects | std::views::reverse)
    if (place->MapState == EvenMapState::complete) return place;
  return nullptr;
}
