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

  // Shows a place. If the player has won the place, `ownMine` contains the coins that it produces for him.
  // Otherwise `ownMine` is null, and the popup shows the prizes in `preview`, which may be null, too.
  void Init(const Ptr<GmDatum>& ownMine, const Ptr<Globalmap>& place, const Ptr<ChestPreviewPack>& preview);
  // These functions show an activity, in which the player fights for a prize. The popup closes when the activity
  // ends. Usually, the prize is a chest, and `preview` lists what it can contain.
  void Init(const Ptr<TimeActivity>& activity, const Ptr<ChestPreviewPack>& preview);
  void InitWorkshop(const Ptr<TimeActivity>& activity);   // for `enemy_workshop`: the prize is material for gloves
  void InitJewelry(const Ptr<TimeActivity>& activity);    // for `jewelry`: the prize is a jewelry chest

  // These functions set what the buttons do. The action for the battle calls `close`, which closes this popup,
  // when the battle begins.
  void SetClickBattle(std::function<void(Click close)> action) { _clickBattle = std::move(action); }
  void SetClickClaim(Click action);
  void SetClickUpgradeMining(Click action);
  void SetClickUpgradeStorage(Click action);

  // Call these functions after a claim and after an upgrade, when the player's state contains the new values of the
  // mine. They show these values.
  void ResetMining(uint64_t claimedCoins);                // lets the claimed coins fly to their counter
  void UpdateUpgradePanel();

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
  REQUIRED_FIELD(_mapObjectPad, Ref<MapObjectPad>);
  REQUIRED_FIELD(_mapUpgradePanel, Ref<MapUpgradePanel>);
  REQUIRED_FIELD(_mapBattlePanel, Ref<MapBattlePanel>);
  REQUIRED_FIELD(_workshopPanel, Ref<MapWorkshopPanel>);
  REQUIRED_FIELD(_pawnshopPanel, Ref<MapPawnshopPanel>);

  // ---- The picture at the top of the popup ----
  //
  // The picture shows a model of the place or activity, for example a windmill. The opponent stands in front of
  // the model, or the player's hero if there is no opponent. They stand on the island that most models contain. If
  // the model has no island, the picture shows a sandbank below them.

  REQUIRED_FIELD(_headerImage, Ref<Image>);               // the background
  FIELD(_enemyHeaderSprite, Sprite);                      // the background for a place that belongs to an opponent
  FIELD(_heroHeaderSprite, Sprite);                       // the background for a place that belongs to the player
  REQUIRED_FIELD(_mapObjectContainer, Ref<SceneObject>);  // contains the model
  REQUIRED_FIELD(_heroSwitch, Ref<SceneObject>);          // the hero
  REQUIRED_FIELD(_heroSandbank, Ref<SceneObject>);
  REQUIRED_FIELD(_opponentPlace, Ref<SceneObject>);       // contains the opponent
  REQUIRED_FIELD(_opponentSandbank, Ref<SceneObject>);
  FIELD(_opponentLight, Ref<SceneObject>);                // shines behind the opponent and the model

  // Where the container of the model stands, and how large it is.
  FIELD(_posBehindOpponent, Vec2);
  FIELD(_scaleBehindOpponent, float) = 1;
  FIELD(_posBelowHero, Vec2);                             // when the hero stands on top of the main base

  // The position and scale of models that are larger or smaller than the others.
  FIELD(_mainBasePos, Vec2);
  FIELD(_mainBaseScale, float) = 1;
  FIELD(_visitorPos, Vec2);                               // for models without an island, such as boats
  FIELD(_visitorScale, float) = 1;

  FIELD(_heroOnMainBase, Vec2);                           // the hero's position on top of the main base
  FIELD(_heroScaleOnMainBase, float) = 1;

  Ptr<Globalmap> _configData;                             // the place; null for an activity
  Ptr<GmDatum> _serverData;                               // the player's mine; null if he hasn't won the place
  Ref<MapObject> _baseObject;                             // the model
  Keep<Character> _opponent = makeObject<Character>();
  std::function<void(Click)> _clickBattle;
};
