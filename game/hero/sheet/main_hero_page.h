// The player's own hero sheet in the main menu.
#pragma once
#include "game/hero/sheet/hero_sheet_actions.h"
#include "game/ui/popups/popup_page.h"

struct MainPack;

class MainHeroPage : public PopupPage, public HeroSheetActions {
 public:
  COMPONENT(MainHeroPage, PopupPage);

  void Init(const Ptr<MainPack>& /*main*/) {}
  // The emblems of the duels, which come with the hero's own data.
  void InitEmblem() {}
  void OnOpen() override { SetResourceBar(); }
  void OnClose() override {}
};
