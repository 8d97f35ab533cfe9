// The map, the main menu's second tab: the places that are always there, the activities who moor for a while, and the
// doors to the arena, the fort, the event, the tower and the duels. An activity keeps his cell for as long as he stays.
// The page only shows; every tap goes to an action that the hub has set.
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
  using ClaimRuby = std::function<void(std::function<void(uint64_t rubies)> claimed)>;
  COMPONENT(MainMapPage, PopupPage);

  // Paints its pictures over some frames, so that the first visit holds nothing up.
  Task<> Preload();
  // Shows the map, with this place in the middle.
  void Init(const Ptr<MainPack>& main, int lastId);
  void UpdateData(Ptr<MainPack> main);  // new activities may have come

  void SetClickInfo(std::function<void(int)> action);
  void SetClickClaimAll(Click action);
  void SetClickClaimRuby(ClaimRuby action);
  void SetClickClaimBase(std::function<void(int)> action) { _clickMapClaimBaseAction = std::move(action); }
  void SetClickActivityPopup(Click action) { _clickActivityPopupAction = std::move(action); }
  void SetClickArena(Click action) { _clickArenaAction = std::move(action); }
  void SetClickClan(Click action) { _clickClanAction = std::move(action); }
  void SetClickHunt(Click action) { _clickHuntAction = std::move(action); }
  void SetClickTower(Click action) { _clickTowerAction = std::move(action); }
  void SetClickDuels(Click action) { _clickDuelsAction = std::move(action); }

  void AfterClaimCoins(int id, uint64_t coins);
  void AfterClaimCollect(uint64_t coins);
  void UpdateAfterClaimRuby(uint64_t rubies);

  void SelectMapObject(int id, bool state);
  void SelectMapTimeObject(int id, bool state);
  void ScrollTo(int id, double seconds);  // to Home Pier when there is no such thing
  Ref<MapObjectInfo> GetById(int id) const;
  List<Ref<MapObjectInfo>> Activities() const;
  bool HasActivities() const { return !Activities().empty(); }

  void Show(bool state) override;
  void OnFront() override;
  void OnRefresh() override;

 private:
  void ShowPlaces();
  void CollectPlaces();
  void InitPoint(const Ptr<Globalmap>& place);
  void LiftClouds();
  Ref<MapObjectInfo> FirstOfKind(MapType kind) const;

  List<Ptr<TimeActivity>> TimeActivities() const;
  void InitTimePoint(const Ptr<TimeActivity>& activity, bool isFromSave);
  std::optional<MapCell> GetRandomPosTile(std::optional<MapCell> cell);
  Ref<MapObjectInfo> AddActivityView(const Ptr<TimeActivity>& activity, Vec2 position);
  Ref<MapObjectInfo> GetActivityById(int id) const;
  void UpdateTimeActivity();
  void SaveActivities() const;

  void InitAlienBase();
  Ptr<TimeActivity> LiveTakeover(MapIconType kind) const;
  void TakeOver(MapObjectInfo& base, const Ptr<TimeActivity>& thief);

  void OnClickObjectInfo(int id);
  void SetClickInfoRubyCollect();

  void InitArena();
  void InitEvent();
  void InitClan();
  void InitTower();
  void InitDuels();
  void Enter(const Ref<SceneObject>& door, Click action);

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
  List<Ref<MapObjectInfo>> _mapObjects, _timeMapObjects;
  List<MapCell> _posActivePointTemp;  // where activities have been put since the last refresh began
  Ref<MapObjectInfo> _rubyMineObjectInfo;

  std::function<void(int)> _clickMapObject, _clickMapClaimBaseAction;
  ClaimRuby _clickClaimRubyAction;
  Click _clickActivityPopupAction, _clickArenaAction, _clickClanAction, _clickHuntAction, _clickTowerAction,
      _clickDuelsAction;
};
