// The tabs of a leaderboard page.
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Button;

class TopMenu : public Component {
 public:
  COMPONENT(TopMenu, Component);

  // The first button stands for the first type, and so on. With `localizeMenuType` they are named after their types.
  void Init(const List<TopType>& types, const std::function<void(TopType)>& action, const Text& localizeMenuType = "");
  void SetMenu(TopType type);

 private:
  REQUIRED_FIELD(_buttons, List<Ref<Button>>);
  REQUIRED_FIELD(_switches, List<Ref<SceneObject>>);
  Map<TopType, Ref<SceneObject>> _menu;
};
