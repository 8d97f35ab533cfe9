/*
 * Describes the records that hero_answers.h declares with RECORD, one line for each and in the
 * header's order, so that the two lists are easy to compare when a Post or Pack is added.
 */
#include "game/hero/hero_answers.h"

DESCRIBE(HeroData);
DESCRIBE(HeroPack);
DESCRIBE(UpgradeDamagePack);
DESCRIBE(UpgradeHealthPack);
DESCRIBE(UpgradeGadgetSlotPost);
DESCRIBE(UpgradeGadgetSlotPack);
DESCRIBE(UpgradeArmorSlotPost);
DESCRIBE(UpgradeArmorSlotPack);
DESCRIBE(UpgradeJewelrySlotPost);
DESCRIBE(UpgradeJewelrySlotPack);
DESCRIBE(SellGadgetPack);
DESCRIBE(SellArmorPack);
DESCRIBE(SellJewelryPack);
DESCRIBE(UpgradeTalentPost);
DESCRIBE(UpgradeTalentPack);
DESCRIBE(ResetTalentPack);
DESCRIBE(BuyGlovesPost);
DESCRIBE(BuyGlovesPack);
DESCRIBE(HeroWearBannerPost);
DESCRIBE(HeroWearBannerPack);
DESCRIBE(VisibleEquipmentPost);
DESCRIBE(VisibleEquipmentPack);
DESCRIBE(VisibleBannerPost);
DESCRIBE(VisibleBannerPack);
