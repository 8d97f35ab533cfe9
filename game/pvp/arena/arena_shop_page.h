// The arena's shop: goods for ring medals, so many in a season, and rating boosters for rubies.
#pragma once
#include "engine/template/template.h"
#include "game/shop/shop_actions.h"
#include "game/ui/popups/popup_page.h"

class Button;
class Label;
class ResourcePad;
class SlotContainer;
class TimerItem;
struct ArenaPack;
struct MainPack;
struct ShopDatum;

class ArenaShopBoosterRating : public Component {
 public:
  COMPONENT(ArenaShopBoosterRating, Component);

  void Init(const Ptr<MainPack>& main);
  void SetCountBooster();
  void SetClickBuy(ShopAction::Done action) { _clickBuyBoosterAction = std::move(action); }

 private:
  REQUIRED_FIELD(_buyButton, Ref<Button>);
  REQUIRED_FIELD(_priceResourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_countBuyResourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_addRatingText, Ref<Label>);
  REQUIRED_FIELD(_countBoosterText, Ref<Label>);
  ShopAction::Done _clickBuyBoosterAction;
  Ptr<MainPack> _main;
};

class ArenaShopPage : public PopupPage {
 public:
  COMPONENT(ArenaShopPage, PopupPage);

  void Init(const Ptr<ArenaPack>& data, const Ptr<MainPack>& main);
  void InitGoods(const ArenaPack& data);
  void SetClickBuyShop(ShopAction::Goods action) { _clickBuyResource = std::move(action); }
  void SetClickBuyRatinBooster(std::function<void(bool inBattle, ShopAction::Done)> action);

  void SetResourceBar() override;
  void OnOpen() override { SetResourceBar(); }
  void OnFront() override { SetResourceBar(); }
  void OnClose() override {}

 private:
  Template PrefabOf(AwardType type) const;
  void AddGoods(const Ptr<ShopDatum>& goods);

  REQUIRED_FIELD(_boosterRating, Ref<ArenaShopBoosterRating>);
  REQUIRED_FIELD(_slotContainer, Ref<SlotContainer>);
  REQUIRED_FIELD(_seasonTimer, Ref<TimerItem>);
  FIELD(_shopTicketSlotPrefab, Template);
  FIELD(_shopCoinSlotPrefab, Template);
  FIELD(_shopBoosterSlotPrefab, Template);
  FIELD(_shopTokenSlotPrefab, Template);
  FIELD(_shopChestSlotPrefab, Template);
  FIELD(_shopRubySlotPrefab, Template);
  ShopAction::Goods _clickBuyResource;
};
