// ShopPopup sells one resource. Each kind of resource has its own Init function:
//
//   popup->Init(shop, ResourceType::coins);
//   popup->SetClickBuyCoins(buy);
//
//   popup->Init(shop, ResourceType::gadget_tokens);         // or equipment_tokens, or the golden tokens
//   popup->SetClickBuyToken(buy);
//
//   popup->InitBuyResource(ResourceType::tower_keys, buy);
//   popup->InitJewelryToken(buy);
//
// If the popup is opened for another resource, it shows a text in place of the offers.
#pragma once
#include "game/shop/resources/buy_popups.h"

class ShopPopup : public BuyPopup {
 public:
  COMPONENT(ShopPopup, BuyPopup);

  ResourceType ResorceShopType = ResourceType::none;  // the resource for which the popup was opened

  void Init(const Ptr<ShopPack>& pack, ResourceType type);
  void SetClickBuyCoins(const ShopAction::Key& action);
  void SetClickBuyToken(const ShopAction::Token& action);
  void InitBuyResource(ResourceType type, const ShopAction::Click& buy);
  void InitJewelryToken(const ShopAction::Key& buy);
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
