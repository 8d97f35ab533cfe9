#include "game/events/event_dress.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/json_localization.h"
#include "game/events/event_info.h"
#include "game/events/game_event_controller.h"

DESCRIBE_COMPONENT(EventPicture);
DESCRIBE_COMPONENT(EventWords);
DESCRIBE_COMPONENT(EventBoss);

void EventPicture::created() {
  if (const auto& info = GameEventController::EventInfo()) get<Image>()->setSprite(info->GetPicture(_role));
}

void EventWords::created() {
  if (!GameEventController::EventInfo()) return;
  setText(get<Label>(), JsonLocalization::Localize(fmt::format(fmt::runtime(_key), GameEventController::Key())));
}

void EventBoss::activated() {
  const auto& info = GameEventController::EventInfo();
  if (!_body && info && _index < std::ssize(info->_bosses)) _body = info->_bosses[_index].instantiate(Ref(&object()));
}
