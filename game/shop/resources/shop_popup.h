// A shelf of the shop as a popup: coins, one family of tokens, or keys for the tower. For what nothing sells it is
// empty, and says where rubies are won.
#pragma once
#include "game/shop/resources/buy_popups.h"

class ShopPopup : public BuyPopup {
 public:
  COMPONENT(ShopPopup, BuyPopup);

  ResourceType ResorceShopType = ResourceType::none;       // what it was opened for

  void Init(const Ptr<ShopPack>& pack, ResourceType type);
  void InitBuyResource(ResourceType type, const ShopAction::Click& buy);
  void InitJewelryToken(const ShopAction::Key& buy);
  void SetClickBuyCoins(const ShopAction::Key& action);
  void SetClickBuyToken(const ShopAction::Token& action);
  void UpdateBuyTokens();

 private:
  void Clear(ResourceType type);
  void InitCoins();
  void InitTokens(const List<Ptr<ShopTokensOffer>>& offers);
  void ShowWhenEmpty();

  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_rubySwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_emptyText, Ref<Label>);
  REQUIRED_FIELD(_coinsSlotPrefab, TemplateOf<ShopCoinSlot>);
  REQUIRED_FIELD(_tokenSlotPrefab, TemplateOf<ShopTokenSlot>);
  REQUIRED_FIELD(_towerKeySlotPrefab, TemplateOf<BuyTowerKeySlot>);

  List<Ref<ShopCoinSlot>> _coinSlots;
  List<Ref<ShopTokenSlot>> _tokenSlots;
  Ptr<ShopPack> _pack;
};
