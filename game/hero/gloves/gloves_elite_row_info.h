// Where gloves that aren't for sale come from, with the way there.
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

  // Without an action there is no button.
  void Init(const GlovesInfo& entry, std::function<void(int id)> clickOpen);

 private:
  void Show(const Sprite& icon, const Text& review, const Text& button);

  REQUIRED_FIELD(_buttonText, Ref<Label>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_iconImage, Ref<Image>);
  REQUIRED_FIELD(_openButton, Ref<Button>);
};
