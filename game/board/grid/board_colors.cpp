/*
 * Looks up the colours of a location in the app settings and hands them to the panels and to the
 * cells of the board.
 */
#include "game/board/grid/board_colors.h"

#include "engine/ui/ref_helpers.h"
#include "game/board/grid/cell.h"
#include "game/config/app_settings.h"
#include "game/config/files/location_setting_data.h"

DESCRIBE_COMPONENT(BoardColors);

void BoardColors::Init(const Text& location, const CellGrid<Ref<Cell>>& cells) {
  auto colors = AppSettings::Location()->GetColorData(location);
  // Without colour data for the location, everything keeps its present colours.
  if (!colors) return;

  setColor(_cellContainer, colors->Get(ColorObjectType::cells));
  for (const auto& part : {_border, _skillPanel}) setColor(part, colors->Get(ColorObjectType::skill_panel));
  for (const auto& part : {_topBack, _fillBack}) setColor(part, colors->Get(ColorObjectType::back));
  for (const Ref<Cell>& cell : cells) cell->SetColor(*colors);
}
