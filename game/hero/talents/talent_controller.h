// The hero's talents: perks that he learns for talent points, and forgets for rubies.
#pragma once
#include <functional>

#include "engine/task/task.h"

class TalentPage;
struct MainPack;

class TalentController : public Object {
 public:
  using Done = std::function<void()>;

  static int TalentUpgrade();                    // how many were bought on this device
  static void TalentUpgrade(int count);

  // Fills the hero sheet's page of talents for this player; only the player's own can be changed.
  void Open(const Ptr<MainPack>& main, TalentPage& page, const Done& complete);
  // `type`: the element or the piece of equipment that a talent is first bought for.
  Task<> OnClickUpgrade(int id, Text type, Done complete);
  Task<> OnClickReset(Done complete);
  static void OnClickShardInfo();

 private:
  Ptr<MainPack> _mainData;                       // the player's own, also while he looks at somebody else's talents
};
