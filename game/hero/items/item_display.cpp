/*
 * Reads what is already in memory and puts it on the screen: icons come from the cached records,
 * names and explanations from the localization, and numbers from the item or the global settings.
 * Callers first choose an icon function, which decides what a missing record looks like, and then
 * pass its result to ShowItem(). Nothing here waits or starts a download, so a picture that
 * arrives later needs another call.
 */
#include "game/hero/items/item_display.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/hero/items/item_controller.h"
#include "game/hero/jewelry/jewelry_info.h"
#include "game/ui/slots/gradient_slot.h"
#include "game/ui/widgets/row_container.h"

Sprite GadgetIcon(const ItemData& gadget) {
  auto info = ItemController::GetGadget(gadget.keyword, gadget.RarityType());
  return info ? info->Icon : Sprite();
}

Sprite JewelIcon(const ItemData& jewel) {
  auto info = JewelryInfo::Get(jewel);
  return info ? info->Icon() : Sprite();
}

// The general picture stands in for a missing record only. If the record is there, its icon is
// returned even if it is empty, unlike in GetJwerlryIcon(), which replaces an empty icon too.
Sprite GetArmorIconFromSetting(const ItemData& item) {
  auto info = ItemController::GetSkin(item.keyword, item.RarityType());
  if (info) return info->GetIcon(item.EquipmentType());
  return IconSetting::Icons().armorIcon.Get(item.EquipmentType());
}

Sprite GetJwerlryIcon(const ItemData& item) {
  auto icon = JewelIcon(item);
  return icon ? icon : IconSetting::Icons().jewelryIcons.Get(item.JewelryType());
}

Text GadgetName(const ItemData& gadget) {
  return LocalizeKey::GetGadgetName(gadget.keyword, gadget.slot, gadget.rarity);
}

Text EquipmentName(const ItemData& item) {
  return LocalizeKey::GetEquipmentName(item.keyword, item.type_, item.rarity);
}

Text JewelName(const ItemData& jewel) { return LocalizeKey::GetJewelryName(jewel.type_, jewel.keyword, jewel.rarity); }

// The item doesn't say directly what kind it is, so its types decide. Whatever is neither a gadget
// nor equipment counts as a jewel, so a new kind of item needs its own test before the last line.
Text ItemName(const ItemData& item) {
  if (item.FigureType() != FigureType::none) return GadgetName(item);
  if (item.EquipmentType() != EquipmentType::none) return EquipmentName(item);
  return JewelName(item);
}

// Returns the explanation of a perk, or an empty text if it has none. Some explanations contain a number from the
// global settings: "Chance to hit 50% harder".
Text PerkReview(const Text& perk) {
  const auto& global = *AppSettings::Global();
  const Map<Text, int> percents{{"block", global.battle_block},
                                {"reflection", global.battle_reflection},
                                {"crit_chance", global.battle_crit_hit},
                                {"vampiric_hit", global.battle_vampiric_hit}};
  auto percent = percents.find(perk);
  TextArgs args;
  // For "block", the text "HeroPage.review_block" gets the value of battle_block. A perk outside
  // the map passes no arguments.
  if (percent != percents.end()) args.push_back(percent->second);
  return JsonLocalization::Extra("HeroPage.review_" + perk, args);
}

bool IsBetter(const ItemData& item, const Ptr<ItemData>& worn, int playerLevel) {
  // A gadget or a jewel has only damage, and a piece of equipment has only health.
  uint64_t value = item.damage + item.health;
  // An empty place counts as 0. With 306 worn, an item with 327 is better if its level is at most
  // the player's, but another one with 306 isn't, because equal values don't count.
  uint64_t wornValue = worn ? worn->damage + worn->health : 0;
  return item.level <= playerLevel && value > wornValue;
}

void ShowBetterMark(Slot& slot, bool isBetter) { show(slot.object().find("betterMark"), isBetter); }

void ShowItem(GradientSlot& slot, const Ptr<ItemData>& item, const Sprite& icon) {
  slot.ItemData = item;
  slot.SetIcon(icon);
  // The item is read only if there is an icon. Otherwise the rarity is hidden, so that a reused
  // slot doesn't keep the one of its previous item.
  if (icon) slot.SetRarity(item->RarityType());
  else slot.HideRarity();
}

void ShowBonuses(RowContainer& rows, const ItemData& item) {
  // The container may still hold the rows of the item shown before.
  rows.RemoveAll();
  for (const auto& bonus : item.bonuses.vars) {
    auto row = rows.Create();
    if (!row) return;

    row->SetIcon(IconSetting::Icons().bonusInfo.Get(bonus.BonusesType()));

    // Offers in the shop don't tell which bonuses their items have. The row then only says "Random perk".
    bool isHidden = bonus.BonusesType() == BonusesType::random;
    if (isHidden) row->SetText(upperCase(LocalizeKey::GetBonusName(bonus.name)));
    else row->SetValueText(bonus.name, bonus.value);
  }
}
