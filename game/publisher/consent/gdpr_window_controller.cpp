/*
 * Fills the consent window from the settings and the localized words, and connects its buttons.
 * Initialize() shows either the plain description or the Hindi block, then sets the texts and the
 * click handlers. The Hindi block chooses its layout by the length of the company name.
 */
#include "game/publisher/consent/gdpr_window_controller.h"

#include "engine/core/language.h"
#include "engine/device/device.h"
#include "engine/ui/ref_helpers.h"
#include "game/publisher/consent/user_consent_localization.h"
#include "game/publisher/consent/user_consent_settings.h"

DESCRIBE_COMPONENT(HindiBlockController);
DESCRIBE_COMPONENT(GDPRWindowController);

namespace {
// The limit itself counts as long: a name of 11 letters stays in the short block, one of 12 gets
// the long block.
constexpr size_t longCompanyName = 12;   // in letters
}

void HindiBlockController::SetCompanyName(const Text& companyName) {
  logInfo("TADAA!");  // shows in the log that the Hindi text is used
  bool isLong = letterCount(companyName) >= longCompanyName;
  show(shortCompanyNameBlock, !isLong);
  show(longCompanyNameBlock, isLong);

  auto textView = isLong ? longCompanyNameTextView : shortCompanyNameTextView;
  textView->setText(companyName);
}

void GDPRWindowController::Initialize(std::function<void()> onAccept, const UserConsentSettings& settings,
                                      UserConsentLocalization& words) {
  logoImage->setSprite(settings.companyLogo);
  secondImage->setSprite(settings.secondLogo);
  // The second logo is optional. Without one, its image is hidden.
  show(secondImage, static_cast<bool>(settings.secondLogo));

  bool isHindi = words.GetIsHindi();
  show(_gdprText, !isHindi);
  show(hindiBlockController, isHindi);
  if (isHindi) hindiBlockController->SetCompanyName(settings.companyName);
  // This also fills `_gdprText` when the Hindi block is shown instead, where it stays hidden.
  SetTexts(words, settings.companyName);

  // The terms come first. In languages that are read from right to left, the first button stands on the right.
  if (words.IsOverflowRequired()) _termsButton->object().moveLast();

  AddOnClickListener(std::move(onAccept));  // of the button that accepts
  // The handlers keep their own copies of the links, because `settings` is only a reference and
  // may be gone when the player taps.
  _termsButton->onClick.set([link = settings.termsLink] { Device::current().openLink(link); });
  _privacyButton->onClick.set([link = settings.privacyLink] { Device::current().openLink(link); });
}

void GDPRWindowController::SetTexts(UserConsentLocalization& words, const Text& companyName) {
  _headerText->setText(words.GetGDPRHeaderLocalized());
  _gdprText->setText(words.GetGDPRDescriptionLocalized(companyName));
  _termsText->setText(words.GetGDPRTermsButtonTextLocalized());
  _privacyText->setText(words.GetGDPRPrivacyButtonTextLocalized());
  _acceptText->setText(words.GetAcceptText());
}

void GDPRWindowController::AddOnClickListener(std::function<void()> onConfirmed) {
  _acceptButton->onClick.add(std::move(onConfirmed));
}
