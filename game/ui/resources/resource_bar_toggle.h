// Moves the resource bar to its place in the menus, or to its place in a battle.
//
// In a battle, the object also keeps to the safe area of the screen. In the menus, it fills the screen as its
// template says.
#pragma once
#include "engine/core/enum.h"
#include "engine/scene/component.h"

class SafeAreaGame;

class ResourceBarToggle : public Component {
 public:
  MEMBER_ENUM(BarState, menu, battle);
  COMPONENT(ResourceBarToggle, Component);

  static inline Ref<ResourceBarToggle> Instance;

  void SetState(BarState state);
  void created() override;

 private:
  void PutBar(float y);

  FIELD(_safeArea, Ref<SafeAreaGame>);  // of the same object
  REQUIRED_FIELD(_resourceBar, Ref<SceneObject>);
  FIELD(_posYBattle, float) = 0;
  FIELD(_posYMenu, float) = -64;

  Placement _ownPlacement;  // as the template has it, without the safe area
};
