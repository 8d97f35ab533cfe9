/*
 * Keeps a cell's pictures in step with its type, and links the cell to its item. ChangeItem sets
 * this link on both sides, while ClearContained cuts only the cell's side. Falls use both, then
 * hand the path to the item.
 */
#include "game/board/grid/cell.h"

#include "engine/ui/ref_helpers.h"
#include "game/board/grid/figure.h"
#include "game/config/files/location_setting_data.h"

DESCRIBE_COMPONENT(Cell);

void Cell::Initialize(CellPosition position) {
  Position = position;
  object().name = fmt::format("{}:{}", position.x, position.y);

  bool isOdd = (position.x + position.y) % 2 == 1;
  if (isOdd) _openImage->setSprite(_oddSprite);
}

void Cell::SetColor(const LocationColorData& colors) {
  _openImage->setColor(colors.Get(ColorObjectType::open));
  _closeImage->setColor(colors.Get(ColorObjectType::close));
}

void Cell::SetBlockTypes(FigureType type, ExtBlockType) {
  // A volcano takes no figures but keeps the open picture; only a hard block shows the closed one.
  IsOpen = type != FigureType::volcano && type != FigureType::hard_block;
  show(_openImage, type != FigureType::hard_block);
  show(_closeImage, type == FigureType::hard_block);
  show(_lavaSwitch, false);
}

void Cell::SetOff(bool state) {
  _isOff = state;
  show(_darkSwitch, state);
}

Ref<Figure> Cell::OpenFigure() const { return IsOpen ? Item<Figure>() : nullptr; }

bool Cell::ContainFigure() const { return static_cast<bool>(Item<Figure>()); }

void Cell::ChangeItem(const Ref<BoardItem>& item, bool clear) {
  if (clear) ClearItem();
  ContainedItem = item;
  item->SetCell(this);
}

void Cell::ClearItem() {
  if (Ref<BoardItem> item = ContainedItem) item->Remove();
  ClearContained();
}

void Cell::ClearContained() {
  ContainedItem = nullptr;
  IsLockDrop = false;
}

void Cell::MoveItemFromOtherCell(Cell& fromCell, BoardItem::EndDrop endDropAction) {
  Ref<BoardItem> item = fromCell.ContainedItem;
  fromCell.ClearContained();

  // With a single point, the fall lasts one time step, however far away `fromCell` is.
  List<Vec2> path{Place()};
  MoveItemPathToCell(item, path, std::move(endDropAction));
}

void Cell::MoveItemPathToCell(const Ref<BoardItem>& figure, const List<Vec2>& path, BoardItem::EndDrop endDropAction) {
  // Must come before DropTo, which can land the figure at once and call `endDropAction`: the
  // callback then finds the figure in this cell.
  ChangeItem(figure, /*clear=*/false);
  figure->DropTo(path, std::move(endDropAction));
}
