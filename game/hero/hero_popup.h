// Another player's hero sheet.
#pragma once
#include "game/hero/hero_sheet_actions.h"
#include "game/shell/popup.h"

struct MainPack;

// Joins a popup with the actions of a hero sheet, without fields of its own.
class HeroPopup : public Popup, public HeroSheetActions {
 public:
  COMPONENT(HeroPopup, Popup);
  void Init(const Ptr<MainPack>& /*player*/) {}
};
