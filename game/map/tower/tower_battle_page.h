// The first tab of the tower's window. Here the player starts the battle for the next level, and gets the keys
// that it costs. The page also shows what the boxes contain, and today's amp (amplifier), which adds damage to
// the figures of one element.
//
// Set the actions of the buttons before or after Init.
#pragma once
#include "game/core/enums.h"
#include "game/ui/popups/popup_page.h"

class Button;
class Label;
class ResourcePad;
class StoneProgressBlock;
class TimerItem;
class TowerSelect;
struct MainPack;
struct TowerResource;

class TowerBattlePage : public PopupPage {
 public:
  using Refresh = std::function<void()>;           // a callback that updates the page after a request
  COMPONENT(TowerBattlePage, PopupPage);

  void Init(const Ptr<MainPack>& main, const Ptr<TowerResource>& resource);
  void SetClickBattle(std::function<void()> action) { _battleAction.set(std::move(action)); }
  // Sets the action that shows which amp each day of the week has.
  void SetClickCalendar(std::function<void()> action) { _calendarAction.set(std::move(action)); }
  // Sets the action that lets the player select the amp for Sunday, and not a tower, in spite of the name.
  void SetClickSelectTower(std::function<void(Refresh refresh)> action) { _selectTowerAction.set(std::move(action)); }
  // Sets the action that gives the player keys: for free or for rubies, depending on `payment`.
  void SetClickBuyTowerKey(std::function<void(ChestOpenType payment, Refresh refresh)> action) {
    _buyTowerKeyAction.set(std::move(action));
  }

 private:
  void ShowTower();
  void InitAwards();
  void SetBuyKeyButton();
  void OfferFreeKeys();
  void SellKeys();
  void ShowKeys(uint64_t count);
  void GetKeys(ChestOpenType payment);

  REQUIRED_FIELD(_battleButton, Ref<Button>);
  REQUIRED_FIELD(_calendarButton, Ref<Button>);
  REQUIRED_FIELD(_towerSelectButton, Ref<Button>);
  REQUIRED_FIELD(_buyKeyButton, Ref<Button>);
  REQUIRED_FIELD(_claimKeyButton, Ref<Button>);
  REQUIRED_FIELD(_battleResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_buyKeyPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_addKeyPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_timerBattle, Ref<TimerItem>);
  REQUIRED_FIELD(_towerSelect, Ref<TowerSelect>);
  REQUIRED_FIELD(_stoneProgress, Ref<StoneProgressBlock>);
  REQUIRED_FIELD(_rewardContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_addResourceText, Ref<Label>);
  REQUIRED_FIELD(_progressText, Ref<Label>);

  Ptr<MainPack> _main;
  Ptr<TowerResource> _resource;
  Action<> _battleAction, _calendarAction;
  Action<Refresh> _selectTowerAction;
  Action<ChestOpenType, Refresh> _buyTowerKeyAction;
};
