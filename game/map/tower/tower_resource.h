// The content of the tower, which the game downloads when the player's level is high enough: the popups, the tower
// on the map, the icons of the tabs, and a colour for each amp. (An amp, or amplifier, adds damage to the figures
// of one element.)
#pragma once
#include "engine/core/color.h"
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/map/tower/tower_select.h"
#include "game/ui/popups/popup.h"

// The tabs of the tower's window. `master` shows the tower path. There is no tab with the number 1.
ENUM(TowerMenuType, none, battle = 2, perks, tops, master);

struct TowerMenuSettings {
  RECORD(TowerMenuSettings);
  FIELD(battle, Sprite);
  FIELD(perks, Sprite);
  FIELD(tops, Sprite);
  FIELD(master, Sprite);

  Sprite Get(TowerMenuType type) const;
};

// The colours of the amps.
struct TowerColor {
  RECORD(TowerColor);
  FIELD(fireColor, Color);
  FIELD(iceColor, Color);
  FIELD(poisonColor, Color);
  FIELD(electroColor, Color);
  FIELD(beastColor, Color);
  FIELD(onixColor, Color);

  Color Get(TowerType type) const;         // returns the colour of fire for a type that isn't an amp
};

struct TowerResource {
  RECORD(TowerResource);
  FIELD(_mapObjectInfoPrefab, TemplateOf<TowerMapObject>);
  FIELD(_popups, List<TemplateOf<Popup>>);
  FIELD(_settingsPopup, TowerMenuSettings);
  FIELD(_towerColor, TowerColor);

  const TemplateOf<TowerMapObject>& MapObjectPrefab() const { return _mapObjectInfoPrefab; }
  const List<TemplateOf<Popup>>& Popups() const { return _popups; }
  const TowerMenuSettings& Settings() const { return _settingsPopup; }
  Color GetColorPad(TowerType type) const { return _towerColor.Get(type); }  // returns the colour of an amp
};
