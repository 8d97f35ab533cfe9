// A place or an activity from close by. What the player holds can be emptied and upgraded here; everything else offers
// a fight.
#pragma once
#include "engine/draw/sprite.h"
#include "game/ui/popups/popup.h"

class Image;
class Label;
class MapBattlePanel;
class MapFightPanel;
class MapObject;
class MapObjectPad;
class MapPawnshopPanel;
class MapUpgradePanel;
class MapWorkshopPanel;
class TimerItem;
struct ChestPreviewPack;
struct GmDatum;
struct Globalmap;
struct TimeActivity;

class MapObjectPopup : public Popup {
 public:
  using Click = std::function<void()>;
  COMPONENT(MapObjectPopup, Popup);

  // The player holds the place when there is a mine. There may be no preview.
  void Init(const Ptr<GmDatum>& mine, const Ptr<Globalmap>& place, const Ptr<ChestPreviewPack>& preview);
  // The popup of an activity closes when he leaves.
  void Init(const Ptr<TimeActivity>& activity, const Ptr<ChestPreviewPack>& preview);
  void InitWorkshop(const Ptr<TimeActivity>& activity);
  void InitJewelry(const Ptr<TimeActivity>& activity);

  void SetClickBattle(std::function<void(Click close)> action) { _clickBattle = std::move(action); }
  void SetClickClaim(Click action);
  void SetClickUpgradeMining(Click action);
  void SetClickUpgradeStorage(Click action);

  void ResetMining(uint64_t claimedCoins);
  void UpdateUpgradePanel();

  void OnFront() override;
  void OnRefresh() override;
  void OnBack() override;

 private:
  void ShowHeld();
  void ShowFight(MapFightPanel& panel, int level);
  void ShowActivity(const TimeActivity& activity, MapFightPanel& panel);
  void ShowModel(const Ref<MapObject>& model, bool isHome);

  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_timeSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_timerItem, Ref<TimerItem>);
  REQUIRED_FIELD(_headerImage, Ref<Image>);
  REQUIRED_FIELD(_mapObjectContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_mapObjectPad, Ref<MapObjectPad>);
  REQUIRED_FIELD(_mapUpgradePanel, Ref<MapUpgradePanel>);
  REQUIRED_FIELD(_mapBattlePanel, Ref<MapBattlePanel>);
  REQUIRED_FIELD(_workshopPanel, Ref<MapWorkshopPanel>);
  REQUIRED_FIELD(_pawnshopPanel, Ref<MapPawnshopPanel>);
  FIELD(_enemyHeaderSprite, Sprite);
  FIELD(_heroHeaderSprite, Sprite);
  FIELD(_mainBasePos, Vec2);                               // Home Pier is larger than the other models
  FIELD(_mainBaseScale, float) = 1;

  Ptr<Globalmap> _configData;
  Ptr<GmDatum> _serverData;
  Ref<MapObject> _baseObject;
  std::function<void(Click)> _clickBattle;
};
