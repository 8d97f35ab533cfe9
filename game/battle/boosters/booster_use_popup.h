// The dialog with the list of boosters in a battle. The player can use boosters that he owns, buy others, or get some
// for a video. The dialog passes his choice to `useBoosterAction`, which must then use the booster:
//
//   if (auto popup = PopupManager::Open<BoosterUsePopup>()) popup->Init(main, battleData, useBoosterAction);
#pragma once
#include "engine/template/template.h"
#include "engine/ui/ref_helpers.h"
#include "game/ui/popups/popup.h"

class ProfitPad;
class ResourcePad;
class SquareButtons;
struct BattleData;
struct Booster;
struct BoostersConfig;
struct MainPack;

// Called when the player has chosen a booster. `useType` tells whether he buys the booster, watches a video for it,
// or owns it already. `price` is the number of coins or rubies if he buys it, and 1 otherwise.
using UseBoosterAction = std::function<void(BoosterType type, uint64_t price, BoosterUseType useType)>;

// Shows a booster's picture, name, description and count. Templates can leave out the texts.
class BoosterReviewBlock : public Component {
 public:
  COMPONENT(BoosterReviewBlock, Component);

  void Init(const BoostersConfig& config, const Ptr<Booster>& booster);
  void Init(const Text& keyword);  // finds the settings, and how many the player owns, by itself

 private:
  FIELD(nameText, Ref<Label>);
  FIELD(reviewText, Ref<Label>);
  FIELD(countText, Ref<Label>);
  REQUIRED_FIELD(iconImage, Ref<Image>);
};

// A booster in the list of BoosterUsePopup, with the button to use or to buy it.
class BoosterUseItem : public Component {
 public:
  COMPONENT(BoosterUseItem, Component);

  void Init(const Ptr<BoostersConfig>& config, const Ptr<Booster>& booster, const Ptr<BattleData>& battleData,
            UseBoosterAction useBoosterAction);

 private:
  void Reset();
  void ShowLock();
  bool IsLocked() const;  // the player's level is too low for this booster
  void SetButton(const Ptr<Booster>& booster, bool ownsOne);
  void SetUseButton();
  void SetVideoButton();
  void SetBuyButton(const Ptr<Booster>& booster);
  void ShowDiscount(int usedToday);
  void SetLimit(int current, int max);
  void SetLockHints();
  std::function<void()> UseAction(uint64_t price, BoosterUseType useType) const;

  REQUIRED_FIELD(reviewBlock, Ref<BoosterReviewBlock>);
  REQUIRED_FIELD(useButton, Ref<Button>);
  REQUIRED_FIELD(buyButton, Ref<Button>);
  FIELD(freeButton, Ref<Button>);
  REQUIRED_FIELD(resourcePad, Ref<ResourcePad>);
  FIELD(_lockSwitch, Ref<SceneObject>);
  FIELD(_lockButton, Ref<SquareButtons>);
  FIELD(_lockText, Ref<Label>);
  FIELD(_iconButton, Ref<SquareButtons>);
  FIELD(_uselessSwitch, Ref<SceneObject>);                 // covers the button and tells why it can't be used
  FIELD(_uselessText, Ref<Label>);
  FIELD(_limitsSwitch, Ref<SceneObject>);
  FIELD(_limitsText, Ref<Label>);
  REQUIRED_FIELD(_profitPad, Ref<ProfitPad>);
  FIELD(_discountBorder, Sprite);
  FIELD(_defaultBorder, Sprite);
  REQUIRED_FIELD(_borderImage, Ref<Image>);

  Ptr<BoostersConfig> _config;
  Ptr<BattleData> _battleData;
  UseBoosterAction _useBoosterAction;
};

class BoosterUsePopup : public Popup {
 public:
  COMPONENT(BoosterUsePopup, Popup);
  void Init(const Ptr<MainPack>& profileData, const Ptr<BattleData>& battleData,
            const UseBoosterAction& useBoosterAction);

 private:
  REQUIRED_FIELD(itemBox, Ref<SceneObject>);
  FIELD(boosterItemPrefab, TemplateOf<BoosterUseItem>);
};
