// The popup in which the player buys the next level of the battle pass for rubies.
//
//   popup->Init();                         // shows the level and its price
//   popup->ShowPrizes(main, levels);       // shows the prizes that the level brings
//   popup->OnBuyClick([] { … });           // runs when the player presses the button with the price
#pragma once
#include "game/ui/popups/popup.h"

class BattlePassRewardRow;
class Button;
class Label;
class LocalizedText;
class ResourcePad;
struct BattlepassListPack;
struct MainPack;

class PassLevelBuyPopup : public Popup {
 public:
  COMPONENT(PassLevelBuyPopup, Popup);

  void Init();
  void ShowPrizes(const MainPack& main, const BattlepassListPack& levels);
  void OnBuyClick(std::function<void()> action) { _buyAction = std::move(action); }

 private:
  REQUIRED_FIELD(_priceButton, Ref<Button>);
  REQUIRED_FIELD(_pricePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_headerText, Ref<LocalizedText>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_prizes, Ref<BattlePassRewardRow>);
  // These parts contain the prizes of the advanced and of the luxury pass. If the player doesn't own such a pass,
  // its part is hidden, because he wouldn't get the prizes.
  REQUIRED_FIELD(_advancedSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_luxurySwitch, Ref<SceneObject>);

  std::function<void()> _buyAction;
};
