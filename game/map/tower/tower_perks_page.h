// The page of the tower's window that shows what the player has won in the tower: his perks, and the damage that
// each amp (amplifier) adds to the figures of its element. The page also lists the perks that he can still find.
#pragma once
#include "engine/core/color.h"
#include "engine/template/template.h"
#include "game/map/tower/tower_perk_parts.h"
#include "game/ui/popups/popup_page.h"

struct MainPack;

// Shows the damage that one amp (amplifier) adds.
class TowerPerksDamageBlock : public Component {
 public:
  COMPONENT(TowerPerksDamageBlock, Component);

  ::BonusesType BonusesType() const { return _bonusesType; }
  void SetInfo(const Text& text);    // what the amp improves: "Ice damage"
  void SetDamage(const Text& text);  // how much damage it adds: "+15"
  void ShowColor(bool hasDamage);    // false: the amp adds no damage, and is shown dark

 private:
  FIELD(_bonusesType, ::BonusesType) = ::BonusesType::none;
  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_damageText, Ref<Label>);
  FIELD(_color, Color);
  FIELD(_colorOfNone, Color);                     // while the amp adds no damage
  FIELD(_lens, Ref<Image>);                       // the picture of the amp
  FIELD(_lensColorOfNone, Color);
  FIELD(_light, Ref<SceneObject>);                // shown only if the amp adds damage
};

class TowerPerksPage : public PopupPage {
 public:
  COMPONENT(TowerPerksPage, PopupPage);

  void Init(const MainPack& main);

 private:
  void ShowDamage(const MainPack& main);
  void ShowUnlocked(const MainPack& main);
  void ShowPossible(const MainPack& main);

  REQUIRED_FIELD(_damageBlocks, List<Ref<TowerPerksDamageBlock>>);
  FIELD(_perkRowPrefab, TemplateOf<TowerPerkOverviewRow>);
  FIELD(_missingPerkPrefab, TemplateOf<TowerPerkOverviewRow>);
  REQUIRED_FIELD(_containerPerkUnlocked, Ref<SceneObject>);
  REQUIRED_FIELD(_containerPerkPossible, Ref<SceneObject>);
  REQUIRED_FIELD(_headerUnlockedSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_headerPossibleSwitch, Ref<SceneObject>);
  FIELD(_perks, List<BonusesType>);               // all perks of the tower, in the order of the list
};
