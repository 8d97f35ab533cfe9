/*
 * Fills templates shared by several events with the current event's picture, text or boss, and
 * leaves them as they are when GameEventController has no EventInfo.
 */
#include "game/events/event_dress.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/json_localization.h"
#include "game/events/event_info.h"
#include "game/events/game_event_controller.h"
#include "game/ui/popups/behind_dialogs.h"

DESCRIBE_COMPONENT(EventPicture);
DESCRIBE_COMPONENT(EventWords);
DESCRIBE_COMPONENT(EventBoss);

void EventPicture::created() {
  const auto& info = GameEventController::EventInfo();
  if (!info) return;

  Sprite picture = info->GetPicture(_role);
  auto behindDialogs = get<BehindDialogs>();
  if (behindDialogs) behindDialogs->picture = picture;
  else get<Image>()->setSprite(picture);
}

void EventWords::created() {
  if (!GameEventController::EventInfo()) return;

  // With the event key "moon", "Event.{}.title" becomes "Event.moon.title".
  Text key = fmt::format(fmt::runtime(_key), GameEventController::Key());
  setText(get<Label>(), JsonLocalization::Localize(key));
}

void EventBoss::activated() {
  const auto& info = GameEventController::EventInfo();
  // A filled `_boss` keeps a later activation from creating a second copy.
  if (_boss || !info) return;

  auto boss = info->GetBoss(_index);
  if (boss) _boss = boss.instantiate(Ref(&object()));
}
