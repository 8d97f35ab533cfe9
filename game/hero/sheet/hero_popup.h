// Another player's hero sheet.
#pragma once
#include "game/hero/sheet/hero_sheet_actions.h"
#include "game/ui/popups/popup.h"

struct MainPack;

class HeroPopup : public Popup, public HeroSheetActions {
 public:
  COMPONENT(HeroPopup, Popup);
  void Init(const Ptr<MainPack>& /*player*/) {}
};
