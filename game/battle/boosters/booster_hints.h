// Parts of the battle's screen for boosters: a badge for each active booster, and the offers of first aid and of the
// rocket.
#pragma once
#include "game/battle/boosters/booster_use_popup.h"

class LocalizedText;
struct BattlePack;

// The badge of an active booster.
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

// Contains the badges of all active boosters.
class PlayerBoosterBox : public Component {
 public:
  COMPONENT(PlayerBoosterBox, Component);

  void Init();
  void ShowItem(BoosterType type, bool state);             // does nothing if this booster has no badge
  void HideAll();

 private:
  void CreateItem(BoosterType type, const Color& color);

  REQUIRED_FIELD(boosterBox, Ref<SceneObject>);
  FIELD(itemPrefab, TemplateOf<PlayerBoosterItem>);
  // The boosters that have a badge.
  FIELD(_indicators, List<BoosterType>) = {
    BoosterType::shield,
    BoosterType::rage,
    BoosterType::clock,
    BoosterType::hunt_shield
  };
  Map<BoosterType, Ref<PlayerBoosterItem>> _items;
};

// Offers first aid when the player's fighter has little health.
class AidkitBoosterHint : public Component {
 public:
  COMPONENT(AidkitBoosterHint, Component);

  void Init(const Ptr<MainPack>& main, const Ptr<BattleData>& battleData, UseBoosterAction useBoosterAction);
  void Show(bool state);  // stays hidden if the player's level is too low for first aid
  void UpdatePrice() { Show(object().isActiveSelf()); }

 private:
  REQUIRED_FIELD(_item, Ref<BoosterUseItem>);
  REQUIRED_FIELD(_healText, Ref<LocalizedText>);  // how much health it brings
  FIELD(_type, BoosterType) = BoosterType::aidkit;
  Ptr<BoostersConfig> _config;
  Ptr<MainPack> _main;
  Ptr<BattleData> _battleData;
  UseBoosterAction _useBoosterAction;
};

// Offers the rocket, which takes a part of the opponent's health. The offer opens by itself once in a battle. After
// that, the player sees only a small button, which opens the offer again.
//
//   hint->Init(main, pack, useRocket);
//   hint->ActivePanel(true);      // after each chain: a rocket is available, unless the battle allows no more
//   hint->LockPanel(true);        // during a move: he can't fire it until LockPanel(false)
//   hint->Deinit();               // hides everything: the opponent is beaten
class AirstrikeBoosterHint : public Component {
 public:
  COMPONENT(AirstrikeBoosterHint, Component);
  // UseAirstrike fires the rocket, and then tells by `report` whether this has succeeded.
  using Report = std::function<void(bool isFired)>;
  using UseAirstrike = std::function<void(Report report)>;

  void Init(const Ptr<MainPack>& main, const Ptr<BattlePack>& data, UseAirstrike clickUseAction);
  void ActivePanel(bool isAvailable);
  void LockPanel(bool state);
  void UpdatePrice();
  void Deinit();

 private:
  void MinimizePanel();          // closes the offer, but leaves its button
  void ActiveHint(bool state) { object().setActive(state); }  // shows or hides both the offer and its button
  bool HasAirstrike() const { return _isInit && _battleUseCount > 0; }
  void OpenPanel();
  void ShowUseButton(uint64_t ownedRockets);
  void ShowPrice();
  void Use();
  void CountShot();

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
  int _battleUseCount = 0;    // how often the rocket can still be used in this battle
  bool _isInit = false;       // the rocket can be used in this kind of battle
  bool _isShowed = false;     // the offer has opened by itself
  bool _isAvailable = true;   // the player hasn't fired a rocket since his last chain
  bool _isLock = false;       // it isn't the player's move
};
