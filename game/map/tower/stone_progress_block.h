// Shows the progress of an amp: how many stones the player has for its next level, and how much damage that level adds.
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Image;
class Label;
class ProgressBar;
class SquareButtons;
struct AmpLevel;
struct MainPack;

// Returns the damage that a level adds for this player's hero, for example "+15".
Text AmpDamageText(const MainPack& main, const AmpLevel& level);

class StoneProgressBlock : public Component {
 public:
  COMPONENT(StoneProgressBlock, Component);

  // If the player has just won stones, `added` is their number, and the progress bar rises by them. The player's state
  // must contain them already. With `isComplete` they have completed a level, so the block shows that level, not the
  // next.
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
