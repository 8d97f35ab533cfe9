// The hunt: one champion after the other, with tricks and buffs.
#pragma once
#include <functional>

#include "game/core/singleton.h"

class HuntController : public Singleton<HuntController> {
 public:
  // LATER: buy tokens, and the bundle of ring bells with this key.
  void OnClickBuyHuntTokens(const std::function<void()>& /*complete*/) {}
  void OnClickBuyHuntTrophy(const Text& /*key*/, const std::function<void()>& /*complete*/) {}
  // LATER: the box that a beaten champion leaves; `complete` runs when it closes.
  void OpenChestPopupFromBattle(int /*playCount*/, const std::function<void()>& complete) { complete(); }
};
