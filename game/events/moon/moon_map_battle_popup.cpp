#include "game/events/moon/moon_map_battle_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/events/event_info.h"
#include "game/events/hunt_reward_block.h"
#include "game/events/moon/event_map.h"
#include "game/events/moon/moon_answers.h"
#include "game/player/main_pack.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"

// Shows the name, the description and the picture of an anomaly, which is a special rule of a battle.
class AnomalyBlock : public Component {
 public:
  COMPONENT(AnomalyBlock, Component);
  void Init(const EventInfo& eventLook, AnomalyType type);

 private:
  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);
};

DESCRIBE_COMPONENT(AnomalyBlock);
DESCRIBE_COMPONENT(MoonMapBattlePopup);

namespace {
// Returns which champion of the event waits at this place, or -1 if there is none. EventInfo::GetBoss()
// takes the result.
int ChampionAt(const EventMapInfo& place) {
  if (place.IsFirstMiniboss()) return 0;
  if (place.IsSecondMiniboss()) return 1;
  return place.IsBoss() ? 2 : -1;
}
}  // namespace

void AnomalyBlock::Init(const EventInfo& eventLook, AnomalyType type) {
  _nameText->setText(LocalizeKey::GetAnomalyName(nameOf(type)));
  _reviewText->setText(LocalizeKey::GetAnomalyInfo(nameOf(type)));

  _container->destroyChildren();
  auto picture = eventLook.GetAnomaly(type);
  if (picture) picture.instantiate(_container);
}

// Shows the awards of a place and the special rule (anomaly) of its battle.
void MoonMapBattlePopup::Init(MainPack& main, const MoonPack& progress, const EventInfo& eventLook,
                              const HuntSettingData& eventsFile, const Text& key) {
  auto place = eventsFile.GetMapInfoByKey(key);
  if (!place) return Close();

  auto anomaly = static_cast<AnomalyType>(progress.GetAnomaliesByIndex(place->Index));
  _awardContainer->Init(place->awards, progress.episodes_loot.GetCoinsByKey(key), main);
  _anomalyBlock->Init(eventLook, anomaly);
  Text header = place->IsCommon() ? "Popup.Moon.fight_header" : "Popup.Moon.bonus_header";
  _headerText->setText(JsonLocalization::Localize(header, {place->id}));

  // Show the place as on the map, but scale its picture to the height that the popup has for it.
  _mapObject->SetKey(key);
  _mapObject->Init(progress, eventsFile, main);
  _mapObject->object().setScale(_mapObjectHeight / _mapObject->Height());

  bool isForEverybody = place->IsCommon();
  bool needsPass = !isForEverybody && !main.current_event->HasEventPass();
  ShowOpponent(eventLook, *place);
  ShowFooter(needsPass);
  ShowLockReason(*place);  // if the player can fight here, ShowFooter() has hidden this text
}

// Writes below the picture who the opponent is: the name of a champion, or only "Secret opponent".
void MoonMapBattlePopup::ShowOpponent(const EventInfo& eventLook, const EventMapInfo& place) {
  auto championTemplate = eventLook.GetBoss(ChampionAt(place));
  bool isRival = !championTemplate;
  show(_rivalSwitch, isRival);
  if (isRival) {
    _championText->setText(EventMapObject::TitleOf(place));  // "Secret opponent"
    return;
  }

  // The template of a champion is named after his keyword, as in "Prefabs/Characters/crab".
  const Text& path = championTemplate.path();
  Text keyword = path.substr(path.rfind('/') + 1);
  _championText->setText(LocalizeKey::GetCharacterName(keyword));
}

// Writes which battle the player must win before he can fight here.
void MoonMapBattlePopup::ShowLockReason(const EventMapInfo& place) {
  Text reason = place.IsCommon() ? "Popup.Moon.lock_label" : "Popup.Moon.lock_bonus_label";
  _lockText->setText(JsonLocalization::Localize(reason, {place.id - 1}));
}

// Shows the button that starts the battle, or why the player can't fight here now.
void MoonMapBattlePopup::ShowFooter(bool needsPass) {
  bool isCurrent = _mapObject->MapState() == EvenMapState::current;
  show(_battleButton, isCurrent);

  bool mustWinEarlierBattle = !isCurrent && !needsPass;
  show(_premiumSwitch, needsPass);
  show(_lockButtonSwitch, mustWinEarlierBattle);

  // The button contains the price of the battle. Without a button, the price stands below the text that says why
  // the player can't fight here.
  show(_lockedPriceSwitch, !isCurrent);
  auto price = AppSettings::Global()->moon_event_tickets_to_battle;
  _battleResPad->Init(ResourceType::event_tickets, price);
  _lockedPricePad->Init(ResourceType::event_tickets, price);
  if (isCurrent) ResourceButton::Create(_battleButton, _battleResPad, [this] { CallIfSet(_clickBattleAction); });
}
