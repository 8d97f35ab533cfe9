// A tool for artists. It dresses a fighter in parts of several sets of equipment, in any combination.
#pragma once
#include "engine/template/template.h"
#include "game/core/enums.h"

struct CharacterSkinPack {
  RECORD(CharacterSkinPack);
  FIELD(skin, Template);
  FIELD(characterParts, List<CharacterPartType>);  // the pictures of `skin` that are used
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
