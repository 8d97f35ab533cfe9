// The block on the home page that shows the player's level in the battle pass. It is hidden if there is no
// season, or if the player's own level is too low.
#pragma once
#include "engine/scene/component.h"

class IndicatorComponent;
class Label;
class ProgressBar;
class SquareButtons;
struct Battlepass;
struct MainPack;

class PassMainBlock : public Component {
 public:
  COMPONENT(PassMainBlock, Component);

  void Init(const Ptr<MainPack>& main);
  void OnClick(std::function<void()> action);
  void Dispose() { object().setActive(false); }  // only hides the block; Init shows it again

 private:
  REQUIRED_FIELD(_button, Ref<SquareButtons>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_indicator, Ref<IndicatorComponent>);
};

// Returns the level that the player reaches next, or the last level if he has reached all.
int NextPassLevel(const Battlepass& pass);
void ShowPassLevel(Label& label, const Battlepass& pass);
// Shows how many battles the player has won for the next level of the battle pass, and how many he needs.
void ShowPassWins(ProgressBar& bar, int wins);
