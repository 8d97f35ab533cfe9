// The popup of a place or a timed activity on the global map. If the player has won the place, he can claim its
// coins and upgrade it here. For all other objects, the popup offers a battle.
//
// Set the callbacks first. Then call the Init function for this kind of object.
#pragma once
#include "engine/draw/sprite.h"
#include "game/board/fighters/character.h"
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

  // Shows a place. `ownMine` is the player's mine there, which contains coins. It is null if he hasn't won the
  // place. `preview` contains the prizes for a victory; it may be null.
  void Init(const Ptr<GmDatum>& ownMine, const Ptr<Globalmap>& place, const Ptr<ChestPreviewPack>& preview);
  // Show an activity. The popup closes when the activity ends.
  void Init(const Ptr<TimeActivity>& activity, const Ptr<ChestPreviewPack>& preview);
  void InitWorkshop(const Ptr<TimeActivity>& activity);
  void InitJewelry(const Ptr<TimeActivity>& activity);  // shows the jeweller in the MapPawnshopPanel

  // The action calls `close` to close this popup when the battle begins.
  void SetClickBattle(std::function<void(Click close)> action) { _clickBattle = std::move(action); }
  void SetClickClaim(Click action);
  void SetClickUpgradeMining(Click action);
  void SetClickUpgradeStorage(Click action);

  // Both show the mine as it is now in the player's state.
  void ResetMining(uint64_t claimedCoins);  // call this after a claim; the coins fly to their counter
  void UpdateUpgradePanel();                // call this after an upgrade

  void OnFront() override;
  void OnRefresh() override;
  void OnBack() override;
  void destroyed() override;

 private:
  void Describe(const Globalmap& place, bool isHeld);
  void ShowHeld();
  void ShowFight(MapFightPanel& panel, int level);
  void ShowActivity(const TimeActivity& activity, MapFightPanel& panel);
  void ShowModel(const Ref<MapObject>& model, bool isMainBase);
  void PutHeroOnMainBase();
  void FitIsland();
  Task<> ShowOpponent(Text keyword);

  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_timeSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_timerItem, Ref<TimerItem>);
  REQUIRED_FIELD(_headerImage, Ref<Image>);
  REQUIRED_FIELD(_mapObjectContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_heroSwitch, Ref<SceneObject>);        // the player's hero, shown unless there is an opponent
  REQUIRED_FIELD(_opponentPlace, Ref<SceneObject>);     // the parent of the opponent's body
  FIELD(_opponentLight, Ref<SceneObject>);              // shines behind the opponent and the model
  // The ground below the hero and below the opponent. Needed if the model has no island.
  REQUIRED_FIELD(_heroSandbank, Ref<SceneObject>);
  REQUIRED_FIELD(_opponentSandbank, Ref<SceneObject>);  // lies behind the model
  REQUIRED_FIELD(_mapObjectPad, Ref<MapObjectPad>);
  REQUIRED_FIELD(_mapUpgradePanel, Ref<MapUpgradePanel>);
  REQUIRED_FIELD(_mapBattlePanel, Ref<MapBattlePanel>);
  REQUIRED_FIELD(_workshopPanel, Ref<MapWorkshopPanel>);
  REQUIRED_FIELD(_pawnshopPanel, Ref<MapPawnshopPanel>);
  FIELD(_enemyHeaderSprite, Sprite);
  FIELD(_heroHeaderSprite, Sprite);
  FIELD(_posBehindOpponent, Vec2);    // of the container, so that the opponent hides less of the model
  FIELD(_scaleBehindOpponent, float) = 1;
  FIELD(_posBelowHero, Vec2);         // of the container, while it shows the player's main base
  FIELD(_mainBasePos, Vec2);          // the model of the main base is larger than the others
  FIELD(_mainBaseScale, float) = 1;
  FIELD(_heroOnMainBase, Vec2);
  FIELD(_heroScaleOnMainBase, float) = 1;
  FIELD(_visitorPos, Vec2);           // the models without an island are smaller than the others, and stand higher
  FIELD(_visitorScale, float) = 1;

  Ptr<Globalmap> _configData;
  Ptr<GmDatum> _serverData;
  Ref<MapObject> _baseObject;  // the model
  Keep<Character> _opponent = makeObject<Character>();
  std::function<void(Click)> _clickBattle;
};
