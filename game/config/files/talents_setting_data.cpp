/*
 * Splits the comma-separated texts of the talents into lists while the settings load, so that
 * later lookups only have to index them. OnLoaded runs Init on each entry that isn't null and then
 * files it in a map by id; prices, values, choices and GetById depend on this step. The searches
 * by bonus and by booster don't read the loaded data: they return ids that are fixed in the code,
 * which have to match the ids in the configuration.
 */
#include "game/config/files/talents_setting_data.h"

#include "game/core/string_extensions.h"

DESCRIBE(TalentInfo);
DESCRIBE(TalentsSettingData);

namespace {
constexpr int hammerTalent = 9;      // the talent that makes the booster `hammer` stronger
}

// Reads the lists `points`, `values` and `selector`, which the file stores as texts.
void TalentInfo::Init() {
  // The prices are appended one by one, so a second Init without this step would leave each price
  // in the list twice. `_values` needs no such step, because it is assigned as a whole.
  _points.clear();
  for (const auto& price : StringExtensions::ToStrings(points, ',')) _points.push_back(StringExtensions::ToInt(price));
  _values = StringExtensions::ToStrings(values, ',');

  // Talents with several levels have values in per cent. The exception is the hammer talent: its value is the
  // number of blocks that it breaks.
  bool hasLevels = _values.size() > 1;
  // For example, "2,4,6" with id 7 is in per cent, while a single value "5" isn't, and neither is
  // a list with id 9.
  isPercent = hasLevels && id != hammerTalent;

  // The choices don't depend on the prices or values, so this step could also come first.
  ReadChoices();
}

// Some talents only work for one element or one kind of equipment, which the player chooses. Reads the list of
// possible choices: "fire,ice" or "helmet,boots".
void TalentInfo::ReadChoices() {
  selectFigures.clear();
  selectArmors.clear();
  for (const auto& choice : StringExtensions::ToStrings(selector, ',')) {
    // The name is looked up before enumOf converts it, so a choice that is in neither enum is
    // skipped. Figures are tried first: a name in both enums would count only as a figure.
    if (enumTable(FigureType{}).find(choice)) selectFigures.push_back(enumOf<FigureType>(choice));
    else if (enumTable(EquipmentType{}).find(choice)) selectArmors.push_back(enumOf<EquipmentType>(choice));
  }
}

// The list starts with the price of level 1, so the current level is already the index of the next
// price. With points "1,1,2", a talent at level 2 has index 2 and the price 2. At the highest
// level, the index is past the last price.
int TalentInfo::GetPrice(int currentLevel) const { return ListExtensions::GetByIndex(_points, currentLevel); }

// With values "2,4,6", level 2 comes in as index 1 and gives "4". Level 0 comes in as -1, which
// must not reach the list.
Text TalentInfo::GetValue(int index) const {
  bool isLearnt = index >= 0;  // `index` is the talent's level - 1
  return isLearnt ? ListExtensions::GetByIndex(_values, index) : "0";
}

void TalentsSettingData::OnLoaded() {
  // Without this, talents from an earlier load would still be found by their ids.
  _items.clear();
  for (const auto& item : items) {
    if (!item) continue;
    item->Init();
    // The map and `items` share the same object. If two entries have the same id, the later one
    // replaces the earlier one here, though both stay in `items`.
    _items[item->id] = item;
  }
}

// Returns null for an id that isn't loaded, so callers have to check the result.
Ptr<TalentInfo> TalentsSettingData::GetById(int id) const {
  auto found = _items.find(id);
  return found == _items.end() ? nullptr : found->second;
}

// Returns the id of the talent that raises the bonus, or 0 if no talent does.
int TalentsSettingData::GetIdTalenBonus(BonusesType bonus) const {
  using enum BonusesType;
  // Built once, at the first call. A new bonus talent needs a row here, or the search returns 0
  // for its bonus.
  static const Map<BonusesType, int> talents{{crit_chance, 7},
                                             {crit_damage, 8},
                                             {add_attack, 27},
                                             {vampiric_hit, 26},
                                             {megaline_damage, 30},
                                             {dodge, 6},
                                             {block, 5},
                                             {reflection, 25},
                                             {healing_between, 13},
                                             {win_coins, 1},
                                             {line_damage_fire, 50},
                                             {line_damage_ice, 51},
                                             {line_damage_poison, 52},
                                             {line_damage_electro, 53},
                                             {line_damage_beast, 54},
                                             {vampiric_heal, 32},
                                             {gadget_add_attack, 23},
                                             {boss_damage, 38},
                                             {boss_reduction, 28},
                                             {gadget_damage_fire, 33},
                                             {gadget_damage_ice, 34},
                                             {gadget_damage_poison, 35},
                                             {gadget_damage_electro, 36},
                                             {gadget_damage_beast, 37},
                                             {pvp_opp_health_reduction, 46},
                                             {pvp_opp_damage_reduction, 47},
                                             {pvp_opp_crit_chance_reduction, 48},
                                             {pvp_opp_crit_damage_reduction, 49},
                                             {pvp_opp_block_reduction, 42},
                                             {pvp_opp_dodge_reduction, 43},
                                             {base_coins, 2},
                                             {main_base_coins, 3},
                                             {time_coins, 4},
                                             {damage_alien, 17},
                                             {damage_bandit, 18},
                                             {damage_engineer, 29},
                                             {damage_security, 20},
                                             {damage_miner, 19},
                                             {boss_resistance_reduction, 41},
                                             {boss_crit_chance, 39},
                                             {boss_bonus_hit, 40},
                                             {pvp_opp_vampiric_chance_reduction, 44},
                                             {pvp_opp_reflect_chance_reduction, 45},
                                             {reflection_power, 31}};
  auto found = talents.find(bonus);
  return found == talents.end() ? 0 : found->second;
}

// The keyword has to match exactly, including upper and lower case.
int TalentsSettingData::GetIdTalentBooster(std::string_view keyword) const {
  if (keyword == "hammer") return hammerTalent;
  if (keyword == "aidkit") return 10;
  if (keyword == "shield") return 11;
  if (keyword == "rage") return 12;
  return 0;
}
