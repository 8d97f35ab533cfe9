/*
 * Rebuilds the page's tabs for `player`, then opens `hero`.
 */
#include "game/hero/sheet/hero_popup.h"

DESCRIBE_COMPONENT(HeroPopup);

void HeroPopup::Init(const Ptr<MainPack>& player) {
  _mainHeroPage->Init(player);
  // Init() skips this step while the page is hidden.
  _mainHeroPage->StartPage();
}
