// What a duel season's emblem was won for.
#pragma once
#include "game/ui/popups/popup.h"

struct DuelSeason;

class DuelsEmblemInfoPopup : public Popup {
 public:
  COMPONENT(DuelsEmblemInfoPopup, Popup);
  void Init(const Ptr<DuelSeason>& /*season*/) {}
};
