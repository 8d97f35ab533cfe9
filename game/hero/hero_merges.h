// Functions that merge the answers about the hero and his items into the player's state.
#pragma once
#include "game/hero/hero_answers.h"

struct MainPack;

void SetFromHero(MainPack& main, const HeroPack& answer);                  // replaces all items

// Upgrades.
void SetFromUpgradeHealth(MainPack& main, const UpgradeHealthPack& answer);
void SetFromUpgradeDamage(MainPack& main, const UpgradeDamagePack& answer);
void SetFromUpgradeGadgetSlot(MainPack& main, FigureType type, const UpgradeGadgetSlotPack& answer);
void SetFromUpgradeArmorSlot(MainPack& main, EquipmentType type, const UpgradeArmorSlotPack& answer);
void SetFromUpgradeJewelrySlot(MainPack& main, JewelrySlotType type, const UpgradeJewelrySlotPack& answer);

// Talents. `type` is the figure or the equipment that the talent is bought for, and `price` is in rubies.
void SetFromUpgradeTalent(MainPack& main, const UpgradeTalentPack& answer, int32_t id, const Text& type);
void SetFromResetTalent(MainPack& main, const ResetTalentPack& answer, uint64_t price);

// Gloves and battle banners. Bought gloves are an award, which TakeAwards adds afterwards.
void SetFromBuyGloves(MainPack& main, int32_t id, const BuyGlovesPack& answer);
void SetFromWearGloves(MainPack& main, int32_t id);
void SetFromEquipBattleBanner(MainPack& main, int32_t id, const HeroWearBannerPack& answer);

// Whether the hero shows his equipment and his banner.
void SetFromVisibility(MainPack& main, const VisibleEquipmentPack& answer);
void SetFromVisibility(MainPack& main, const VisibleBannerPack& answer);

// Sales: the item goes, and the tokens for it come.
void SellGadget(MainPack& main, const Ptr<ItemData>& item, const SellGadgetPack& answer);
void SellEquipment(MainPack& main, const Ptr<ItemData>& item, const SellArmorPack& answer);
void FromSellJewelry(MainPack& main, const Ptr<ItemData>& item, const SellJewelryPack& answer);
