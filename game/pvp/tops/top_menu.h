// The tabs of a leaderboard page. Each tab stands for a TopType.
//
//   _topMenu->Init({TopType::week, TopType::season}, [this](TopType type) { RequestTop(type); });
//   _topMenu->SetMenu(TopType::week);
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Button;

class TopMenu : public Component {
 public:
  COMPONENT(TopMenu, Component);

  // Assigns the types to the template's buttons, in this order. `action` runs when the player presses a button.
  //
  // Without `localizeMenuType`, the buttons keep the texts of the template. With "main_menu" or "sub_menu", they
  // get the localized names of their types for the upper or for the lower tabs.
  void Init(const List<TopType>& types, const std::function<void(TopType)>& action, const Text& localizeMenuType = "");
  // Highlights the tab of this type.
  void SetMenu(TopType type);

 private:
  REQUIRED_FIELD(_buttons, List<Ref<Button>>);
  REQUIRED_FIELD(_switches, List<Ref<SceneObject>>);  // the highlights, one for each button
  Map<TopType, Ref<SceneObject>> _menu;  // the highlight of each type
};
