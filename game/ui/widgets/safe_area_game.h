// Fits its object into the safe area of the screen, which excludes the notch and rounded corners. At the bottom,
// the object may leave the safe area, because only the system's swipe bar is there.
#pragma once
#include "engine/scene/component.h"

class SafeAreaGame : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(SafeAreaGame, Component);

  // Fits the object into the current safe area of the screen.
  void Refresh();

  void created() override;

 private:
  Box FindAnchors() const;
  Box RespectedArea() const;
  void LogArea(const Box& area) const;

  FIELD(FollowsScreen, bool) = false;  // calls Refresh when the object is created and whenever the safe area changes
  FIELD(ConformX, bool) = true;        // respects the safe area at the left and the right
  FIELD(ConformY, bool) = true;        // respects the safe area at the top and the bottom
  FIELD(Logging, bool) = false;
};
