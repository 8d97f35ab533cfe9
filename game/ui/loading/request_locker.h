// Covers the screen while the server is asked for something, so that nothing can be pressed twice, and shows that the
// game waits when that takes long. Requests tell it when they begin and end; features lock it for long steps of their
// own.
#pragma once
#include "game/ui/loading/curtain.h"

class RequestLocker : public Curtain {
 public:
  COMPONENT(RequestLocker, Curtain);

  static inline Ref<RequestLocker> Instance;

  // Nothing can be touched until everybody who has locked the screen has unlocked it again. No sign tells of it.
  static void SetLockScreen(bool state);

  void created() override;
  void update() override;

 private:
  void Show(bool isHeld, bool isSeen) override;
  bool IsNews() const;

  FIELD(lockPanel, Ref<SceneObject>);
  FIELD(awaitPanel, Ref<SceneObject>);
  int _locks = 0;
};

// The game waits for something, for as long as this lives.
struct WaitScreen : Curtain::Hold {
  WaitScreen() : Hold(RequestLocker::Instance) {}
};

// Nothing can be touched for as long as this lives.
struct ScreenLock {
  ScreenLock() { RequestLocker::SetLockScreen(true); }
  ScreenLock(const ScreenLock&) = delete;
  ~ScreenLock() { RequestLocker::SetLockScreen(false); }
};
