// Shows the progress of an amp (an amplifier, which adds damage to the figures of one element): how many stones
// the player has for its next level, and how much damage this level adds.
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Image;
class Label;
class ProgressBar;
class SquareButtons;
struct AmpLevel;
struct MainPack;

// Returns the damage that a level of an amp adds for this player's hero, for example "+15".
Text AmpDamageText(const MainPack& main, const AmpLevel& level);

class StoneProgressBlock : public Component {
 public:
  COMPONENT(StoneProgressBlock, Component);

  // Shows how many stones the player has for the next level of the amp `type`.
  //
  // After a victory, first add the new stones to the player's state. Then pass their number as `added`, so that
  // the progress bar rises by this number. If the new stones have completed a level, pass true for
  // `isLevelComplete`. The block then shows this level with a full bar, instead of the next level.
  void Init(const MainPack& main, TowerType type, uint64_t added = 0, bool isLevelComplete = false);

 private:
  void ShowLevel(const MainPack& main, const AmpLevel& level, int32_t stones, uint64_t added);
  void ShowDamageBonus(TowerType type);

  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_stoneImage, Ref<Image>);
  FIELD(_stoneNme, Ref<Label>);                  // the name of the stones, if there is room
  REQUIRED_FIELD(_perkText, Ref<Label>);
  REQUIRED_FIELD(_perkImage, Ref<Image>);
  REQUIRED_FIELD(_stoneButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_perkButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_newPerkSwitch, Ref<SceneObject>);
  FIELD(_bonusText, Ref<Label>);                 // which damage rises: "Fire damage"
};
