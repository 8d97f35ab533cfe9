#include "game/events/event_dress.h"

#include "engine/ui/parts.h"
#include "game/config/text/json_localization.h"
#include "game/events/event_info.h"
#include "game/events/game_event_controller.h"

DESCRIBE_COMPONENT(EventPicture);
DESCRIBE_COMPONENT(EventWords);
DESCRIBE_COMPONENT(EventChampion);

void EventPicture::created() {
  if (const auto& info = GameEventController::EventInfo()) get<Image>()->setSprite(info->GetPicture(_role));
}

void EventWords::created() {
  if (!GameEventController::EventInfo()) return;
  setText(get<Label>(), JsonLocalization::Localize(fmt::format(fmt::runtime(_key), GameEventController::Key())));
}

void EventChampion::activated() {
  const auto& info = GameEventController::EventInfo();
  if (!_body && info && _index < std::ssize(info->_champions)) _body = info->_champions[_index].instantiate(Ref(&object()));
}
