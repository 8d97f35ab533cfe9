/*
 * Maps the game's enums to the colours and templates in the settings. Most lookups are a switch
 * from an enumerator to a field, with a fallback for values that have no case: a default colour,
 * the `empty` model or an empty value. LeagueColor and GameSlot also look up fields by the
 * enumerator's name, so renaming such a field can change the result without a compile error. The
 * slots of event awards come through a callback that is set from outside.
 */
#include "game/config/assets/game_setting.h"

#include "game/core/field_named.h"

DESCRIBE(SettingsBattle);
DESCRIBE(PlayerResource);
DESCRIBE(PlayerPartSetting);
DESCRIBE(SettingForColor::GlobalColor);
DESCRIBE(SettingForColor::SkillColor);
DESCRIBE(SettingForColor::RarityGradient);
DESCRIBE(SettingForColor::RarityColor);
DESCRIBE(SettingForColor::BoosterIndicatorColor);
DESCRIBE(SettingForColor::TopPlaceColor);
DESCRIBE(SettingForColor::LeagueColor);
DESCRIBE(SettingForColor);
DESCRIBE(MapObjectsSettings);
DESCRIBE(GameSlot);
DESCRIBE(GameSetting);
// The header declares this instantiation `extern`, so other sources link to this one definition of
// Instance().
template const Ptr<GameSetting>& Setting<GameSetting>::Instance();

// Empty until it is set, so GetResource tests it before the call.
std::function<Template(AwardType)> GameSlot::EventSlot;

const Color& SettingForColor::SkillColor::GetColor(FigureType figure) const {
  switch (figure) {
    case FigureType::fire: return FireColor;
    case FigureType::poison: return PoisonColor;
    case FigureType::ice: return IceColor;
    case FigureType::electro: return ElectricColor;
    case FigureType::beast: return BeastColor;
    // Figures without a case, such as X3 or `stone`, end here.
    default: return DefaultColor;
  }
}

const Color& SettingForColor::SkillColor::GetColor(EquipmentType equipment) const {
  switch (equipment) {
    case EquipmentType::helmet: return HelmetColor;
    case EquipmentType::armor: return ArmorColor;
    case EquipmentType::boots: return BootsColor;
    default: return DefaultColor;
  }
}

Gradient SettingForColor::RarityGradient::Get(RarityType rarity) const {
  switch (rarity) {
    case RarityType::common: return Common;
    case RarityType::rare: return Rare;
    case RarityType::legendary: return Legendary;
    // The result is a copy, not a reference as in GetColor, because this empty gradient exists
    // only here.
    default: return {};
  }
}

Color SettingForColor::RarityColor::Get(RarityType rarity) const {
  switch (rarity) {
    case RarityType::common: return Common;
    case RarityType::rare: return Rare;
    case RarityType::legendary: return Legendary;
    default: return {};
  }
}

Color SettingForColor::RarityColor::Get(GlovesType gloves) const {
  switch (gloves) {
    case GlovesType::common: return Common;
    case GlovesType::elite:
    case GlovesType::event: return Elite;
    case GlovesType::friend_: return Friend;
    default: return {};
  }
}

Color SettingForColor::BoosterIndicatorColor::Get(BoosterType booster) const {
  switch (booster) {
    case BoosterType::clock: return Clock;
    case BoosterType::shield:
    case BoosterType::hunt_shield: return Shield;
    case BoosterType::rage: return Rage;
    default: return {};
  }
}

const Color& SettingForColor::TopPlaceColor::GetPlaceColor(int place) const {
  constexpr int lastPlaceWithColor = 3;
  // Place 3 gets _thirdPlaceColor, and place 4 gets _otherPlaceColor although GetDuelsPlaceColor
  // has a colour for it. A place of 0 or less passes the test, but ends in the default of
  // GetDuelsPlaceColor, which is _otherPlaceColor as well.
  return place <= lastPlaceWithColor ? GetDuelsPlaceColor(place) : _otherPlaceColor;
}

const Color& SettingForColor::TopPlaceColor::GetDuelsPlaceColor(int place) const {
  switch (place) {
    case 1: return _firstPlaceColor;
    case 2: return _secondPlaceColor;
    case 3: return _thirdPlaceColor;
    case 4: return _fourthPlaceColor;
    case 5: return _fifthPlaceColor;
    case 6: return _sixthPlaceColor;
    default: return _otherPlaceColor;
  }
}

const Color& SettingForColor::LeagueColor::GetByType(DuelEmblemType emblem) const {
  // The emblem `gold` finds the field `gold`. A null result means that no colour field has the
  // emblem's name, as with `none`, and `other` is used.
  const Color* color = FieldNamed<Color>(*this, nameOf(emblem));
  return color ? *color : other;
}

const Template& MapObjectsSettings::Get(MapIconType mapIcon) const {
  switch (mapIcon) {
    case MapIconType::main_baza: return main_baza;
    case MapIconType::boss: return boss;
    case MapIconType::boss_completed: return boss_completed;
    case MapIconType::baza: return baza;
    case MapIconType::baza_completed: return baza_completed;
    case MapIconType::invasion: return invasion;
    case MapIconType::invasion_boss: return invasion_boss;
    // The enum says `gold_mine` and the field `gold_mining`, so a lookup by name wouldn't work for
    // the mines.
    case MapIconType::gold_mine: return gold_mining;
    case MapIconType::gold_mine_rare: return gold_mining_rare;
    case MapIconType::gadget: return gadget;
    case MapIconType::gadget_rare: return gadget_rare;
    case MapIconType::equipment: return equipment;
    case MapIconType::equipment_rare: return equipment_rare;
    case MapIconType::enemy_workshop: return enemy_workshop;
    case MapIconType::takeover: return takeover;
    case MapIconType::takeover_main: return takeover_main;
    case MapIconType::jewelry: return jewelry;
    default: return empty;
  }
}

const Template& MapObjectsSettings::GetComplete(MapType map) const {
  switch (map) {
    // `main_baza` and `ruby_mine` look the same before and after the win: GetTarget returns the
    // same fields for them.
    case MapType::main_baza: return main_baza;
    case MapType::baza: return baza_completed;
    case MapType::boss: return boss_completed;
    case MapType::ruby_mine: return ruby_mine;
    default: return empty;
  }
}

const Template& MapObjectsSettings::GetTarget(MapType map) const {
  switch (map) {
    case MapType::main_baza: return main_baza;
    case MapType::baza: return baza;
    case MapType::boss: return boss;
    case MapType::ruby_mine: return ruby_mine;
    default: return empty;
  }
}

// Returns the slot for an award. Most awards have a field of the same name, such as `ruby`. The cases are the
// exceptions.
Template GameSlot::GetResource(AwardType award) const {
  switch (award) {
    case AwardType::coins_dollar: return coins;
    // `gadget` and `equipment` are also the names of fields, and so is `booster` below. Without
    // these cases, `default` would return those other templates.
    case AwardType::gadget:
    case AwardType::equipment: return item;
    case AwardType::stars: return star;
    case AwardType::booster: return booster_random;
    case AwardType::common_resource: return gloves_part;
    case AwardType::gadget_random_common: return gadget_random;
    case AwardType::equipment_random_common: return equipment_random;
    case AwardType::skin: return skins;
    // AwardType misspells the next three names, so `default` wouldn't find their fields.
    case AwardType::gadget_quipment_common: return gadget_equipment_common;
    case AwardType::gadget_quipment_rare: return gadget_equipment_rare;
    case AwardType::gadget_quipment: return gadget_equipment;
    case AwardType::gold_parts: return gold_part;
    case AwardType::amp_resource: return tower_stone;
    case AwardType::box_free_open: return tower_chest;
    case AwardType::legendary_part: return jewelry_parts;
    case AwardType::common_jewelry: return jewelry_common;
    case AwardType::rare_jewelry: return jewelry_rare;
    // These awards look different in each event. The callback EventSlot returns the current event's slot.
    case AwardType::event_tickets:
    case AwardType::gloves_resource:
    // Calling an empty std::function throws, so without a callback the award gets an empty
    // template.
    case AwardType::free_open: return EventSlot ? EventSlot(award) : Template();
    // A new award needs no case here if its field has exactly the same name.
    default: return ValueOf<Template>(*this, award);
  }
}
