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
constexpr double glideSeconds = 0.2;
constexpr int mostDraws = 31;

Ref<MapObjectInfo> WithId(const List<Ref<MapObjectInfo>>& views, int id) {
  auto found = std::ranges::find_if(views, [id](const auto& view) { return view && view->id == id; });
  return found == views.end() ? nullptr : *found;
}
}  // namespace

Task<> MainMapPage::Preload() {
  co_await paintAhead(Ref<SceneObject>(object()));
  for (int kind = 0; kind <= static_cast<int>(MapIconType::jewelry); ++kind)
    co_await paintAhead(GameSetting::Map().Get(static_cast<MapIconType>(kind)), object());
}

void MainMapPage::Init(const Ptr<MainPack>& main, int lastId) {
  _main = main;
  ShowPlaces();
  ScrollTo(lastId, 0);
}

void MainMapPage::OnRefresh() {
  ShowPlaces();
  SetClickInfo(_clickMapObject);
  SetClickInfoRubyCollect();
}

void MainMapPage::ShowPlaces() {
  CollectPlaces();
  for (const auto& view : Activities()) view->Delete();
  _timeMapObjects.clear();
  _mapActivityButton->ClickDown([this] { Enter(nullptr, _clickActivityPopupAction); });
  for (const auto& place : AppSettings::Map()->globalmap) InitPoint(place);
  _rubyMineObjectInfo = FirstOfKind(MapType::ruby_mine);

  // Those who have a cell keep it; the others take what is left.
  List<Ptr<TimeActivity>> known, newcomers;
  for (const auto& activity : TimeActivities())
    (AppSettings::MapSave()->Get(activity->uniq_id) ? known : newcomers).push_back(activity);
  _posActivePointTemp.clear();
  LiftClouds();
  for (const auto& activity : known) InitTimePoint(activity, true);
  for (const auto& activity : newcomers) InitTimePoint(activity, false);
  InitAlienBase();

  _mapActivityPanel->Init(_main);
  SaveActivities();
  _premiumCollect->Init();
  InitArena();
  InitEvent();
  InitClan();
  InitTower();
  InitDuels();
}

void MainMapPage::Show(bool state) {
  auto& changed = MainController::Instance().ChangeMapData;
  state ? changed.add(this, &MainMapPage::UpdateData) : changed.remove(this);
  PopupPage::Show(state);
}

void MainMapPage::OnFront() {
  if (!_main) return;
  for (const auto& view : _mapObjects) view->UpdateData();
  SetClickInfoRubyCollect();
  _premiumCollect->Init();
  InitArena();
  InitTower();
}

// --- Places ---

void MainMapPage::CollectPlaces() {
  using enum MapType;
  _mapObjects = _mapObjectBox->all<MapObjectInfo>(true);
  std::erase_if(_mapObjects, [](const auto& view) {
    return view->IsTimeActivity() || List<MapType>{none, arena, clan, eventmap}.has(view->mapType);
  });
  show(_mapObjects, true);                 // the thieves of the last visit may be gone
}

void MainMapPage::InitPoint(const Ptr<Globalmap>& place) {
  auto view = GetById(place->id);
  if (!view) return logError("Not found mapObject by id: " + std::to_string(place->id));
  if (view->mapType != place->MapType())
    return logError("the map object type does not match by id " + std::to_string(place->id));
  view->Init(_main->GetGmDatumById(place->id), place);
  view->SetClickClaimCoins([this](int id) { CallIfSet(_clickMapClaimBaseAction, id); });
}

// What stays under them isn't drawn, or its plate would peep out at their edge.
void MainMapPage::LiftClouds() {
  _tileMapController->Init();
  for (const auto& view : _mapObjects)
    view->object().getOrAdd<Tint>()->setAlpha(_tileMapController->isCloudClosed(view->object()) ? 0 : 1);
}

Ref<MapObjectInfo> MainMapPage::GetById(int id) const { return WithId(_mapObjects, id); }

Ref<MapObjectInfo> MainMapPage::FirstOfKind(MapType kind) const {
  auto found = std::ranges::find(_mapObjects, kind, [](const auto& view) { return view->mapType; });
  return found == _mapObjects.end() ? nullptr : *found;
}

void MainMapPage::AfterClaimCoins(int id, uint64_t coins) {
  if (auto view = GetById(id)) view->UpdateIndicatorCoins(coins);
  _premiumCollect->Init();
}

void MainMapPage::AfterClaimCollect(uint64_t coins) {
  for (const auto& view : _mapObjects) view->UpdateIndicatorCoins(0);
  _premiumCollect->UpdateAfterCollect(coins);
}

void MainMapPage::UpdateAfterClaimRuby(uint64_t rubies) {
  if (!_rubyMineObjectInfo) return;
  _rubyMineObjectInfo->SetRubyMine();
  _rubyMineObjectInfo->FlyRubyToResource(rubies);
  SetClickInfoRubyCollect();
}

// --- Visitors ---

// All but the thieves, who need no cell of their own.
List<Ptr<TimeActivity>> MainMapPage::TimeActivities() const {
  auto activities = _main->time_activities_new;
  std::erase_if(activities, [](const auto& one) {
    return one->MapIconType() == MapIconType::takeover || one->MapIconType() == MapIconType::takeover_main;
  });
  return activities;
}

void MainMapPage::InitTimePoint(const Ptr<TimeActivity>& activity, bool isFromSave) {
  if (_main->GetGmDatumById(activity->glo_id) || activity->GetExpTime() < 1) return;
  auto saved = AppSettings::MapSave()->Get(activity->uniq_id);
  auto cell = GetRandomPosTile(saved ? std::optional(saved->pos) : std::nullopt);
  if (!cell) return;
  _posActivePointTemp.push_back(*cell);
  _tileMapController->SetBlockByTilePosition(*cell);
  AddActivityView(activity, _tileMapController->ConvertToLocalPos(*cell));
  if (!isFromSave) AppSettings::MapSave()->Add(activity->uniq_id, *cell);
}

std::optional<MapCell> MainMapPage::GetRandomPosTile(std::optional<MapCell> cell) {
  for (int draws = 0; draws < mostDraws && (!cell || _posActivePointTemp.has(*cell)); ++draws)
    cell = _tileMapController->GetAllowTile();
  return cell;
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
  std::erase_if(views, [](const auto& view) { return !view; });
  return views;
}

Ref<MapObjectInfo> MainMapPage::GetActivityById(int id) const { return WithId(_timeMapObjects, id); }

void MainMapPage::UpdateData(Ptr<MainPack> main) {
  _main = main;
  UpdateTimeActivity();
}

void MainMapPage::UpdateTimeActivity() {
  if (!isActive()) return;
  _timeMapObjects = Activities();
  _posActivePointTemp.clear();
  // The cells of those who have left are free again.
  LiftClouds();
  for (const auto& view : _timeMapObjects) _tileMapController->AddLockTileByPosition(view->object().worldPosition());
  for (const auto& activity : TimeActivities())
    if (!GetActivityById(activity->glo_id)) InitTimePoint(activity, false);
  _mapActivityPanel->Init(_main);
  InitAlienBase();
  SaveActivities();
}

// What is saved is no longer new to the red dot, so thieves and those who have left already are saved too.
void MainMapPage::SaveActivities() const {
  auto save = AppSettings::MapSave();
  auto activities = TimeActivities();
  List<Text> liveIds;
  for (const auto& activity : _main->time_activities_new) {
    liveIds.push_back(activity->uniq_id);
    if (!activities.has(activity) || activity->GetExpTime() < 1) save->Add(activity->uniq_id, {});
  }
  save->Clear(liveIds);
  save->SaveToFile();
}

// --- Thieves ---

void MainMapPage::InitAlienBase() {
  if (auto pier = FirstOfKind(MapType::main_baza)) {
    if (auto thief = LiveTakeover(MapIconType::takeover_main)) TakeOver(*pier, thief);
    else show(pier, true);
  }

  auto mills = _mapObjects;
  std::erase_if(mills, [](const auto& view) { return view->mapType != MapType::baza || !view->IsComplete(); });
  if (mills.empty()) return;
  auto save = AppSettings::MapSave();
  auto thief = LiveTakeover(MapIconType::takeover);
  if (!thief) {
    if (save->alienBase) save->ClearAlienBase();
    return show(mills, true);
  }
  bool isKnown = save->alienBase && save->alienBase->id == thief->uniq_id;
  auto mill = isKnown ? GetById(save->alienBase->gid) : nullptr;
  if (!mill) mill = mills[static_cast<size_t>(RollDice(static_cast<int>(mills.size())))];
  save->AddAlienBase(thief->uniq_id, mill->id);
  TakeOver(*mill, thief);
}

Ptr<TimeActivity> MainMapPage::LiveTakeover(MapIconType kind) const {
  auto thief =
      FindFirst(_main->time_activities_new, [kind](const TimeActivity& one) { return one.MapIconType() == kind; });
  return thief && thief->GetExpTime() >= 1 && !_main->GetGmDatumById(thief->glo_id) ? thief : nullptr;
}

void MainMapPage::TakeOver(MapObjectInfo& base, const Ptr<TimeActivity>& thief) {
  base.object().setActive(false);
  if (GetActivityById(thief->glo_id)) return;
  auto view = AddActivityView(thief, base.object().localPosition());
  view->DestroyActivityAction.add(this, [this, view] {
    std::erase(_timeMapObjects, view);
    InitAlienBase();
  });
}

// --- Taps ---

void MainMapPage::SetClickInfo(std::function<void(int)> action) {
  _clickMapObject = std::move(action);
  auto click = [this](int id) { OnClickObjectInfo(id); };
  for (const auto& view : _mapObjects) view->SetClickInfo(click);
  _mapActivityPanel->SetClickInfo(click);
}

void MainMapPage::OnClickObjectInfo(int id) {
  if (auto view = GetById(id); view && _tileMapController->isCloudClosed(view->object())) return;
  ScrollTo(id, glideSeconds);
  CallIfSet(_clickMapObject, id);
}

void MainMapPage::SetClickClaimAll(Click action) { _premiumCollect->SetClickCollect(std::move(action)); }

void MainMapPage::SetClickClaimRuby(ClaimRuby action) {
  _clickClaimRubyAction = std::move(action);
  SetClickInfoRubyCollect();
}

// A grotto that is closed and empty explains itself instead.
void MainMapPage::SetClickInfoRubyCollect() {
  if (!_rubyMineObjectInfo) return;
  _rubyMineObjectInfo->SetClickClaimCollect([this] {
    const auto& premium = _main->premium;
    if (!premium || (!premium->HasPremium() && premium->ruby_amount < 1))
      return OnClickObjectInfo(_rubyMineObjectInfo->id);
    if (!_clickClaimRubyAction) return;
    _clickClaimRubyAction(WhileAlive(this, &MainMapPage::UpdateAfterClaimRuby));
  });
}

void MainMapPage::SelectMapObject(int id, bool state) {
  if (auto view = GetById(id)) view->ChangeSpriteOrder(state);
}

void MainMapPage::SelectMapTimeObject(int id, bool state) {
  if (auto view = GetActivityById(id)) view->ChangeSpriteOrder(state);
}

void MainMapPage::ScrollTo(int id, double seconds) {
  auto view = GetById(id) ? GetById(id) : GetActivityById(id);
  if (view) _mapObjectsController->ScrollToTarget(&view->object(), seconds);
  else if (id != MapObjectInfo::mainBaseId) ScrollTo(MapObjectInfo::mainBaseId, 0);
}

// --- The doors to other modes ---

void MainMapPage::Enter(const Ref<SceneObject>& door, Click action) {
  _mapObjectsController->ScrollToTarget(door, 0);
  if (action) action();
}

void MainMapPage::InitArena() {
  const auto& global = *AppSettings::Global();
  bool isOpen = _main->profile->level >= global.arena_open_level;
  MapObjectInfo::ListenToArena(*_arenaIndicator);
  _arenaObjectInfo->SetArenaTickets(IndicatorController::IsSignal<MapArenaFreeTicketsSignal>());
  show(_arenaPanelSwitch, isOpen);
  auto enter = [this] { Enter(&_arenaObjectInfo->object(), _clickArenaAction); };
  setClick(_arenaButton, this, enter);
  _arenaObjectInfo->SetClickInfo([enter](int) { enter(); });
  _arenaObjectInfo->SetClickClaimCollect(enter);
}

void MainMapPage::InitEvent() {
  auto enter = [this] { Enter(_eventLoader->MapObject(), _clickHuntAction); };
  _bannerEvent->clickBannerAction.set(enter);
  _bannerEvent->Init(_main);
  _eventLoader->SetClick(enter);
  _eventLoader->Init(_main);
}

void MainMapPage::InitClan() {
  _clanObjectInfo->InitClan(_main->clan);
  _clanObjectInfo->SetClickInfo([this](int) { Enter(&_clanObjectInfo->object(), _clickClanAction); });
}

void MainMapPage::InitTower() {
  auto enter = [this] {
    Enter(TowerController::IsAvailable() ? _towerLoader->MapObject() : nullptr, _clickTowerAction);
  };
  run(_towerLoader->Init(_main, untilDestroyed(), enter));
}

void MainMapPage::InitDuels() {
  auto enter = [this] { Enter(_duelsLoader->MapObject(), _clickDuelsAction); };
  _bannerDuelLoader->clickBannerAction.set(enter);
  _bannerDuelLoader->Init(_main);
  _duelsLoader->SetClick(enter);
  _duelsLoader->Init(_main);
}
