// A fitting room for artists: composes a fighter from the parts of several sets, whatever pieces they belong to.
#pragma once
#include "engine/template/template.h"
#include "game/core/enums.h"

struct CharacterSkinPack {
  RECORD(CharacterSkinPack);
  FIELD(skin, Template);
  FIELD(characterParts, List<CharacterPartType>);          // which of its pictures are taken
  FIELD(isHelmet, bool) = true;
  FIELD(helmet, Template);
};

class CompoundSkinTest : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(CompoundSkinTest, Component);

  void created() override;

 private:
  void PutOn(const CharacterSkinPack& pack);

  FIELD(skins, List<CharacterSkinPack>);
};
