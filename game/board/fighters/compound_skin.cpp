#include "game/board/fighters/compound_skin.h"

#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/skin_info.h"

DESCRIBE_COMPONENT(CompoundSkin);

namespace {
using Part = CharacterPartType;
constexpr Part equipmentParts[] = {Part::arm_l_1, Part::arm_l_2, Part::arm_r_1, Part::arm_r_2, Part::body,
                                   Part::leg_l_1, Part::leg_l_2, Part::leg_r_1, Part::leg_r_2, Part::hip};
constexpr Part bootParts[] = {Part::foot_l_1, Part::foot_l_2, Part::foot_r_1, Part::foot_r_2};

// Replaces everything in the container by a new object. An empty template only removes the old ones.
void ReplaceContent(const Ref<SceneObject>& container, const Template& prefab) {
  if (!container) return;

  container->destroyChildren();
  if (prefab) prefab.instantiate(container);
}

// Returns the picture of this body part, or null if there is none.
Ref<Image> PictureOf(Part part, const std::map<Part, Ref<Image>>& pictures) {
  auto found = pictures.find(part);
  return found == pictures.end() ? nullptr : found->second;
}
}  // namespace

PartLook PartLook::Of(const Image& picture) { return {picture.sprite(), picture.object().placement()}; }

void PartLook::PutOn(Image& picture) const {
  picture.setSprite(sprite);
  picture.object().place(placement);
}

// Returns the pictures of the body's parts. They are found by the names of their objects, such as "arm_l_1".
std::map<Part, Ref<Image>> PartPictures(const SceneObject& object) {
  std::map<Part, Ref<Image>> pictures;
  for (const auto& picture : object.all<Image>(/*alsoHidden=*/true)) {
    auto part = enumOf(picture->object().name, Part::none);
    if (part != Part::none) pictures.try_emplace(part, picture);
  }
  return pictures;
}

void CompoundSkin::Init() {
  _heroSprites = PartPictures(object());
  for (const auto& [part, picture] : _heroSprites) _defaultSprites.try_emplace(part, PartLook::Of(*picture));
  ReplaceContent(_helmetContainer, _helmetPrefab);
}

// Shows one piece of equipment on the body, or removes it if `record` is null.
void CompoundSkin::SetPart(const Ptr<SkinInfo>& record, EquipmentType type) {
  static const SkinInfo nothing = SkinInfo();
  const SkinInfo& worn = record ? *record : nothing;
  switch (type) {
    case EquipmentType::helmet: return SetHelmet(worn.HelmetPrefab);
    case EquipmentType::boots: return SetBoots(worn.SkinPrefab);
    case EquipmentType::armor: return SetArmor(worn.SkinPrefab, worn.CoatPrefab);
    default: return;
  }
}

// The argument of these functions is empty if the fighter wears no such piece.

void CompoundSkin::SetHelmet(const Template& helmet) {
  if (_helmetPrefab) ReplaceContent(_helmetContainer, helmet ? helmet : _helmetPrefab);
  show(_helmetHideParts, !helmet);
}

void CompoundSkin::SetBoots(const Template& boots) {
  Dress(bootParts, boots);
  show(_bootHideParts, !boots);
}

// Without armour, the coat stays as it was. Nobody sees this, because the game creates a new body for each outfit.
void CompoundSkin::SetArmor(const Template& armor, const Template& coat) {
  if (armor) ReplaceContent(_coatContainer, coat);
  Dress(equipmentParts, armor);
  show(_armorHideParts, !armor);
}

// Shows the pictures of a set of equipment on these parts of the body. If the set has no picture for a part, the
// part looks as it does without equipment.
void CompoundSkin::Dress(std::span<const Part> parts, const Template& equipment) {
  std::map<Part, Ref<Image>> equipmentPictures;
  const auto* model = equipment ? equipment.model() : nullptr;
  if (model) equipmentPictures = PartPictures(*model);

  for (auto part : parts) {
    Ref<Image> bodyPicture = PictureOf(part, _heroSprites);
    if (!bodyPicture) continue;

    Ref<Image> equipmentPicture = PictureOf(part, equipmentPictures);
    PartLook look = equipmentPicture ? PartLook::Of(*equipmentPicture) : _defaultSprites.at(part);
    look.PutOn(*bodyPicture);
  }
}
