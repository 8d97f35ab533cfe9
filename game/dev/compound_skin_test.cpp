#include "game/dev/compound_skin_test.h"

#include "engine/draw/image.h"
#include "game/board/fighters/body_parts.h"
#include "game/board/fighters/compound_skin.h"

DESCRIBE(CharacterSkinPack);
DESCRIBE_COMPONENT(CompoundSkinTest);

void CompoundSkinTest::created() {
  object().getOrAdd<CharacterSlots>()->Init();
  for (const auto& pack : skins) {
    PutOnParts(pack);
    if (pack.isHelmet && pack.helmet) PutOnHelmet(pack.helmet);
  }
}

// Replaces the pictures of some parts of the body, for example of the arms, by those of a set of equipment. Artists
// use this class to look at their equipment. The game doesn't use it.
void CompoundSkinTest::PutOnParts(const CharacterSkinPack& pack) {
  const auto* skin = pack.skin ? pack.skin.model() : nullptr;
  if (!skin) return;

  auto bodyPictures = PartPictures(object());
  auto skinPictures = PartPictures(*skin);
  for (auto part : pack.characterParts) {
    auto bodyPicture = bodyPictures[part];
    auto skinPicture = skinPictures[part];
    if (bodyPicture && skinPicture) PartLook::Of(*skinPicture).PutOn(*bodyPicture);
  }
}

void CompoundSkinTest::PutOnHelmet(const Template& helmet) {
  auto helmetSlot = get<CharacterSlots>()->Get(CharacterSlotType::helmet);
  if (!helmetSlot) return;

  helmetSlot->destroyChildren();
  helmet.instantiate(helmetSlot);
}
