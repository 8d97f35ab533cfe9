// The loading screen. It covers everything while the game loads something large, such as a battle.
//
//   {
//     Loading loading;                                     // shows the loading screen until the end of the scope
//     ScreenLoading::SetHandler(handler);                  // only if there is a download for the progress bar
//     co_await LoadBattle();
//   }
//
// During the first half second the loading screen is invisible. If another popup or page opens in this time, the
// screen keeps the old picture. So the player never sees a window that is only half ready.
#pragma once
#include "game/core/content/addressable_handler.h"
#include "game/ui/loading/curtain.h"

class Slider;

class ScreenLoading : public Curtain {
 public:
  COMPONENT(ScreenLoading, Curtain);

  static inline Ref<ScreenLoading> Instance;

  static bool IsShown() { return Instance && Instance->IsHeld(); }
  // Sets the download whose progress the bar shows. It counts until the loading screen closes.
  static void SetHandler(Ptr<AddressableHandler> handler) { _addressableHandler = std::move(handler); }

  void created() override;
  void update() override;
  void fixedStep() override;
  void destroyed() override;

 private:
  void Show(bool isHeld, bool isSeen) override;

  FIELD(screenPanel, Ref<SceneObject>);
  FIELD(_picture, Ref<SceneObject>);
  FIELD(_slider, Ref<Slider>);  // the progress bar
  static inline Ptr<AddressableHandler> _addressableHandler;
  Ref<Component> _lastView;     // the popup or page that was in front when the loading began
};

// If a window is open already and only gets new contents, pass `false`: then there is no loading screen.
struct Loading : Curtain::Hold {
  explicit Loading(bool isNeeded = true) : Hold(isNeeded ? ScreenLoading::Instance : nullptr) {}
};
