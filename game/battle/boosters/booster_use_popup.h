// The list of boosters in a battle: each can be used from the stock, bought, or had for a video. It only reports the
// choice.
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

// The booster, what it costs (1 from the stock or for a video), and how it is come by.
using UseBoosterAction = std::function<void(BoosterType, uint64_t, BoosterUseType)>;

// What the player's talent adds to a booster's first number.
int BoosterTalentBonus(const Text& keyword);
// That many per cent of a price; halves go to the even neighbour.
uint64_t CalcPriceDiscount(uint64_t price, int percent);

// A booster's picture, name, description and count. A template shows those that it has room for.
class BoosterReviewBlock : public Component {
 public:
  COMPONENT(BoosterReviewBlock, Component);

  void Init(const BoostersConfig& config, const Ptr<Booster>& booster);
  void Init(const Text& keyword);                          // with the player's own stock

 private:
  FIELD(nameText, Ref<Label>);
  FIELD(reviewText, Ref<Label>);
  FIELD(countText, Ref<Label>);
  REQUIRED_FIELD(iconImage, Ref<Image>);
};

class BoosterUseItem : public Component {
 public:
  COMPONENT(BoosterUseItem, Component);

  void Init(const Ptr<BoostersConfig>& config, const Ptr<Booster>& booster, const Ptr<BattleData>& battleData,
            UseBoosterAction useBoosterAction);

 private:
  void Reset();
  void SetUseButton();
  void SetBuyButton(const Ptr<Booster>& booster);
  uint64_t ShowDiscount(int usedToday);
  void SetLimit(int current, int max);
  void SetLockHints();
  std::function<void()> Choice(uint64_t price, BoosterUseType useType) const;

  REQUIRED_FIELD(reviewBlock, Ref<BoosterReviewBlock>);
  REQUIRED_FIELD(useButton, Ref<Button>);
  REQUIRED_FIELD(buyButton, Ref<Button>);
  FIELD(freeButton, Ref<Button>);
  REQUIRED_FIELD(resourcePad, Ref<ResourcePad>);
  FIELD(_lockSwitch, Ref<SceneObject>);
  FIELD(_lockButton, Ref<SquareButtons>);
  FIELD(_lockText, Ref<Label>);
  FIELD(_iconButton, Ref<SquareButtons>);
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
