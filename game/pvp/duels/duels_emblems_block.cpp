/*
 * Turns a list of duel seasons into a row of cells. The block skips seasons whose place brought no
 * emblem, creates a cell for each other one, and pads the rest; a tap on a filled cell hands its
 * season to MainController.
 */
#include "game/pvp/duels/duels_emblems_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/player/competition_data.h"
#include "game/pvp/duels/duels_emblem.h"
#include "game/shell/main_controller.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(DuelsEmblemsItem);
DESCRIBE_COMPONENT(DuelsEmblemsBlock);

namespace {
bool HasEmblem(const Ptr<DuelSeason>& season) {
  return AppSettings::Global()->GetDuelEmblemByPlace(season->place) != DuelEmblemType::none;
}
}  // namespace

void DuelsEmblemsItem::Init(const Ptr<DuelSeason>& data) {
  show(_emptySwitch, !data);
  // Runs before the null check, so that a reused cell also loses its old emblem when it becomes
  // empty.
  _container->destroyChildren();
  if (!data) return;

  auto type = AppSettings::Global()->GetDuelEmblemByPlace(data->place);
  DuelsEmblem::Create(_emblems, type, *_container, data->season_id);
}

void DuelsEmblemsItem::SetClick(std::function<void()> action) {
  // Must come before the move below, which may leave `action` empty.
  show(_button, action != nullptr);
  _button->ClickDown(std::move(action));
}

bool DuelsEmblemsBlock::HasAny(const List<Ptr<DuelSeason>>& seasons) { return std::ranges::any_of(seasons, HasEmblem); }

// Adds a cell for each season in which there was an emblem, and fills the rest of the block with empty cells.
void DuelsEmblemsBlock::Init(const List<Ptr<DuelSeason>>& emblems) {
  object().setActive(true);
  _container->destroyChildren();

  int count = 0;
  for (const auto& season : emblems) {
    if (!HasEmblem(season)) continue;

    auto item = _itemPrefab.instantiate(*_container);
    item->Init(season);
    item->SetClick([season] { MainController::Instance().OnClickDuelEmblem(season); });
    ++count;
  }

  // Continues from the emblems' count: with 4 emblems and `_minItems` 6, it adds 2 cells; with 6
  // or more, none.
  for (; count < _minItems; ++count) {
    auto emptyItem = _itemPrefab.instantiate(*_container);
    emptyItem->Init(nullptr);
  }
}
