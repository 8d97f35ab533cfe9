// How far an amp is polished: its stones on a bar, and what the next level brings.
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Image;
class Label;
class ProgressBar;
class SquareButtons;
struct AmpLevel;
struct MainPack;

// The damage that a level adds for this hero: "+15".
Text AmpDamageText(const MainPack& main, const AmpLevel& level);

class StoneProgressBlock : public Component {
 public:
  COMPONENT(StoneProgressBlock, Component);

  // `added` stones, which the player's state holds already, are seen to come in. When they have finished a level, that
  // one is shown.
  void Init(const MainPack& main, TowerType type, uint64_t added = 0, bool isComplete = false);

 private:
  void ShowPerk(TowerType type);

  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_stoneImage, Ref<Image>);
  REQUIRED_FIELD(_stoneNme, Ref<Label>);
  REQUIRED_FIELD(_perkText, Ref<Label>);
  REQUIRED_FIELD(_perkImage, Ref<Image>);
  REQUIRED_FIELD(_stoneButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_perkButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_newPerkSwitch, Ref<SceneObject>);
};
