// The fighters, gadgets and location of the test scene. While there is a LocationTest, battles use these instead
// of downloaded content.
#pragma once
#include "engine/scene/component.h"
#include "engine/template/template.h"
#include "game/config/assets/gadget_info.h"

struct GloveInfo;

class LocationTest : public Component {
 public:
  COMPONENT(LocationTest, Component);

  static inline Ref<LocationTest> Instance;
  static bool IsUsed() { return static_cast<bool>(Instance); }
  void created() override { Instance = this; }

  // Returns the gadget that these figures charge, for example `Fire` for FigureType::fire. Returns null for figures
  // without a colour, because they charge no gadget.
  Ptr<GadgetInfo> GetGadgetPrefab(FigureType figure) const;

  FIELD(locationPrefab, Template);
  FIELD(characters, List<Template>);             // the player's fighter, and then the opponents
  FIELD(Fire, Ptr<GadgetInfo>);
  FIELD(Poison, Ptr<GadgetInfo>);
  FIELD(Ice, Ptr<GadgetInfo>);
  FIELD(Electric, Ptr<GadgetInfo>);
  FIELD(Beast, Ptr<GadgetInfo>);
  FIELD(glove, Ptr<GloveInfo>);
};
