// The head of the shop's page: rubies that are spent fill a bar, and a full one earns stars to claim.
#pragma once
#include "engine/scene/component.h"

class Button;
class ChargeResourcePad;
class IndicatorComponent;
class ProgressBar;
struct ShopPack;

class ShopProgressBlock : public Component {
 public:
  COMPONENT(ShopProgressBlock, Component);

  void Init(const ShopPack& pack);
  // The bar runs on to where it is now; after a claim from the beginning.
  void UpdateProgress(const ShopPack& pack);
  void UpdateFromClaimProgress(const ShopPack& pack);
  void ShowClaim(bool state);
  void SetClickCliamStar(std::function<void()> action);

 private:
  void ShowStars(const ShopPack& pack);

  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_rewardButton, Ref<Button>);
  REQUIRED_FIELD(_starResPad, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_claimIndicator, Ref<IndicatorComponent>);
};
