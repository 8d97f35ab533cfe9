// Shows the shared widgets in all their states: Prefabs/Dev/SlotGallery and Prefabs/Dev/PadGallery.
#pragma once
#include "engine/scene/component.h"

class DotProgress;
class ProgressBar;
class RarityPad;
class RowContainer;
class SelectBox;
class SlotContainer;
class TimerItem;

// The template assigns the four containers, and started() fills them with slots.
class SlotGallery : public Component {
 public:
  COMPONENT(SlotGallery, Component);
  void started() override;

 private:
  FIELD(_awards, Ref<SlotContainer>);
  FIELD(_goods, Ref<SlotContainer>);
  FIELD(_items, Ref<SlotContainer>);
  FIELD(_gloves, Ref<SlotContainer>);
};

// Level, copy and icon pads and selectable buttons have no field here, because ShowPads() finds
// them by type.
class PadGallery : public Component {
 public:
  COMPONENT(PadGallery, Component);
  void started() override;

 private:
  void ShowBars();
  void ShowPads();

  // Takes three bars to show both a rise and a fall.
  FIELD(_bars, List<Ref<ProgressBar>>);
  // May have any length; sample times repeat after four.
  FIELD(_timers, List<Ref<TimerItem>>);
  FIELD(_tabs, Ref<SelectBox>);
  FIELD(_rows, Ref<RowContainer>);
  FIELD(_dots, Ref<DotProgress>);
  FIELD(_rarities, List<Ref<RarityPad>>);
};
