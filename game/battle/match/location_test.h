// Figures and places for a battle that is started straight away, without downloaded content.
#pragma once
#include "engine/scene/component.h"
#include "engine/template/template.h"
#include "game/config/assets/gadget_info.h"

struct GloveInfo;

class LocationTest : public Component {
 public:
  COMPONENT(LocationTest, Component);

  static inline Ref<LocationTest> Instance;
  static bool IsUsed() { return static_cast<bool>(Instance); }       // battles take their figures from here
  void created() override { Instance = this; }

  // The gadget of an element; none for other figures.
  Ptr<GadgetInfo> GetGadgetPrefab(FigureType figure) const;

  FIELD(locationPrefab, Template);
  FIELD(characters, List<Template>);             // the hero, then his opponents
  FIELD(Fire, Ptr<GadgetInfo>);
  FIELD(Poison, Ptr<GadgetInfo>);
  FIELD(Ice, Ptr<GadgetInfo>);
  FIELD(Electric, Ptr<GadgetInfo>);
  FIELD(Beast, Ptr<GadgetInfo>);
  FIELD(glove, Ptr<GloveInfo>);
};
