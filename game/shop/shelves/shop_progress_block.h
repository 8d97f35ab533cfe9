// The head of the shop's page. A bar fills up when the player spends rubies in the shop. When it is full, he can
// claim stars.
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
  // Call this after a purchase. The bar moves from its old value to the new one.
  void UpdateProgress(const ShopPack& pack);
  // Call this when the player has claimed his stars. The bar starts again at 0.
  void UpdateFromClaimProgress(const ShopPack& pack);
  void SetClickCliamStar(std::function<void()> action);  // runs when the player claims his stars

 private:
  void ShowClaim(bool state);  // if true, shows the button that claims the stars in place of the bar
  void ShowStars(const ShopPack& pack);
  void MoveBarTo(uint64_t value, std::function<void()> done = {});

  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_rewardButton, Ref<Button>);
  REQUIRED_FIELD(_starResPad, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_claimIndicator, Ref<IndicatorComponent>);
};
