// How far the scraps, or an event's material, have come towards the next gloves.
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Button;
class GlovesSlot;
class Image;
class ProgressBar;
struct AwardItem;
struct GlovesData;

class GlovesProgressBlock : public Component {
 public:
  COMPONENT(GlovesProgressBlock, Component);

  // What the player has. Without gloves it counts cloth scraps, and is full once theirs are finished.
  void SetProgress(const Ptr<GlovesData>& gloves, ResourceType partType);
  void ShowGain(const AwardItem& parts);                   // the bar runs up by these

 private:
  struct Way {
    uint64_t from, to;
  };
  void Show(const Ptr<GlovesData>& gloves, ResourceType partType, Way way);
  void ShowEventGloves(const GlovesData& gloves, ResourceType partType, Way way);
  void SetTooltip(const Ref<Button>& button, const Text& text);

  REQUIRED_FIELD(_partProgressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_glovesSlot, Ref<GlovesSlot>);
  REQUIRED_FIELD(_partImage, Ref<Image>);
  REQUIRED_FIELD(_resourceButton, Ref<Button>);
  REQUIRED_FIELD(_partSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_partButton, Ref<Button>);
};
