// Schedules notifications that tell the player, while the game is closed, that a rare activity has appeared on the
// map. For each kind of activity, only one notification is scheduled. The next one follows after the player has
// fought an activity of this kind.
#pragma once
#include "game/core/enums.h"
#include "game/core/singleton.h"

struct MainPack;

class NotificationController : public Singleton<NotificationController> {
 public:
  // Called whenever the server has sent new activities.
  void SetMainData(const MainPack& pack);
  // Cancels all scheduled notifications. Called before another player logs in.
  static void ForgetPlayer();

  // Both return the key of a localised text. If there is no notification for this kind of activity, the key is empty.
  static Text GetTitleById(MapIconType type);
  static Text GetDescrById(MapIconType type);
};
