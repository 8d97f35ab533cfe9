// Plans the notifications that call the player back: a rare activity has come to the map. There is one for each kind of
// activity, and the next only after he has fought one of that kind.
#pragma once
#include "game/core/enums.h"
#include "game/core/singleton.h"

struct MainPack;

class NotificationController : public Singleton<NotificationController> {
 public:
  // Whenever the map's activities are new.
  void SetMainData(const MainPack& pack);
  // Somebody else may log in: what was planned for this player calls nobody.
  static void ForgetPlayer();

  // Text keys; empty for a kind that calls nobody.
  static Text GetTitleById(MapIconType type);
  static Text GetDescrById(MapIconType type);
};
