// ShopPopup sells one resource. These calls fill it:
//
//   coins                            Init(shop, type), then SetClickBuyCoins(buy)
//   tokens for gadgets, equipment    Init(shop, type), then SetClickBuyToken(buy)
//   keys for the tower               InitBuyResource(ResourceType::tower_keys, buy)
//   jewelry tokens                   InitJewelryToken(buy)
//
// For other resources, the popup shows a text in place of the offers.
#pragma once
#include "game/shop/resources/buy_popups.h"

class ShopPopup : public BuyPopup {
 public:
  COMPONENT(ShopPopup, BuyPopup);

  void Init(const Ptr<ShopPack>& pack, ResourceType type);
  void SetClickBuyCoins(const ShopAction::Key& action);
  void SetClickBuyToken(const ShopAction::Token& action);
  // Call this when the player has bought tokens. He can get some tokens for a video, but only a few times a day.
  // When he has reached this limit, their button is disabled.
  void UpdateBuyTokens();

  // Shows the offer for keys to the tower. For any other resource, shows that there are no offers.
  void InitBuyResource(ResourceType type, const ShopAction::Click& buy);
  void InitJewelryToken(const ShopAction::Key& buy);

  // The resource for which the popup was opened. The Init functions set this, and other code only reads it.
  ResourceType ResorceShopType = ResourceType::none;
  // If the popup has opened because the player couldn't pay a price, set this to the price before you call Init().
  // The popup then says how much he lacks.
  uint64_t UnpaidPrice = 0;

 private:
  void Clear(ResourceType type);
  void InitCoins();
  void InitTokens(const List<Ptr<ShopTokensOffer>>& offers);
  void ShowTexts();
  void ShowWaysToRubies();
  Text RubiesSoFar(uint64_t rubies) const;

  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_rubySwitch, Ref<SceneObject>);
  FIELD(_rubyChestSwitch, Ref<SceneObject>);  // says that a chest in the shop contains rubies, too
  // These parts show how many rubies the player gets for his quests, for a chapter, and from the free chest in the
  // shop.
  REQUIRED_FIELD(_questRubies, Ref<ResourcePad>);
  REQUIRED_FIELD(_chapterRubies, Ref<ResourcePad>);
  REQUIRED_FIELD(_chestRubies, Ref<ResourcePad>);
  REQUIRED_FIELD(_emptyText, Ref<Label>);  // shown if there are no offers
  FIELD(_useText, Ref<Label>);  // says what the resource is good for
  REQUIRED_FIELD(_coinsSlotPrefab, TemplateOf<ShopCoinSlot>);
  REQUIRED_FIELD(_tokenSlotPrefab, TemplateOf<ShopTokenSlot>);
  REQUIRED_FIELD(_towerKeySlotPrefab, TemplateOf<BuyTowerKeySlot>);

  List<Ref<ShopCoinSlot>> _coinSlots;
  List<Ref<ShopTokenSlot>> _tokenSlots;
  Ptr<ShopPack> _pack;
};
