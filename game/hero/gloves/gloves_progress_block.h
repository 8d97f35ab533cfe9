// How far the scraps, or an event's material, have come towards the next gloves.
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Button;
class GlovesSlot;
class Image;
class ProgressBar;
struct GlovesData;

class GlovesProgressBlock : public Component {
 public:
  COMPONENT(GlovesProgressBlock, Component);

  // Without gloves it counts cloth scraps. `added` is in the player's stock already; the bar runs up by that much.
  void SetProgress(const Ptr<GlovesData>& gloves, ResourceType partType, uint64_t added);

 private:
  void ShowEventGloves(const GlovesData& gloves, ResourceType partType, uint64_t added);
  void Fill(uint64_t limit, ResourceType partType, uint64_t added);
  void SetTooltip(const Ref<Button>& button, const Text& text);

  REQUIRED_FIELD(_partProgressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_glovesSlot, Ref<GlovesSlot>);
  REQUIRED_FIELD(_partImage, Ref<Image>);
  REQUIRED_FIELD(_resourceButton, Ref<Button>);
  REQUIRED_FIELD(_partSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_partButton, Ref<Button>);
};
