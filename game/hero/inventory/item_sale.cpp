#include "game/hero/inventory/item_sale.h"

#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"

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
  question->SetMessage(message);
  question->ShowItem(icon, item.RarityType());
  auto agree = [question, sell] {
    if (!question) return;
    sell();
    question->Close();
  };
  question->InitSell(agree, price.currency, price.amount);
  question->WarnOfLoss();
}
