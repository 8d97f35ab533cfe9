// The special chests, each on a banner with all that it may hold; they are also sold by the pack.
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

class ChestBanner : public Component {
 public:
  COMPONENT(ChestBanner, Component);

  void SetClickBuyButton(ShopAction::Chest action) { _buyAction = std::move(action); }
  void SetClickChestInfo(ShopAction::ChestInfo action) { _infoAction = std::move(action); }
  void DeInit() { object().destroy(); }
  const Ptr<ShopChest>& ChestInfo() const { return _chestInfo; }

 protected:
  void ShowChest(const Ptr<ShopSpecialChest>& entry);
  Task<> ShowLoot();
  virtual ResourceType Currency(const ShopChest& chest) const;
  virtual bool SellsPacks(const ShopChest& chest) const;

  REQUIRED_FIELD(_offerSet, Ref<OfferSet>);
  Ptr<ShopSpecialChest> _data;

 private:
  void InitChest(const ShopChest& chest);

  REQUIRED_FIELD(_buyButton, Ref<Button>);
  REQUIRED_FIELD(_infoButton, Ref<Button>);
  REQUIRED_FIELD(_priceResPad, Ref<ResourcePad>);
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

// A set of equipment, and gloves that gain a star after so many chests.
class ChestGlovesBanner : public ChestBanner {
 public:
  COMPONENT(ChestGlovesBanner, ChestBanner);

  void Init(const Ptr<MainPack>& main, const Ptr<ShopSpecialChest>& entry);
  void UpdateAfterBuy() { SetCheckGlove(); }
  void SetCheckGlove();
  const Ptr<::GlovesInfo>& GlovesInfo() const { return _glovesInfo; }

 private:
  void InitGloves();

  REQUIRED_FIELD(_glovesSlot, Ref<GlovesSlot>);
  REQUIRED_FIELD(_equipmentText, Ref<Label>);
  REQUIRED_FIELD(_glovesText, Ref<Label>);
  REQUIRED_FIELD(_glovesProgress, Ref<ProgressBar>);
  REQUIRED_FIELD(_progressText, Ref<LocalizedText>);

  Ptr<MainPack> _main;
  Ptr<::GlovesInfo> _glovesInfo;
};

// Today's gadget.
class ChestGadgetsBanner : public ChestBanner {
 public:
  COMPONENT(ChestGadgetsBanner, ChestBanner);

  void Init(const Ptr<ShopSpecialChest>& entry);

 private:
  void Feature();

  REQUIRED_FIELD(_timerItem, Ref<TimerItem>);
  FIELD(_gadgetSwitcher, List<Ref<SceneObject>>);          // large pictures, each named like its gadget
};

class ShopChestSpecial : public Component {
 public:
  COMPONENT(ShopChestSpecial, Component);

  void Init(const List<Ptr<ShopSpecialChest>>& entries, const Ptr<MainPack>& main);
  void SetClickBuy(const ShopAction::Chest& action);
  void SetClickInfo(const ShopAction::ChestInfo& action);
  void ForceUpdateChest();
  void UpdateAfterBuy() { ForceUpdateChest(); }

 private:
  List<Ref<ChestBanner>> Banners() const;

  REQUIRED_FIELD(_glovesBannerContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_glovesBannerPredatorPrefab, TemplateOf<ChestGlovesBanner>);
  REQUIRED_FIELD(_glovesBannerWarriorPrefab, TemplateOf<ChestGlovesBanner>);
  REQUIRED_FIELD(_gadgetBannerPrefab, TemplateOf<ChestGadgetsBanner>);
};
