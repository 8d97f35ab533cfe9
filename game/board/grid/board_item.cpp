#include "game/board/grid/board_item.h"

#include "engine/ui/ref_helpers.h"
#include "game/board/grid/cell.h"

DESCRIBE_COMPONENT(FreezeBoardItem);
DESCRIBE_COMPONENT(BoardItem);

void FreezeBoardItem::Init() {
  show(_showSwitch, false);
  show(_hideSwitch, false);
  _lastState = false;
}

void FreezeBoardItem::Show(bool state) {
  if (state == _lastState) return;

  _lastState = state;
  show(_hideSwitch, !state);
  show(_showSwitch, state);
}

void BoardItem::DropTo(const List<Vec2>&, EndDrop) {}
void BoardItem::ResetView(bool, bool) {}
void BoardItem::Dissable() {}

void BoardItem::SetCell(const Ref<::Cell>& cell) { Cell = cell; }

void BoardItem::LeaveCell() {
  bool isInCell = Cell && Cell->ContainedItem == this;
  if (isInCell) Cell->ClearContained();
}

void BoardItem::SetSprite(const Sprite& sprite) { showSprite(_image, sprite); }

bool BoardItem::IsNeighbor(const BoardItem& other, bool diagonal) const {
  return Cell->IsNeighbor(*other.Cell, diagonal);
}

void BoardItem::CreateFreeze(const Template& prefab) {
  IsFreeze = false;
  if (!_freezeItem) _freezeItem = prefab.instantiate(object())->get<FreezeBoardItem>();
  _freezeItem->Init();
}

// Freezes the item, or thaws it.
void BoardItem::ShowFreeze(bool state) {
  if (!_freezeItem || IsFreeze == state) return;

  _freezeItem->Show(state);
  IsFreeze = state;
  ExtItemType = state ? ExtBlockType::freeze : ExtBlockType::none;  // as in the server's map

  // Items freeze and thaw after the player's turn, when the board is dimmed. Only frozen items stay bright, so that
  // the player notices the ice.
  bool mustBeDimmed = !IsFreeze;
  if (mustBeDimmed) Dissable();  // dims a figure; removes a hard block
  else ResetView(/*punch=*/false, /*animate=*/true);
}
