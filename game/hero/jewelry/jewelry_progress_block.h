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

  // Shows how many parts for a legendary jewel the player has.
  void Init(const MainPack& main);
  // Moves the progress bar forward by the parts for a jewel that the player has just received.
  void ShowGain(const AwardItem& parts);

 private:
  REQUIRED_FIELD(_partProgressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_partButton, Ref<Button>);
};
