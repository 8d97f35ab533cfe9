#include "game/map/activities/map_activity_popup.h"

#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/core/while_alive.h"
#include "game/player/main_pack.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(MapActivityPopup);

namespace {
// It waits also while another popup hides this one.
Task<> RemoveAfter(Ref<MapActivityItem> row, int seconds) {
  co_await realSeconds(seconds);
  if (row) row->DeInit();
}
}  // namespace

void MapActivityPopup::Init(const Ptr<MainPack>& main, const MapController::BattleAction& battle) {
  _main = main;
  _clickBattleAction = battle;
  MapActivityItem::DestroyAll(_activityItems);
  MapActivityItem::DestroyAll(_activityItemsNext);
  ListLive();
  ListComing();
  ListLocked();
}

Ref<MapActivityItem> MapActivityPopup::AddRow(MapActivityItem::Rows& rows) {
  auto row = rows.emplace_back(_itemPrefab.instantiate(_activityItemContainer));
  row->ShowBattleButton(false);
  return row;
}

void MapActivityPopup::ListLive() {
  for (const auto& place : MapActivityItem::OpenPlaces(*_main)) {
    auto row = AddRow(_activityItems);
    row->Init(place);
    OfferBattle(*row, place->id);
  }
  for (const auto& activity : MapActivityItem::LiveActivities(*_main)) {
    auto row = AddRow(_activityItems);
    row->Init(activity, {});
    OfferBattle(*row, activity->glo_id);
    run(RemoveAfter(row, activity->GetExpTime()));
  }
  MapActivityItem::SortByKind(_activityItems);
}

void MapActivityPopup::OfferBattle(MapActivityItem& row, int id) {
  row.ShowBattleButton(true);
  row.SetClickBattle([this, id] { _clickBattleAction(id, WhileAlive(this, &MapActivityPopup::Close)); });
}

void MapActivityPopup::ListComing() {
  for (const auto& activity : _main->time_activities_new) {
    if (activity->GetNextTime() < 1) continue;
    auto row = AddRow(_activityItemsNext);
    row->InitNextTime(activity, [row] { row->DeInit(); });
  }
  std::ranges::sort(_activityItemsNext, {}, [](const auto& row) { return row->NextTime; });
  for (const auto& row : _activityItemsNext) row->object().moveLast();
}

void MapActivityPopup::ListLocked() {
  for (auto kind : _lockList) {
    int level = AppSettings::Global()->globalmap_timeactivities_from_level.Level(kind);
    bool isComing =
        std::ranges::any_of(_main->time_activities_new, [kind](const auto& one) { return one->MapNextType() == kind; });
    if (isComing || _main->profile->level >= level) continue;
    auto row = AddRow(_activityItemsNext);
    row->Init(make<TimeActivity>(TimeActivity{.type_ = nameOf(kind), .level = level}), {});
    row->ShowLockLevel(level);
  }
}
