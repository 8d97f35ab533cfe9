// HeroPopup shows the hero of another player. It contains the same page as the main menu has for the player's own
// hero.
//
//   popup->Init(player);
//   popup->Actions().SetClickGloves(…);
#pragma once
#include "game/hero/sheet/main_hero_page.h"
#include "game/ui/popups/popup.h"

class HeroPopup : public Popup {
 public:
  COMPONENT(HeroPopup, Popup);

  void Init(const Ptr<MainPack>& player);
  HeroSheetActions& Actions() const { return *_mainHeroPage; }
  void OnClose() override { _mainHeroPage->Dispose(); }

 private:
  REQUIRED_FIELD(_mainHeroPage, Ref<MainHeroPage>);
};
