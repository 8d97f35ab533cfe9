#include "game/events/moon/event_map.h"

#include <ranges>

#include "engine/core/language.h"
#include "engine/core/log.h"
#include "engine/draw/view.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/text/json_localization.h"
#include "game/events/event_awards.h"
#include "game/events/game_event_controller.h"
#include "game/events/moon/moon_answers.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(EventMapObject);
DESCRIBE_COMPONENT(EventMapPanel);

namespace {
// The state of all places where the player can't fight yet, and not only of the next one.
constexpr auto locked = EvenMapState::next;
}  // namespace

Text EventMapObject::TitleOf(const EventMapInfo& info) {
  const char* kind = "base";
  if (info.IsBoss()) kind = "boss";
  else if (info.IsFirstMiniboss() || info.IsSecondMiniboss()) kind = "miniboss";
  return JsonLocalization::Localize(fmt::format("EventMapObject.{}.{}", GameEventController::Key(), kind));
}

// Shows one place of the event's map. The place looks different if the player has won there, if he can fight there
// now, and if he can't fight there yet. Some places also need the event pass.
void EventMapObject::Init(const MoonPack& progress, const HuntSettingData& eventsFile, MainPack& main) {
  auto info = eventsFile.GetMapInfoByKey(_keyword);
  if (!info) {
    HidePads();
    return logError("not mapInfo: " + _keyword);  // the template has a place that isn't in the event's file
  }

  int lastWonId = info->IsCommon() ? progress.common_id : progress.eventpass_id;
  _state = eventsFile.GetStateMapByKeyword(_keyword, lastWonId);
  bool needsPass = !info->IsCommon() && !main.current_event->HasEventPass();
  if (needsPass) _state = locked;

  ShowPicture(*info);
  ShowPads(info->IsCommon());
  ShowTexts(*info, needsPass);
  auto awards = AwardsForPlayer(info->awards, main);
  ShowPrize(awards);
  ShowTreasure(awards);
  setClick(_button, this, [this] { OnClick(); });
  setClick(_fightButton, this, [this] { OnClick(); });
}

// Shows the title and the number of the place, or a tick if the player has won its battle.
void EventMapObject::ShowTexts(const EventMapInfo& info, bool needsPass) {
  bool isComplete = _state == EvenMapState::complete;
  show(_premiumNotActiveSwitches, needsPass);
  show(_completeCheckSwitch, isComplete);
  show(_headerSwitch, !isComplete);
  show(_numberText, !isComplete && !needsPass);
  for (const auto& header : _headerText) header->setText(upperCase(TitleOf(info)));
  for (const auto& number : _numberText) number->setText(std::to_string(info.id));
}

// Shows the first award of the place, if the player can fight there now. He sees all awards when he taps the place.
void EventMapObject::ShowPrize(const List<EventAward>& awards) {
  auto [type, amount] = awards.empty() ? EventAward() : awards.front();
  _prizePad->Init(type);
  _prizePad->Set(amount);

  bool canFightHere = _state == EvenMapState::current;
  show(_prizePad, canFightHere && amount > 0);
}

// Shows how many rubies the player can win here. Only one place of the map has a heap of rubies, and so a
// `_treasurePad`.
void EventMapObject::ShowTreasure(const List<EventAward>& awards) {
  if (!_treasurePad) return;

  auto rubies = std::ranges::find(awards, AwardType::ruby, &EventAward::type);
  bool hasTreasure = _state != EvenMapState::complete && rubies != awards.end();
  show(_treasurePad, hasTreasure);
  if (hasTreasure) _treasurePad->Init(ResourceType::ruby, rubies->amount);
}

// Handles a tap on the place. The player can also tap a place where he can't fight yet, to see its awards.
void EventMapObject::OnClick() {
  bool isComplete = _state == EvenMapState::complete;
  if (!isComplete && _clickAction) _clickAction(_keyword);
}

void EventMapObject::ShowPicture(const EventMapInfo& info) {
  if (_state == EvenMapState::complete) _picture = _completeSwitch;
  else if (info.IsBoss()) _picture = _bossSwitch;
  else if (info.IsFirstMiniboss()) _picture = _firstMinibossSwitch;
  else if (info.IsSecondMiniboss()) _picture = _secondMinibossSwitch;
  else _picture = _baseSwitch;

  for (const auto& picture : {_completeSwitch, _bossSwitch, _firstMinibossSwitch, _secondMinibossSwitch, _baseSwitch})
    show(picture, picture == _picture);

  _button->object().setSize(_picture->size());
}

void EventMapObject::HidePads() {
  show(_premiumNotActiveSwitches, false);
  show(_passivePadSwitches, false);
  show(_premiumPadSwitches, false);
  show(_passivePremiumPadSwitches, false);
}

// Marks the place if the player can fight there now, and shades the place if he can't fight there yet. `isCommon`
// is false if the place needs an event pass.
void EventMapObject::ShowPads(bool isCommon) {
  bool isCurrent = _state == EvenMapState::current;
  show(_indicator, isCurrent);
  show(_currentSwitches, isCurrent);

  bool isLocked = _state == locked;
  show(_aheadSwitches, isLocked);
  for (const auto& shade : _shades) shade->setEnabled(isLocked);

  ShowGround(isCommon, isCurrent);
}

// Shows the ground below the picture. It is active if the player can fight there now. The active ground of common
// places needs no switch: the template always shows it, and the other grounds cover it.
void EventMapObject::ShowGround(bool isCommon, bool isCurrent) {
  const auto& passiveCommonGround = _passivePadSwitches;
  const auto& activePassGround = _premiumPadSwitches;
  const auto& passivePassGround = _passivePremiumPadSwitches;

  show(passiveCommonGround, isCommon && !isCurrent);
  show(activePassGround, !isCommon && isCurrent);
  show(passivePassGround, !isCommon && !isCurrent);
}

float EventMapObject::Height() const {
  const auto& picture = _picture ? _picture : _baseSwitch;
  return picture->size().y;
}

void EventMapPanel::Init(MainPack& main, const MoonPack& progress, const HuntSettingData& eventsFile) {
  // The page with the map is still hidden, so search for hidden places, too.
  _mapObjects = object().all<EventMapObject>(/*alsoHidden=*/true);

  // Remove the places that the template switches off. isShown() returns true for all others, although the page
  // around them is hidden.
  std::erase_if(_mapObjects, [](const auto& mapObject) { return !isShown(mapObject); });

  for (const auto& mapObject : _mapObjects) mapObject->Init(progress, eventsFile, main);
}

void EventMapPanel::SetClick(const std::function<void(const Text&)>& action) {
  for (const auto& mapObject : _mapObjects) mapObject->SetClick(action);
}

Ref<EventMapObject> EventMapPanel::GetCurrentMapObject() const {
  for (const auto& mapObject : _mapObjects)
    if (mapObject->MapState() == EvenMapState::current) return mapObject;
  return nullptr;
}

Ref<EventMapObject> EventMapPanel::GetLastCompleteObject() const {
  for (const auto& mapObject : _mapObjects | std::views::reverse)
    if (mapObject->MapState() == EvenMapState::complete) return mapObject;
  return nullptr;
}
