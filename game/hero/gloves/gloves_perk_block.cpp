#include "game/hero/gloves/gloves_perk_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/player/progress_data.h"
#include "game/ui/popups/popup_row.h"
#include "game/ui/slots/rarity_pad.h"
#include "game/ui/slots/stars_level_pad.h"
#include "game/ui/widgets/row_info.h"

DESCRIBE_COMPONENT(GloveStarLevelRow);
DESCRIBE_COMPONENT(GlovesPerkBlock);

// Lists the perks that the gloves have with `level` stars. Gloves that the player doesn't own have 0 stars. For
// them, the row shows the perks of the first star.
void GloveStarLevelRow::Init(int level, const GlovesInfo& entry) {
  int stars = std::max(level, 1);
  _levelPad->SetLevel(stars);

  _container->destroyChildren();
  _list.clear();
  entry.ForEachBonuses(stars, [this](BonusesType bonus, int value) {
    auto row = _rowPrefab.instantiate(_container);
    row->SetIcon(IconSetting::Icons().perksIcon.Get(nameOf(bonus)));
    row->SetValueText(nameOf(bonus), value);
    _list.push_back(row);
  });

  // Each row has a line below it as a separator, except for the last row.
  for (const auto& row : _list) row->ShowDownLine(row != _list.back());
  object().setActive(!_list.empty());
}

void GloveStarLevelRow::SetCurrent(bool state) {
  _bgColor->setColor(state ? _currentColor : _defaultColor);
  show(_currentSwitch, state);
  show(_defaultSwitch, !state);
}

// Creates a row for the present perks of the player's gloves, and one for their perks with each further star.
void GlovesPerkBlock::Init(const GlovesData& record, const GlovesInfo& entry) {
  Clear();
  int firstRowStars = std::max(record.lvl, 1);
  for (int stars = firstRowStars; stars <= mostStars; ++stars) {
    const auto& rowPrefab = stars == record.lvl ? _currentRowPrefab : _rowPrefab;
    auto row = rowPrefab.instantiate(_container);
    row->Init(stars, entry);
    row->SetCurrent(stars == record.lvl);
    _rows[stars] = row;
  }
}

bool GlovesPerkBlock::MarkOwnStars(int stars) {
  auto row = _rows.find(stars);
  if (row == _rows.end()) return false;

  show(row->second->object().find("ownMark"), true);
  return true;
}

void GlovesPerkBlock::Clear() {
  _container->destroyChildren();
  _rows.clear();
}

Text PerksOf(const GlovesInfo& gloves, int stars) {
  Text perks;
  gloves.ForEachBonuses(stars, [&](BonusesType bonus, int value) {
    if (!perks.empty()) perks += ", ";
    perks += LocalizeKey::GetBonusDescription(nameOf(bonus), value);
  });
  return perks;
}

void ShowGlovesHeader(PopupRow& row, const GlovesInfo& entry) {
  bool isElite = entry.GlovesType() == GlovesType::elite || entry.GlovesType() == GlovesType::event;
  row.Header(LocalizeKey::GetGlovesName(entry.keyword));
  row.GetRarityPad()->SetRarity(isElite ? GlovesType::elite : entry.GlovesType());
  row.ShowRarityPad(isElite);
}
