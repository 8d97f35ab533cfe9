// ShopPopup sells one resource: coins, a kind of tokens, or keys for the tower. If the shop doesn't sell the
// resource, the popup has no offers, and tells the player how to get rubies.
//
//   popup->Init(shop, ResourceType::coins);                 // coins, and tokens for gadgets or equipment
//   popup->SetClickBuyCoins([](const Text& key) { … });     // or SetClickBuyToken() for tokens
//
//   popup->InitBuyResource(ResourceType::tower_keys, buy);  // keys
//   popup->InitJewelryToken(buy);                           // tokens for jewelry
#pragma once
#include "game/shop/resources/buy_popups.h"

class ShopPopup : public BuyPopup {
 public:
  COMPONENT(ShopPopup, BuyPopup);

  ResourceType ResorceShopType = ResourceType::none;  // the resource for which the popup was opened

  void Init(const Ptr<ShopPack>& pack, ResourceType type);
  void InitBuyResource(ResourceType type, const ShopAction::Click& buy);  // other types than keys show no offers
  void InitJewelryToken(const ShopAction::Key& buy);
  void SetClickBuyCoins(const ShopAction::Key& action);
  void SetClickBuyToken(const ShopAction::Token& action);
  void UpdateBuyTokens();  // disables the offers for videos if the player has reached the limit of the day

 private:
  void Clear(ResourceType type);
  void InitCoins();
  void InitTokens(const List<Ptr<ShopTokensOffer>>& offers);
  void ShowEmptyText();

  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_rubySwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_emptyText, Ref<Label>);
  FIELD(_useText, Ref<Label>);                   // what the resource is good for
  REQUIRED_FIELD(_coinsSlotPrefab, TemplateOf<ShopCoinSlot>);
  REQUIRED_FIELD(_tokenSlotPrefab, TemplateOf<ShopTokenSlot>);
  REQUIRED_FIELD(_towerKeySlotPrefab, TemplateOf<BuyTowerKeySlot>);

  List<Ref<ShopCoinSlot>> _coinSlots;
  List<Ref<ShopTokenSlot>> _tokenSlots;
  Ptr<ShopPack> _pack;
};
