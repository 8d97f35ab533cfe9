// The overlay over everything while the game loads: the session, the player's state, a battle, a large screen.
#pragma once
#include "engine/scene/component.h"
#include "game/core/content/addressable_handler.h"

class Slider;

class ScreenLoading : public Component {
 public:
  COMPONENT(ScreenLoading, Component);

  static inline Ref<ScreenLoading> Instance;

  static void Show(bool state);
  static bool IsShown() { return Instance && Instance->screenPanel->isActive(); }
  // The download that the bar follows; to be called after Show(true), which forgets the last one.
  static void SetHandler(Ptr<AddressableHandler> handler) { _addressableHandler = std::move(handler); }

  void created() override;
  void fixedStep() override;

 private:
  FIELD(screenPanel, Ref<SceneObject>);
  FIELD(_slider, Ref<Slider>);
  static inline Ptr<AddressableHandler> _addressableHandler;
};

// The overlay, for as long as this lives; not needed over a window that is open and only filled anew.
class Loading {
 public:
  explicit Loading(bool isNeeded = true) : _isHandedOn(!isNeeded) {
    if (isNeeded) ScreenLoading::Show(true);
  }
  Loading(const Loading&) = delete;
  ~Loading() {
    if (!_isHandedOn) ScreenLoading::Show(false);
  }
  // The overlay stays: what follows takes it away.
  void HandOn() { _isHandedOn = true; }

 private:
  bool _isHandedOn = false;
};
