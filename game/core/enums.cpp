/*
 * Translates between enumerations that describe the same things in different ways, and reads one
 * of them from text. The functions keep no state, so the result depends on the arguments alone.
 * Most use fixed tables, where input without an entry becomes `none` or comes back unchanged; the
 * last two match values by name.
 */
#include "game/core/enums.h"

// Returns the name that the game uses for an award. The server has several names for some awards.
AwardType Enums::FixAwardType(AwardType type) {
  switch (type) {
    case AwardType::coins_dollar: return AwardType::coins;
    case AwardType::gadget_tokens_dollar: return AwardType::gadget_tokens;
    case AwardType::gadget_tokens_gold_dollar: return AwardType::gadget_tokens_gold;
    case AwardType::equipment_tokens_dollar: return AwardType::equipment_tokens;
    case AwardType::equipment_tokens_gold_dollar: return AwardType::equipment_tokens_gold;
    case AwardType::arena_tickets: return AwardType::tickets;
    case AwardType::rating_boosters: return AwardType::rating_booster;
    case AwardType::resource: return AwardType::common_resource;
    case AwardType::keys: return AwardType::tower_keys;
    case AwardType::common_jewelry:
    case AwardType::rare_jewelry: return AwardType::jewelry;
    case AwardType::legendary_parts: return AwardType::legendary_part;
    // Main names aren't cases above, so they pass through, and converting a value twice does no
    // harm.
    default: return type;
  }
}

// Returns the kind of an item without its rarity: `gadget` for `gadget_rare`. The server sends `collection` for a
// jewel that belongs to a collection.
AwardType Enums::FixExtAwardTType(ExtAwardType type) {
  switch (type) {
    case ExtAwardType::gadget_common:
    case ExtAwardType::gadget_rare: return AwardType::gadget;
    case ExtAwardType::equipment_common:
    case ExtAwardType::equipment_rare: return AwardType::equipment;
    case ExtAwardType::collection: return AwardType::jewelry;
    // `none` ends up here too, so callers can't tell it from a value without a case.
    default: return AwardType::none;
  }
}

OfferBonusType Enums::StringToOfferBonusType(std::string_view key) {
  // The only key that differs from its value's name, so a lookup by name would miss it. The
  // comparison is exact: "profit" or "Value" gives `none`.
  if (key == "value") return OfferBonusType::profit;
  if (key == "discount") return OfferBonusType::discount;
  if (key == "health") return OfferBonusType::health;
  if (key == "damage") return OfferBonusType::damage;
  return OfferBonusType::none;
}

JewelryType Enums::JewelrySlotToType(JewelrySlotType type) {
  switch (type) {
    case JewelrySlotType::ring_1:
    case JewelrySlotType::ring_2: return JewelryType::ring;
    case JewelrySlotType::bracelet_1:
    case JewelrySlotType::bracelet_2: return JewelryType::bracelet;
    case JewelrySlotType::necklace: return JewelryType::necklace;
    default: return JewelryType::none;
  }
}

static AwardType RandomGadget(RarityType rarity) {
  switch (rarity) {
    case RarityType::common: return AwardType::gadget_random_common;
    case RarityType::rare: return AwardType::gadget_random_rare;
    case RarityType::legendary: return AwardType::gadget_random_legendary;
    // Without a rarity, the award leaves it open.
    default: return AwardType::gadget_random;
  }
}

static AwardType RandomEquipment(RarityType rarity) {
  switch (rarity) {
    case RarityType::common: return AwardType::equipment_random_common;
    case RarityType::rare: return AwardType::equipment_random_rare;
    case RarityType::legendary: return AwardType::equipment_random_legendary;
    default: return AwardType::equipment_random;
  }
}

AwardType Enums::GetExtRandomType(AwardType award, RarityType rarity) {
  // Only the plain kind matches. An award that is already random, such as `gadget_random_rare`,
  // keeps its own rarity, whatever `rarity` says.
  if (award == AwardType::gadget) return RandomGadget(rarity);
  if (award == AwardType::equipment) return RandomEquipment(rarity);
  return award;
}

// Alternative names must go through FixAwardType() first: `arena_tickets` has no namesake among
// the resources, but `tickets` does. Renaming a value in just one enumeration breaks its pair
// without a compile error.
ResourceType Enums::AwardToResource(AwardType type) { return enumOf(nameOf(type), ResourceType::none); }
// Resources such as `ads` have no award of that name and give `none`, so converting there and back
// can lose the value.
AwardType Enums::ResourceToAward(ResourceType type) { return enumOf(nameOf(type), AwardType::none); }
