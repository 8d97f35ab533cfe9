#include "game/shell/start/download_popup.h"

#include "engine/ui/ref_helpers.h"
#include "engine/ui/slider.h"
#include "game/core/const.h"

DESCRIBE_COMPONENT(DownloadPopup);

// Shows the progress of a download, and its errors. `progress` is null if nothing is downloaded. In development
// builds, the popup also shows which step of the start is running.
void DownloadPopup::Init(Ptr<DownloadProgress> progress) {
  _downloadProgress = progress;
  if (progress) {
    progress->Progress.add(this, &DownloadPopup::SliderProgress);
    progress->Error.set(this, [this] { OnError(); });
    show(_loadRetrySwitch, false);  // hides the message about an earlier error
    show(_progressSwitch, true);
  }

  show(_loadingText, Const::is_dev);
  if (Const::is_dev) LoadingMessageAction.set(this, [this](Text text) { setText(_loadingText, text); });
}

void DownloadPopup::SliderProgress(float fraction) {
  if (!downloadConfigSlider) return;
  show(_progressSwitch, true);
  float shown = downloadConfigSlider->value();
  downloadConfigSlider->setValue(std::max(shown, fraction));
}

void DownloadPopup::ShowMaintenance() {
  show(_loadRetrySwitch, true);
  show(_maintenanceSwitch, true);
  show(_offlineSwitch, false);
  show(_progressSwitch, false);
}

void DownloadPopup::OnError() {
  show(_loadRetrySwitch, true);
  show(_offlineSwitch, true);
  show(_progressSwitch, false);
  _timeShowMaintenance = gameClock.now();
  stopRoutines();
  start(WaitRetry());
}

Task<> DownloadPopup::WaitRetry() {
  while (gameClock.now() < _timeShowMaintenance + _waitTimeRetry) co_await realSeconds(1);
  if (_downloadProgress) _downloadProgress->clickRetry();
}
