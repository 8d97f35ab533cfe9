// A tool with which artists test how equipment looks. It dresses a fighter in parts of several sets of equipment,
// in any combination.
#pragma once
#include "engine/template/template.h"
#include "game/core/enums.h"

// The clothes (`skin`) and the helmet of one set of equipment, and which parts of them the fighter wears.
struct CharacterSkinPack {
  RECORD(CharacterSkinPack);
  FIELD(skin, Template);
  FIELD(characterParts, List<CharacterPartType>);  // the parts of `skin` that the fighter wears
  FIELD(helmet, Template);
  FIELD(isHelmet, bool) = true;  // the fighter wears `helmet`
};

class CompoundSkinTest : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(CompoundSkinTest, Component);

  void created() override;

 private:
  void PutOnParts(const CharacterSkinPack& pack);
  void PutOnHelmet(const Template& helmet);

  FIELD(skins, List<CharacterSkinPack>);
};
