// A card that sells one thing: its picture, name and amount, and a button with its price. The arena and the duels sell
// their limited goods on the same cards. Templates: Prefabs/Shop/Slots, 336 x 400.
#pragma once
#include "engine/draw/sprite.h"
#include "game/config/assets/shop_settings.h"
#include "game/shop/shop_actions.h"
#include "game/ui/slots/i_slot.h"

class Button;
class Image;
class IndicatorComponent;
class Label;
class ProfitPad;
class ResourcePad;
struct ShopDatum;

// The ground behind goods, in the colour of their rarity, their kind or how they are paid.
class ShopSlotBackColor : public Component {
 public:
  using Settings = ShopSlotColors;
  COMPONENT(ShopSlotBackColor, Component);

  void Set(RarityType rarity);
  void Set(ResourceType resource);
  void Set(AwardType award);

 private:
  REQUIRED_FIELD(_backImage, Ref<Image>);
};

class ShopSlot : public ISlot {
 public:
  using Settings = BundleIcons;
  COMPONENT(ShopSlot, ISlot);

  void Init() override {}
  void SetSelect(bool) override {}
  void Deinit() override { object().destroy(); }
  void ShowProgressBar(bool) override {}
  void ShowNotification(bool state) override;

  void SetLimit(int current, int max);
  virtual void SetComplete(bool state);                    // sold out
  const Ref<ResourcePad>& AmoundResourcePad() const { return _amoundResourcePad; }

 protected:
  void SetName(const Text& name);                          // empty: none
  void SetAmount(ResourceType type, uint64_t amount);
  void SetResource(ResourceType type, uint64_t amount);    // its picture, name and amount
  void SetBundle(const BundleIcons& icons, const Text& key, const Text& bestval);
  // Who is short of the currency is led to more of it instead.
  void SetPrice(ResourceType currency, uint64_t price, std::function<void()> buy);

  FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_iconImage, Ref<Image>);
  FIELD(_amoundResourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_priceResourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_buyButton, Ref<Button>);
  FIELD(_limitsSwitch, Ref<SceneObject>);
  FIELD(_limitsText, Ref<Label>);
  FIELD(_completeSwitch, Ref<SceneObject>);
  FIELD(_profitPad, Ref<ProfitPad>);
  FIELD(_indicator, Ref<IndicatorComponent>);
};

// One that can also stand in the shops of the arena and the duels. Their action updates the record, then runs its
// completion.
class IDuelShopSlot : public ShopSlot {
 public:
  COMPONENT(IDuelShopSlot, ShopSlot);

  Ptr<ShopDatum> ShopData;

  virtual void InitBuyValorMarks(const Ptr<ShopDatum>& shopData, const ShopAction::Goods& clickBuyResource);
  void InitBuyTrophies(const Ptr<ShopDatum>& shopData, const ShopAction::Goods& clickBuyResource);
  // The red dot, when the player could buy it now.
  void CalculateTrophiesIndicator();

 protected:
  // Shows picture, name and amount; gives the kind that is sold.
  virtual AwardType ShowGoods(const ShopDatum& shopData) = 0;
  void Sell(const Ptr<ShopDatum>& shopData, ResourceType currency, bool isLimited,
            const ShopAction::Goods& clickBuyResource);

 private:
  void ShowStock(const ShopDatum& shopData);
};
