// The page of the main menu that shows the global map: the permanent places, the timed activities, and the
// entrances to the arena, the clan, the event, the tower and the duels.
//
// The page sends no requests. When the player presses something, it runs a callback. After a claim, the callback
// has to call AfterClaimCoins, AfterClaimCollect or UpdateAfterClaimRuby, which show the result:
//
//   page->SetClickClaimBase([page](int id) { run(MapController::OnClickClaimMap(id, page)); });
//   page->Init(main, MapObjectInfo::mainBaseId);
#pragma once
#include "engine/template/template.h"
#include "game/config/saves/save_map_setting_data.h"
#include "game/map/places/map_object_info.h"
#include "game/ui/popups/popup_page.h"

class BannerDuelsLoader;
class BannerEventLoader;
class Button;
class ClanMapObjectInfo;
class MapActivityPanel;
class MapDuelsLoader;
class MapEventLoader;
class MapObjectsController;
class MapPremiumCollect;
class MapTowerLoader;
class SquareButtons;
class TileMapController;

class MainMapPage : public PopupPage {
 public:
  using Click = std::function<void()>;
  // Claims the rubies of the ruby mine, and then calls `claimed` with their number.
  using ClaimRuby = std::function<void(std::function<void(uint64_t rubies)> claimed)>;
  COMPONENT(MainMapPage, PopupPage);

  // Draws the pictures of the map before the page opens, a few in each frame. Without this,
  // the page would open with a delay.
  Task<> Preload();
  // Shows the map with the place or activity `lastId` in the middle.
  void Init(const Ptr<MainPack>& main, int lastId);
  // Call this when the server has sent new activities.
  void UpdateData(Ptr<MainPack> main);

  // These functions set what a click on a button or an object of the map does. Call them before or after Init.
  void SetClickInfo(std::function<void(int id)> action) { _clickMapObject = std::move(action); }  // any object
  void SetClickClaimAll(Click action);
  void SetClickClaimRuby(ClaimRuby action) { _clickClaimRubyAction = std::move(action); }
  void SetClickClaimBase(std::function<void(int id)> action) { _clickMapClaimBaseAction = std::move(action); }
  void SetClickActivityPopup(Click action) { _clickActivityPopupAction = std::move(action); }
  void SetClickArena(Click action) { _clickArenaAction = std::move(action); }
  void SetClickClan(Click action) { _clickClanAction = std::move(action); }
  void SetClickHunt(Click action) { _clickHuntAction = std::move(action); }
  void SetClickTower(Click action) { _clickTowerAction = std::move(action); }
  void SetClickDuels(Click action) { _clickDuelsAction = std::move(action); }

  // Call one of these functions after a claim, when the player's state has changed. They show the received
  // coins or rubies.
  void AfterClaimCoins(int id, uint64_t coins);
  void AfterClaimCollect(uint64_t coins);
  void UpdateAfterClaimRuby(uint64_t rubies);

  // These functions select or deselect a place or an activity. A selected object is drawn above the others.
  void SelectMapObject(int id, bool state);
  void SelectMapTimeObject(int id, bool state);
  // Scrolls the map to the place or activity `id`, or to the main base if no object has this id.
  void ScrollTo(int id, double seconds);

  Ref<MapObjectInfo> GetById(int id) const;     // a place; null if there is none
  List<Ref<MapObjectInfo>> Activities() const;  // the views of the timed activities
  bool HasActivities() const { return !Activities().empty(); }

  void Show(bool state) override;
  void OnFront() override;
  void OnRefresh() override;

 private:
  // ---- Permanent places ----

  void ShowPlaces();
  void CollectPlaces();
  void InitPoint(const Ptr<Globalmap>& place);
  void OpenReachedMap();
  void HidePlacesUnderClouds();
  Ref<MapObjectInfo> FirstOfKind(MapType kind) const;

  // ---- Timed activities ----

  void RemoveActivities();
  void PlaceActivities();
  List<Ptr<TimeActivity>> ActivitiesThatNeedCell() const;
  void InitTimePoint(const Ptr<TimeActivity>& activity);
  void PlaceActivity(const Ptr<TimeActivity>& activity);
  std::optional<MapCell> GetRandomPosTile();
  void OccupyCell(const MapCell& cell);
  Ref<MapObjectInfo> AddActivityView(const Ptr<TimeActivity>& activity, Vec2 position);
  Ref<MapObjectInfo> GetActivityById(int id) const;
  void UpdateTimeActivity();
  void LockOccupiedCells();
  void SaveSeenActivities() const;

  // ---- Takeovers: activities that occupy a base of the player ----

  void ShowTakeovers() { InitAlienBase(); }
  void InitAlienBase();
  void ShowMainBaseTakeover();
  void ShowBaseTakeover();
  List<Ref<MapObjectInfo>> OwnBases() const;
  Ref<MapObjectInfo> ChooseBase(const TimeActivity& takeover, const List<Ref<MapObjectInfo>>& ownBases) const;
  Ptr<TimeActivity> FindTakeover(MapIconType kind) const;
  void TakeOver(MapObjectInfo& base, const Ptr<TimeActivity>& takeover);

  // ---- Clicks on the map ----

  void ConnectClicks();
  void OnClickObjectInfo(int id);
  void SetClickInfoRubyCollect();
  void OnClickRubyCollect();

  // ---- Entrances to other modes, for example to the arena ----

  void InitEntrances();
  void InitArena();
  void InitEvent();
  void InitClan();
  void InitTower();
  void InitDuels();
  void EnterMode(const Ref<SceneObject>& mapObject, Click action);

  FIELD(_mapObjectPrefab, TemplateOf<MapObjectInfo>);
  REQUIRED_FIELD(_mapObjectBox, Ref<SceneObject>);
  REQUIRED_FIELD(_tileMapController, Ref<TileMapController>);
  REQUIRED_FIELD(_mapObjectsController, Ref<MapObjectsController>);
  REQUIRED_FIELD(_mapActivityPanel, Ref<MapActivityPanel>);
  REQUIRED_FIELD(_premiumCollect, Ref<MapPremiumCollect>);
  REQUIRED_FIELD(_mapActivityButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_arenaObjectInfo, Ref<MapObjectInfo>);
  REQUIRED_FIELD(_arenaButton, Ref<Button>);
  REQUIRED_FIELD(_arenaPanelSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_arenaIndicator, Ref<IndicatorComponent>);
  REQUIRED_FIELD(_clanObjectInfo, Ref<ClanMapObjectInfo>);
  REQUIRED_FIELD(_eventLoader, Ref<MapEventLoader>);
  REQUIRED_FIELD(_bannerEvent, Ref<BannerEventLoader>);
  REQUIRED_FIELD(_towerLoader, Ref<MapTowerLoader>);
  REQUIRED_FIELD(_bannerDuelLoader, Ref<BannerDuelsLoader>);
  REQUIRED_FIELD(_duelsLoader, Ref<MapDuelsLoader>);

  Ptr<MainPack> _main;
  List<Ref<MapObjectInfo>> _mapObjects;         // the permanent places
  // The views of the timed activities. Some may have been destroyed already.
  List<Ref<MapObjectInfo>> _timeMapObjects;
  List<MapCell> _posActivePointTemp;            // the cells that activities have got since the last OpenReachedMap()
  Ref<MapObjectInfo> _rubyMineObjectInfo;

  std::function<void(int id)> _clickMapObject, _clickMapClaimBaseAction;
  ClaimRuby _clickClaimRubyAction;
  Click _clickActivityPopupAction, _clickArenaAction, _clickClanAction, _clickHuntAction, _clickTowerAction,
      _clickDuelsAction;
};
