#include "game/map/tower/tower_select_popup.h"

#include "engine/core/language.h"
#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/text/localize_key.h"
#include "game/map/tower/stone_progress_block.h"
#include "game/map/tower/tower_rules.h"
#include "game/player/main_pack.h"

DESCRIBE_COMPONENT(TowerSelectInfoBlock);
DESCRIBE_COMPONENT(TowerWeekPopup);
DESCRIBE_COMPONENT(TowerCalendarPopup);
DESCRIBE_COMPONENT(TowerSelectPopup);

namespace {
// Returns whether this is today's amp (amplifier). On Sundays, returns true only for `select_stone`, which stands
// for the amp that the player chooses.
bool IsToday(const MainPack& main, TowerType type) {
  auto dayInfo = TowerRules().AmpInfo(type);
  return dayInfo && dayInfo->DayType() == main.tower_data->DayType();
}
}  // namespace

// Shows a day of the week, its amp (amplifier) and the level of the amp. The card for Sunday only says that the
// player can choose an amp for this day. `choice` is empty if the cards have no buttons.
void TowerSelectInfoBlock::Init(const MainPack& main, const Ptr<TowerResource>& resource, TowerType type,
                                const TowerChoice& choice) {
  bool isSunday = type == TowerType::select_stone;
  show(_contentSwitch, !isSunday);
  show(_sundaySwitch, isSunday);

  ShowDay(main, type);
  if (isSunday) return;

  if (choice) setClick(_button, this, [choice, type] { choice(type); });
  ShowAmp(type, *main.tower_data, resource);
  _progressBlock->Init(main, type);
}

// Shows the name of the day on which the tower has this amp, and whether it is today.
void TowerSelectInfoBlock::ShowDay(const MainPack& main, TowerType type) {
  auto dayInfo = TowerRules().AmpInfo(type);  // for `select_stone`, the day is Sunday
  if (!dayInfo) return;

  auto dayType = static_cast<DayType>(dayInfo->DayType());
  setText(_dayText, upperCase(LocalizeKey::GetDayName(dayType)));
  show(_todaySwitch, IsToday(main, type));
}

void TowerWeekPopup::Init(const MainPack& main, const Ptr<TowerResource>& resource, const TowerChoice& choice) {
  _container->object().destroyChildren();
  if (_todayPlace) _todayPlace->destroyChildren();

  for (auto type : _towerTypes) AddBlock(main, type)->Init(main, resource, type, choice);
}

// Adds an empty card for an amp. Some templates contain a special place with a larger card for today's amp.
Ref<TowerSelectInfoBlock> TowerWeekPopup::AddBlock(const MainPack& main, TowerType type) const {
  bool hasLargeCard = _todayPrefab && IsToday(main, type);
  return hasLargeCard ? _todayPrefab.instantiate(_todayPlace) : _blockPrefab.instantiate(_container->object());
}

void TowerSelectPopup::SetContentWidth() {
  layoutNow();
  float columnWidth = _container->object().size().x / 2 - _container->spacing().x;
  _container->setCell({columnWidth, _container->cell().y});
}
