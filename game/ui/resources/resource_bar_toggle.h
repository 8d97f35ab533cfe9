// Puts the resource bar where the menus or where a battle wants it. Stands on one object with the safe area, which it
// gives up again for the menus.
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

  FIELD(_safeArea, Ref<SafeAreaGame>);
  REQUIRED_FIELD(_resourceBar, Ref<SceneObject>);
  FIELD(_posYBattle, float) = 0;
  FIELD(_posYMenu, float) = -64;

  Placement _own;                          // as the template has it
};
