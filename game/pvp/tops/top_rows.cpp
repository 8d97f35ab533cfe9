#include "game/pvp/tops/top_rows.h"

#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "game/clans/emblem/clan_emblem.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/core/big_digit_format.h"
#include "game/core/call.h"
#include "game/core/find.h"
#include "game/events/event_info.h"
#include "game/events/game_event_controller.h"
#include "game/hero/skins/skin_character_item.h"
#include "game/pvp/tops/top_answers.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(TopRow);
DESCRIBE_COMPONENT(TopPlaceRowInfo);
DESCRIBE_COMPONENT(TopClanRow);

namespace {
// Returns the rewards for the best clans of a week, or null if this leaderboard has none.
const List<Ptr<ClanTopAward>>* WeeklyAwards(TopType type) {
  const auto& global = *AppSettings::Global();
  switch (type) {
    case TopType::tokens_week: return &global.clans_week_top_tokens_awards;
    case TopType::arenawins_week: return &global.clans_week_top_arenawins_awards;
    case TopType::tower_stones_week:
    case TopType::clan_stones_week:  // the same leaderboard, in messages about a place that the clan has won there
      return &global.clans_week_top_tower_stones_awards;
    default: return nullptr;
  }
}
}  // namespace

uint64_t PrestigeMarksFor(int place, TopType type) {
  auto awards = WeeklyAwards(type);
  if (!awards) return 0;

  auto award = FindFirst(*awards, [place](const ClanTopAward& each) { return each.Place() == place; });
  return award ? award->prestige_marks : 0;
}

Sprite TopIcon(TopType type) {
  using enum TopType;
  bool isOfEvent = type == boxop_day || type == boxop_all || type == spins_day || type == spins_all;

  // The icon for the score of an event comes from the event, if it has one.
  const auto& event = GameEventController::EventInfo();
  if (isOfEvent && event && event->ChestTopsIcon()) return event->ChestTopsIcon();

  return IconSetting::Icons().topsIcon.Get(type);
}

void TopRow::Init(const TopData& entry, TopType topType, const TopInfoAction& infoAction) {
  SetPlace(entry.Place);
  Draw(entry, topType);
  _squareButtons->ClickDown([infoAction, id = entry.id] { CallIfSet(infoAction, id); });
}

void TopRow::SetColor(const Color& color) { setColor(_backImage, color); }
void TopRow::ShowOwn(bool state) { show(_ownSwitch, state); }

// Shows `goal`, a text that says how many points are missing for a better prize. If the text is empty, hides its
// label.
void TopRow::SetGoal(const Text& goal) {
  show(_goalText, !goal.empty());
  setText(_goalText, goal);

  // The padding moves the line with the name and the score up, so that there is room for the goal below it.
  constexpr float goalHeight = 36;
  if (_lineAboveGoal) _lineAboveGoal->setPadding({.bottom = goal.empty() ? 0 : goalHeight});
}

void TopPlaceRowInfo::Draw(const TopData& entry, TopType topType) {
  setText(_nickText, entry.nick);
  setText(_levelText, std::to_string(entry.level));
  _skinItem->Init(entry.skin);
  show(_clanNameText, !entry.cln_name.empty());
  setText(_clanNameText, entry.cln_name);
  setText(_valueText, BigDigitFormat::Get(entry.value));
  SetAwardIcon(TopIcon(topType));
}

void TopPlaceRowInfo::SetAwardIcon(const Sprite& sprite) { showSprite(_typeIcon, sprite); }

void TopClanRow::Draw(const TopData& entry, TopType topType) {
  setText(_clan, entry.name);
  setText(_level, std::to_string(entry.level));
  show(_levelSwitch, entry.level > 0);
  _emblem->Init(entry.HasEmblem() ? entry.Emblem : nullptr);
  DrawValue(entry.value, topType);
}

// Shows the score, with an icon for what the leaderboard counts.
void TopClanRow::DrawValue(uint64_t value, TopType topType) {
  const auto& icons = IconSetting::Icons().clans;
  switch (topType) {
    case TopType::season:  // for clans, these are the seasons of the duels
    case TopType::season_prev: _valueResPad->SetIcon(icons.duelsWinsIcon); break;
    case TopType::all:
    case TopType::tokens_week: _valueResPad->Init(ResourceType::clan_tokens); break;
    case TopType::arenawins_week: _valueResPad->SetIcon(icons.winsIcon); break;
    case TopType::tower_stones_week: break;  // the template has the icon already
    default: return;
  }
  _valueResPad->Set(value);
}
