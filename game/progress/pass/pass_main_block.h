// The block on the home page that shows the player's level in the battle pass. It is hidden if there is no season,
// or if the player's own level is too low.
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
  void Dispose() { object().setActive(false); }

 private:
  REQUIRED_FIELD(_button, Ref<SquareButtons>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_indicator, Ref<IndicatorComponent>);
};

// These show the next level of the battle pass, and how many of its battles the player has won. They are also used
// in the popup of the battle pass.
void ShowPassLevel(Label& label, const Battlepass& pass);
void ShowPassWins(ProgressBar& bar, int wins);
