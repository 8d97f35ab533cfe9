// The popup with the boxes that the player opens after he has won a battle in the tower. Each victory gives him a
// free opening.
//
//   popup->Init(*battle);
//   popup->SetClick(openBox);                             // requests the content of a box; see BoxesPopup
#pragma once
#include "game/map/boxes_popup.h"

class Label;
class ResourceSlot;
class StoneProgressBlock;
class TowerSelect;
struct BattleStepPack;
struct MainPack;

class TowerChestPopup : public BoxesPopup {
 public:
  COMPONENT(TowerChestPopup, BoxesPopup);

  void Init(const BattleStepPack& battle);

 private:
  void CreateAwards(const Prizes& awards);
  bool HasFreeOpening() const override;
  void ShowPrizes(const Prizes* prizes) override;
  void ShowProgress();
  void MarkWon(const AwardItem& prize);

  REQUIRED_FIELD(_rewardContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_namePrefab, Template);                   // the name below each award
  REQUIRED_FIELD(_headerText, Ref<Label>);
  REQUIRED_FIELD(_lootText, Ref<Label>);
  REQUIRED_FIELD(_towerSelect, Ref<TowerSelect>);
  REQUIRED_FIELD(_stoneProgress, Ref<StoneProgressBlock>);
  Ptr<MainPack> _main;
  List<Ref<ResourceSlot>> _slots;                          // the awards that the player hasn't won yet
};
