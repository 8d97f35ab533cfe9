#include "game/hero/skins/skin_award_screen.h"

#include "engine/motion/animator.h"
#include "game/board/fighters/player_spawner.h"
#include "game/hero/skins/skin_character_item.h"
#include "game/hero/trophies.h"

DESCRIBE_COMPONENT(ScreenSkinPopup);

void ScreenSkinPopup::Fill(const Ptr<AwardItem>& award) {
  _skinItem->Init(award->SkinType());
  SetCharacter(award->SkinType());
}

void ScreenSkinPopup::SetCharacter(const Text& skin) {
  auto spawn = [this, skin] {
    _spawner->Init(_character, skin, {}, firstGloves, noBanner, [hero = _character] {
      if (hero->animator) hero->animator->setTrigger("idle_select");
    });
  };
  _spawner->ActivationAction.set(this, spawn);
  if (_spawner->isActive()) spawn();
}
