// An activity is a fight that appears on the map for some hours. While the game is closed, the device shows a
// notification when a rare activity appears. This class schedules these notifications, but only one for each kind of
// activity. The next one follows after the player has fought an activity of this kind.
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
