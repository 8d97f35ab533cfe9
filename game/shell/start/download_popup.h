// The loading screen of the start: how far the download is, and what it says when the server can't be reached. A step
// that failed is tried again after half a minute, for as long as it takes.
#pragma once
#include "game/config/download_progress.h"
#include "game/ui/popups/popup.h"

class Label;
class Slider;

class DownloadPopup : public Popup {
 public:
  COMPONENT(DownloadPopup, Popup);

  // Follows this progress from now on.
  void Init(Ptr<DownloadProgress> progress);
  // The bar never goes back, whatever else has to be fetched.
  void SliderProgress(float fraction);
  // The panel that also stands for maintenance.
  void ShowMaintenance();

  // Names the running step of the start; shown in development builds only.
  static inline Action<Text> LoadingMessageAction;

 private:
  void OnError();
  Task<> WaitRetry();

  FIELD(downloadConfigSlider, Ref<Slider>);
  FIELD(_loadingText, Ref<Label>);
  FIELD(_loadRetrySwitch, Ref<SceneObject>);
  FIELD(_waitTimeRetry, float) = 30;
  double _timeShowMaintenance = 0;
  Ptr<DownloadProgress> _downloadProgress;
};
