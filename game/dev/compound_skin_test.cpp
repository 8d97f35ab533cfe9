#include "game/dev/compound_skin_test.h"

#include "engine/draw/image.h"
#include "game/board/fighters/body_parts.h"
#include "game/board/fighters/compound_skin.h"

DESCRIBE(CharacterSkinPack);
DESCRIBE_COMPONENT(CompoundSkinTest);

void CompoundSkinTest::created() {
  object().getOrAdd<CharacterSlots>()->Init();
  for (const auto& pack : skins) PutOn(pack);
}

void CompoundSkinTest::PutOn(const CharacterSkinPack& pack) {
  const auto* skin = pack.skin ? pack.skin.model() : nullptr;
  if (skin) {
    auto ownPictures = PartPictures(object());
    auto wornPictures = PartPictures(*skin);
    for (auto part : pack.characterParts) {
      auto own = ownPictures[part];
      auto worn = wornPictures[part];
      if (own && worn) PartLook::Of(*worn).PutOn(*own);
    }
  }

  auto helmetSlot = get<CharacterSlots>()->Get(CharacterSlotType::helmet);
  if (!pack.isHelmet || !pack.helmet || !helmetSlot) return;

  helmetSlot->destroyChildren();
  pack.helmet.instantiate(helmetSlot);
}
