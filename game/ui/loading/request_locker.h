// Blocks the screen while the game waits for the server, so that the player can't press a button twice. After
// half a second, a waiting sign appears. Requests to the server use this class automatically.
//
//   WaitScreen waiting;          // blocks the screen until the end of the scope
//   ScreenLock lock;             // the same, but the sign never appears
#pragma once
#include "game/ui/loading/curtain.h"

class RequestLocker : public Curtain {
 public:
  COMPONENT(RequestLocker, Curtain);

  // Returns the object in the scene, or null before the scene has been loaded.
  static const Ref<RequestLocker>& Instance() { return _instance; }

  // `true` blocks the screen and `false` releases it. After two calls with `true`, two calls with `false` are
  // needed. Prefer the class ScreenLock, which does both.
  static void SetLockScreen(bool state);

  void created() override;
  void update() override;

 private:
  void UpdatePanels() override;
  bool NeedsSign() const;

  FIELD(lockPanel, Ref<SceneObject>);   // takes the touches
  FIELD(awaitPanel, Ref<SceneObject>);  // the sign
  int _locks = 0;                       // calls of SetLockScreen with `true`, minus those with `false`

  static inline Ref<RequestLocker> _instance;
};

struct WaitScreen : Curtain::Hold {
  WaitScreen() : Hold(RequestLocker::Instance()) {}
};

struct ScreenLock {
  ScreenLock() { RequestLocker::SetLockScreen(true); }
  ScreenLock(const ScreenLock&) = delete;
  ~ScreenLock() { RequestLocker::SetLockScreen(false); }
};
