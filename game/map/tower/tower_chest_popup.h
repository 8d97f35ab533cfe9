// The six lamp boxes at the top of a floor that was won. The player opens as many for nothing as he has earned.
#pragma once
#include "game/map/boxes_popup.h"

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
  bool HasFree() const override;
  void ShowPrizes(const Prizes* prizes) override;
  void ShowStock();
  void MarkWon(const AwardItem& prize);

  REQUIRED_FIELD(_rewardContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_towerSelect, Ref<TowerSelect>);
  REQUIRED_FIELD(_stoneProgress, Ref<StoneProgressBlock>);
  Ptr<MainPack> _main;
  List<Ref<ResourceSlot>> _slots;                          // not won yet
};
