// What a place of the map is made of: its model, the plate with its name and level, and the bubble with what waits
// there.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/ui/slots/item_pads.h"

class SquareButtons;
struct GmDatum;
struct Globalmap;
struct MainPack;

// The model: a windmill, a tent, a boat. It stands on its pivot.
class MapObject : public Component {
 public:
  COMPONENT(MapObject, Component);

  // None without a template.
  static Ref<MapObject> Create(const Template& model, const Ref<SceneObject>& container);
  // That of a place, as the player holds it or has yet to win it.
  static Ref<MapObject> Create(const Globalmap& place, bool isHeld, const Ref<SceneObject>& container);

  void SetGadgetSprite(const Sprite& sprite);              // who or what waits there
  void ShowSwitchObject();
  void ShowIsland();                                       // popups show it at sea: what stands on land brings some

 private:
  FIELD(_gadgetSpriteRenderer, Ref<Image>);
  FIELD(_switchObject, List<Ref<SceneObject>>);
  FIELD(_island, Ref<SceneObject>);
};

class MapLevelPad : public LevelPad {
 public:
  COMPONENT(MapLevelPad, LevelPad);

  void SetLevel(int level, bool postfix) override;
  void SetWarningColor(bool state);                        // the player's own level is lower
  void ShowIconTarget(bool state);

 private:
  FIELD(_iconTarget, Ref<Image>);
  FIELD(_backImage, Ref<Image>);
  FIELD(_defaultBackColor, Color);
  FIELD(_defaultTextColor, Color);
  FIELD(_warningBackColor, Color);
  FIELD(_warningTextColor, Color);
  FIELD(_warningOutline, Color);
};

class MapObjectPad : public Component {
 public:
  COMPONENT(MapObjectPad, Component);

  // What a place is called while the player holds it, or hasn't won it yet.
  static Text NameOf(const Globalmap& place, bool isHeld);

  void ShowHeld(const GmDatum& mine);                      // in the player's colours, with its upgrade level
  void ShowOpponent(int level);

  void SetText(const Text& name);
  void ShowUpgradeLabel(bool state);
  void ShowLevelPad(bool state);
  void SetPlayerColor() { SetColors(_playerBackColor, _playerTextColor); }
  void SetEnemyColor() { SetColors(_enemyBackColor, _enemyTextColor); }
  void SetSpecialColor() { SetColors(_specialBackColor, _playerTextColor); }
  const Ref<::MapLevelPad>& MapLevelPad() const { return _mapLevelPad; }

 private:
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

// The bubble: coins, rubies, free tickets, or an event that the player hasn't joined.
class MapResourceCollect : public Component {
 public:
  COMPONENT(MapResourceCollect, Component);

  void InitCoins(const Ptr<GmDatum>& mine);
  void InitRuby(const MainPack& main);
  void InitTickets();
  void InitEvent(const Ptr<MainPack>& main);

  void Show(bool state) { object().setActive(state); }
  void SetClickAction(std::function<void()> action) { _clickAction = std::move(action); }
  const Ref<SceneObject>& CoinsTransform() const { return _resourceSwitch; }

  void created() override;
  void activated() override;

 private:
  Task<> CountCoins();
  void ShowIcon(bool isFull);

  REQUIRED_FIELD(_countText, Ref<Label>);
  REQUIRED_FIELD(_resourceSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_resourceMaxSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_squareButton, Ref<SquareButtons>);

  Ptr<GmDatum> serverData;
  std::function<void()> _clickAction;
};
