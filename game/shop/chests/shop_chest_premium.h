// The free chest for players with premium, who can open it a few times a day. Others see here how they can get
// premium.
#pragma once
#include "engine/scene/component.h"
#include "game/shop/shop_actions.h"

class Button;
class Label;
class SquareButtons;
class TimerItem;
struct MainPack;

class ShopChestPremium : public Component {
 public:
  COMPONENT(ShopChestPremium, Component);

  void Init(const Ptr<MainPack>& main);  // call this again after the player has opened the chest
  void SetClickOpenChest(ShopAction::Chest action) { _clickOpenAction = std::move(action); }
  void SetClickInfo(const ShopAction::ChestInfo& action);

 private:
  void SetChest();
  void ShowWayToPremium();

  REQUIRED_FIELD(_activePremiumSwich, Ref<SceneObject>);
  REQUIRED_FIELD(_notActivePremiumSwich, Ref<SceneObject>);
  REQUIRED_FIELD(_lockedText, Ref<Label>);  // says how the player gets premium
  REQUIRED_FIELD(_timerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_timerItem, Ref<TimerItem>);
  REQUIRED_FIELD(_buttonPremiumSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_openChestButton, Ref<Button>);
  REQUIRED_FIELD(_infoSquareButton, Ref<SquareButtons>);

  Ptr<MainPack> _main;
  ShopAction::Chest _clickOpenAction;
};
