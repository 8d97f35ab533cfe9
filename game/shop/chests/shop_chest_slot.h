// The card of a chest in the shop. The player buys it for rubies, gets it for free once a day, or earns it by
// watching videos. A tap on the picture shows what the chest can contain. The arena and the duels sell chests on
// the same card, so its base class is IDuelShopSlot.
//
//   slot->Init(chest);      // or InitAds() for the chest that the player earns with videos
//   slot->SetClickBuyButton([](ChestType type, bool isPack) { … });
//   slot->SetClickChestInfo(AwardControler::ShowInfoChest);
#pragma once
#include "game/shop/shelves/shop_slot.h"

class DotProgress;
class TimerItem;
struct ShopChest;
struct ShopPack;

class ShopChestSlot : public IDuelShopSlot {
 public:
  COMPONENT(ShopChestSlot, IDuelShopSlot);

  void Init(const Ptr<ShopChest>& entry);                           // for rubies, or the daily chest
  void InitAds(const Ptr<ShopChest>& entry, const ShopPack& pack);  // the chest for videos
  // Shows a chest that the arena sells. `clickBuyResource` buys the chest, so SetClickBuyButton() isn't needed.
  void InitBuyValorMarks(const Ptr<ShopDatum>& shopData, const ShopAction::Goods& clickBuyResource) override;
  void SetClickBuyButton(ShopAction::Chest action) { _buyAction = std::move(action); }
  void SetClickChestInfo(ShopAction::ChestInfo action) { _clickInfoAction = std::move(action); }
  Text Keyword() const;

 private:
  using ShopSlot::Init;
  AwardType ShowGoods(const ShopDatum& shopData) override;
  void ShowChest(ChestType type, bool isUpperCase);
  void SetBack(ChestType type);  // shows the background for this chest
  void ShowDailyChest();
  void ShowClaim();
  void ShowTimer();
  void Buy();

  REQUIRED_FIELD(_nameChest, Ref<Label>);
  FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_chestButton, Ref<Button>);  // the picture, which the player can tap
  FIELD(_claimButton, Ref<Button>);
  FIELD(_timerItem, Ref<TimerItem>);

  // These parts show how many videos the player has watched for the chest.
  FIELD(_adsSwitch, Ref<SceneObject>);
  FIELD(_adsProgress, Ref<DotProgress>);
  FIELD(_adsIndicator, Ref<IndicatorComponent>);

  // The backgrounds. Only the one for this chest is shown.
  FIELD(_backGadget, Ref<SceneObject>);
  FIELD(_backEquipment, Ref<SceneObject>);
  FIELD(_backAdvert, Ref<SceneObject>);
  FIELD(_backDaily, Ref<SceneObject>);

  Ptr<ShopChest> _config;
  ShopAction::Chest _buyAction;
  ShopAction::ChestInfo _clickInfoAction;
};
