// The parts of an object on the global map: the model (MapObject), the name plate with the level (MapObjectPad,
// MapLevelPad), and the bubble that shows what the player can collect (MapResourceCollect). MapObjectInfo puts them
// together. Popups also use the model and the plate.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/ui/slots/item_pads.h"

class SquareButtons;
struct GmDatum;
struct Globalmap;
struct MainPack;

// The model of a place or an activity on the map, for example a windmill, a tent or a boat.
class MapObject : public Component {
 public:
  COMPONENT(MapObject, Component);

  // Creates an object from the template `model` in `container`. Returns null if one of them is empty.
  static Ref<MapObject> Create(const Template& model, const Ref<SceneObject>& container);
  // Creates the model of a place. `isHeld` tells whether the player has won the place, which changes its look.
  static Ref<MapObject> Create(const Globalmap& place, bool isHeld, const Ref<SceneObject>& container);

  // The island is the ground below the model. Only popups show it, because the map has its own ground.
  bool HasIsland() const { return _island != nullptr; }
  void ShowIsland();
  void PlaceIsland(Vec2 position, float scale);            // relative to the model

  void HidePortrait();                                     // for popups that show the whole opponent instead

 private:
  void SetGadgetSprite(const Sprite& sprite);              // sets the portrait of a boss, in spite of its name
  void ShowSwitchObject();

  FIELD(_gadgetSpriteRenderer, Ref<Image>);                // in spite of its name, the portrait of a boss
  FIELD(_switchObject, List<Ref<SceneObject>>);            // the parts of the model that belong to the portrait
  FIELD(_island, Ref<SceneObject>);
};

// The level on the name plate of an object on the map.
class MapLevelPad : public LevelPad {
 public:
  COMPONENT(MapLevelPad, LevelPad);

  void SetLevel(int level, bool postfix) override;  // shows "Lv 7", or only "7" if `postfix` is false
  void SetWarningColor(bool state);                 // warns that the opponent's level is higher than the player's
  void ShowIconTarget(bool state);                  // shows or hides the icon that stands for a fight
  void CompareWithOwn(int level);                   // shows whether an opponent of this level is stronger

 private:
  FIELD(_iconTarget, Ref<Image>);
  FIELD(_backImage, Ref<Image>);
  FIELD(_defaultBackColor, Color);
  FIELD(_defaultTextColor, Color);
  FIELD(_defaultOutline, Color) = { 0, 0, 0, 0 };  // only a text without a plate behind it needs an outline
  FIELD(_warningBackColor, Color);
  FIELD(_warningTextColor, Color);
  FIELD(_warningOutline, Color);
  FIELD(_defaultSwitch, Ref<SceneObject>);         // says that the opponent is weaker than the player
  FIELD(_equalSwitch, Ref<SceneObject>);           // says that both have the same level
  FIELD(_warningSwitch, Ref<SceneObject>);         // says that the opponent is stronger than the player
  FIELD(_ownLevelText, Ref<Label>);                // the player's own level, for comparison
};

// The name plate of an object on the map.
class MapObjectPad : public Component {
 public:
  COMPONENT(MapObjectPad, Component);

  // Returns the name of a place. `isHeld` tells whether the player has won the place, which changes its name.
  static Text NameOf(const Globalmap& place, bool isHeld);

  // These functions set the level and the colours. ShowHeld() is for a place that the player has won: `mine` is the
  // server's record of this place. ShowOpponent() is for a place or an activity that he can attack.
  void ShowHeld(const GmDatum& mine);
  void ShowOpponent(int level);
  // Sets the name.
  void SetText(const Text& name);

  // These functions change single parts of the plate.
  void ShowUpgradeLabel(bool state);
  void ShowLevelPad(bool state);
  void SetSpecialColor() { SetColors(_specialBackColor, _playerTextColor); }  // for example, for the arena
  const Ref<::MapLevelPad>& MapLevelPad() const { return _mapLevelPad; }

 private:
  void SetPlayerColor() { SetColors(_playerBackColor, _playerTextColor); }
  void SetEnemyColor() { SetColors(_enemyBackColor, _enemyTextColor); }
  void SetColors(const Color& back, const Color& text);

  FIELD(_nameImage, Ref<Image>);
  FIELD(_nameText, Ref<Label>);
  FIELD(_upgradeLabel, Ref<SceneObject>);
  REQUIRED_FIELD(_mapLevelPad, Ref<::MapLevelPad>);
  FIELD(_playerBackColor, Color);
  FIELD(_playerTextColor, Color);
  FIELD(_enemyBackColor, Color);
  FIELD(_enemyTextColor, Color);
  FIELD(_specialBackColor, Color);
};

// The bubble above an object on the map. It shows what the player can collect there: coins, rubies or free tickets.
// Above the event, it tells that the player can join.
class MapResourceCollect : public Component {
 public:
  COMPONENT(MapResourceCollect, Component);

  void InitCoins(const Ptr<GmDatum>& mine);
  void InitRuby(const MainPack& main);
  void InitTickets();
  void InitEvent(const Ptr<MainPack>& main);

  void Show(bool state) { object().setActive(state); }
  void SetClickAction(std::function<void()> action) { _clickAction = std::move(action); }
  const Ref<SceneObject>& CoinsTransform() const { return _resourceSwitch; }  // from here, claimed coins fly away

  void created() override;
  void activated() override { RestartCounting(); }

 private:
  void RestartCounting();
  Task<> CountCoins();
  void ChooseIcon(bool isOverHalf);
  void AdvertisePremium();
  void ShowLock(bool isLocked);

  REQUIRED_FIELD(_countText, Ref<Label>);
  REQUIRED_FIELD(_resourceSwitch, Ref<SceneObject>);       // an icon with few coins or rubies
  REQUIRED_FIELD(_resourceMaxSwitch, Ref<SceneObject>);    // an icon with many coins or rubies
  REQUIRED_FIELD(_squareButton, Ref<SquareButtons>);
  FIELD(_promiseSwitch, List<Ref<SceneObject>>);           // visible while the bubble only advertises premium

  Ptr<GmDatum> serverData;
  std::function<void()> _clickAction;
};
