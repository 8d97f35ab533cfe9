// TalentController asks the server to upgrade and to reset talents. A talent is a perk that the player buys for
// talent points. A reset costs rubies, and gives all points back.
//
//   talentController->Open(main, page, complete);      // fills the page, and sets what its buttons do
#pragma once
#include <functional>

#include "engine/task/task.h"

class TalentPage;
struct MainPack;

class TalentController : public Object {
 public:
  using Done = std::function<void()>;

  // These functions return and store how many talent upgrades were bought on this device. Only analytics uses this
  // number.
  static int TalentUpgrade();
  static void TalentUpgrade(int count);

  // Fills the page with the talents of this player, and then calls `complete`. The talents of other players can
  // only be looked at.
  void Open(const Ptr<MainPack>& main, TalentPage& page, const Done& complete);
  // Buys the next level of a talent. `type` is the element or the equipment that the player has chosen for the
  // talent, or empty. `complete` runs only if the server has accepted the upgrade.
  Task<> OnClickUpgrade(int id, Text type, Done complete);
  Task<> OnClickReset(Done complete);
  static void OnClickShardInfo();                // explains how many talent shards make a talent point

 private:
  Ptr<MainPack> _mainData;                       // the player's own state, never that of another player
};
