/*
 * Connects the buttons of the start popups to links, to the caller's function and to Close. The
 * privacy popup also ties its button to a toggle, so that it can't be pressed before the player
 * agrees.
 */
#include "game/shell/start/start_popups.h"

#include "engine/device/device.h"
#include "engine/draw/label.h"
#include "engine/ui/button.h"
#include "engine/ui/toggle.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/const.h"

DESCRIBE_COMPONENT(NewVersionPopup);
DESCRIBE_COMPONENT(DownloadConfirmPopup);
DESCRIBE_COMPONENT(PrivacyPolicyPopup);

namespace {
constexpr uint64_t mebibyte = 1024 * 1024;
}

void NewVersionPopup::activated() {
  _marketButton->onClick.set([] { Device::current().openLink(Const::MARKET_URL); });
}

void DownloadConfirmPopup::Init(uint64_t size, std::function<void()> ready) {
  // The division drops the rest: 1,572,864 bytes give 1 with a rest, so the text says 2MB, while
  // exactly 1,048,576 bytes stay 1MB.
  uint64_t mebibytes = size / mebibyte;
  bool hasRest = size % mebibyte != 0;
  if (hasRest) ++mebibytes;  // rounds up
  sizeText->setText(fmt::format("{}MB", mebibytes));
  updateButton->onClick.set(this, [this, ready] { ClickUpdate(ready); });
}

void DownloadConfirmPopup::ClickUpdate(const std::function<void()>& ready) {
  // `ready` may be empty; the popup then just closes.
  if (ready) ready();
  Close();
}

void PrivacyPolicyPopup::created() {
  _agreeToggle->onChange.add(this, [this](bool isOn) { _agreeButton->setInteractable(isOn); });
  _linkToPolicy->onClick.add([] { Device::current().openLink(GlobalSettingData::Instance()->privacy_policy_url); });
  _linkToTerms->onClick.add([] { Device::current().openLink(GlobalSettingData::Instance()->terms_url); });
  _agreeButton->onClick.add(this, [this] { Close(); });
  // The handler above only hears later changes, so the button takes the toggle's present state
  // here.
  _agreeButton->setInteractable(_agreeToggle->isOn());
}
