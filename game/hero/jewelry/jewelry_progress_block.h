// JewelryProgressBlock shows how many parts (`legendary_part`) the player has collected for his next legendary
// jewel.
//
//   _progressBlock->Init(*MainServerData::Own());
#pragma once
#include "engine/scene/component.h"

class Button;
class ProgressBar;
struct AwardItem;
struct MainPack;

class JewelryProgressBlock : public Component {
 public:
  COMPONENT(JewelryProgressBlock, Component);

  // Shows the parts that the player has.
  void Init(const MainPack& main);
  // Shows parts that the player has just received. The bar moves from the old amount to the new one.
  void ShowGain(const AwardItem& parts);

 private:
  REQUIRED_FIELD(_partProgressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_partButton, Ref<Button>);
};
