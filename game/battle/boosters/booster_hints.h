// Boosters on the battle screen: the badges of those that are at work, and the offers of first aid and of the rocket.
#pragma once
#include "game/battle/boosters/booster_use_popup.h"

struct BattlePack;

class PlayerBoosterItem : public Component {
 public:
  COMPONENT(PlayerBoosterItem, Component);

  void Init(BoosterType type, const Color& color);
  void Show(bool state) { object().setActive(state); }

 private:
  REQUIRED_FIELD(iconImage, Ref<Image>);
  REQUIRED_FIELD(reviewText, Ref<Label>);
  REQUIRED_FIELD(_backImage, Ref<Image>);
  REQUIRED_FIELD(_squareButtons, Ref<SquareButtons>);
};

class PlayerBoosterBox : public Component {
 public:
  COMPONENT(PlayerBoosterBox, Component);

  void Init();
  void ShowItem(BoosterType type, bool state);             // nothing for one without a badge
  void HideAll();

 private:
  void CreateItem(BoosterType type, const Color& color);

  REQUIRED_FIELD(boosterBox, Ref<SceneObject>);
  FIELD(itemPrefab, TemplateOf<PlayerBoosterItem>);
  FIELD(_indicators, List<BoosterType>) = {
    BoosterType::shield,
    BoosterType::rage,
    BoosterType::clock,
    BoosterType::hunt_shield
  };
  Map<BoosterType, Ref<PlayerBoosterItem>> _items;
};

class AidkitBoosterHint : public Component {
 public:
  COMPONENT(AidkitBoosterHint, Component);

  void Init(const Ptr<MainPack>& main, const Ptr<BattleData>& battleData, UseBoosterAction useBoosterAction);
  void Show(bool state);                                   // never to a player who can't have it yet
  void Reprice() { Show(object().isActiveSelf()); }

 private:
  REQUIRED_FIELD(_item, Ref<BoosterUseItem>);
  FIELD(_type, BoosterType) = BoosterType::aidkit;
  Ptr<BoostersConfig> _config;
  Ptr<MainPack> _main;
  Ptr<BattleData> _battleData;
  UseBoosterAction _useBoosterAction;
};

// The rocket's offer opens by itself once, and then waits as a small pad.
class AirstrikeBoosterHint : public Component {
 public:
  COMPONENT(AirstrikeBoosterHint, Component);
  using UseAirstrike = std::function<void(std::function<void(bool isDone)>)>;

  void Init(const Ptr<MainPack>& main, const Ptr<BattlePack>& data, UseAirstrike clickUseAction);
  void ActivePanel(bool state);
  void MinimizePanel();
  void LockPanel(bool state);
  void Reprice();
  void Deinit();
  void ActiveHint(bool state) { object().setActive(state); }

 private:
  bool HasAirstrike() const { return _isInit && _battleUseCount > 0; }
  void OpenPanel();
  void ShowPrice();
  void Use();

  REQUIRED_FIELD(_hintSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_padActiveSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_padPassiveSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_closeButton, Ref<Button>);
  REQUIRED_FIELD(_useButton, Ref<Button>);
  REQUIRED_FIELD(_useButtonText, Ref<Label>);
  REQUIRED_FIELD(_buyButton, Ref<Button>);
  REQUIRED_FIELD(_padButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_buyResourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_damageBonusText, Ref<Label>);
  REQUIRED_FIELD(_profitPad, Ref<ProfitPad>);

  Ptr<MainPack> _main;
  UseAirstrike _clickUseAction;
  int _battleUseCount = 0;                                 // left in this battle
  bool _isInit = false;                                    // this kind of battle has rockets
  bool _isShowed = false, _isAvailable = true, _isLock = false;
};

// Places for boosters in a screen's layout; they do nothing themselves.
class BoosterStepItem : public Component {
 public:
  COMPONENT(BoosterStepItem, Component);
};
class BoosterStepPanel : public Component {
 public:
  COMPONENT(BoosterStepPanel, Component);
};
