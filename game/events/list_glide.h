// Takes a vertical list to where the player is to look next: at once, or gliding there so that he sees the way.
#pragma once
#include "engine/motion/tween.h"
#include "engine/scene/component.h"

class ScrollView;

class ListGlide : public Component {
 public:
  static constexpr bool joinsParent = true;      // beside the ScrollView
  COMPONENT(ListGlide, Component);

  // Ways are counted from the top of the list, and end where the list does.
  float WayToTopOf(const SceneObject& part) const;
  float WayToMiddleOf(const SceneObject& part) const;      // which then stands in the middle of the view
  void Jump(float way);
  void Glide(float way);                         // the player's finger takes over

 private:
  ScrollView& View() const;

  Tween _doLocalmove;
};
