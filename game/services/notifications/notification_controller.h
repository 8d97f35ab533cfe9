// Schedules notifications of the device which tell the player that a rare activity has appeared on the map. There is at
// most one for each kind of activity. The next one is scheduled only after the player has fought an activity of that
// kind.
#pragma once
#include "game/core/enums.h"
#include "game/core/singleton.h"

struct MainPack;

class NotificationController : public Singleton<NotificationController> {
 public:
  // Called whenever the server has sent new activities.
  void SetMainData(const MainPack& pack);
  // Cancels all scheduled notifications, because another player may log in.
  static void ForgetPlayer();

  // Return the keys of the texts, or an empty text if there is no notification for this kind.
  static Text GetTitleById(MapIconType type);
  static Text GetDescrById(MapIconType type);
};
