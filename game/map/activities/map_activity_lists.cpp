#include "game/map/activities/map_activity_lists.h"

#include "engine/ui/ref_helpers.h"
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
constexpr float pierScale = 0.5f;

// Kinds that aren't listed come first.
ptrdiff_t SortingIndex(MapIconType kind) {
  using enum MapIconType;
  constexpr MapIconType order[] = {baza,      boss,          enemy_workshop, gadget,         equipment,
                                   gold_mine, gadget_rare,   equipment_rare, gold_mine_rare, takeover_main,
                                   takeover,  invasion_boss, invasion};
  auto found = std::ranges::find(order, kind);
  return found == std::end(order) ? 0 : found - order + 1;
}
}  // namespace

List<Ptr<Globalmap>> MapActivityItem::OpenPlaces(const MainPack& main) {
  auto places = AppSettings::Map()->globalmap;
  std::erase_if(places, [&](const auto& place) {
    return place->level > main.profile->level || main.GetGmDatumById(place->id) ||
           place->MapType() == ::MapType::ruby_mine;
  });
  return places;
}

List<Ptr<TimeActivity>> MapActivityItem::LiveActivities(const MainPack& main) {
  auto activities = main.time_activities_new;
  std::erase_if(activities, [&](const auto& activity) {
    return activity->GetExpTime() < 1 || main.GetGmDatumById(activity->glo_id);
  });
  return activities;
}

void MapActivityItem::SortByKind(Rows& rows) {
  std::ranges::sort(rows, {}, [](const auto& row) { return SortingIndex(row->_mapType); });
  for (const auto& row : rows) row->object().moveLast();
}

void MapActivityItem::DestroyAll(Rows& rows) {
  for (const auto& row : std::exchange(rows, {}))
    if (row) row->DeInit();
}

void MapActivityItem::Init(const Ptr<Globalmap>& place) {
  _objectInfo->Init(nullptr, place);
  ShowKind(place->MapIconType());
}

void MapActivityItem::Init(const Ptr<TimeActivity>& activity, Ended ended) {
  _objectInfo->Init(activity);
  ShowKind(activity->MapIconType());
  if (ended) CountDown(activity->GetExpTime(), std::move(ended));
}

void MapActivityItem::InitNextTime(const Ptr<TimeActivity>& activity, Ended ended) {
  NextTime = activity->GetNextTime();
  _objectInfo->Init(activity, activity->MapNextType());
  _objectInfo->MapObjectPad()->ShowLevelPad(false);
  ShowKind(activity->MapNextType());
  CountDown(NextTime, std::move(ended));
}

void MapActivityItem::ShowKind(MapIconType kind) {
  _mapType = kind;
  object().name = nameOf(kind);
  if (kind == MapIconType::takeover_main) _objectInfo->SetScaleMapObject(pierScale);
  if (_battleButton) SetPlayButton(kind);
  show(_lockLabelSwitch, false);
  ShowTimer(false);
}

void MapActivityItem::CountDown(int seconds, Ended ended) {
  ShowTimer(true);
  _timerItem->SetEndTimeAction(std::move(ended));
  _timerItem->Init(seconds);
}

void MapActivityItem::ShowLockLevel(int level) {
  show(_lockLabelSwitch, true);
  if (_lockLabelText) _lockLabelText->SetValue(level);
}

void MapActivityItem::ShowBattleButton(bool state) { show(_battleButton, state); }

void MapActivityItem::ShowTimer(bool state) { show(_timerSwitch, state); }

void MapActivityItem::ShowTarget(bool state) { show(_targetSwitch, state); }

void MapActivityItem::SetClickInfo(std::function<void(int)> action) { _objectInfo->SetClickInfo(std::move(action)); }

void MapActivityPanel::Init(const Ptr<MainPack>& main) {
  _main = main;
  MapActivityItem::DestroyAll(_activityItems);
  show(_listSwitch, true);
  for (const auto& activity : MapActivityItem::LiveActivities(*main)) {
    auto row = AddRow();
    row->Init(activity, [this, row] { EndActivity(row); });
  }
  for (const auto& place : MapActivityItem::OpenPlaces(*main)) AddRow()->Init(place);
  for (const auto& row : _activityItems) row->SetClickInfo([this](int id) { CallIfSet(_clickInfo, id); });
  MapActivityItem::SortByKind(_activityItems);
  ShowWait();
}

Ref<MapActivityItem> MapActivityPanel::AddRow() {
  auto row = _activityItems.emplace_back(_itemPrefab.instantiate(_container));
  row->ShowTarget(true);
  return row;
}

void MapActivityPanel::EndActivity(const Ref<MapActivityItem>& row) {
  std::erase(_activityItems, row);
  row->DeInit();
  ShowWait();
}

// With nothing to fight for it tells when there will be.
void MapActivityPanel::ShowWait() {
  show(_infoSwitch, _activityItems.empty());
  if (!_activityItems.empty()) return;
  std::optional<int> wait;
  for (const auto& activity : _main->time_activities_new)
    if (int next = activity->GetNextTime(); next > 0) wait = std::min(wait.value_or(next), next);
  int firstLevel = AppSettings::Global()->globalmap_timeactivities_from_level.common;
  _infoSwitch->setText(wait ? JsonLocalization::Localize("Popup.Main.Map.activity_time_label")
                       : _main->profile->level < firstLevel ? LocalizeKey::GetLockActivity(firstLevel)
                                                            : "");
  show(_timerItemWait, wait.has_value());
  if (!wait) return;
  _timerItemWait->SetEndTimeAction([this] { ShowWait(); });          // the map is on its way
  _timerItemWait->Init(*wait);
}
