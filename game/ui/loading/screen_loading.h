// The loading screen. It covers the whole screen while the game loads something large, such as a battle.
//
//   {
//     Loading loading;                                     // shows the loading screen until the end of the scope
//     ScreenLoading::SetHandler(handler);                  // only if there is a download for the progress bar
//     co_await LoadBattle();
//   }
//
// The loading screen stays invisible for the first half second. If a new popup or page opens in this
// time, the game keeps showing the last frame from before, so that the player never sees a window whose
// content is incomplete.
#pragma once
#include "game/core/content/addressable_handler.h"
#include "game/ui/loading/curtain.h"

class Slider;

class ScreenLoading : public Curtain {
 public:
  COMPONENT(ScreenLoading, Curtain);

  // Returns the object in the scene, or null before the scene has been loaded.
  static const Ref<ScreenLoading>& Instance() { return _instance; }

  static bool IsShown() { return _instance && _instance->IsHeld(); }
  // Sets the download whose progress is shown on the loading screen. When the loading screen closes, it forgets
  // the download, which continues.
  static void SetHandler(Ptr<AddressableHandler> handler) { _addressableHandler = std::move(handler); }

  void created() override;
  void update() override;
  void fixedStep() override;
  void destroyed() override;

 private:
  void UpdatePanels() override;
  void ForgetDownload();

  FIELD(screenPanel, Ref<SceneObject>);
  FIELD(_picture, Ref<SceneObject>);
  FIELD(_slider, Ref<Slider>);  // the progress bar
  static inline Ptr<AddressableHandler> _addressableHandler;
  Ref<Component> _viewBeforeLoading;  // the popup or page that was in front before the loading
  bool _isNewViewOpen = false;        // another one has opened during the loading

  static inline Ref<ScreenLoading> _instance;
};

// Shows the loading screen as long as this object exists. If `isNeeded` is false, it does nothing, for example
// because a window is already open and only gets new data.
struct Loading : Curtain::Hold {
  explicit Loading(bool isNeeded = true) : Hold(isNeeded ? ScreenLoading::Instance() : nullptr) {}
};
