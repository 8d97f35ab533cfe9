// Fits its panel into the part of the screen that no notch or rounded corner covers. At the bottom a large margin,
// which stands for the system's swipe bar, is cut down to a sliver.
#pragma once
#include "engine/scene/component.h"

class SafeAreaGame : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(SafeAreaGame, Component);

  void Refresh();

  void created() override;

 private:
  FIELD(FollowsScreen, bool) = false;            // refreshes itself, at first and whenever the safe area changes
  FIELD(ConformX, bool) = true;
  FIELD(ConformY, bool) = true;
  FIELD(Logging, bool) = false;
};
