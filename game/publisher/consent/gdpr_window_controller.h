// GDPRWindowController is the window in which the player accepts the terms and the privacy policy. It shows the
// logo of the company, a link to each of the two documents, and a button to accept them.
// UserConsentManager::ShowGdprWindow() opens it.
#pragma once
#include "engine/scene/component.h"

class Button;
class Image;
class Label;
struct UserConsentLocalization;
struct UserConsentSettings;

// Shows the text of the consent window in Hindi. The template contains two versions of this text: one with a
// short company name inside a line, and one in which a long name has a line of its own. SetCompanyName() shows
// the version that fits.
class HindiBlockController : public Component {
 public:
  COMPONENT(HindiBlockController, Component);

  void SetCompanyName(const Text& companyName);

 private:
  REQUIRED_FIELD(shortCompanyNameBlock, Ref<SceneObject>);
  REQUIRED_FIELD(shortCompanyNameTextView, Ref<Label>);
  REQUIRED_FIELD(longCompanyNameBlock, Ref<SceneObject>);
  REQUIRED_FIELD(longCompanyNameTextView, Ref<Label>);
};

class GDPRWindowController : public Component {
 public:
  COMPONENT(GDPRWindowController, Component);

  // Fills the window. `onAccept` is called when the player presses the button to accept, and must close the
  // window.
  void Initialize(std::function<void()> onAccept, const UserConsentSettings& settings, UserConsentLocalization& words);
  // Adds a function that is called after `onAccept`, if you need more than one.
  void AddOnClickListener(std::function<void()> onConfirmed);

 private:
  void SetTexts(UserConsentLocalization& words, const Text& companyName);

  REQUIRED_FIELD(_headerText, Ref<Label>);
  REQUIRED_FIELD(_gdprText, Ref<Label>);
  REQUIRED_FIELD(_termsText, Ref<Label>);
  REQUIRED_FIELD(_privacyText, Ref<Label>);
  REQUIRED_FIELD(_acceptText, Ref<Label>);
  REQUIRED_FIELD(_acceptButton, Ref<Button>);
  REQUIRED_FIELD(_termsButton, Ref<Button>);
  REQUIRED_FIELD(_privacyButton, Ref<Button>);
  REQUIRED_FIELD(hindiBlockController, Ref<HindiBlockController>);
  REQUIRED_FIELD(logoImage, Ref<Image>);
  REQUIRED_FIELD(secondImage, Ref<Image>);
};
