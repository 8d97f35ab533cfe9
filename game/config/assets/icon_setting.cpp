/*
 * Finds the icons for resources, figures, blocks, awards, chests, maps and other things in the
 * settings, and reads and writes icons with a name. The lookups work in two main ways. A switch
 * ties an enumerator to a field, or ValueOf() finds a field by the enumerator's name, so for the
 * second way the names in the enum and the struct must stay equal. What an unknown value gives
 * differs: some lookups return an empty sprite, others a default picture. Icons of event resources
 * come from two callbacks.
 */
#include "game/config/assets/icon_setting.h"

#include "game/core/field_named.h"
#include "game/core/find.h"

DESCRIBE(SettingForIcon::BonusInfo);
DESCRIBE(SettingForIcon::RowInfo);
DESCRIBE(SettingForIcon::SkillIcon);
DESCRIBE(SettingForIcon::JewelryIcon);
DESCRIBE(SettingForIcon::LocationIcon);
DESCRIBE(SettingForIcon::FigureIcon::FigureBorder);
DESCRIBE(SettingForIcon::FigureIcon::FigureColors);
DESCRIBE(SettingForIcon::FigureIcon::SoftBlockIcon);
DESCRIBE(SettingForIcon::FigureIcon::FlashLightIcon);
DESCRIBE(SettingForIcon::FigureIcon);
DESCRIBE(SettingForIcon::ResourceIcon);
DESCRIBE(SettingForIcon::ResourceScreen);
DESCRIBE(SettingForIcon::BoosterIcon);
DESCRIBE(SettingForIcon::ArmorIcon);
DESCRIBE(SettingForIcon::TalensIcon);
DESCRIBE(SettingForIcon::AchievementIcon::GroupIcon);
DESCRIBE(SettingForIcon::AchievementIcon);
DESCRIBE(SettingForIcon::ChestIcon);
DESCRIBE(SettingForIcon::MapIcon);
DESCRIBE(SettingForIcon::BotsIcons);
DESCRIBE(SettingForIcon::AwardIcons);
DESCRIBE(SettingForIcon::ShopIcons);
DESCRIBE(SettingForIcon::TopsIcons);
DESCRIBE(SettingForIcon::OffersIcon);
DESCRIBE(SettingForIcon::PerksIcon);
DESCRIBE(SettingForIcon::GlovesIcon);
DESCRIBE(SettingForIcon::LeaguesIcon);
DESCRIBE(SettingForIcon::ClansIcon::ChatIcon);
DESCRIBE(SettingForIcon::ClansIcon);
DESCRIBE(SettingForIcon::HuntIcon);
DESCRIBE(SettingForIcon::ArtifactInfo::Entry);
DESCRIBE(SettingForIcon::ArtifactInfo);
DESCRIBE(SettingForIcon::Towerinfo);
DESCRIBE(SettingForIcon);
DESCRIBE(IconSetting);
template const Ptr<IconSetting>& Setting<IconSetting>::Instance();

// ResourceIcon::Get uses this callback for small icons, and ResourceScreen::Get uses
// EventScreenIcon for large pictures. Both are empty at the start, which IconOfEvent allows for.
std::function<Sprite(ResourceType)> IconSetting::EventIcon;
std::function<Sprite(ResourceType)> IconSetting::EventScreenIcon;

namespace {
// Returns the icon of a resource that exists only during an event. `find` is the function by which the event provides
// the icon. If no event has set this function, there is no icon.
Sprite IconOfEvent(const std::function<Sprite(ResourceType)>& find, ResourceType resource) {
  return find ? find(resource) : Sprite();
}

// Chooses one of three pictures by the health of a block.
Sprite ForHealth(int health, const Sprite& one, const Sprite& two, const Sprite& three) {
  // A health of 1 gives `one`, and so does any other value, such as 0 or 4.
  if (health == 2) return two;
  if (health == 3) return three;
  return one;
}
}  // namespace

// Reads an icon with a name: "line_damage_ice=tower/ice_stone". Without a name, the picture's name is used.
bool parseValue(std::string_view text, NamedSprite& value) {
  // Only the first `=` separates. In the example above, the name is `line_damage_ice` and the
  // picture is `tower/ice_stone`. A further `=` would belong to the picture's text.
  size_t separator = text.find('=');
  bool hasName = separator != text.npos;

  std::string_view spriteText = hasName ? text.substr(separator + 1) : text;
  // The picture is read before the name, because its own name is the fallback. If it can't be
  // read, `value.name` keeps its old content.
  if (!parseValue(spriteText, value.sprite)) return false;

  value.name = hasName ? Text(text.substr(0, separator)) : value.sprite.name();
  return true;
}

// Writes the text that parseValue reads. The name is left out when it equals the picture's name,
// since reading restores it from the picture. An empty name beside a named picture is written as a
// leading `=`, which parseValue reads as an empty name again.
Text printValue(const NamedSprite& value) {
  Text sprite = printValue(value.sprite);
  bool hasOwnName = value.name != value.sprite.name();
  return hasOwnName ? value.name + "=" + sprite : sprite;
}

Sprite NamedSprites::Get(std::string_view name, const Sprite& defaultSprite) const {
  for (const auto& icon : *this) {
    // An entry whose picture is empty is skipped, so a later entry with the same name, or the
    // default, can take its place. Otherwise the first match wins.
    if (icon.sprite && icon.name == name) return icon.sprite;
  }
  return defaultSprite;
}

Sprite SettingForIcon::SkillIcon::GetIconByFigure(FigureType figure) const {
  switch (figure) {
    case FigureType::fire: return Fire;
    case FigureType::poison: return Poison;
    case FigureType::ice: return Ice;
    case FigureType::electro: return Electric;
    case FigureType::beast: return Beast;
    // `none` has a picture of its own, but a figure without a case, such as X3, gets an empty
    // sprite. SkillColor::GetColor differs: it returns its default colour for both.
    case FigureType::none: return Default;
    default: return {};
  }
}

Sprite SettingForIcon::JewelryIcon::Get(JewelrySlotType slot) const {
  switch (slot) {
    case JewelrySlotType::ring_1: return LeftRing;
    case JewelrySlotType::ring_2: return RightRing;
    case JewelrySlotType::bracelet_1: return LeftBracelet;
    case JewelrySlotType::bracelet_2: return RightBracelet;
    case JewelrySlotType::necklace: return Necklace;
    default: return {};
  }
}

Sprite SettingForIcon::JewelryIcon::Get(JewelryType type) const {
  switch (type) {
    // A type has no side, so rings and bracelets are shown with the left picture, the same as for
    // the slots `ring_1` and `bracelet_1`.
    case JewelryType::ring: return LeftRing;
    case JewelryType::bracelet: return LeftBracelet;
    case JewelryType::necklace: return Necklace;
    default: return {};
  }
}

Sprite SettingForIcon::FigureIcon::GetSprite(FigureType figure) const {
  switch (figure) {
    // The fields are named by colour and the figures by element: fire is red, poison green, ice
    // blue, electro orange and beast purple. FigureBorder and FigureColors use the same pairs, so
    // a change to one has to be made in all three.
    case FigureType::fire: return Red;
    case FigureType::poison: return Green;
    case FigureType::ice: return Blue;
    case FigureType::electro: return Orange;
    case FigureType::beast: return Purple;
    case FigureType::X3: return X3;
    case FigureType::X5: return X5;
    case FigureType::X9: return X9;
    case FigureType::aid_kit: return Aidkit;
    case FigureType::rad_tablet: return RadTablet;
    case FigureType::keyboard: return Keyboard;
    case FigureType::stone: return Stone;
    case FigureType::mut_tablet: return MutantTablet;
    case FigureType::flask_rage: return FlaskRage;
    case FigureType::dynamit_1: return Dynamit;
    case FigureType::dynamit_2: return Dynamit;
    case FigureType::dynamit_3: return Dynamit;
    default: return {};
  }
}

Sprite SettingForIcon::FigureIcon::FigureBorder::Get(FigureType figure) const {
  switch (figure) {
    case FigureType::fire: return Red;
    case FigureType::poison: return Green;
    case FigureType::ice: return Blue;
    case FigureType::electro: return Orange;
    case FigureType::beast: return Purple;
    // The bonus figures share one border, while GetSprite has a picture for each. `keyboard`, the
    // dynamites and other figures without a case have no border.
    case FigureType::X3: return Bonus;
    case FigureType::X5: return Bonus;
    case FigureType::X9: return Bonus;
    case FigureType::aid_kit: return Aidkit;
    case FigureType::rad_tablet: return RadTablet;
    case FigureType::stone: return Stone;
    default: return {};
  }
}

Color SettingForIcon::FigureIcon::FigureColors::Get(FigureType figure) const {
  switch (figure) {
    case FigureType::fire: return RedColor;
    case FigureType::poison: return GreenColor;
    case FigureType::ice: return BlueColor;
    case FigureType::electro: return OrangeColor;
    case FigureType::beast: return PurpleColor;
    case FigureType::X3: return BonusColor;
    case FigureType::X5: return BonusColor;
    case FigureType::X9: return BonusColor;
    // `rad_tablet` and `stone` have a border but no case here, so they get a default Color.
    case FigureType::aid_kit: return AidkitColor;
    default: return {};
  }
}

// Returns the small icon for counters and prices. Most icons are in a field with the same name as the resource,
// which ValueOf() finds. The cases are for the other resources.
Sprite SettingForIcon::ResourceIcon::Get(ResourceType resource) const {
  switch (resource) {
    case ResourceType::coins: return Coin;
    case ResourceType::ruby: return Ruby;
    case ResourceType::gadget_tokens: return TokenGadget;
    case ResourceType::gadget_tokens_gold: return GoldTokenGadget;
    case ResourceType::equipment_tokens: return TokenArmor;
    case ResourceType::equipment_tokens_gold: return GoldTokenArmor;
    case ResourceType::talents: return Talent;
    case ResourceType::star: return Star;
    case ResourceType::key: return Key;
    case ResourceType::booster: return Booster;
    case ResourceType::common_resource: return GlovesPart;
    case ResourceType::energy: return Energy;
    case ResourceType::tickets: return Tickets;
    case ResourceType::valor_marks: return ValorMarks;
    case ResourceType::rating_booster: return RatinBooster;
    case ResourceType::key_arena: return KeyArena;
    case ResourceType::prestige_marks: return PrestigeMarks;
    case ResourceType::clan_tokens: return ClanTokens;
    case ResourceType::quests_clan: return ClanQuests;
    case ResourceType::hunt_tokens: return HuntTokens;
    case ResourceType::key_hunt: return KeyHunt;
    case ResourceType::gold_parts: return GoldPart;
    case ResourceType::tal_pcs: return TalPcs;
    case ResourceType::hunt_trophy: return HuntTrophy;
    case ResourceType::free_spins: return FreeSpin;
    case ResourceType::tower_keys: return TowerKeys;
    case ResourceType::box_free_open: return TowerChest;
    case ResourceType::trophies: return Trophies;
    case ResourceType::jewelry_tokens: return JewelryTokens;
    // Both of these go to the event's callback here. ResourceScreen::Get does so only for
    // `event_tickets`, and looks for `gloves_resource` by name.
    case ResourceType::event_tickets:
    case ResourceType::gloves_resource: return IconOfEvent(IconSetting::EventIcon, resource);
    // A new resource works without a case if the struct has a Sprite field with exactly its name.
    // Many fields here are written differently, `Coin` for `coins` for example, and need one.
    default: return ValueOf<Sprite>(*this, resource);
  }
}

// Returns the large picture for purchases and awards. Most pictures are in a field with the same name as the
// resource, which ValueOf() finds. The cases are for the other resources.
Sprite SettingForIcon::ResourceScreen::Get(ResourceType resource) const {
  switch (resource) {
    case ResourceType::coins: return Coin;
    case ResourceType::ruby: return Ruby;
    case ResourceType::gadget_tokens: return TokenGadget;
    case ResourceType::gadget_tokens_gold: return GoldTokenGadget;
    case ResourceType::equipment_tokens: return TokenArmor;
    case ResourceType::equipment_tokens_gold: return GoldTokenArmor;
    case ResourceType::talents: return Talent;
    case ResourceType::star: return Star;
    case ResourceType::key: return Key;
    case ResourceType::common_resource: return GlovesPart;
    case ResourceType::tickets: return Tickets;
    case ResourceType::valor_marks: return ValorMarks;
    case ResourceType::rating_booster: return RatinBooster;
    case ResourceType::key_arena: return KeyArena;
    case ResourceType::clan_tokens: return ClanToken;
    case ResourceType::hunt_tokens: return HuntToken;
    case ResourceType::hunt_trophy: return HuntTrophy;
    case ResourceType::tal_pcs: return TalentShards;
    // The large pictures come from EventScreenIcon, not EventIcon, so an event that sets only one
    // of the two callbacks has no picture in the other place.
    case ResourceType::event_tickets: return IconOfEvent(IconSetting::EventScreenIcon, resource);
    default: return ValueOf<Sprite>(*this, resource);
  }
}

Sprite SettingForIcon::BoosterIcon::Get(BoosterType type) const {
  switch (type) {
    case BoosterType::hammer: return Hammer;
    case BoosterType::paint: return Paint;
    case BoosterType::battery: return Battery;
    case BoosterType::aidkit: return Aidkit;
    case BoosterType::vortex: return Vortex;
    case BoosterType::clock: return Clock;
    case BoosterType::shield: return Shield;
    case BoosterType::hunt_shield: return Shield;
    case BoosterType::rage: return Rage;
    default: return Random;
  }
}

Sprite SettingForIcon::ArmorIcon::Get(EquipmentType equipment) const {
  switch (equipment) {
    case EquipmentType::helmet: return Helmet;
    case EquipmentType::armor: return Armor;
    case EquipmentType::boots: return Boots;
    default: return {};
  }
}

Sprite SettingForIcon::AchievementIcon::GroupIcon::Get(AchievementGroupType group) const {
  return ValueOf<Sprite>(*this, group);
}

Sprite SettingForIcon::AchievementIcon::Get(std::string_view achievement) const {
  // The test for an empty list is needed because icons[0] would read past its end. The first icon
  // stands in for achievements that have none of their own, so its place in the settings matters.
  // If its sprite is empty, the fallback is empty too.
  Sprite firstIcon = icons.empty() ? Sprite() : icons[0].sprite;
  return icons.Get(achievement, firstIcon);
}

Sprite SettingForIcon::ChestIcon::Get(ChestType chest) const {
  Sprite icon = Find(chest);
  return icon ? icon : defaultIcon;
}

// Returns the icon in the field with the name of the chest, or an empty one if there is no such field.
Sprite SettingForIcon::ChestIcon::Find(ChestType chest) const {
  // Without this line, ValueOf would find no field for the chest, and Get would show
  // `defaultIcon`.
  if (chest == ChestType::ruby_equipment) return ruby_equipmen;  // the only field whose name is different
  return ValueOf<Sprite>(*this, chest);
}

Sprite SettingForIcon::MapIcon::Get(MapIconType icon) const {
  switch (icon) {
    case MapIconType::main_baza: return main_baza;
    case MapIconType::boss: return boss;
    case MapIconType::boss_completed: return boss_completed;
    case MapIconType::baza: return baza;
    case MapIconType::baza_completed: return baza_completed;
    case MapIconType::invasion: return invasion;
    case MapIconType::invasion_boss: return invasion_boss;
    case MapIconType::gadget: return gadget;
    case MapIconType::gadget_rare: return gadget_rare;
    case MapIconType::equipment: return equipment;
    case MapIconType::equipment_rare: return equipment_rare;
    case MapIconType::gold_mine: return gold_mining;
    case MapIconType::gold_mine_rare: return gold_mining_rare;
    // Map icons such as `takeover`, `jewelry` and `enemy_workshop` have a model in
    // MapObjectsSettings::Get but no case here, so they get `empty`.
    default: return empty;
  }
}

Sprite SettingForIcon::MapIcon::GetComplete(MapType map) const {
  // GetComplete and GetTarget differ only for `baza` and `boss`; `main_baza` has one icon for
  // both. `ruby_mine` has no case in either and gets `empty`.
  switch (map) {
    case MapType::main_baza: return main_baza;
    case MapType::baza: return baza_completed;
    case MapType::boss: return boss_completed;
    default: return empty;
  }
}

Sprite SettingForIcon::MapIcon::GetTarget(MapType map) const {
  switch (map) {
    case MapType::main_baza: return main_baza;
    case MapType::baza: return baza;
    case MapType::boss: return boss;
    default: return empty;
  }
}

Sprite SettingForIcon::AwardIcons::Get(AwardType award) const {
  if (award == AwardType::booster_random) return booster;
  return ValueOf<Sprite>(*this, award);
}

Sprite SettingForIcon::TopsIcons::Get(TopType top) const {
  switch (top) {
    // The icon shows what is counted, not the period: `wins` and `wins_day` both give `wins`, and
    // the season and week tops give `cups`. A new period of a top needs a case here, otherwise it
    // has no icon.
    case TopType::wins: return wins;
    case TopType::wins_day: return wins;
    case TopType::stars: return stars;
    case TopType::stars_day: return stars;
    case TopType::season: return cups;
    case TopType::season_prev: return cups;
    case TopType::week: return cups;
    case TopType::tokens_all: return hunt_tokens;
    case TopType::tokens_day: return hunt_tokens;
    case TopType::trophy_all: return hunt_trophy;
    case TopType::trophy_day: return hunt_trophy;
    case TopType::boxop_all: return box_open;
    case TopType::boxop_day: return box_open;
    case TopType::lvl_all: return tower_levels_top;
    case TopType::lvl_week: return tower_levels_top;
    case TopType::stones_all: return stone_all;
    case TopType::stones_week: return stone_all;
    default: return {};
  }
}

Sprite SettingForIcon::ClansIcon::ChatIcon::GetEmblem(DuelEmblemType emblem) const {
  switch (emblem) {
    case DuelEmblemType::none: return noneEmblem;
    case DuelEmblemType::bronze: return bronzeEmblem;
    case DuelEmblemType::silver: return silverEmblem;
    case DuelEmblemType::gold: return goldEmblem;
    case DuelEmblemType::platinum: return platinumEmblem;
    case DuelEmblemType::diamond: return diamondEmblem;
    default: return {};
  }
}

Sprite SettingForIcon::ArtifactInfo::Entry::GetByLevel(int level) const {
  switch (level) {
    case 2: return secontLevel;
    case 3: return third;
    case 4: return fourth;
    // Levels 5 and 6 share the last picture. Level 1 has no case and takes the default, as do 0
    // and levels above 6, so a level 7 would look like level 1.
    case 5:
    case 6: return fifth;
    default: return firstLevel;
  }
}

Ptr<SettingForIcon::ArtifactInfo::Entry> SettingForIcon::ArtifactInfo::GetById(std::string_view id) const {
  return FindFirst(artifacts, &Entry::id, id);
}

Sprite SettingForIcon::Towerinfo::GetStone(TowerType stone) const { return ValueOf<Sprite>(*this, stone); }

Sprite SettingForIcon::Towerinfo::GetSlotStone(TowerType stone) const {
  // The field's name is the stone's name with a suffix. A stone `a` would be found in `a_slot`
  // here, in `a_hit` in GetStoneHit and in `a` in GetStone, so a new stone needs three fields.
  return ValueOf<Sprite>(*this, nameOf(stone) + "_slot");
}

Sprite SettingForIcon::Towerinfo::GetStoneHit(TowerType stone) const {
  return ValueOf<Sprite>(*this, nameOf(stone) + "_hit");
}

// Returns the picture of a block that has this health left. The numbers in the names of the pictures aren't the
// health: a poison block with health 1 is BlockPoison3.
Sprite SettingForIcon::FigureIcon::SoftBlockIcon::GetSprite(int health, ExtBlockType type) const {
  switch (type) {
    // ForHealth takes the pictures in the order of health 1, 2, 3, and they are passed as 3, 2, 1.
    // A gold block with health 3 is therefore BlockGold1, and with health 2 it is BlockGold2.
    case ExtBlockType::poison: return ForHealth(health, BlockPoison3, BlockPoison2, BlockPoison1);
    case ExtBlockType::boss: return ForHealth(health, BlockBoss3, BlockBoss2, BlockBoss1);
    case ExtBlockType::gold: return ForHealth(health, BlockGold3, BlockGold2, BlockGold1);
    case ExtBlockType::virus: return BlockVirus;
    case ExtBlockType::zombie_hand: return BlockZombieHand;
    case ExtBlockType::ashes: return BlockAshes;
    case ExtBlockType::lava_block: return BlockLava;
    default: return GetCommonBlock(health);
  }
}

// Returns the picture of a common block, which has a health of up to 6. The numbers in the names of the pictures
// aren't the health: a block with health 3 is Block1.
Sprite SettingForIcon::FigureIcon::SoftBlockIcon::GetCommonBlock(int health) const {
  // Health 1 to 6 gives Block3, Block2, Block1, Block6, Block5, Block4: the numbers run down in
  // two groups of three. Health 1 is handled by the default, together with 0 and values above 6.
  switch (health) {
    case 2: return Block2;
    case 3: return Block1;
    case 4: return Block6;
    case 5: return Block5;
    case 6: return Block4;
    default: return Block3;
  }
}
