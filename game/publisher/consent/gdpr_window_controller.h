// The window that asks for consent: who asks, the way to the terms and the privacy policy, and one button to accept.
#pragma once
#include "engine/scene/component.h"

class Button;
class Image;
class Label;
struct UserConsentLocalization;
struct UserConsentSettings;

// The description in Hindi, prepared in two forms: a long name needs a line of its own.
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

  void Initialize(std::function<void()> onAccept, const UserConsentSettings& settings, UserConsentLocalization& words);
  void AddOnClickListener(std::function<void()> onConfirmed);

 private:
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
