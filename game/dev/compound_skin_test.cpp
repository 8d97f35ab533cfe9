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
  if (const auto* skin = pack.skin ? pack.skin.model() : nullptr) {
    auto own = PartPictures(object()), worn = PartPictures(*skin);
    for (auto part : pack.characterParts)
      if (own[part] && worn[part]) PartLook::Of(*worn[part]).PutOn(*own[part]);
  }
  auto slot = get<CharacterSlots>()->Get(CharacterSlotType::helmet);
  if (!pack.isHelmet || !pack.helmet || !slot) return;
  slot->destroyChildren();
  pack.helmet.instantiate(slot);
}
