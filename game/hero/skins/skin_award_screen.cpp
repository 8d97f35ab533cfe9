#include "game/hero/skins/skin_award_screen.h"

#include "engine/motion/animator.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/player_spawner.h"
#include "game/config/text/json_localization.h"
#include "game/hero/skins/skin_character_item.h"
#include "game/hero/trophies.h"

DESCRIBE_COMPONENT(ScreenSkinPopup);

void ScreenSkinPopup::Fill(const Ptr<AwardItem>& award) {
  _skinItem->Init(award->SkinType());
  setText(_nameText, JsonLocalization::Extra("Skin." + award->SkinType() + "_name"));
  SetCharacter(award->SkinType());
}

void ScreenSkinPopup::SetCharacter(const Text& skin) {
  // The spawner may still be inactive during the intro of the screen. Then the hero appears when it becomes active.
  _spawner->ActivationAction.set(this, [this, skin] { SpawnCharacter(skin); });
  if (_spawner->isActive()) SpawnCharacter(skin);
}

void ScreenSkinPopup::SpawnCharacter(const Text& skin) {
  auto greet = [hero = _character] {
    if (hero->animator) hero->animator->setTrigger("idle_select");
  };
  _spawner->Init(_character, skin, /*items=*/{}, firstGloves, noBanner, greet);
}
