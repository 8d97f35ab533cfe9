// Moves the resource bar, because it has one position in the menus and another one in battles:
//
//   ResourceBarToggle::Instance()->SetState(ResourceBarToggle::BarState::battle);
//
// The resource bar is inside the object that has this component. In a battle, this outer object covers only the
// safe area of the screen, which excludes the notch. In the menus, it has the size that its template sets.
#pragma once
#include "engine/core/enum.h"
#include "engine/scene/component.h"

class SafeAreaGame;

class ResourceBarToggle : public Component {
 public:
  MEMBER_ENUM(BarState, menu, battle);
  COMPONENT(ResourceBarToggle, Component);

  // Returns the object in the scene, or null before the scene has been loaded.
  static const Ref<ResourceBarToggle>& Instance() { return _instance; }

  void SetState(BarState state);
  void created() override;

 private:
  void PutBar(float y);
  void AnchorToSafeArea();
  void AnchorAsInTemplate();

  FIELD(_safeArea, Ref<SafeAreaGame>);  // a component of the same object
  REQUIRED_FIELD(_resourceBar, Ref<SceneObject>);
  FIELD(_posYBattle, float) = 0;
  FIELD(_posYMenu, float) = -64;

  Placement _templatePlacement;

  static inline Ref<ResourceBarToggle> _instance;
};
