// Functions that merge the server's answers about the hero and his items into the player's state. Each one takes
// the answer of the request that its name says:
//
//   auto answer = co_await UpgradeHealthServerData::Request();
//   if (answer) SetFromUpgradeHealth(*MainServerData::Own(), *answer);
#pragma once
#include "game/hero/hero_answers.h"

struct MainPack;

// Replaces the player's items, collections and tokens by those in the answer.
void SetFromHero(MainPack& main, const HeroPack& answer);

// --- Upgrades of the hero and of his slots ---

void SetFromUpgradeHealth(MainPack& main, const UpgradeHealthPack& answer);
void SetFromUpgradeDamage(MainPack& main, const UpgradeDamagePack& answer);
void SetFromUpgradeGadgetSlot(MainPack& main, FigureType type, const UpgradeGadgetSlotPack& answer);
void SetFromUpgradeArmorSlot(MainPack& main, EquipmentType type, const UpgradeArmorSlotPack& answer);
void SetFromUpgradeJewelrySlot(MainPack& main, JewelrySlotType type, const UpgradeJewelrySlotPack& answer);

// --- Talents ---

// Stores the new level of a talent. `type` is the element or the equipment that the player chose for it, or empty.
void SetFromUpgradeTalent(MainPack& main, const UpgradeTalentPack& answer, int32_t id, const Text& type);
// Takes back all talents. `price` is in rubies.
void SetFromResetTalent(MainPack& main, const ResetTalentPack& answer, uint64_t price);

// --- Gloves and battle banners ---

// Subtracts the price of the gloves. Call TakeAwards() afterwards to add the gloves.
void SetFromBuyGloves(MainPack& main, int32_t id, const BuyGlovesPack& answer);
void SetFromWearGloves(MainPack& main, int32_t id);
void SetFromEquipBattleBanner(MainPack& main, int32_t id, const HeroWearBannerPack& answer);

// These functions store whether the hero's equipment and his banner are visible.
void SetFromVisibility(MainPack& main, const VisibleEquipmentPack& answer);
void SetFromVisibility(MainPack& main, const VisibleBannerPack& answer);

// --- Sales ---

// These functions remove the sold item, and add the tokens that the player gets for it.
void SellGadget(MainPack& main, const Ptr<ItemData>& item, const SellGadgetPack& answer);
void SellEquipment(MainPack& main, const Ptr<ItemData>& item, const SellArmorPack& answer);
void FromSellJewelry(MainPack& main, const Ptr<ItemData>& item, const SellJewelryPack& answer);
