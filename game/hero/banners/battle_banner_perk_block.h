// BattleBannerPerkBlock shows the name of a battle banner, and its perk at each number of stars. The popups about
// banners contain it:
//
//   _perkBlock->Init(main, bannerId);
//   _perkBlock->SetClickEquip([this, bannerId] { OnClickEquip(bannerId); });      // only if it has this button
#pragma once
#include "engine/task/waits.h"
#include "engine/template/template.h"
#include "game/core/enums.h"

class Button;
class Label;
class RowInfo;
class SkillGradientSlot;
class StarsLevelPad;
struct BannerItem;
struct MainPack;

// One row of BattleBannerPerkBlock: the perk that the banner has with a certain number of stars.
class BattleBannerPerkItem : public Component {
 public:
  COMPONENT(BattleBannerPerkItem, Component);

  void Init(int level, BonusesType bonus, int value);
  void SetLock(bool state);                                // true: the banner doesn't have this many stars yet

 private:
  REQUIRED_FIELD(_rowInfo, Ref<RowInfo>);
  REQUIRED_FIELD(_levelPad, Ref<StarsLevelPad>);
  FIELD(_switchComplete, List<Ref<SceneObject>>);
  FIELD(_switchLock, List<Ref<SceneObject>>);
};

class BattleBannerPerkBlock : public Component {
 public:
  COMPONENT(BattleBannerPerkBlock, Component);

  // Shows the perk that this player's banner has now, and its perk with each further star.
  void Init(const Ptr<MainPack>& main, int id);
  // Marks the row with as many stars as the banner has for the player on this device. Returns false if there is no
  // such row. Call this after Init, and only if the block shows another player's banner.
  bool MarkOwnStars(int stars);
  void SetClickEquip(std::function<void()> action) { _clickEquipAction = std::move(action); }

 private:
  void AddRows(const BannerItem& info, int currentStars);
  void ShowSource(int id);

  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_currentItemPrefab, TemplateOf<BattleBannerPerkItem>);
  REQUIRED_FIELD(_itemPrefab, TemplateOf<BattleBannerPerkItem>);  // for the other numbers of stars
  REQUIRED_FIELD(_sourceSwitch, Ref<SceneObject>);         // contains _sourceText and _jewelsSwitch
  REQUIRED_FIELD(_sourceText, Ref<Label>);                 // where the banner's next star comes from
  // The jewels that bring a star. They are hidden if the stars of this banner come from the Kite Fair.
  REQUIRED_FIELD(_jewelsSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_jewels, List<Ref<SkillGradientSlot>>);
  FIELD(_equipButton, Ref<Button>);                        // only in BattleBannerPopup

  Map<int, Ref<BattleBannerPerkItem>> _rows;               // by the number of stars
  std::function<void()> _clickEquipAction;
  Cancellation _loading;                                   // of the jewels' pictures
};

// Returns the perk that this banner has with `stars` stars, for example "+3% health".
Text PerkOfBanner(int id, int stars);
