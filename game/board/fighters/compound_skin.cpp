#include "game/board/fighters/compound_skin.h"

#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/skin_info.h"

DESCRIBE_COMPONENT(CompoundSkin);

namespace {
using Part = CharacterPartType;
constexpr Part equipmentParts[] = {Part::arm_l_1, Part::arm_l_2, Part::arm_r_1, Part::arm_r_2, Part::body,
                                   Part::leg_l_1, Part::leg_l_2, Part::leg_r_1, Part::leg_r_2, Part::hip};
constexpr Part bootParts[] = {Part::foot_l_1, Part::foot_l_2, Part::foot_r_1, Part::foot_r_2};

void PutInto(const Ref<SceneObject>& container, const Template& prefab) {
  if (!container) return;
  container->destroyChildren();
  if (prefab) prefab.instantiate(container);
}
}  // namespace

PartLook PartLook::Of(const Image& picture) { return {picture.sprite(), picture.object().placement()}; }

void PartLook::PutOn(Image& picture) const {
  picture.setSprite(sprite);
  picture.object().place(placement);
}

std::map<Part, Ref<Image>> PartPictures(const SceneObject& object) {
  std::map<Part, Ref<Image>> pictures;
  for (const auto& picture : object.all<Image>(true))
    if (auto part = enumOf(picture->object().name, Part::none); part != Part::none) pictures.try_emplace(part, picture);
  return pictures;
}

void CompoundSkin::Init() {
  _heroSprites = PartPictures(object());
  for (const auto& [part, picture] : _heroSprites) _defaultSprites.try_emplace(part, PartLook::Of(*picture));
  PutInto(_helmetContainer, _helmetPrefab);
}

void CompoundSkin::SetPart(const Ptr<SkinInfo>& record, EquipmentType type) {
  auto skin = record ? record->SkinPrefab : Template();
  switch (type) {
    case EquipmentType::boots: Dress(bootParts, skin); return show(_bootHideParts, !skin);
    case EquipmentType::armor:
      if (skin) PutInto(_coatContainer, record->CoatPrefab);
      Dress(equipmentParts, skin);
      return show(_armorHideParts, !skin);
    case EquipmentType::helmet: return SetHelmet(record ? record->HelmetPrefab : Template());
    default: return;
  }
}

void CompoundSkin::SetHelmet(const Template& helmet) {
  if (_helmetPrefab) PutInto(_helmetContainer, helmet ? helmet : _helmetPrefab);
  show(_helmetHideParts, !helmet);
}

void CompoundSkin::Dress(std::span<const Part> parts, const Template& skin) {
  const auto* model = skin ? skin.model() : nullptr;
  auto packSprites = model ? PartPictures(*model) : decltype(_heroSprites)();
  for (auto part : parts) {
    auto own = _heroSprites.find(part);
    if (own == _heroSprites.end() || !own->second) continue;
    auto worn = packSprites.find(part);
    (worn == packSprites.end() ? _defaultSprites.at(part) : PartLook::Of(*worn->second)).PutOn(*own->second);
  }
}
