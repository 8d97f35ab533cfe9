// All of a hero's numbers in one list. Beside another player's stands how much more, or less, the player's own hero
// would have in a fight between the two.
#pragma once
#include "game/core/enums.h"
#include "game/ui/popups/popup_page.h"

class BonusPlayer;
class RowContainer;
struct GlovesData;
struct MainPack;

class OverviewPage : public PopupPage {
 public:
  COMPONENT(OverviewPage, PopupPage);

  OverviewPage();
  void Init(const Ptr<MainPack>& main);

 private:
  void InitTalentBonus();
  void AddGlovesType(const List<Ptr<GlovesData>>& gloves);
  void AddBonus(BonusesType type);
  // `compare`: the player's own hero, beside another's; else none.
  void SetMainInfo(const BonusPlayer& shown, const BonusPlayer* compare);
  void SetBonusInfo(const BonusPlayer& shown, const BonusPlayer* compare);

  REQUIRED_FIELD(_mainRowContainer, Ref<RowContainer>);
  REQUIRED_FIELD(_bonusRowContainer, Ref<RowContainer>);
  REQUIRED_FIELD(_compareSwitch, Ref<SceneObject>);        // says what the differences mean

  List<BonusesType> _bonusType;                            // the perks that get a row
};
