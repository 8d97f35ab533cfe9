#include "game/map/main_map_page.h"

#include "engine/app/paint_ahead.h"
#include "engine/draw/view.h"
#include "engine/ui/ref_helpers.h"
#include "game/clans/fort/clan_map_object_info.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/core/call.h"
#include "game/core/find.h"
#include "game/core/roll_dice.h"
#include "game/core/while_alive.h"
#include "game/events/banner_loaders.h"
#include "game/map/activities/map_activity_lists.h"
#include "game/map/places/map_premium_collect.h"
#include "game/map/tiles/map_scrolling.h"
#include "game/map/tiles/tile_map_controller.h"
#include "game/map/tower/map_tower_loader.h"
#include "game/map/tower/tower_controller.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/pvp/duels/banner_duels_loader.h"
#include "game/shell/main_controller.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(MainMapPage);

namespace {
constexpr double scrollSeconds = 0.2;

// Returns the view with this id, or null. Views that have been destroyed are skipped.
Ref<MapObjectInfo> FindById(const List<Ref<MapObjectInfo>>& views, int id) {
  for (const auto& view : views) {
    if (view && view->id == id) return view;
  }
  return nullptr;
}

// Returns whether the view has been destroyed. The view of an activity destroys itself when the activity ends.
bool IsDestroyed(const Ref<MapObjectInfo>& view) { return !view; }

// In a takeover, opponents occupy one of the player's bases for some time. This is either the main base
// (`takeover_main`), or one of the others (`takeover`).
bool IsTakeover(const TimeActivity& activity) {
  auto kind = activity.MapIconType();
  return kind == MapIconType::takeover || kind == MapIconType::takeover_main;
}

// Returns the view that the page's template contains for this place. Logs an error and returns null if there is no
// such view, or if the view is for another type of place.
Ref<MapObjectInfo> FindViewOf(const Globalmap& place, const List<Ref<MapObjectInfo>>& views) {
  auto view = FindById(views, place.id);
  if (!view) {
    logError("Not found mapObject by id: " + std::to_string(place.id));
    return nullptr;
  }
  if (view->mapType != place.MapType()) {
    logError("the map object type does not match by id " + std::to_string(place.id));
    return nullptr;
  }
  return view;
}

// Returns the view of the base that opponents occupy in this takeover. Returns null if the takeover is new, because
// no base has been chosen and saved for it yet.
Ref<MapObjectInfo> SavedBaseOf(const TimeActivity& takeover, const List<Ref<MapObjectInfo>>& views) {
  const auto& saved = AppSettings::MapSave()->alienBase;  // its `id` is the takeover, and its `gid` the base
  bool isSaved = saved && saved->id == takeover.uniq_id;
  return isSaved ? FindById(views, saved->gid) : nullptr;
}

// Called when no base is occupied by opponents. Shows all bases, and removes the saved id of the base that was
// occupied last. That base was hidden, because the map showed the opponents instead.
void EndTakeover(const List<Ref<MapObjectInfo>>& bases) {
  auto save = AppSettings::MapSave();
  if (save->alienBase) save->ClearAlienBase();
  show(bases, true);
}

// Returns whether the activity is at a place that the player owns. The map then shows only the place.
bool IsAtPlaceOfPlayer(const MainPack& main, const TimeActivity& activity) {
  return main.GetGmDatumById(activity.glo_id) != nullptr;
}
}  // namespace

// Paints the map and the icons of all kinds of activities before they are needed, so that the map opens without a
// delay.
Task<> MainMapPage::Preload() {
  co_await paintAhead(Ref<SceneObject>(object()));

  constexpr int lastKind = static_cast<int>(MapIconType::jewelry);  // the last value of the enum
  for (int kind = 0; kind <= lastKind; ++kind) {
    co_await paintAhead(GameSetting::Map().Get(static_cast<MapIconType>(kind)), object());
  }
}

void MainMapPage::Init(const Ptr<MainPack>& main, int lastId) {
  _main = main;
  ShowPlaces();
  ScrollTo(lastId, 0);
}

void MainMapPage::OnRefresh() { ShowPlaces(); }

// Builds the whole map again from the player's present state.
void MainMapPage::ShowPlaces() {
  CollectPlaces();
  RemoveActivities();

  for (const auto& place : AppSettings::Map()->globalmap) InitPoint(place);
  _rubyMineObjectInfo = FirstOfKind(MapType::ruby_mine);
  ConnectClicks();

  // Clouds cover the part of the map that the player hasn't reached. No activity appears there.
  OpenReachedMap();
  PlaceActivities();
  ShowTakeovers();

  _mapActivityPanel->Init(_main);
  _mapActivityButton->ClickDown([this] { CallIfSet(_clickActivityPopupAction); });
  SaveSeenActivities();
  _premiumCollect->Init();
  InitEntrances();
}

void MainMapPage::Show(bool state) {
  auto& mapDataChanged = MainController::Instance().ChangeMapData;
  if (state) mapDataChanged.add(this, &MainMapPage::UpdateData);
  else mapDataChanged.remove(this);

  PopupPage::Show(state);
}

void MainMapPage::OnFront() {
  if (!_main) return;

  for (const auto& view : _mapObjects) view->UpdateData();
  _premiumCollect->Init();
  _mapActivityPanel->ShowWholeItem();
  InitArena();
  InitTower();
}

// --- Places ---

// Collects the views of the permanent places, which are part of the page's template.
void MainMapPage::CollectPlaces() {
  using enum MapType;
  const List<MapType> kindsWithOwnView = {none, arena, clan, eventmap};

  _mapObjects = _mapObjectBox->all<MapObjectInfo>(/*alsoHidden=*/true);
  std::erase_if(_mapObjects,
                [&](const auto& view) { return view->IsTimeActivity() || kindsWithOwnView.has(view->mapType); });

  show(_mapObjects, true);  // also a base that a takeover has hidden; ShowTakeovers() hides it again if necessary
}

// Shows a place in its view, and sets what a click on its coins does.
void MainMapPage::InitPoint(const Ptr<Globalmap>& place) {
  auto view = FindViewOf(*place, _mapObjects);
  if (!view) return;

  auto ownPlace = _main->GetGmDatumById(place->id);  // null until the player has won the place
  view->Init(ownPlace, place);
  view->SetClickClaimCoins([this](int id) { CallIfSet(_clickMapClaimBaseAction, id); });
}

// Removes the clouds from the part of the map that the player has reached, and marks all cells there as free. If
// the map shows activities already, call LockOccupiedCells() afterwards to mark their cells as occupied again.
void MainMapPage::OpenReachedMap() {
  _tileMapController->Init();
  _posActivePointTemp.clear();
  HidePlacesUnderClouds();
}

// Makes all places under clouds invisible. Otherwise their name plates would stick out at the edge of the clouds.
void MainMapPage::HidePlacesUnderClouds() {
  for (const auto& view : _mapObjects) {
    bool isUnderCloud = _tileMapController->isCloudClosed(view->object());
    view->object().getOrAdd<Tint>()->setAlpha(isUnderCloud ? 0 : 1);
  }
}

Ref<MapObjectInfo> MainMapPage::GetById(int id) const { return FindById(_mapObjects, id); }

Ref<MapObjectInfo> MainMapPage::FirstOfKind(MapType kind) const {
  for (const auto& view : _mapObjects) {
    if (view->mapType == kind) return view;
  }
  return nullptr;
}

void MainMapPage::AfterClaimCoins(int id, uint64_t coins) {
  auto view = GetById(id);
  if (view) view->UpdateIndicatorCoins(coins);
  _premiumCollect->Init();
}

void MainMapPage::AfterClaimCollect(uint64_t coins) {
  constexpr uint64_t noFlyingCoins = 0;  // they all fly from the button that has collected them
  for (const auto& view : _mapObjects) view->UpdateIndicatorCoins(noFlyingCoins);
  _premiumCollect->UpdateAfterCollect(coins);
}

void MainMapPage::UpdateAfterClaimRuby(uint64_t rubies) {
  if (!_rubyMineObjectInfo) return;

  _rubyMineObjectInfo->SetRubyMine();
  _rubyMineObjectInfo->FlyRubyToResource(rubies);
}

// --- Timed activities ---

void MainMapPage::RemoveActivities() {
  for (const auto& view : Activities()) view->Delete();
  _timeMapObjects.clear();
}

// Shows each activity on a cell of the map: on its saved cell, or on a free one if the activity is new.
void MainMapPage::PlaceActivities() {
  List<Ptr<TimeActivity>> savedActivities, newActivities;
  for (const auto& activity : ActivitiesThatNeedCell()) {
    bool isSaved = AppSettings::MapSave()->Get(activity->uniq_id) != nullptr;
    if (isSaved) savedActivities.push_back(activity);
    else newActivities.push_back(activity);
  }

  // Begin with the saved cells, so that no new activity gets one of them.
  for (const auto& activity : savedActivities) InitTimePoint(activity);
  for (const auto& activity : newActivities) InitTimePoint(activity);
}

// Returns all activities except for takeovers. A takeover is shown on a base, so it needs no cell of its own.
List<Ptr<TimeActivity>> MainMapPage::ActivitiesThatNeedCell() const {
  auto activities = _main->time_activities_new;
  std::erase_if(activities, [](const auto& activity) { return IsTakeover(*activity); });
  return activities;
}

// Chooses a cell for a timed activity, and shows the activity there, unless it is over.
void MainMapPage::InitTimePoint(const Ptr<TimeActivity>& activity) {
  bool isOver = activity->GetExpTime() < 1;
  bool isHiddenByPlace = IsAtPlaceOfPlayer(*_main, *activity);  // the map shows the player's own place instead
  if (!isOver && !isHiddenByPlace) PlaceActivity(activity);
}

// Shows an activity on a cell of the map. A new activity gets a random free cell, which is saved. So it appears on
// the same cell when the map is opened again.
void MainMapPage::PlaceActivity(const Ptr<TimeActivity>& activity) {
  std::optional<MapCell> savedCell;
  auto saved = AppSettings::MapSave()->Get(activity->uniq_id);
  if (saved) savedCell = saved->pos;

  const auto& occupiedCells = _posActivePointTemp;
  bool isSavedCellFree = savedCell && !occupiedCells.has(*savedCell);
  auto cell = isSavedCellFree ? savedCell : GetRandomPosTile();
  if (!cell) return;  // the map is full

  OccupyCell(*cell);
  AddActivityView(activity, _tileMapController->ConvertToLocalPos(*cell));

  // A cell that was saved earlier stays saved, even if it is occupied now. It may be free again the next time.
  if (!saved) AppSettings::MapSave()->Add(activity->uniq_id, *cell);
}

// Returns a random free cell for an activity, or nothing if the map has no free cell.
std::optional<MapCell> MainMapPage::GetRandomPosTile() { return _tileMapController->GetAllowTile(); }

// Makes sure that no other activity gets this cell.
void MainMapPage::OccupyCell(const MapCell& cell) {
  _posActivePointTemp.push_back(cell);
  _tileMapController->SetBlockByTilePosition(cell);
}

Ref<MapObjectInfo> MainMapPage::AddActivityView(const Ptr<TimeActivity>& activity, Vec2 position) {
  auto view = _mapObjectPrefab.instantiate(_mapObjectBox);
  view->object().name = activity->type_;
  view->object().setLocalPosition(position);

  view->Init(activity);
  view->SetClickInfo([this](int id) { OnClickObjectInfo(id); });
  _timeMapObjects.push_back(view);
  return view;
}

List<Ref<MapObjectInfo>> MainMapPage::Activities() const {
  auto views = _timeMapObjects;
  std::erase_if(views, IsDestroyed);
  return views;
}

// Returns the view of an activity, or null. `id` is the `glo_id` of the activity, and not its `uniq_id`.
Ref<MapObjectInfo> MainMapPage::GetActivityById(int id) const { return FindById(_timeMapObjects, id); }

void MainMapPage::UpdateData(Ptr<MainPack> main) {
  _main = main;
  UpdateTimeActivity();
}

// Adds new activities to the map. Activities that are shown already stay on their cells.
void MainMapPage::UpdateTimeActivity() {
  if (!isActive()) return;

  std::erase_if(_timeMapObjects, IsDestroyed);

  // Find the free cells for new activities: all cells that the player has reached, except for the occupied ones.
  OpenReachedMap();
  LockOccupiedCells();

  for (const auto& activity : ActivitiesThatNeedCell()) {
    bool isOnMap = GetActivityById(activity->glo_id) != nullptr;  // the views on the map use `glo_id` as their id
    if (!isOnMap) InitTimePoint(activity);
  }

  _mapActivityPanel->Init(_main);
  ShowTakeovers();
  SaveSeenActivities();
}

// Marks the cells of the shown activities as occupied.
void MainMapPage::LockOccupiedCells() {
  for (const auto& view : _timeMapObjects) _tileMapController->AddLockTileByPosition(view->object().worldPosition());
}

// Saves which activities the player has seen, because a red dot announces each activity that isn't saved.
void MainMapPage::SaveSeenActivities() const {
  auto save = AppSettings::MapSave();

  List<Text> currentIds;
  for (const auto& activity : _main->time_activities_new) {
    currentIds.push_back(activity->uniq_id);

    // An activity with a cell on the map was saved together with this cell. Save the others here: those that are
    // over, and takeovers, which the map shows in place of a base.
    bool isOver = activity->GetExpTime() < 1;
    bool hasNoCell = isOver || IsTakeover(*activity);
    if (hasNoCell) save->Add(activity->uniq_id, /*pos=*/{});
  }

  save->Clear(/*liveIds=*/currentIds);  // removes all activities except for these
  save->SaveToFile();
}

// --- Takeovers ---

// In a takeover, opponents occupy one of the player's bases for some time. Shows these opponents on the map instead
// of the base. Shows the base again when the takeover is over.
void MainMapPage::InitAlienBase() {
  ShowMainBaseTakeover();
  ShowBaseTakeover();
}

void MainMapPage::ShowMainBaseTakeover() {
  auto mainBase = FirstOfKind(MapType::main_baza);
  if (!mainBase) return;

  auto takeover = FindTakeover(MapIconType::takeover_main);
  if (takeover) TakeOver(*mainBase, takeover);
  else show(mainBase, true);
}

// Shows the takeover of a base other than the main base.
void MainMapPage::ShowBaseTakeover() {
  auto ownBases = OwnBases();
  if (ownBases.empty()) return;

  auto takeover = FindTakeover(MapIconType::takeover);
  if (!takeover) {
    EndTakeover(ownBases);
    return;
  }

  auto base = ChooseBase(*takeover, ownBases);
  AppSettings::MapSave()->AddAlienBase(takeover->uniq_id, base->id);  // so that the takeover stays at this base
  TakeOver(*base, takeover);
}

// Returns the bases that the player has won, without the main base.
List<Ref<MapObjectInfo>> MainMapPage::OwnBases() const {
  auto bases = _mapObjects;
  std::erase_if(bases, [](const auto& view) {
    bool isBase = view->mapType == MapType::baza;  // the type of the main base is `main_baza`
    bool isWon = view->IsComplete();
    return !isBase || !isWon;
  });
  return bases;
}

// Returns the base that was saved for this takeover. For a new takeover, returns a random base from `ownBases`,
// which contains at least one.
Ref<MapObjectInfo> MainMapPage::ChooseBase(const TimeActivity& takeover,
                                           const List<Ref<MapObjectInfo>>& ownBases) const {
  auto savedBase = SavedBaseOf(takeover, _mapObjects);
  if (savedBase) return savedBase;

  int index = RollDice(static_cast<int>(ownBases.size()));  // from 0 to size - 1
  return ownBases[static_cast<size_t>(index)];
}

// Returns the activity in which opponents occupy a base now (`takeover`) or the main base (`takeover_main`).
// Returns null if there is none.
Ptr<TimeActivity> MainMapPage::FindTakeover(MapIconType kind) const {
  auto takeover = FindFirst(_main->time_activities_new,
                            [kind](const TimeActivity& activity) { return activity.MapIconType() == kind; });
  if (!takeover) return nullptr;

  bool isOver = takeover->GetExpTime() < 1;
  bool isHiddenByPlace = IsAtPlaceOfPlayer(*_main, *takeover);  // the map shows the player's own place instead
  if (isOver || isHiddenByPlace) return nullptr;
  return takeover;
}

// Hides a base that opponents have occupied (a takeover), and shows the opponents in its place. When they leave,
// the base is shown again.
void MainMapPage::TakeOver(MapObjectInfo& base, const Ptr<TimeActivity>& takeover) {
  base.object().setActive(false);

  bool isOnMap = GetActivityById(takeover->glo_id) != nullptr;
  if (isOnMap) return;

  auto view = AddActivityView(takeover, base.object().localPosition());
  view->DestroyActivityAction.add(this, [this, view] {
    std::erase(_timeMapObjects, view);
    ShowTakeovers();
  });
}

// --- Clicks ---

// Sets what a click on a place, on an activity in the panel, or on the ruby mine's bubble does. The callbacks of
// the page are only read at the click, so the owner of the page may set them later.
void MainMapPage::ConnectClicks() {
  auto click = [this](int id) { OnClickObjectInfo(id); };
  for (const auto& view : _mapObjects) view->SetClickInfo(click);
  _mapActivityPanel->SetClickInfo(click);
  SetClickInfoRubyCollect();
}

void MainMapPage::OnClickObjectInfo(int id) {
  auto place = GetById(id);
  bool isUnderCloud = place && _tileMapController->isCloudClosed(place->object());
  if (isUnderCloud) return;

  ScrollTo(id, scrollSeconds);
  CallIfSet(_clickMapObject, id);
}

void MainMapPage::SetClickClaimAll(Click action) { _premiumCollect->SetClickCollect(std::move(action)); }

void MainMapPage::SetClickInfoRubyCollect() {
  if (!_rubyMineObjectInfo) return;
  _rubyMineObjectInfo->SetClickClaimCollect([this] { OnClickRubyCollect(); });
}

// Claims the rubies when the player clicks on the bubble above the ruby mine. If the mine is empty and the player
// has no premium, the bubble only advertises premium.
void MainMapPage::OnClickRubyCollect() {
  const auto& premium = _main->premium;
  bool hasPremium = premium && premium->HasPremium();
  bool isEmpty = !premium || premium->ruby_amount < 1;

  bool isAdvertising = isEmpty && !hasPremium;
  if (isAdvertising) {
    OnClickObjectInfo(_rubyMineObjectInfo->id);  // opens the popup that explains premium
    return;
  }
  if (_clickClaimRubyAction) _clickClaimRubyAction(WhileAlive(this, &MainMapPage::UpdateAfterClaimRuby));
}

void MainMapPage::SelectMapObject(int id, bool state) {
  auto place = GetById(id);
  if (place) place->ChangeSpriteOrder(state);
}

void MainMapPage::SelectMapTimeObject(int id, bool state) {
  auto activity = GetActivityById(id);
  if (activity) activity->ChangeSpriteOrder(state);
}

void MainMapPage::ScrollTo(int id, double seconds) {
  auto view = GetById(id);
  if (!view) view = GetActivityById(id);

  if (view) {
    _mapObjectsController->ScrollToTarget(&view->object(), seconds);
    return;
  }

  // No object has this id. So show the main base instead, without an animation.
  auto mainBase = GetById(MapObjectInfo::mainBaseId);
  if (mainBase) _mapObjectsController->ScrollToTarget(&mainBase->object(), /*seconds=*/0);
}

// --- Entrances to other modes ---

void MainMapPage::InitEntrances() {
  InitArena();
  InitEvent();
  InitClan();
  InitTower();
  InitDuels();
}

// Opens another mode, for example the arena. First scrolls to its object on the map, so that the player sees this
// object when he returns.
void MainMapPage::EnterMode(const Ref<SceneObject>& mapObject, Click action) {
  _mapObjectsController->ScrollToTarget(mapObject, 0);
  if (action) action();
}

void MainMapPage::InitArena() {
  MapObjectInfo::AddArenaSignals(*_arenaIndicator);

  bool hasFreeTickets = IndicatorController::IsSignal<MapArenaFreeTicketsSignal>();
  _arenaObjectInfo->SetArenaTickets(hasFreeTickets);

  bool isOpen = _main->profile->level >= AppSettings::Global()->arena_open_level;
  show(_arenaPanelSwitch, isOpen);

  auto enter = [this] { EnterMode(&_arenaObjectInfo->object(), _clickArenaAction); };
  setClick(_arenaButton, this, enter);
  _arenaObjectInfo->SetClickInfo([enter](int) { enter(); });
  _arenaObjectInfo->SetClickClaimCollect(enter);
}

void MainMapPage::InitEvent() {
  auto enter = [this] { EnterMode(_eventLoader->MapObject(), _clickHuntAction); };
  _bannerEvent->SetClick(enter);
  _bannerEvent->Init(_main);
  _eventLoader->SetClick(enter);
  _eventLoader->Init(_main);
}

void MainMapPage::InitClan() {
  _clanObjectInfo->InitClan(_main->clan);
  _clanObjectInfo->SetClickInfo([this](int) { EnterMode(&_clanObjectInfo->object(), _clickClanAction); });
}

void MainMapPage::InitTower() {
  auto enter = [this] {
    bool isOpen = TowerController::IsAvailable();
    if (isOpen) EnterMode(_towerLoader->MapObject(), _clickTowerAction);
    else CallIfSet(_clickTowerAction);  // says at which level the tower opens
  };
  run(_towerLoader->Init(_main, untilDestroyed(), enter));
}

void MainMapPage::InitDuels() {
  auto enter = [this] { EnterMode(_duelsLoader->MapObject(), _clickDuelsAction); };
  _bannerDuelLoader->SetClick(enter);
  _bannerDuelLoader->Init(_main);
  _duelsLoader->SetClick(enter);
  _duelsLoader->Init(_main);
}
