// The cards that sell an amount of a resource:
//
//   ShopCoinSlot        coins
//   ShopTokenSlot       all kinds of tokens
//   ShopTicketSlot      tickets for the arena
//   ShopTrophySlot      `hunt_trophy`
//   ShopResourceSlot    other resources and random items, which the duels sell
//   BuyResourceSlot     the card of a popup that sells only one resource
//
// In the shop, call a card's Init function for the goods first, and then its SetClick function for the purchase:
//
//   slot->Init(offer);
//   slot->SetClickBuyButton([](const Text& key) { … });      // a ShopAction::Key
//
// The callbacks are of the types ShopAction::Click, Key and Token (see shop_actions.h). They request the purchase,
// and needn't call anything afterwards.
//
// In the arena and the duels, call InitBuyValorMarks() or InitBuyTrophies() instead, which each IDuelShopSlot
// inherits. See shop_slot.h.
#pragma once
#include "game/shop/shelves/shop_slot.h"

struct ShopCoinsOffer;
struct ShopPack;
struct ShopResource;
struct ShopTokensOffer;
struct TokenPrice;

class ShopCoinSlot : public IDuelShopSlot {
 public:
  COMPONENT(ShopCoinSlot, IDuelShopSlot);

  void Init(const ShopCoinsOffer& offer);
  void SetClickBuyButton(ShopAction::Key action) { _buyAction = std::move(action); }
  const Text& Key() const { return _key; }

 private:
  using ShopSlot::Init;
  AwardType ShowGoods(const ShopDatum& shopData) override;

  Text _key;
  ShopAction::Key _buyAction;
};

// Sells tokens. Each kind of tokens has its own functions. On one card, call only those for one kind.
class ShopTokenSlot : public IDuelShopSlot {
 public:
  COMPONENT(ShopTokenSlot, IDuelShopSlot);

  // ---- Gadget tokens and equipment tokens
  void Init(const Ptr<ShopTokensOffer>& offer);
  void SetClickBuyButton(ShopAction::Token action) { _buyAction = std::move(action); }
  // If the tokens cost a video, and the player has taken them as often as he can today, disables the button.
  void SetAllowBuy(const ShopPack& pack);

  // ---- Clan tokens
  void InitBuyClanTokens(const Ptr<TokenPrice>& entry);
  void SetClickBuyClanTokens(ShopAction::Click action) { _clickAction = std::move(action); }
  const Ptr<TokenPrice>& ClanTokenInfo() const { return _clanTokenInfo; }  // null for other tokens

  // ---- Hunt tokens
  void InitBuyHuntTokens();
  void SetClickBuyHuntTokens(ShopAction::Click action) { _clickAction = std::move(action); }

  // ---- Jewelry tokens
  void InitBuyJewelryTokens(const TokenPrice& entry, const ShopAction::Key& click);

 private:
  using ShopSlot::Init;
  AwardType ShowGoods(const ShopDatum& shopData) override;
  void SellBundle(ResourceType type, const BundleIcons& icons, const TokenPrice& entry, std::function<void()> buy);

  REQUIRED_FIELD(_adsButton, Ref<Button>);
  REQUIRED_FIELD(_backColor, Ref<ShopSlotBackColor>);

  Ptr<ShopTokensOffer> _offer;
  Ptr<TokenPrice> _clanTokenInfo;
  ShopAction::Token _buyAction;
  ShopAction::Click _clickAction;
};

class ShopResourceSlot : public IDuelShopSlot {
 public:
  COMPONENT(ShopResourceSlot, IDuelShopSlot);

 private:
  AwardType ShowGoods(const ShopDatum& shopData) override;
  void ShowRandomItem(const ShopDatum& shopData);

  FIELD(_effectText, Ref<Label>);  // the rarity of a random item
};

class ShopTicketSlot : public IDuelShopSlot {
 public:
  COMPONENT(ShopTicketSlot, IDuelShopSlot);

  void InitBuyRuby();  // sells tickets for rubies
  void SetClickBuyButton(ShopAction::Click action) { _buyAction = std::move(action); }

 private:
  AwardType ShowGoods(const ShopDatum& shopData) override;

  ShopAction::Click _buyAction;
};

class ShopTrophySlot : public ShopSlot {
 public:
  COMPONENT(ShopTrophySlot, ShopSlot);

  void Init(const ShopResource& entry);
  void SetClickBuy(ShopAction::Key action) { _buyAction = std::move(action); }
  void ShowNotification(bool) override {}

 private:
  using ShopSlot::Init;

  ShopAction::Key _buyAction;
};

// Sells a resource, such as event tickets. The template of the card sets `_type`, which says which resource it is.
class BuyResourceSlot : public ShopSlot {
 public:
  COMPONENT(BuyResourceSlot, ShopSlot);

  void Init(uint64_t count, uint64_t price, std::function<void()> click);
  ResourceType GetType() const { return _type; }

 protected:
  using ShopSlot::Init;

  FIELD(_type, ResourceType) = ResourceType::none;
};

// Sells keys for the tower.
class BuyTowerKeySlot : public BuyResourceSlot {
 public:
  COMPONENT(BuyTowerKeySlot, BuyResourceSlot);
};
