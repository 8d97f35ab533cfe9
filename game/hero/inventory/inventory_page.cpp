/*
 * Answers the inventory's questions about one slot of the hero: which item is worn, which others
 * fit, what they are worth and what the next slot upgrade brings. InventoryPage::Of turns a slot
 * into one of three hidden subclasses, and callers then work through the base class. A page stores
 * only its slot and gets the player with each call, so its answers follow changes in the player's
 * state. The shared gain calculation at the end builds on the virtual functions Worn, Free and
 * ValueOf, so a change to one of these in a subclass also changes its gains.
 */
#include "game/hero/inventory/inventory_page.h"

#include <algorithm>

#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/core/big_digit_format.h"
#include "game/hero/inventory/inventory_select_item.h"
#include "game/hero/items/item_compare_pad.h"
#include "game/hero/items/item_display.h"
#include "game/hero/items/item_rows.h"
#include "game/hero/items/slot_signals.h"
#include "game/hero/jewelry/jewelry_info.h"
#include "game/player/jewelry_slot.h"
#include "game/player/main_pack.h"

namespace {
using SlotUpgrade = UpgradeInventoryRow::SlotUpgrade;

// Returns the texts and the price for the next upgrade of a slot.
SlotUpgrade UpgradeOf(const Profile::Slot& slot, ResourceType plainType, ResourceType goldenType) {
  // `amount` is the damage or health that the slot adds now, and `next` is what it will add after the upgrade.
  uint64_t gain = slot.next > slot.amount ? slot.next - slot.amount : 0;

  // `slot.price` is an amount with its currency: {"250", "tokens"} or {"10", "tokens_gold"}. Each of these
  // functions returns 0 if the price is in the other currency.
  uint64_t plainPrice = Profile::PriceToToken(slot.price);
  uint64_t goldenPrice = Profile::PriceToGoldToken(slot.price);
  // The plain price decides the currency. For {"10", "tokens_gold"}, plainPrice is 0 and
  // goldenPrice is 10, so the row gets the golden type and the price 10. A price of 0 in both
  // currencies also ends up as golden, with the price 0.
  bool isPlain = plainPrice > 0;
  // With amount 100 and next 130, the value is made from 100 and the gain from 30. If next isn't
  // above amount, the gain is 0, since the unsigned subtraction would otherwise wrap around.
  return {.level = slot.level,
          .value = "+" + BigDigitFormat::Get(slot.amount),
          .gain = "+" + BigDigitFormat::Get(gain),
          .currency = isPlain ? plainType : goldenType,
          .price = isPlain ? plainPrice : goldenPrice};
}

// Keeps the inherited ValueOf, damage plus health. What the slot itself adds is a fixed amount for
// whichever gadget is in it, so it would cancel out in a comparison.
class GadgetPage : public InventoryPage {
 public:
  explicit GadgetPage(FigureType figure) : _figure(figure) {}

  Text Name() const override { return nameOf(_figure); }
  Sprite EmptyIcon() const override { return IconSetting::Icons().skills.GetIconByFigure(_figure); }
  Text EmptyHint() const override { return LocalizeKey::GetAlertGadgetEmpty(); }
  void ShowIconOn(InventorySelectItem& tab) const override { tab.SetGadgetIcon(_figure); }
  void ShowNewsOn(IndicatorComponent& dot) const override { ListenToSlot(dot, _figure); }

  Item Worn(const MainPack& main) const override { return main.GetEquipGadget(_figure); }
  List<Item> Free(const MainPack& main) const override { return main.GetFreeGadgets(_figure); }
  SlotUpgrade NextUpgrade(const MainPack& main) const override {
    return UpgradeOf(main.profile->GadgetSlot(_figure).value(), ResourceType::gadget_tokens,
                     ResourceType::gadget_tokens_gold);
  }
  int UpgradeOpenLevel() const override { return AppSettings::Global()->gadget_slot_upgrade_open_level; }

  Sprite IconOf(const ItemData& item) const override { return GadgetIcon(item); }
  Text NameOf(const ItemData& item) const override { return GadgetName(item); }
  void ShowTypeAndValue(const Item& item, const MainPack& main, TypeRowInfo& type,
                        ItemComparePad& compare) const override {
    type.InitGadget(_figure, item->level);
    compare.CompareGadget(item, main);
  }

 private:
  FigureType _figure;
};

// Differs from GadgetPage only in its key and in the functions and settings that it asks. It also
// keeps the inherited ValueOf and PriceOf.
class EquipmentPage : public InventoryPage {
 public:
  explicit EquipmentPage(EquipmentType type) : _type(type) {}

  Text Name() const override { return nameOf(_type); }
  Sprite EmptyIcon() const override { return IconSetting::Icons().armorIcon.Get(_type); }
  Text EmptyHint() const override { return LocalizeKey::GetAlertEquipmentEmpty(); }
  void ShowIconOn(InventorySelectItem& tab) const override { tab.SetEquipmentIcon(_type); }
  void ShowNewsOn(IndicatorComponent& dot) const override { ListenToSlot(dot, _type); }

  Item Worn(const MainPack& main) const override { return main.GetEquipEquipment(_type); }
  List<Item> Free(const MainPack& main) const override { return main.GetFreeEquipment(_type); }
  SlotUpgrade NextUpgrade(const MainPack& main) const override {
    return UpgradeOf(main.profile->EquipmentSlot(_type).value(), ResourceType::equipment_tokens,
                     ResourceType::equipment_tokens_gold);
  }
  int UpgradeOpenLevel() const override { return AppSettings::Global()->equipment_type_upgrade_open_level; }

  Sprite IconOf(const ItemData& item) const override { return GetArmorIconFromSetting(item); }
  Text NameOf(const ItemData& item) const override { return EquipmentName(item); }
  void ShowTypeAndValue(const Item& item, const MainPack& main, TypeRowInfo& type,
                        ItemComparePad& compare) const override {
    type.InitArmor(_type, item->level);
    compare.CompareEquipment(item, main);
  }

 private:
  EquipmentType _type;
};

// Unlike the other two pages, this one has its own ValueOf, PriceOf and LockLevel, because the
// effect of a jewelry slot depends on the jewel in it. It keeps the inherited UpgradeOpenLevel of
// 0, so slot upgrades need no player level.
class JewelryPage : public InventoryPage {
 public:
  explicit JewelryPage(JewelrySlotType slot) : _slot(slot) {}

  Text Name() const override { return nameOf(_slot); }
  Sprite EmptyIcon() const override { return IconSetting::Icons().jewelryIcons.Get(_slot); }
  Text EmptyHint() const override { return LocalizeKey::GetAlertJewelryEmpty(); }
  void ShowIconOn(InventorySelectItem& tab) const override { tab.SetJewelryIcon(_slot); }
  void ShowNewsOn(IndicatorComponent& dot) const override { ListenToSlot(dot, _slot); }

  Item Worn(const MainPack& main) const override { return main.GetEquipJewelry(_slot); }
  // Returns the jewels that the hero doesn't wear. Leaves out those whose JewelryInfo hasn't been loaded.
  List<Item> Free(const MainPack& main) const override {
    // Free jewels are looked up by type and not by slot, so the slot is converted first.
    auto jewels = main.GetFreeJewelry(Enums::JewelrySlotToType(_slot));
    // The erasure works on a local list, so the player's own jewels stay untouched. BestGain uses
    // this list too and therefore ignores the same jewels.
    std::erase_if(jewels, [](const Item& jewel) { return !JewelryInfo::Get(*jewel); });
    return jewels;
  }
  SlotUpgrade NextUpgrade(const MainPack& main) const override {
    const auto& global = *AppSettings::Global();
    int level = main.profile->GetLevelUpgradeJewelry(_slot);
    Decimal percentPerLevel = global.jewelry_slot_upgrade_damage_prcnt_from_level;
    // The bonus grows evenly: at level 3 with 2 per cent per level, the value is 6 per cent and
    // the gain 2. Gain and price don't depend on the level.
    return {.level = std::to_string(level),
            .value = "+" + BigDigitFormat::Get(percentPerLevel * level) + "%",
            .gain = "+" + BigDigitFormat::Get(percentPerLevel) + "%",
            .currency = ResourceType::jewelry_tokens,
            .price = static_cast<uint64_t>(global.jewelry_slot_upgrade_price)};
  }

  Sprite IconOf(const ItemData& item) const override { return GetJwerlryIcon(item); }
  Text NameOf(const ItemData& item) const override { return JewelName(item); }
  // Returns the damage of a jewel in this slot. The slot raises the jewel's own damage by some per cent.
  uint64_t ValueOf(const ItemData& item, const MainPack& main) const override {
    float percentPerLevel = AppSettings::Global()->jewelry_slot_upgrade_damage_prcnt_from_level;
    // The slot's part belongs in the value because it grows with the jewel. At 10 per cent, jewels
    // with 100 and 200 damage count as 110 and 220, so they differ by 110 instead of 100.
    return item.damage + JewelrySlotDamage(item, main.profile->GetLevelUpgradeJewelry(_slot), percentPerLevel);
  }
  SalePrice PriceOf(const ItemData& item) const override { return SalePrice::OfJewel(item); }
  void ShowTypeAndValue(const Item& item, const MainPack& main, TypeRowInfo& type,
                        ItemComparePad& compare) const override {
    type.InitJewelry(item->JewelryType(), item->level);
    compare.InitJewelry(item, Worn(main), main.profile->GetLevelUpgradeJewelry(_slot));
  }
  int LockLevel(const ItemData& item, size_t line, const MainPack& main) const override {
    // Only legendary jewels have bonuses that wait for a slot level; 0 means that nothing is
    // locked.
    if (item.RarityType() != RarityType::legendary) return 0;

    int slotLevel = main.profile->GetLevelUpgradeJewelry(_slot);
    return JewelryBonusLockLevel(AppSettings::Global()->jewelry_bonuses_by_slot_level, line, slotLevel);
  }

 private:
  JewelrySlotType _slot;
};
}  // namespace

// The enum type of the argument selects the subclass at compile time.
Ptr<InventoryPage> InventoryPage::Of(FigureType figure) { return make<GadgetPage>(figure); }
Ptr<InventoryPage> InventoryPage::Of(EquipmentType type) { return make<EquipmentPage>(type); }
Ptr<InventoryPage> InventoryPage::Of(JewelrySlotType slot) { return make<JewelryPage>(slot); }

// Starts from 0, so an empty list gives 0. Gains of 0, 30 and 12 give 30: the best single item
// counts, not the sum.
uint64_t InventoryPage::BestGain(const MainPack& main) const {
  uint64_t bestGain = 0;
  for (const auto& item : Free(main)) bestGain = std::max(bestGain, GainOf(*item, main));
  return bestGain;
}

uint64_t InventoryPage::GainOf(const ItemData& item, const MainPack& main) const {
  auto worn = Worn(main);
  // For another player, IsMy is false, so each gain is 0 and BestGain is 0 as well.
  bool isBetter = main.IsMy && IsBetter(item, worn, main.profile->level);
  if (!isBetter) return 0;

  // The difference is never negative, because an item that is better also has the higher value.
  uint64_t wornValue = worn ? ValueOf(*worn, main) : 0;
  // An item of 150 against a worn one of 120 gains 30; with an empty slot, it gains its full 150.
  return ValueOf(item, main) - wornValue;
}
