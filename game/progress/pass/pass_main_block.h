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
  void Dispose() { object().setActive(false); }

 private:
  REQUIRED_FIELD(_button, Ref<SquareButtons>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_indicator, Ref<IndicatorComponent>);
};

// The player reaches the next level of the battle pass when he has won a number of battles. The first function
// shows the number of this level, and the second one how many battles he has won for it. The popup of the battle
// pass uses them, too.
void ShowPassLevel(Label& label, const Battlepass& pass);
void ShowPassWins(ProgressBar& bar, int wins);
