// The card of a booster. It shows how many the player has, and sells one for coins, rubies or a video. On some
// days there is a discount.
#pragma once
#include "game/core/text_arg.h"
#include "game/shop/shelves/shop_slot.h"

struct Booster;
struct BoostersConfig;
struct MainPack;

class ShopBoosterSlot : public IDuelShopSlot {
 public:
  COMPONENT(ShopBoosterSlot, IDuelShopSlot);

  // These functions are for the shop's page, where each card sells one kind of booster.
  void Init(Ptr<BoostersConfig> config);
  void SetClickBuyButton(ShopAction::Booster action) { _buyAction = std::move(action); }
  Text Keyword() const;  // BoostersConfig::keyword, such as "hammer"; empty before Init()

  // Sells rating boosters, which bring more rating in the arena. BuyRatigBoosterPopup calls this.
  void InitBuyArenaRating(const Ptr<MainPack>& main, const ShopAction::Click& buy);

  // The inherited functions InitBuyValorMarks() and InitBuyTrophies() sell random boosters in the arena and the
  // duels.

 private:
  using ShopSlot::Init;
  void SetComplete(bool state) override;
  AwardType ShowGoods(const ShopDatum& shopData) override;
  void Reset();
  void ShowCount(int32_t count);
  void ShowBooster(const BoostersConfig& config);
  void ShowEffect(const Text& keyword, const TextArgs& vars);
  void ShowLock(int openLevel);
  void SellForVideo(const Booster& booster);
  void SellForPrice(const Booster& booster);
  void SellAtDiscount(uint64_t fullPrice, int discountsLeft);
  void BuyDiscounted(uint64_t price);
  void Buy(uint64_t price);

  REQUIRED_FIELD(_adsButton, Ref<Button>);
  REQUIRED_FIELD(_infoButton, Ref<Button>);
  REQUIRED_FIELD(_countSwitch, Ref<SceneObject>);  // shows how many of these boosters the player has
  REQUIRED_FIELD(_countText, Ref<Label>);
  REQUIRED_FIELD(_lockButton, Ref<Button>);  // covers the card while the player's level is too low
  REQUIRED_FIELD(_lockText, Ref<Label>);
  REQUIRED_FIELD(_effectText, Ref<Label>);        // what the booster does, in a few words
  REQUIRED_FIELD(_borderImage, Ref<Image>);
  FIELD(_defaultBorder, Sprite);
  FIELD(_discountBorder, Sprite);

  Ptr<BoostersConfig> _config;
  ShopAction::Booster _buyAction;
};
