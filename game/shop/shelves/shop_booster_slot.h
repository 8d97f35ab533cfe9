// The card of a booster: how many the player has, and one more for coins, rubies or a video, some days for less.
#pragma once
#include "game/shop/shelves/shop_slot.h"

struct Booster;
struct BoostersConfig;
struct MainPack;

class ShopBoosterSlot : public IDuelShopSlot {
 public:
  COMPONENT(ShopBoosterSlot, IDuelShopSlot);

  using ShopSlot::Init;
  void Init(Ptr<BoostersConfig> config);
  void SetClickBuyButton(ShopAction::Booster action) { _buyAction = std::move(action); }
  Text Keyword() const;
  // Tailwinds, which bring more rating in the arena.
  void InitBuyArenaRating(const Ptr<MainPack>& main, const ShopAction::Click& buy);
  void SetComplete(bool state) override;

 private:
  AwardType ShowGoods(const ShopDatum& shopData) override;
  void Reset();
  void ShowCount(int32_t count);
  void SellForVideo(const Booster& booster);
  void SellForPrice(const Booster& booster);
  void Buy(uint64_t price);

  REQUIRED_FIELD(_adsButton, Ref<Button>);
  REQUIRED_FIELD(_infoButton, Ref<Button>);
  REQUIRED_FIELD(_countSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_countText, Ref<Label>);
  REQUIRED_FIELD(_lockButton, Ref<Button>);                // covers the card
  REQUIRED_FIELD(_lockText, Ref<Label>);
  REQUIRED_FIELD(_borderImage, Ref<Image>);
  FIELD(_defaultBorder, Sprite);
  FIELD(_discountBorder, Sprite);

  Ptr<BoostersConfig> _config;
  ShopAction::Booster _buyAction;
};
