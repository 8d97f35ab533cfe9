// GlovesEliteRowInfo says where the player can get gloves that he can't buy for rubies, and has a button that
// leads him there. It belongs to GlovePopup.
//
//   _eliteRowInfo->Init(gloves, [this](int glovesId) { OpenShop(glovesId); });
#pragma once
#include "engine/scene/component.h"

class Button;
class Image;
class Label;
class Sprite;
struct GlovesInfo;

class GlovesEliteRowInfo : public Component {
 public:
  COMPONENT(GlovesEliteRowInfo, Component);

  // Shows where the player can get these gloves. `clickOpen` leads him there. If `clickOpen` is empty, the button is
  // hidden.
  void Init(const GlovesInfo& entry, std::function<void(int glovesId)> clickOpen);

 private:
  void ShowSource(const GlovesInfo& entry);
  void Show(const Sprite& icon, const Text& review, const Text& button);

  REQUIRED_FIELD(_buttonText, Ref<Label>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_iconImage, Ref<Image>);
  REQUIRED_FIELD(_openButton, Ref<Button>);
};
