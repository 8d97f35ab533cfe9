// The loading screen at the start of the program. It shows the progress of a download, and a message if the
// server can't be reached. Half a minute after an error, it calls `progress->clickRetry`, so that the download
// starts again.
//
//   auto progress = make<DownloadProgress>();
//   popup->Init(progress);  // then pass `progress` to the download
#pragma once
#include "game/config/download_progress.h"
#include "game/ui/popups/popup.h"

class Label;
class Slider;

class DownloadPopup : public Popup {
 public:
  COMPONENT(DownloadPopup, Popup);

  // Shows this progress from now on. The bar never moves back: if it shows 60 % and the new progress is at 20 %,
  // it stays at 60 % until the new progress is higher.
  void Init(Ptr<DownloadProgress> progress);
  // Shows that the server is under maintenance.
  void ShowMaintenance();

  // Call `DownloadPopup::LoadingMessageAction(text)` to show which step of the start is running. Only development
  // builds show this text.
  static inline Action<Text> LoadingMessageAction;

 private:
  void SliderProgress(float fraction);
  void OnError();
  Task<> WaitRetry();

  FIELD(downloadConfigSlider, Ref<Slider>);
  FIELD(_loadingText, Ref<Label>);
  FIELD(_loadRetrySwitch, Ref<SceneObject>);    // contains the two messages below
  FIELD(_offlineSwitch, Ref<SceneObject>);      // the server can't be reached, and the game tries again
  FIELD(_maintenanceSwitch, Ref<SceneObject>);
  FIELD(_progressSwitch, Ref<SceneObject>);  // the bar; hidden while nothing is loading
  FIELD(_waitTimeRetry, float) = 30;  // seconds
  double _timeShowMaintenance = 0;    // when the last error was reported
  Ptr<DownloadProgress> _downloadProgress;
};
