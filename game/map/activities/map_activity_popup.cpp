#include "game/map/activities/map_activity_popup.h"

#include "engine/draw/label.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/find.h"
#include "game/core/while_alive.h"
#include "game/map/places/map_object_info.h"
#include "game/player/main_pack.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(MapActivityPopup);

namespace {
// Calls `ended` when the activity of a row ends, also while the popup that contains the row is hidden. Does nothing
// if the row has been destroyed before.
Task<> WaitForEnd(Ref<MapActivityItem> row, int seconds, std::function<void()> ended) {
  co_await realSeconds(seconds);
  if (row) ended();
}

// Returns whether any activity on the map will be followed by one of this kind.
bool ComesNext(MapIconType kind, const MainPack& main) {
  return std::ranges::any_of(main.time_activities_new,
                             [kind](const auto& activity) { return activity->MapNextType() == kind; });
}

// Creates an activity for a row that shows a locked kind. The server sends no activities of locked kinds.
Ptr<TimeActivity> LockedActivity(MapIconType kind, int level) {
  return make<TimeActivity>(TimeActivity{.type_ = nameOf(kind), .level = level});
}
}  // namespace

void MapActivityPopup::Init(const Ptr<MainPack>& main, const MapController::BattleAction& battle) {
  _main = main;
  _clickBattleAction = battle;
  ShowAll();
}

void MapActivityPopup::ShowAll() {
  MapActivityItem::DestroyAll(_activityItems);
  MapActivityItem::DestroyAll(_activityItemsNext);
  ShowOwnLevel();
  ListLive();
  ListComing();
  ListLocked();
}

// Shows the player's level, because it decides which opponents he can beat. If his level is too low for all
// activities, shows instead how he reaches the level that opens the first ones.
void MapActivityPopup::ShowOwnLevel() {
  int level = _main->profile->level;
  int firstLevel = AppSettings::Global()->globalmap_timeactivities_from_level.OpenLevel();
  bool isLocked = level < firstLevel;

  Text key = isLocked ? "activity_locked_review" : "activity_review";
  _reviewText->setText(JsonLocalization::Localize("Popup.Main.Map." + key, {level, firstLevel}));
}

Ref<MapActivityItem> MapActivityPopup::AddRow(MapActivityItem::Items& rows) {
  auto row = _itemPrefab.instantiate(_activityItemContainer);
  rows.push_back(row);
  row->ShowBattleButton(false);
  return row;
}

// Lists the places and activities for which the player can fight now, each with a battle button.
void MapActivityPopup::ListLive() {
  for (const auto& place : MapActivityItem::OpenPlaces(*_main)) ShowFight(AddRow(_activityItems), place);
  for (const auto& activity : MapActivityItem::LiveActivities(*_main)) ShowFight(AddRow(_activityItems), activity);

  MapActivityItem::SortByKind(_activityItems);
  EnlargeFirst();
}

void MapActivityPopup::ShowFight(const Ref<MapActivityItem>& row, const Ptr<Globalmap>& place) {
  row->Init(place);
  OfferBattle(*row, place->id);
}

void MapActivityPopup::ShowFight(const Ref<MapActivityItem>& row, const Ptr<TimeActivity>& activity) {
  row->Init(activity, /*ended=*/{});
  OfferBattle(*row, activity->glo_id);
  row->ShowTimeLeft(activity->GetExpTime());

  // When the activity ends, the popup shows all lists again.
  run(WaitForEnd(row, activity->GetExpTime(), WhileAlive(this, &MapActivityPopup::ShowAll)));
}

// Replaces the first row of the list by a large view above the list. If the list is empty, shows a text there.
void MapActivityPopup::EnlargeFirst() {
  show(_talkSwitch, _activityItems.empty());
  if (_activityItems.empty()) return;

  auto firstRow = _activityItems.front();
  int id = firstRow->MapObjectInfo()->Id();
  firstRow->DeInit();  // destroys the row

  auto largeView = _leadPrefab.instantiate(_leadPlace);
  _activityItems.front() = largeView;

  // The id belongs either to a place or to an activity.
  auto place = FindFirst(MapActivityItem::OpenPlaces(*_main), [id](const auto& open) { return open.id == id; });
  if (place) {
    ShowFight(largeView, place);
    return;
  }

  auto activity =
      FindFirst(MapActivityItem::LiveActivities(*_main), [id](const auto& live) { return live.glo_id == id; });
  ShowFight(largeView, activity);
}

void MapActivityPopup::OfferBattle(MapActivityItem& row, int id) {
  row.ShowBattleButton(true);
  row.SetClickBattle([this, id] { _clickBattleAction(id, WhileAlive(this, &MapActivityPopup::Close)); });
}

// Lists the activities that begin later, in the order of their start.
void MapActivityPopup::ListComing() {
  for (const auto& activity : _main->time_activities_new) {
    bool hasNext = activity->GetNextTime() > 0;
    if (!hasNext) continue;

    auto row = AddRow(_activityItemsNext);
    auto destroyRow = [row] { row->DeInit(); };
    row->InitNextTime(activity, /*begun=*/destroyRow);
  }

  std::ranges::sort(_activityItemsNext, {}, [](const auto& row) { return row->NextTime; });

  // Bring the rows on the screen into the same order, by moving one after the other to the end.
  for (const auto& row : _activityItemsNext) row->object().moveLast();
}

// Lists the kinds of activities for which the player's level is too low, with the level that they need.
// ListComing() has already added a row for each activity that comes next, so these kinds are left out here.
void MapActivityPopup::ListLocked() {
  for (auto kind : _lockList) {
    int level = AppSettings::Global()->globalmap_timeactivities_from_level.Level(kind);
    bool isLocked = _main->profile->level < level;
    bool isAmongComing = ComesNext(kind, *_main);
    bool mustList = isLocked && !isAmongComing;
    if (!mustList) continue;

    auto row = AddRow(_activityItemsNext);
    row->Init(LockedActivity(kind, level), /*ended=*/{});
    row->ShowLockLevel(level);
    row->ShowTarget(false);  // hides the badge with the level, which would say the same again
  }
}
