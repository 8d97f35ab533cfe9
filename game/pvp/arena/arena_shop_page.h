// The shop tab of ArenaPopup. The player pays with valor marks ("ring medals" on the screen). Only
// rating boosters cost rubies.
#pragma once
#include "game/pvp/goods_page.h"

class Button;
class Label;
class ResourcePad;
struct ArenaPack;
struct MainPack;

// The card for rating boosters, above the other goods.
class ArenaShopBoosterRating : public Component {
 public:
  COMPONENT(ArenaShopBoosterRating, Component);

  void Init(const Ptr<MainPack>& main);
  // Shows how many boosters the player has.
  void SetCountBooster();
  void SetClickBuy(ShopAction::Click action) { _clickBuyBoosterAction = std::move(action); }

 private:
  REQUIRED_FIELD(_buyButton, Ref<Button>);
  REQUIRED_FIELD(_priceResourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_countBuyResourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_addRatingText, Ref<Label>);
  REQUIRED_FIELD(_countBoosterText, Ref<Label>);
  ShopAction::Click _clickBuyBoosterAction;
  Ptr<MainPack> _main;
};

class ArenaShopPage : public GoodsPage {
 public:
  COMPONENT(ArenaShopPage, GoodsPage);

  void Init(const Ptr<ArenaPack>& data, const Ptr<MainPack>& main);
  // Sets the action that buys a rating booster. The shop always passes false as `inBattle`. True would mean that
  // the player buys the booster on the victory screen, for the battle that he has just won.
  void SetClickBuyRatinBooster(std::function<void(bool inBattle, ShopAction::Done complete)> action);

 private:
  void InitSlot(IDuelShopSlot& slot, const Ptr<ShopDatum>& goods, const ShopAction::Goods& buy) override;

  REQUIRED_FIELD(_boosterRating, Ref<ArenaShopBoosterRating>);
};
