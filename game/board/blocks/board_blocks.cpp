// The board's blocks: made from its data, kept in line with each new map, damaged by chains and by the hammer.
#include "game/board/grid/board.h"

namespace {
constexpr int goldFliesAfter = 700;            // milliseconds

int StepsFrom(FigureType first, FigureType type) { return static_cast<int>(type) - static_cast<int>(first); }

// One that is bursting counts no more.
Ref<SoftBlock> StandingSoftBlock(const Cell& cell) {
  auto block = cell.Item<SoftBlock>();
  return block && !block->IsDestroy() ? block : nullptr;
}
}  // namespace

int Board::GetHealthByType(FigureType type) {
  if (FigureKind::IsSoftBlock(type)) return StepsFrom(FigureType::soft_block_1, type) + 1;
  if (FigureKind::IsDynamite(type)) return StepsFrom(FigureType::dynamit_1, type) + 1;
  return type == FigureType::flash_light_1 ? 1 : 0;
}

void Board::PlaceItem(const Ref<BoardItem>& item, FigureType type, Cell& cell) {
  cell.ChangeItem(item, true);
  item->ItemType = type;
  item->ExtItemType = ExtTypeAt(cell);
  item->object().setSize(_settings.ItemSize);
  item->SetPosition(cell.Place());
}

template <class Item>
Ref<Item> Board::KeepOrCreate(const Template& prefab, FigureType type, Cell& cell) {
  if (!cell.Item<Item>()) PlaceItem(prefab.instantiate(_itemsContainer)->get<Item>(), type, cell);
  cell.ContainedItem->ItemType = type;
  return cell.Item<Item>();
}

void Board::CreateBlockForCell(FigureType type, Cell& cell) {
  if (FigureKind::IsSoftBlock(type)) {
    CreateSoftBlockForCell(type, cell);
  } else if (FigureKind::IsDynamite(type)) {
    KeepOrCreate<DynamiteBoardItem>(_settings.DynamitePrefab, type, cell)->Init(GetHealthByType(type));
  } else if (FigureKind::IsFlashlight(type)) {
    auto lantern = KeepOrCreate<FlashlightBoardItem>(_settings.FlashlightPrefab, type, cell);
    if (lantern->IsOff() && type == FigureType::flash_light_1) SetDarkAround(cell, false);
    lantern->Init(GetHealthByType(type));
  } else if (type == FigureType::crater || type == FigureType::crater_drone) {
    const auto& prefab = type == FigureType::crater ? _settings.CraterBlockPrefab : _settings.TEBlockPrefab;
    PlaceItem(prefab.instantiate(_itemsContainer)->get<HardBlock>(), type, cell);
  }
}

void Board::CreateSoftBlockForCell(FigureType type, Cell& cell) {
  auto block = StandingSoftBlock(cell);
  if (!block || block->ItemType != type || block->ExtItemType != ExtTypeAt(cell)) {
    block = _softPool->Single();
    PlaceItem(block, type, cell);
    block->SetRemovedCallback([this, block] { DestroySoftBlock(*block); });
    block->ShowSecurityAlarm(_anomalyType == AnomalyType::security_system);
    if (_anomalyType == AnomalyType::freeze) block->CreateFreeze(_settings.freezePrefab);
  }
  block->Init(GetHealthByType(type), ExtTypeAt(cell));
}

void Board::CreateBossSoftBlock(const List<CellPosition>& positions) {
  for (auto at : positions) {
    if (!at.IsOnBoard()) continue;
    ChangeBoardExtType(at.x, at.y, ExtBlockType::boss);
    ChangeBoardType(at.x, at.y, FigureType::soft_block_3);
    CreateItemForCell(FigureType::soft_block_3, *_cells[at]);
  }
}

List<Ref<SoftBlock>> Board::GetSoftBlocks() const {
  List<Ref<SoftBlock>> blocks;
  for (const auto& cell : _cells)
    if (auto block = StandingSoftBlock(*cell)) blocks.push_back(block);
  return blocks;
}

bool Board::ChangeBlock() {
  StopHelpChain();
  bool hasChanged = false;
  for (const auto& cell : _cells) {
    auto item = cell->ContainedItem;
    if (!item || (item->ItemType == TypeAt(*cell) && item->ExtItemType == ExtTypeAt(*cell))) continue;
    CreateItemForCell(TypeAt(*cell), *cell);
    hasChanged = true;
  }
  return hasChanged;
}

Task<> Board::ChangeBlockTask(int delay) {
  if (ChangeBlock()) co_await milliseconds(delay);
}

void Board::RepairBlock() {
  StopHelpChain();
  for (const auto& block : GetSoftBlocks()) {
    const auto& cell = *block->Cell;
    auto type = TypeAt(cell);
    if (type == FigureType::soft_block_3 && block->IsBreak())
      block->Repair(ExtTypeAt(cell), GetHealthByType(type), ShowEffect(_settings.repairBlockPrefab, cell)->LifeTime());
    else if (FigureKind::IsSoftBlock(type)) block->SetExtTypeBlock(ExtTypeAt(cell), GetHealthByType(type));
  }
}

void Board::DamageBlocksForCell(const Cell& cell) {
  for (const auto& neighbor : Neighbors(cell, false)) {
    if (auto block = StandingSoftBlock(*neighbor); block && !block->IsFreeze) {
      block->ReduceHealth();
    } else if (neighbor->Item<DynamiteBoardItem>()) {
      ShowEffect(_settings.destroyDynamitePrefab, *neighbor);
      neighbor->ClearItem();
    } else if (auto lantern = neighbor->Item<FlashlightBoardItem>()) {
      lantern->ReduceHealth();
      SetDarkAround(*neighbor, true);
    } else {
      SmashStone(*neighbor);
    }
  }
}

void Board::SetDarkAround(const Cell& lantern, bool state) {
  for (const auto& cell : Neighbors(lantern, true)) cell->SetOff(state);
}

bool Board::SmashStone(Cell& cell) {
  auto figure = cell.OpenFigure();
  if (!figure || !figure->IsStone()) return false;
  ShowEffect(_settings.destroyStonePrefab, cell);
  RemoveFigure(figure, true);
  return true;
}

void Board::ShowHammer(const Cell& cell) {
  _settings.hammerPrefab.instantiate(_skillContainer)->setLocalPosition(cell.Place());
}

Task<> Board::HitSoftBlockTask(int delay, List<CellPosition> hits) {
  OnBooster();
  for (auto at : hits) {
    auto cell = GetCell(at);
    if (!cell) continue;
    if (auto block = StandingSoftBlock(*cell)) block->ReduceHealth();
    else if (!SmashStone(*cell)) continue;
    ShowHammer(*cell);
    if (!co_await Wait(delay / 1000.0)) co_return;
  }
}

Task<> Board::DestroySoftBlockTask(List<CellPosition> hits, int delay) {
  OnBooster();
  for (auto at : hits) {
    auto block = at.IsOnBoard() ? StandingSoftBlock(*_cells[at]) : nullptr;
    if (!block) continue;
    ShowHammer(*_cells[at]);
    block->DestroyBlock();
    if (!co_await Wait(delay / 1000.0)) co_return;
  }
}

void Board::DestroySoftBlock(SoftBlock& softBlock) {
  auto& cell = *softBlock.Cell;
  cell.IsLockDrop = false;
  switch (softBlock.ExtItemType) {
    case ExtBlockType::gold:
      ShowEffect(_settings.destroyGoldPrefab, cell)->SetCoins(_goldCoins);
      start(SetFlyMoney(goldFliesAfter, cell.object()));
      break;
    case ExtBlockType::virus: ShowEffect(_settings.destroyColbPrefab, cell); break;
    case ExtBlockType::zombie_hand: ShowEffect(_settings.destroyHandPrefab, cell); break;
    case ExtBlockType::ashes: ShowEffect(_settings.destroyAshesPrefab, cell); break;
    default: ShowEffect(_settings.destroyBlockPrefab, cell);
  }
}

Task<> Board::SetFlyMoney(int delay, Ref<SceneObject> start) {
  co_await milliseconds(delay);
  FlyMoneyAction(start);
}

void Board::DynamiteDeton() {
  StopHelpChain();
  for (const auto& cell : _cells) {
    auto firework = cell->Item<DynamiteBoardItem>();
    if (!firework || firework->Health != 1) continue;
    ShowEffect(_settings.explotionDynamitePrefab, *cell);
    cell->ClearItem();
    for (const auto& neighbor : Neighbors(*cell, true)) neighbor->ClearItem();
  }
}

void Board::DynamiteTick() {
  StopHelpChain();
  for (const auto& cell : _cells)
    if (FigureKind::IsDynamite(TypeAt(*cell))) CreateItemForCell(TypeAt(*cell), *cell);
}

DestroyBlockEffect::Pool& Board::PoolOf(const Template& effect) {
  auto& pool = _effectPools[&effect];
  if (!pool) {
    pool = makeObject<DestroyBlockEffect::Pool>();
    pool->Spawn(effect, _poolEffectContainer);
  }
  return *pool;
}

Ref<DestroyBlockEffect> Board::ShowEffect(const Template& effect, const Cell& cell) {
  auto shown = PoolOf(effect).Single();
  shown->object().setLocalPosition(cell.Place());
  shown->Play();
  return shown;
}
