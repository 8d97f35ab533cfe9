// The parts of an object on the global map: the model, the name plate with the level, and the bubble that shows
// what the player can collect. MapObjectInfo puts them together. Popups use the model and the plate too.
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
  // Creates the model of a place. Places look different when the player has won them.
  static Ref<MapObject> Create(const Globalmap& place, bool isHeld, const Ref<SceneObject>& container);
  bool HasIsland() const { return _island != nullptr; }
  void ShowIsland();                                       // the ground below the model, which only popups need
  void PlaceIsland(Vec2 position, float scale);            // both as seen from the model
  void HidePortrait();                                     // for popups that show the whole opponent instead

 private:
  void SetGadgetSprite(const Sprite& sprite);              // the portrait of a boss, and not a gadget
  void ShowSwitchObject();

  FIELD(_gadgetSpriteRenderer, Ref<Image>);                // the portrait of a boss
  FIELD(_switchObject, List<Ref<SceneObject>>);            // the parts of the model that belong to the portrait
  FIELD(_island, Ref<SceneObject>);
};

// The level on a name plate.
class MapLevelPad : public LevelPad {
 public:
  COMPONENT(MapLevelPad, LevelPad);

  void SetLevel(int level, bool postfix) override;
  void SetWarningColor(bool state);                        // warns that the player's own level is lower
  void ShowIconTarget(bool state);
  void CompareWithOwn(int level);                          // says whether an opponent of this level is weaker

 private:
  FIELD(_iconTarget, Ref<Image>);
  FIELD(_backImage, Ref<Image>);
  FIELD(_defaultBackColor, Color);
  FIELD(_defaultTextColor, Color);
  FIELD(_defaultOutline, Color) = { 0, 0, 0, 0 };            // none, unless the text stands on the map itself
  FIELD(_warningBackColor, Color);
  FIELD(_warningTextColor, Color);
  FIELD(_warningOutline, Color);
  FIELD(_defaultSwitch, Ref<SceneObject>);                 // says that the opponent is weaker than the player
  FIELD(_equalSwitch, Ref<SceneObject>);                   // says that both have the same level
  FIELD(_warningSwitch, Ref<SceneObject>);                 // says that the opponent is stronger than the player
  FIELD(_ownLevelText, Ref<Label>);                        // the player's level, which follows these words
};

// The name plate of an object on the map.
class MapObjectPad : public Component {
 public:
  COMPONENT(MapObjectPad, Component);

  // Returns the name of a place. It changes when the player has won the place.
  static Text NameOf(const Globalmap& place, bool isHeld);

  // ShowHeld() is for a place that the player has won, and ShowOpponent() for one that he can attack. Both set
  // the level and the colours. SetText() sets the name.
  void ShowHeld(const GmDatum& mine);
  void ShowOpponent(int level);
  void SetText(const Text& name);

  // Change single parts of the plate.
  void ShowUpgradeLabel(bool state);
  void ShowLevelPad(bool state);
  void SetSpecialColor() { SetColors(_specialBackColor, _playerTextColor); }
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

// The bubble above an object. It shows coins, rubies, free tickets, or an event that the player can join.
class MapResourceCollect : public Component {
 public:
  COMPONENT(MapResourceCollect, Component);

  // Returns whether the mine is full enough to show its bubble.
  static bool HasEnoughCoins(const GmDatum& mine);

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
  REQUIRED_FIELD(_resourceSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_resourceMaxSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_squareButton, Ref<SquareButtons>);
  FIELD(_promiseSwitch, List<Ref<SceneObject>>);  // visible while the player can't collect the amount yet

  Ptr<GmDatum> serverData;
  std::function<void()> _clickAction;
};
