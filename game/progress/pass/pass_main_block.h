// The block on the home page that shows the player's level in the battle pass. It is hidden while there is no season,
// and while the player's own level is too low.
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

// These show the level that the player works towards, and how many of the battles for it he has won. The popup of the
// battle pass uses them too.
void ShowPassLevel(Label& label, const Battlepass& pass);
void ShowPassWins(ProgressBar& bar, int wins);
