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
  if (type == EquipmentType::helmet) return SetHelmet(record ? record->HelmetPrefab : Template());

  // Boots and armour replace pictures of the body.
  Template pictures = record ? record->SkinPrefab : Template();
  switch (type) {
    case EquipmentType::boots:
      Dress(bootParts, pictures);
      show(_bootHideParts, !pictures);  // hidden while boots are worn
      break;
    case EquipmentType::armor:
      // If the armour is taken off, the coat stays. This doesn't matter, because the game creates a new body
      // for each outfit.
      if (pictures) ReplaceContent(_coatContainer, record->CoatPrefab);
      Dress(equipmentParts, pictures);
      show(_armorHideParts, !pictures);  // hidden while armour is worn
      break;
    default: break;
  }
}

void CompoundSkin::SetHelmet(const Template& helmet) {
  if (_helmetPrefab) ReplaceContent(_helmetContainer, helmet ? helmet : _helmetPrefab);
  show(_helmetHideParts, !helmet);
}

// Shows the pictures of `skin`, a set of equipment, on these parts of the body. If the set has no picture for a part,
// the part looks as it does without equipment.
void CompoundSkin::Dress(std::span<const Part> parts, const Template& skin) {
  std::map<Part, Ref<Image>> equipmentPictures;
  const auto* model = skin ? skin.model() : nullptr;
  if (model) equipmentPictures = PartPictures(*model);

  for (auto part : parts) {
    Ref<Image> bodyPicture = PictureOf(part, _heroSprites);
    if (!bodyPicture) continue;

    Ref<Image> equipmentPicture = PictureOf(part, equipmentPictures);
    PartLook look = equipmentPicture ? PartLook::Of(*equipmentPicture) : _defaultSprites.at(part);
    look.PutOn(*bodyPicture);
  }
}
