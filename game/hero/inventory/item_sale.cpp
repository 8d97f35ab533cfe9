#include "game/hero/inventory/item_sale.h"

#include "engine/template/styles.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/string_extensions.h"
#include "game/hero/items/item_display.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"

namespace {
// Returns the jewel of this type that the hero wears, or null. If he wears two rings or two bracelets, returns
// the weaker one, because a new jewel would take its place.
Ptr<ItemData> WeakestWornJewel(JewelryType type, const MainPack& main) {
  Ptr<ItemData> weakest;
  for (const auto& jewel : main.jewelry) {
    bool isWorn = jewel->is_wearing && jewel->JewelryType() == type;
    if (!isWorn) continue;

    bool isWeaker = !weakest || jewel->damage < weakest->damage;
    if (isWeaker) weakest = jewel;
  }
  return weakest;
}

// Returns the item that the hero would take off to wear `item`, or null if he would take off none.
Ptr<ItemData> WornInPlaceOf(const ItemData& item, const MainPack& main) {
  if (item.FigureType() != FigureType::none) return main.GetEquipGadget(item.FigureType());
  if (item.EquipmentType() != EquipmentType::none) return main.GetEquipEquipment(item.EquipmentType());
  return WeakestWornJewel(item.JewelryType(), main);
}

// Returns the question whether the player wants to sell the item. Warns him if it is better than the worn one.
Text SaleMessage(const ItemData& item, const Text& message) {
  Text name = "<b>" + ItemName(item) + "</b>\n";

  const auto& main = *MainServerData::Own();
  bool isBetter = IsBetter(item, WornInPlaceOf(item, main), main.profile->level);
  if (!isBetter) return name + message;

  Text warning = "<b>" + JsonLocalization::Localize("Popup.Confirm.sell_better_review") + "</b>";
  return name + StringExtensions::AddColor(warning, styleColor("ember_shade")) + "\n" + message;
}
}  // namespace

SalePrice SalePrice::OfJewel(const ItemData& jewel) {
  int tokens = AppSettings::Global()->jewelry_sell_rarity_tokens.GetBuRarity(jewel.RarityType());
  return {ResourceType::jewelry_tokens, static_cast<uint64_t>(std::max(tokens, 0))};
}

void ConfirmSale(const ItemData& item, const Sprite& icon, SalePrice price, const Text& message,
                 const std::function<void()>& sell) {
  bool isLegendary = item.RarityType() == RarityType::legendary;
  if (!isLegendary) return sell();

  auto question = PopupManager::Open<ConfirmPopup>(/*isOnce=*/true);
  if (!question) return;

  question->SetTitle(LocalizeKey::GetConfirmSellHeader());
  question->SetMessage(SaleMessage(item, message));
  question->ShowItem(icon, item.RarityType());
  auto agree = [question, sell] {
    if (!question) return;
    sell();
    question->Close();
  };
  question->InitSell(agree, price.currency, price.amount);
  question->WarnOfLoss();
}
