// The shop's special chests (ShopSpecialChest). Each has a large banner, which shows all items that the chest can
// contain. ShopChestSpecial creates the banners, and is all that the shop's page needs:
//
//   chests->Init(shop->chests_special, main);
//   chests->SetClickBuy([](ChestType type, bool isPack) { … });     // isPack: several chests at once
//   chests->SetClickInfo([](ChestType type) { … });
#pragma once
#include "engine/template/template.h"
#include "game/shop/shop_actions.h"

class Button;
class GlovesSlot;
class Image;
class Label;
class LocalizedText;
class OfferProfitPad;
class OfferSet;
class ProgressBar;
class ResourcePad;
class TimerItem;
struct GlovesInfo;
struct MainPack;
struct ShopChest;
struct ShopSpecialChest;

// The base class of the banners. It shows the chest, its price and the items inside. A derived class first calls
// SetChest(), then prepares its own parts, and calls ShowLoot() last.
class ChestBanner : public Component {
 public:
  COMPONENT(ChestBanner, Component);

  void SetClickBuyButton(ShopAction::Chest action) { _buyAction = std::move(action); }
  void SetClickChestInfo(ShopAction::ChestInfo action) { _infoAction = std::move(action); }
  void DeInit() { object().destroy(); }
  const Ptr<ShopChest>& ChestInfo() const { return _chestInfo; }  // the configuration of the chest, or null

 protected:
  void SetChest(const Ptr<ShopSpecialChest>& entry);
  Task<> ShowLoot();  // loads and shows the items
  // These functions return what the configuration of the chest says. Override them if the banner sells the chest in
  // another way.
  virtual ResourceType Currency(const ShopChest& chest) const;
  virtual bool SellsPacks(const ShopChest& chest) const;

  REQUIRED_FIELD(_offerSet, Ref<OfferSet>);
  REQUIRED_FIELD(_priceResPad, Ref<ResourcePad>);
  Ptr<ShopSpecialChest> _data;

 private:
  void InitChest(const ShopChest& chest);
  void ShowPackPrice(const ShopChest& chest);

  REQUIRED_FIELD(_buyButton, Ref<Button>);
  REQUIRED_FIELD(_infoButton, Ref<Button>);
  REQUIRED_FIELD(_chestImage, Ref<Image>);
  REQUIRED_FIELD(_chestName, Ref<Label>);
  REQUIRED_FIELD(_buyPackButton, Ref<Button>);
  REQUIRED_FIELD(_pricePackResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_countPackText, Ref<Label>);
  REQUIRED_FIELD(_profitPad, Ref<OfferProfitPad>);

  Ptr<ShopChest> _chestInfo;
  ShopAction::Chest _buyAction;
  ShopAction::ChestInfo _infoAction;
};

// The banner of a chest with a set of equipment. Such a chest also belongs to a pair of gloves: when the player
// has opened a number of these chests, the gloves get a star. The banner shows this progress.
class ChestGlovesBanner : public ChestBanner {
 public:
  COMPONENT(ChestGlovesBanner, ChestBanner);

  void Init(const Ptr<MainPack>& main, const Ptr<ShopSpecialChest>& entry);
  void UpdateAfterBuy() { SetCheckGlove(); }  // call this when the player has opened chests
  const Ptr<::GlovesInfo>& GlovesInfo() const { return _glovesInfo; }

 private:
  void InitGloves();
  void SetCheckGlove();
  void ShowChestsForNextStar(int stars);

  REQUIRED_FIELD(_glovesSlot, Ref<GlovesSlot>);
  REQUIRED_FIELD(_equipmentText, Ref<Label>);
  REQUIRED_FIELD(_glovesText, Ref<Label>);
  REQUIRED_FIELD(_glovesProgress, Ref<ProgressBar>);
  REQUIRED_FIELD(_progressText, Ref<LocalizedText>);

  Ptr<MainPack> _main;
  Ptr<::GlovesInfo> _glovesInfo;
};

// The banner of a chest with a gadget that changes every day.
class ChestGadgetsBanner : public ChestBanner {
 public:
  COMPONENT(ChestGadgetsBanner, ChestBanner);

  void Init(const Ptr<ShopSpecialChest>& entry);

 private:
  void ShowGadgetOfTheDay();
  void ListOnlyGadget(const Text& gadgetOfTheDay);

  REQUIRED_FIELD(_timerItem, Ref<TimerItem>);
  FIELD(_gadgetSwitcher, List<Ref<SceneObject>>);  // a large picture for each gadget, named by its keyword
};

// Creates the banners of all special chests, and passes on their taps.
class ShopChestSpecial : public Component {
 public:
  COMPONENT(ShopChestSpecial, Component);

  void Init(const List<Ptr<ShopSpecialChest>>& entries, const Ptr<MainPack>& main);
  void SetClickBuy(const ShopAction::Chest& action);
  void SetClickInfo(const ShopAction::ChestInfo& action);
  void UpdateAfterBuy() { ForceUpdateChest(); }  // call this when the player has opened chests

 private:
  void ForceUpdateChest();  // shows the progress of all gloves again
  void AddBanner(const Ptr<ShopSpecialChest>& entry, const ShopChest& chest, const Ptr<MainPack>& main);
  List<Ref<ChestBanner>> Banners() const;

  REQUIRED_FIELD(_glovesBannerContainer, Ref<SceneObject>);  // all banners, and not only those with gloves
  REQUIRED_FIELD(_glovesBannerPredatorPrefab, TemplateOf<ChestGlovesBanner>);
  REQUIRED_FIELD(_glovesBannerWarriorPrefab, TemplateOf<ChestGlovesBanner>);
  REQUIRED_FIELD(_gadgetBannerPrefab, TemplateOf<ChestGadgetsBanner>);
};
