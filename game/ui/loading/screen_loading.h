// The overlay over everything while the game loads: the session, the player's state, a battle, a large screen. What
// opens or closes behind it is seen when it goes: until it is seen itself, the screen keeps the picture that the player
// has left.
#pragma once
#include "game/core/content/addressable_handler.h"
#include "game/ui/loading/curtain.h"

class Slider;

class ScreenLoading : public Curtain {
 public:
  COMPONENT(ScreenLoading, Curtain);

  static inline Ref<ScreenLoading> Instance;

  static bool IsShown() { return Instance && Instance->IsHeld(); }
  // The download that the bar follows, for the present loading.
  static void SetHandler(Ptr<AddressableHandler> handler) { _addressableHandler = std::move(handler); }

  void created() override;
  void update() override;
  void fixedStep() override;
  void destroyed() override;

 private:
  void Show(bool isHeld, bool isSeen) override;

  FIELD(screenPanel, Ref<SceneObject>);
  FIELD(_picture, Ref<SceneObject>);
  FIELD(_slider, Ref<Slider>);
  static inline Ptr<AddressableHandler> _addressableHandler;
  Ref<Component> _left;  // the popup or page that was in front when the loading began
};

// The overlay, for as long as this lives; not needed over a window that is open and only filled anew.
struct Loading : Curtain::Hold {
  explicit Loading(bool isNeeded = true) : Hold(isNeeded ? ScreenLoading::Instance : nullptr) {}
};
