#include "game/services/notifications/notification_controller.h"

#include "game/config/saves/save_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/player/main_pack.h"
#include "game/services/notifications/notification_game.h"

namespace {
using enum MapIconType;

// The kinds of activities for which notifications are scheduled.
const List<MapIconType> typesWithNotification{gold_mine_rare, gadget_rare,   equipment_rare, enemy_workshop,
                                              takeover_main,  invasion_boss, jewelry};

// Returns the key of a notification's title or description, such as "Notify.Jewelry.Title".
Text KeyOf(MapIconType type, const Text& part) {
  switch (type) {
    case invasion:
    case invasion_boss: return "Notify.Invasion." + part;
    case gold_mine_rare:
    case gadget_rare:
    case equipment_rare: return "Notify.RareActivity." + part;
    case enemy_workshop: return "Notify.EnemyWorkshop." + part;
    case takeover:
    case takeover_main: return "Notify.TakeoverMain." + part;
    case jewelry: return "Notify.Jewelry." + part;
    default: return "";
  }
}

void Schedule(MapIconType type, int seconds) {
  auto title = JsonLocalization::Localize(NotificationController::GetTitleById(type));
  auto text = JsonLocalization::Localize(NotificationController::GetDescrById(type));
  NotificationGame::SetNotification(static_cast<int>(type), title, text, seconds, NotificationGame::ChannelType::map);
}

// Schedules notifications for activities that will appear on the map later, but only one for each kind of
// activity. The next one follows when the player has fought an activity of this kind.
void ScheduleForActivities(const List<Ptr<TimeActivity>>& activities) {
  auto& save = *SaveSettingData::Instance();
  List<int> planned;
  for (const auto& activity : activities) {
    auto type = activity->MapIconType();
    int seconds = activity->GetNextTime();
    if (!typesWithNotification.has(type) || seconds < 1) continue;

    int id = static_cast<int>(type);
    bool isPlannedAlready = save.HasNotification(id) || planned.has(id);
    if (isPlannedAlready) continue;

    planned.push_back(id);
    Schedule(type, seconds);
  }
  save.AddNotification(planned);
}
}  // namespace

Text NotificationController::GetTitleById(MapIconType type) { return KeyOf(type, "Title"); }
Text NotificationController::GetDescrById(MapIconType type) { return KeyOf(type, "Descr"); }

void NotificationController::SetMainData(const MainPack& pack) { ScheduleForActivities(pack.time_activities_new); }

void NotificationController::ForgetPlayer() {
  auto& save = *SaveSettingData::Instance();
  auto planned = std::exchange(save.notifications, {});
  for (int id : planned) NotificationGame::Cancel(id);
  save.SaveToFile();
}
