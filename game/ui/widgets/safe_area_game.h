// Fits its object into the safe area: the part of the screen that isn't covered by a notch or by rounded corners. At
// the bottom, the object may use nearly all of the screen, because only the swipe bar of the system is there.
#pragma once
#include "engine/scene/component.h"

class SafeAreaGame : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(SafeAreaGame, Component);

  // Fits the object into the present safe area.
  void Refresh();

  void created() override;

 private:
  FIELD(FollowsScreen, bool) = false;  // calls Refresh at the start and whenever the safe area changes
  FIELD(ConformX, bool) = true;        // respects the safe area at the left and the right
  FIELD(ConformY, bool) = true;        // respects it at the top and the bottom
  FIELD(Logging, bool) = false;
};
