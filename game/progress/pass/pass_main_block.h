// The season pass on the home page: the level that the player works towards. Hidden while no season runs for him.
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

// The level that the player works towards, and his wins on the way there.
void ShowPassLevel(Label& label, const Battlepass& pass);
void ShowPassWins(ProgressBar& bar, int wins);
