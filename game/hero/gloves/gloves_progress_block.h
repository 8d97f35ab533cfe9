// GlovesProgressBlock shows how much material the player has collected for gloves. There are two kinds of
// material:
// - `common_resource` (cloth scraps on the screen), from which the workshop makes gloves
// - the material of the current event, which brings the next star of the event's gloves
// In the names of the fields, the material is called "part".
//
//   _progressBlock->SetProgress(/*gloves=*/nullptr, ResourceType::common_resource);
//   _progressBlock->SetProgress(main->EventGloves(), ResourceType::gold_parts);
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Button;
class GlovesSlot;
class Image;
class LocalizedText;
class ProgressBar;
struct AwardItem;
struct GlovesData;

class GlovesProgressBlock : public Component {
 public:
  COMPONENT(GlovesProgressBlock, Component);

  // Shows how much material the player has. For the gloves of the current event, pass these gloves and the type of
  // their material. If `gloves` is null, the block shows `common_resource`.
  void SetProgress(const Ptr<GlovesData>& gloves, ResourceType partType);

  // Shows how the player's material grows by the award `parts`. Call this when his state already contains the
  // award. SetProgress() isn't needed before.
  void ShowGain(const AwardItem& parts);

 private:
  // The progress bar moves between these two amounts of material.
  struct Progress {
    uint64_t from;
    uint64_t to;
  };
  void Show(const Ptr<GlovesData>& eventGloves, ResourceType material, Progress progress);
  void ShowWorkshopMaterial(Progress progress);
  void ShowEventGloves(const GlovesData& gloves, ResourceType material, Progress progress);
  void SetTooltip(const Ref<Button>& button, const Text& text);

  REQUIRED_FIELD(_partProgressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_glovesSlot, Ref<GlovesSlot>);            // the event's gloves
  REQUIRED_FIELD(_partImage, Ref<Image>);
  REQUIRED_FIELD(_resourceButton, Ref<Button>);
  REQUIRED_FIELD(_partSwitch, Ref<SceneObject>);           // takes the place of _glovesSlot for `common_resource`
  REQUIRED_FIELD(_partButton, Ref<Button>);
  FIELD(_materialText, Ref<LocalizedText>);  // says what the event's material brings: one of these texts
  FIELD(_newGlovesKey, Text);
  FIELD(_nextStarKey, Text);
};
