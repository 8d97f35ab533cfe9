/*
 * Finds a tab's icon and an amp's colour by enum value.
 */
#include "game/map/tower/tower_resource.h"

#include "game/core/field_named.h"

DESCRIBE(TowerMenuSettings);
DESCRIBE(TowerColor);
DESCRIBE(TowerResource);

// The field is found by name, so it must be called like the enum value.
Sprite TowerMenuSettings::Get(TowerMenuType type) const { return ValueOf<Sprite>(*this, type); }

Color TowerColor::Get(TowerType type) const {
  switch (type) {
    case TowerType::ice_stone: return iceColor;
    case TowerType::poison_stone: return poisonColor;
    case TowerType::electro_stone: return electroColor;
    case TowerType::beast_stone: return beastColor;
    case TowerType::onix_stone: return onixColor;
    // Fire has no case of its own.
    default: return fireColor;
  }
}
