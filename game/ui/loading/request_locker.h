// Covers the screen while the server is asked for something, so that nothing can be pressed twice, and shows that it waits
// when that takes long. Requests tell it when they begin and end; features lock it for long steps of their own.
#pragma once
#include "engine/scene/component.h"

class RequestLocker : public Component {
 public:
  COMPONENT(RequestLocker, Component);

  static inline Ref<RequestLocker> Instance;

  // A request has started or ended.
  void OnRequest(bool state);
  // Nothing can be touched until everybody who has locked the screen has unlocked it again.
  static void SetLockScreen(bool state);
  static void ShowWaitScreen(bool state);
  // Shows the wait panel after so many milliseconds, unless it is cancelled before.
  static void ShowWaitScreenTask(int delay, int minShowTime, Cancellation cancellation);

  void created() override;

 private:
  Task<> WaitLong();

  FIELD(lockPanel, Ref<SceneObject>);
  FIELD(awaitPanel, Ref<SceneObject>);
  FIELD(_awaitPanelDelay, float) = 4;            // seconds
  int _locks = 0, _requests = 0;
};

// The sign of waiting is up for as long as this lives.
struct WaitScreen {
  WaitScreen() { RequestLocker::ShowWaitScreen(true); }
  WaitScreen(const WaitScreen&) = delete;
  ~WaitScreen() { RequestLocker::ShowWaitScreen(false); }
};

// Nothing can be touched for as long as this lives.
struct ScreenLock {
  ScreenLock() { RequestLocker::SetLockScreen(true); }
  ScreenLock(const ScreenLock&) = delete;
  ~ScreenLock() { RequestLocker::SetLockScreen(false); }
};
