// The cards on which the shop, the arena and the duels sell their goods. A card shows a picture, a name and an
// amount, and has a button with the price. The templates are in Prefabs/Shop/Slots.
//
// To add a card, derive a class from ShopSlot, with an Init function that shows the goods:
//
//   SetResource(ResourceType::tickets, amount);            // or SetBundle(), see below
//   SetPrice(ResourceType::ruby, price, [this] { … });
//
// If the arena or the duels sell the goods, too, derive the class from IDuelShopSlot, and override ShowGoods().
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

// The background of a card. Its colour depends on the rarity of the goods, on their type, or on the currency.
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

  void SetLimit(int current, int max);   // shows how many are left: "2/5"
  virtual void SetComplete(bool state);  // shows that the goods are sold out
  const Ref<ResourcePad>& AmoundResourcePad() const { return _amoundResourcePad; }
  void ShowNotification(bool state) override;
  void Deinit() override { object().destroy(); }

 protected:
  // ISlot requires these functions. A card can't be selected, has no bar, and is filled by other Init functions.
  void Init() override {}
  void SetSelect(bool) override {}
  void ShowProgressBar(bool) override {}

  void SetName(const Text& name);                       // an empty name hides the label
  void SetPicture(ResourceType type, uint64_t amount);  // a large amount is shown as a heap
  void SetAmount(ResourceType type, uint64_t amount);
  void RemoveAmount();                                  // for goods that are sold singly
  // Sets the picture, the name and the amount.
  void SetResource(ResourceType type, uint64_t amount);
  // Shows one of several offers for the same resource. `key` selects its picture. `badge` is a text that praises
  // the offer, such as "15%". If it is empty, there is no badge.
  void SetBundle(ResourceType type, const BundleIcons& icons, const Text& key, const Text& badge);
  // Shows the button with the price. If the player can't pay, the button leads to a popup that
  // sells the currency.
  void SetPrice(ResourceType currency, uint64_t price, std::function<void()> buy);

  FIELD(_nameText, Ref<Label>);
  FIELD(_goodsText, Ref<Label>);         // the resource of a bundle, below the amount
  FIELD(_heapImages, List<Ref<Image>>);  // copies of the icon behind it, which form a heap
  FIELD(_smallestHeap, int) = 0;         // the smallest amount that is shown as a heap; 0: none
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

// A card for goods that the arena or the duels sell. ShopDatum describes them, and how many are left. Some of these
// cards are in the shop, too.
class IDuelShopSlot : public ShopSlot {
 public:
  COMPONENT(IDuelShopSlot, ShopSlot);

  // Show goods for `valor_marks` (in the arena) or for `trophies` (in the duels). When the player taps the button,
  // the card calls `clickBuyResource(goods, complete)`. This callback must request the purchase, update `shopData`,
  // and then call `complete`. After that, the card shows how many goods are left.
  virtual void InitBuyValorMarks(const Ptr<ShopDatum>& shopData, const ShopAction::Goods& clickBuyResource);
  void InitBuyTrophies(const Ptr<ShopDatum>& shopData, const ShopAction::Goods& clickBuyResource);

  // For cards of the duels: shows the indicator if the player has enough trophies for the goods. Only this function
  // reads the field ShopData, so set the field before you call it. The other functions get the same record as a
  // parameter.
  void CalculateTrophiesIndicator();
  Ptr<ShopDatum> ShopData;

 protected:
  // Shows the picture, the name and the amount. Returns the type of the goods, which a purchase needs.
  virtual AwardType ShowGoods(const ShopDatum& shopData) = 0;
  // InitBuyValorMarks() and InitBuyTrophies() call this. A derived card only needs it if it overrides one of them.
  // If `isLimited` is true, the card shows how many of the goods are left.
  void Sell(const Ptr<ShopDatum>& shopData, ResourceType currency, bool isLimited, const ShopAction::Goods& buy);

 private:
  void ShowStock(const ShopDatum& shopData);
};
