// Shows the equipment on a body. Armour and boots replace pictures of the body, part by part. A helmet and a coat
// are objects, which are added to the body.
#pragma once
#include <span>

#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/core/enums.h"

class Image;
struct SkinInfo;

// The picture of a body part, with its place and size.
struct PartLook {
  Sprite sprite;
  Placement placement;

  static PartLook Of(const Image& picture);
  void PutOn(Image& picture) const;
};

// Returns the pictures of all body parts that the object contains. They are found by their names, such as
// "arm_l_1". If two have the same name, the first one counts.
std::map<CharacterPartType, Ref<Image>> PartPictures(const SceneObject& object);

class CompoundSkin : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(CompoundSkin, Component);

  void Init();
  // Shows a helmet, armour or boots. If `record` is null or its templates aren't loaded, the body is shown without
  // them.
  void SetPart(const Ptr<SkinInfo>& record, EquipmentType type);

 private:
  void SetHelmet(const Template& helmet);
  void SetBoots(const Template& boots);
  void SetArmor(const Template& armor, const Template& coat);
  void Dress(std::span<const CharacterPartType> parts, const Template& equipment);

  FIELD(_helmetPrefab, Template);  // the skin's own headwear; empty if the skin can't wear helmets
  FIELD(_helmetContainer, Ref<SceneObject>);
  FIELD(_coatContainer, Ref<SceneObject>);
  FIELD(_helmetHideParts, List<Ref<SceneObject>>);  // the objects that are hidden while a helmet is worn
  FIELD(_armorHideParts, List<Ref<SceneObject>>);
  FIELD(_bootHideParts, List<Ref<SceneObject>>);
  std::map<CharacterPartType, Ref<Image>> _heroSprites;  // the pictures of the body, which equipment changes
  std::map<CharacterPartType, PartLook> _defaultSprites;  // how these pictures look without equipment
};
