#include "game/map/activities/map_activity_lists.h"

#include "engine/motion/changes.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/scroll_view.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/call.h"
#include "game/map/places/map_object_info.h"
#include "game/map/places/map_object_parts.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(MapActivityItem);
DESCRIBE_COMPONENT(MapActivityPanel);

namespace {
constexpr float mainBaseScale = 0.5f;
constexpr float scaleWithoutIsland = 1.25f;
constexpr double scrollSeconds = 0.2;
constexpr float shortestSwipe = 0.1f;  // a shorter swipe doesn't turn to another item; counted in widths of an item

// Returns the sorting position of this kind of place or activity. Kinds that aren't in the list come first.
ptrdiff_t SortingIndex(MapIconType kind) {
  using enum MapIconType;
  constexpr MapIconType order[] = {baza,      boss,          enemy_workshop, gadget,         equipment,
                                   gold_mine, gadget_rare,   equipment_rare, gold_mine_rare, takeover_main,
                                   takeover,  invasion_boss, invasion};

  auto found = std::ranges::find(order, kind);
  if (found == std::end(order)) return 0;
  return found - order + 1;
}

// Returns the seconds until the next activity begins, or nothing if none will follow.
std::optional<int> SecondsToNextActivity(const MainPack& main) {
  std::optional<int> shortest;
  for (const auto& activity : main.time_activities_new) {
    int seconds = activity->GetNextTime();
    if (seconds > 0) shortest = std::min(shortest.value_or(seconds), seconds);
  }
  return shortest;
}

// Returns how far the list can be scrolled to the side.
float FarthestScroll(const ScrollView& list) { return std::max(list.content().size().x - list.viewSize().x, 0.f); }

// Returns where a list that scrolls sideways should stop, so that its left edge cuts no item. This is at the item
// nearest to `position`, or at the end of the list if that is nearer.
//
// Positions are counted in items. At 1.5, the left edge of the list cuts the second item in the middle. If the
// screen shows 2.6 of 5 items, the end of the list is at 2.4.
float NearestStop(float position, const ScrollView& list, const MapActivityItem::Items& items) {
  if (items.empty()) return 0;

  float end = FarthestScroll(list) / items.front()->object().size().x;
  float wholeItem = std::round(position);
  bool isEndNearer = std::abs(end - position) < std::abs(wholeItem - position);
  return isEndNearer ? end : wholeItem;
}
}  // namespace

List<Ptr<Globalmap>> MapActivityItem::OpenPlaces(const MainPack& main) {
  auto places = AppSettings::Map()->globalmap;
  std::erase_if(places, [&](const auto& place) {
    bool isLocked = place->level > main.profile->level;
    bool isOwned = main.GetGmDatumById(place->id) != nullptr;
    bool isRubyMine = place->MapType() == ::MapType::ruby_mine;  // it is opened by premium, not by a battle
    return isLocked || isOwned || isRubyMine;
  });
  return places;
}

List<Ptr<TimeActivity>> MapActivityItem::LiveActivities(const MainPack& main) {
  auto activities = main.time_activities_new;
  std::erase_if(activities, [&](const auto& activity) {
    bool isOver = activity->GetExpTime() < 1;
    bool isBeaten = main.GetGmDatumById(activity->glo_id) != nullptr;
    return isOver || isBeaten;
  });
  return activities;
}

void MapActivityItem::SortByKind(Items& items) {
  std::ranges::sort(items, {}, [](const auto& item) { return SortingIndex(item->_mapType); });
  for (const auto& item : items) item->object().moveLast();
}

void MapActivityItem::DestroyAll(Items& items) {
  for (const auto& item : std::exchange(items, {})) {
    if (item) item->DeInit();
  }
}

void MapActivityItem::Init(const Ptr<Globalmap>& place) {
  _objectInfo->Init(nullptr, place);
  ShowKind(place->MapIconType());
}

void MapActivityItem::Init(const Ptr<TimeActivity>& activity, Callback ended) {
  _objectInfo->Init(activity);
  ShowKind(activity->MapIconType());
  if (ended) CountDown(activity->GetExpTime(), std::move(ended));
}

// Shows which kind of activity follows the running one, and when. The record of the running activity tells both.
void MapActivityItem::InitNextTime(const Ptr<TimeActivity>& running, Callback begun) {
  auto nextKind = running->MapNextType();
  NextTime = running->GetNextTime();

  _objectInfo->Init(running, nextKind);
  _objectInfo->MapObjectPad()->ShowLevelPad(false);      // the level isn't known yet
  ShowKind(nextKind);
  CountDown(NextTime, std::move(begun));
}

// Prepares the row for this kind of place or activity. The timer stays hidden until CountDown() starts it.
void MapActivityItem::ShowKind(MapIconType kind) {
  _mapType = kind;
  object().name = nameOf(kind);  // tests find the row by this name

  // Scale the models that would be too large or too small for the row. While opponents occupy the main base
  // (`takeover_main`), the row shows this base.
  const auto& model = _objectInfo->MapObject();
  if (kind == MapIconType::takeover_main) _objectInfo->SetScaleMapObject(mainBaseScale);
  else if (model && !model->HasIsland()) _objectInfo->SetScaleMapObject(scaleWithoutIsland);

  // Both functions show how much energy the fight costs. If the row has no button, the player taps the row itself.
  if (_battleButton) SetPlayButton(kind);
  else ShowEnergyPrice(kind);

  show(_lockLabelSwitch, false);
  ShowTimer(false);
}

void MapActivityItem::CountDown(int seconds, Callback atEnd) {
  ShowTimer(true);
  _timerItem->SetEndTimeAction(std::move(atEnd));
  _timerItem->Init(seconds);
}

void MapActivityItem::ShowLockLevel(int level) {
  show(_lockLabelSwitch, true);
  if (_lockLabelText) _lockLabelText->SetValue(level);
}

void MapActivityItem::ShowTimeLeft(int seconds) {
  show(_leaveSwitch, true);
  if (_leaveTimer) _leaveTimer->Init(seconds);
}

void MapActivityItem::ShowBattleButton(bool state) {
  show(_battleButton, state);
  show(_fightSwitch, state);
}

void MapActivityItem::ShowTimer(bool state) { show(_timerSwitch, state); }

void MapActivityItem::ShowTarget(bool state) { show(_targetSwitch, state); }

void MapActivityItem::SetClickInfo(std::function<void(int)> action) { _objectInfo->SetClickInfo(std::move(action)); }

// Lists all activities and places for which the player can fight now.
void MapActivityPanel::Init(const Ptr<MainPack>& main) {
  _main = main;
  MapActivityItem::DestroyAll(_activityItems);
  show(_listSwitch, true);

  for (const auto& activity : MapActivityItem::LiveActivities(*main)) {
    auto item = AddItem();
    item->Init(activity, [this, item] { RemoveItem(item); });
  }
  for (const auto& place : MapActivityItem::OpenPlaces(*main)) {
    auto item = AddItem();
    item->Init(place);
  }

  for (const auto& item : _activityItems) item->SetClickInfo([this](int id) { CallIfSet(_clickInfo, id); });
  MapActivityItem::SortByKind(_activityItems);
  UpdateWaitInfo();  // if the list is empty, says when the next activity begins
}

Ref<MapActivityItem> MapActivityPanel::AddItem() {
  auto item = _itemPrefab.instantiate(_container);
  _activityItems.push_back(item);
  item->ShowTarget(true);
  return item;
}

void MapActivityPanel::RemoveItem(const Ref<MapActivityItem>& item) {
  std::erase(_activityItems, item);
  item->DeInit();
  UpdateWaitInfo();
}

// If the list is empty, shows the time until the next activity, or the level from which there are activities.
void MapActivityPanel::UpdateWaitInfo() {
  show(_infoSwitch, _activityItems.empty());
  if (!_activityItems.empty()) return;

  auto secondsToWait = SecondsToNextActivity(*_main);
  show(_timerItemWait, secondsToWait.has_value());
  if (secondsToWait) ShowWait(*secondsToWait);
  else ShowNeededLevel();
}

void MapActivityPanel::created() {
  _list = _listSwitch->get<ScrollView>();
  _list->onDragBegin.add(this, &MapActivityPanel::OnDragBegin);
  _list->onDragEnd.add(this, &MapActivityPanel::OnDragEnd);
}

void MapActivityPanel::OnDragBegin() {
  _scrolling.kill();
  _itemAtStart = CurrentItem();
}

// Turns to the next item in the direction of the swipe. After a very short swipe, the list returns to where it was.
void MapActivityPanel::OnDragEnd() {
  float position = CurrentItem();
  float distance = position - _itemAtStart;
  if (std::abs(distance) < shortestSwipe) ScrollToItem(NearestStop(_itemAtStart, *_list, _activityItems));
  else ScrollToItem(distance > 0 ? std::ceil(position) : std::floor(position));
}

void MapActivityPanel::ShowWholeItem() { ScrollToItem(NearestStop(CurrentItem(), *_list, _activityItems)); }

// Returns the index of the item at the left edge of the list. The result is 1.5 if the edge cuts the second item in
// the middle.
float MapActivityPanel::CurrentItem() const {
  if (_activityItems.empty()) return 0;
  return -_list->contentPosition().x / _activityItems.front()->object().size().x;
}

void MapActivityPanel::ScrollToItem(float index) {
  if (_activityItems.empty()) return;

  float itemWidth = _activityItems.front()->object().size().x;
  float distance = std::clamp(index * itemWidth, 0.f, FarthestScroll(*_list));
  _scrolling.kill();
  _scrolling = moveXTo(_list->content(), -distance, scrollSeconds);
}

void MapActivityPanel::ShowWait(int seconds) {
  _infoSwitch->setText(JsonLocalization::Localize("Popup.Main.Map.activity_time_label"));

  // When the countdown ends, the activity has begun, but the panel lists it only some seconds later, when the map
  // has been loaded again. During these seconds, UpdateWaitInfo() shows the countdown to the following activity.
  _timerItemWait->SetEndTimeAction([this] { UpdateWaitInfo(); });
  _timerItemWait->Init(seconds);
}

void MapActivityPanel::ShowNeededLevel() {
  int firstLevel = AppSettings::Global()->globalmap_timeactivities_from_level.OpenLevel();
  bool isLocked = _main->profile->level < firstLevel;
  _infoSwitch->setText(isLocked ? LocalizeKey::GetLockActivity(firstLevel) : "");
}
