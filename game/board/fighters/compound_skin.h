// Dresses a body: armour and boots take the place of its pictures, part by part; helmet and coat are put on as objects.
#pragma once
#include <span>

#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/core/enums.h"

class Image;
struct SkinInfo;

// A picture and how it hangs on its joint.
struct PartLook {
  Sprite sprite;
  Placement placement;

  static PartLook Of(const Image& picture);
  void PutOn(Image& picture) const;
};

// The pictures at and below an object that are named like parts of a body; the first of a name counts.
std::map<CharacterPartType, Ref<Image>> PartPictures(const SceneObject& object);

class CompoundSkin : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(CompoundSkin, Component);

  void Init();
  // No record, or one whose templates aren't loaded, gives the body its own look again.
  void SetPart(const Ptr<SkinInfo>& record, EquipmentType type);

 private:
  void SetHelmet(const Template& helmet);
  void Dress(std::span<const CharacterPartType> parts, const Template& skin);

  FIELD(_helmetPrefab, Template);  // the body's own; without one it never wears a helmet
  FIELD(_helmetContainer, Ref<SceneObject>);
  FIELD(_coatContainer, Ref<SceneObject>);
  FIELD(_helmetHideParts, List<Ref<SceneObject>>);  // what the equipment covers
  FIELD(_armorHideParts, List<Ref<SceneObject>>);
  FIELD(_bootHideParts, List<Ref<SceneObject>>);
  std::map<CharacterPartType, Ref<Image>> _heroSprites;
  std::map<CharacterPartType, PartLook> _defaultSprites;
};
