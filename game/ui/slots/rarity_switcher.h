// Shows different objects for each rarity, for example different frames. The template lists the objects for each
// rarity. Set() shows the objects of one rarity and hides all others.
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

struct RarityObject {
  RECORD(RarityObject);
  FIELD(_rarityType, RarityType) = RarityType::none;
  FIELD(_switchObjects, List<Ref<SceneObject>>);
};

class RaritySwitcher : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  using RarityObject = ::RarityObject;
  COMPONENT(RaritySwitcher, Component);

  void Set(RarityType rarity);

 private:
  FIELD(_rarityObjects, List<::RarityObject>);
};
