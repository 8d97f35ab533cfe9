// The blocks of the board. These functions create them from BoardData, replace them when the server sends a new
// map, and damage them.
#include "game/board/blocks/anomaly_views.h"
#include "game/board/grid/board.h"

namespace {
constexpr int coinsFlyAfter = 700;  // milliseconds from a golden soft block's break to the flight of its coins

// Returns the number at the end of a type's name. Example: for soft_block_3, `first` is soft_block_1, and the
// number is 3.
int NumberInName(FigureType type, FigureType first) { return static_cast<int>(type) - static_cast<int>(first) + 1; }

// Returns the soft block in the cell. Returns null if the cell holds no soft block, or one that is breaking.
Ref<SoftBlock> StandingSoftBlock(const Cell& cell) {
  auto block = cell.Item<SoftBlock>();
  return block && !block->IsDestroy() ? block : nullptr;
}

// Breaks the soft block in the cell, whatever its health. Returns false if there is none.
bool BreakSoftBlock(const Cell& cell) {
  Ref<SoftBlock> block = StandingSoftBlock(cell);
  if (!block) return false;

  block->DestroyBlock();
  return true;
}

// Returns true if the server has repaired this block, but the screen still shows the old health. A repaired block
// is always a soft_block_3.
bool IsNewlyRepaired(const SoftBlock& block, FigureType typeInData) {
  bool showsOldHealth = block.IsBreak();
  return typeInData == FigureType::soft_block_3 && showsOldHealth;
}
}  // namespace

int Board::GetHealthByType(FigureType type) {
  if (FigureKind::IsSoftBlock(type)) return NumberInName(type, /*first=*/FigureType::soft_block_1);
  if (FigureKind::IsDynamite(type)) return NumberInName(type, /*first=*/FigureType::dynamit_1);
  return type == FigureType::flash_light_1 ? 1 : 0;
}

// ---- Creating blocks

// Puts a new block into the cell, and removes what was there.
void Board::PlaceItem(const Ref<BoardItem>& item, FigureType type, Cell& cell) {
  cell.ChangeItem(item, /*clear=*/true);
  item->ItemType = type;
  item->ExtItemType = ExtTypeAt(cell);
  item->object().setSize(_settings.ItemSize);
  item->SetPosition(cell.Place());
}

// Returns the block in the cell if it has the class `Block`. Otherwise creates such a block from the template
// `prefab`, and replaces the cell's item by it.
template <class Block>
Ref<Block> Board::KeepOrCreate(const Template& prefab, FigureType type, Cell& cell) {
  auto block = cell.Item<Block>();
  if (!block) {
    block = prefab.instantiate(_blocksContainer->object())->get<Block>();
    PlaceItem(block, type, cell);
  }
  block->ItemType = type;
  return block;
}

// Shows a block of this type in the cell. If the cell already holds such a block, only updates it. If `type` isn't
// the type of a block, for example `none`, the cell keeps its item.
void Board::CreateBlockForCell(FigureType type, Cell& cell) {
  if (FigureKind::IsSoftBlock(type)) {
    CreateSoftBlockForCell(type, cell);
  } else if (FigureKind::IsDynamite(type)) {
    auto dynamite = KeepOrCreate<DynamiteBoardItem>(_settings.DynamitePrefab, type, cell);
    dynamite->Init(GetHealthByType(type));  // the number of turns until it explodes
  } else if (FigureKind::IsFlashlight(type)) {
    CreateLanternForCell(type, cell);
  } else if (type == FigureType::crater || type == FigureType::crater_drone) {
    CreateCraterForCell(type, cell);
  }
}

// Shows a lantern. The type `flash_light_1` is a lantern that shines, and `flash_light_0` a broken one.
void Board::CreateLanternForCell(FigureType type, Cell& cell) {
  auto lantern = KeepOrCreate<FlashlightBoardItem>(_settings.FlashlightPrefab, type, cell);

  // A broken lantern has made the cells around it dark. If it shines again, they become light.
  bool shinesAgain = lantern->IsOff() && type == FigureType::flash_light_1;
  if (shinesAgain) SetDarkAround(cell, false);

  lantern->Init(GetHealthByType(type));
}

// Shows a crater in the cell. Craters are the holes that meteorites and drones make.
void Board::CreateCraterForCell(FigureType type, Cell& cell) {
  bool isFromDrone = type == FigureType::crater_drone;
  const Template& prefab = isFromDrone ? _settings.TEBlockPrefab : _settings.CraterBlockPrefab;
  auto crater = prefab.instantiate(_blocksContainer->object())->get<HardBlock>();
  PlaceItem(crater, type, cell);
}

// Shows a soft block of this type in the cell. Keeps the present block if it has this type already.
void Board::CreateSoftBlockForCell(FigureType type, Cell& cell) {
  ExtBlockType extType = ExtTypeAt(cell);
  Ref<SoftBlock> block = StandingSoftBlock(cell);
  bool isUpToDate = block && block->HasTypes(type, extType);
  if (!isUpToDate) block = CreateSoftBlock(type, cell);
  block->Init(GetHealthByType(type), extType);
}

Ref<SoftBlock> Board::CreateSoftBlock(FigureType type, Cell& cell) {
  Ref<SoftBlock> block = _softPool->Single();
  PlaceItem(block, type, cell);
  block->SetRemovedCallback([this, block] { DestroySoftBlock(*block); });
  block->ShowSecurityAlarm(_anomalyType == AnomalyType::security_system);
  if (_anomalyType == AnomalyType::freeze) block->CreateFreeze(_settings.freezePrefab);
  return block;
}

// Shows how a boss puts soft blocks into these cells.
void Board::CreateBossSoftBlock(const List<CellPosition>& positions) {
  for (CellPosition at : positions) {
    if (!at.IsOnBoard()) continue;

    ChangeBoardExtType(at.x, at.y, ExtBlockType::boss);
    ChangeBoardType(at.x, at.y, FigureType::soft_block_3);
    CreateItemForCell(FigureType::soft_block_3, *_cells[at]);
  }
}

List<Ref<SoftBlock>> Board::GetSoftBlocks() const {
  List<Ref<SoftBlock>> blocks;
  for (const Ref<Cell>& cell : _cells) {
    Ref<SoftBlock> block = StandingSoftBlock(*cell);
    if (block) blocks.push_back(block);
  }
  return blocks;
}

// ---- Changes that the server has sent

// Replaces the blocks and figures that differ from BoardData. Returns whether any of them differed.
bool Board::ChangeBlock() {
  StopHelpChain();

  bool hasDifference = false;
  for (const Ref<Cell>& cell : _cells) {
    Ref<BoardItem> item = cell->ContainedItem;
    if (!item) continue;  // UpdateBoard fills the empty cells

    FigureType type = TypeAt(*cell);
    bool isUpToDate = item->HasTypes(type, ExtTypeAt(*cell));
    if (isUpToDate) continue;

    hasDifference = true;
    CreateItemForCell(type, *cell);
  }
  return hasDifference;
}

Task<> Board::ChangeBlockTask(int delay) {
  bool hadDifference = ChangeBlock();
  if (hadDifference) co_await milliseconds(delay);
}

// Shows the health that all soft blocks have in BoardData. If a block has been repaired, also plays an effect
// there.
void Board::RepairBlock() {
  StopHelpChain();
  for (const Ref<SoftBlock>& block : GetSoftBlocks()) UpdateSoftBlock(*block);
}

// Shows the block as BoardData describes it now. If the server has repaired the block, also shows the repair.
void Board::UpdateSoftBlock(SoftBlock& block) {
  const Cell& cell = *block.Cell;
  FigureType type = TypeAt(cell);
  if (!FigureKind::IsSoftBlock(type)) return;  // the server has removed the block

  ExtBlockType kind = ExtTypeAt(cell);  // for example `gold`
  int health = GetHealthByType(type);
  if (!IsNewlyRepaired(block, type)) {
    block.SetExtTypeBlock(kind, health);  // also changes the picture
    return;
  }

  Ref<DestroyBlockEffect> effect = ShowEffect(_settings.repairBlockPrefab, cell);
  block.Repair(kind, health, effect->LifeTime());  // changes the picture when the effect ends
  AnomalyActedAction();  // the screen explains the repair, which only an anomaly can cause
}

// ---- Damage

void Board::DamageBlocksForCell(const Cell& cell) {
  for (const Ref<Cell>& neighbor : Neighbors(cell, /*diagonal=*/false)) DamageBlock(*neighbor);
}

// Damages the soft block, the dynamite, the lantern or the stone in the cell. Nothing else can be damaged.
void Board::DamageBlock(Cell& cell) {
  if (Ref<SoftBlock> softBlock = StandingSoftBlock(cell)) {
    if (!softBlock->IsFreeze) softBlock->ReduceHealth();  // ice protects the block
  } else if (cell.Item<DynamiteBoardItem>()) {
    ShowEffect(_settings.destroyDynamitePrefab, cell);
    cell.ClearItem();
  } else if (auto lantern = cell.Item<FlashlightBoardItem>()) {
    lantern->ReduceHealth();  // a lantern breaks at the first hit
    SetDarkAround(cell, true);
    AnomalyActedAction();
  } else {
    TrySmashStone(cell);
  }
}

void Board::SetDarkAround(const Cell& lantern, bool state) {
  for (const Ref<Cell>& cell : Neighbors(lantern, /*diagonal=*/true)) cell->SetOff(state);
}

// Removes the stone in the cell. Returns false if there is none.
bool Board::TrySmashStone(Cell& cell) {
  Ref<Figure> figure = cell.OpenFigure();
  if (!figure || !figure->IsStone()) return false;

  ShowEffect(_settings.destroyStonePrefab, cell);
  RemoveFigure(figure, /*resetCellContained=*/true);
  return true;
}

void Board::ShowHammer(const Cell& cell) {
  _settings.hammerPrefab.instantiate(_skillContainer)->setLocalPosition(cell.Place());
}

// The booster "hammer" hits the cells `hits`. Soft blocks there lose 1 of their health, and stones are smashed.
Task<> Board::HitSoftBlockTask(int delay, List<CellPosition> hits) {
  if (_hammerWords) PlayFromStart(*_hammerWords);
  auto hit = [this](Cell& cell) { return HitWithHammer(cell); };
  return HammerCells(std::move(hits), delay, hit);
}

// The artifact "hammer" breaks the soft blocks in the cells `hits` at once, whatever their health.
Task<> Board::DestroySoftBlockTask(List<CellPosition> hits, int delay) {
  return HammerCells(std::move(hits), delay, BreakSoftBlock);
}

// Shows how a hammer hits these cells, one after the other, with a pause of `delay` milliseconds after each hit.
// Calls `hit` for each cell. If `hit` returns false, the cell contained nothing to hit, and the hammer isn't shown
// there.
Task<> Board::HammerCells(List<CellPosition> cells, int delay, std::function<bool(Cell&)> hit) {
  StopInput();
  for (CellPosition at : cells) {
    Ref<Cell> cell = GetCell(at);
    bool hasHit = cell && hit(*cell);
    if (!hasHit) continue;

    ShowHammer(*cell);
    bool isBoardThere = co_await Wait(delay / 1000.0);
    if (!isBoardThere) co_return;
  }
}

// Hits the soft block or the stone in the cell once. Returns false if the cell holds neither.
bool Board::HitWithHammer(Cell& cell) {
  Ref<SoftBlock> block = StandingSoftBlock(cell);
  if (!block) return TrySmashStone(cell);

  block->ReduceHealth();
  return true;
}

// Called when a soft block begins to break. Shows the effect for this kind of block, and lets figures fall into the
// block's cell.
void Board::DestroySoftBlock(SoftBlock& softBlock) {
  Cell& cell = *softBlock.Cell;
  cell.IsLockDrop = false;

  switch (softBlock.ExtItemType) {
    case ExtBlockType::gold:
      ShowEffect(_settings.destroyGoldPrefab, cell)->SetCoins(_goldCoins);
      start(SetFlyMoney(coinsFlyAfter, cell.object()));
      break;
    case ExtBlockType::virus: ShowEffect(_settings.destroyColbPrefab, cell); break;  // looks like mildew
    case ExtBlockType::zombie_hand: ShowEffect(_settings.destroyHandPrefab, cell); break;
    case ExtBlockType::ashes: ShowEffect(_settings.destroyAshesPrefab, cell); break;
    default: ShowEffect(_settings.destroyBlockPrefab, cell);
  }
}

// After `delay` milliseconds, asks the battle screen to show how coins fly from the object `start`.
Task<> Board::SetFlyMoney(int delay, Ref<SceneObject> start) {
  co_await milliseconds(delay);
  FlyMoneyAction(start);
}

// Explodes each dynamite whose countdown is at 1. Its explosion removes all items in the cells around it. Other
// dynamite there is only removed, and doesn't explode.
void Board::DynamiteDeton() {
  StopHelpChain();
  for (const Ref<Cell>& cell : _cells) {
    auto dynamite = cell->Item<DynamiteBoardItem>();
    bool explodesNow = dynamite && dynamite->Health == 1;  // the countdown would end with this turn
    if (!explodesNow) continue;

    ShowEffect(_settings.explotionDynamitePrefab, *cell);
    cell->ClearItem();
    for (const Ref<Cell>& neighbor : Neighbors(*cell, /*diagonal=*/true)) neighbor->ClearItem();
    AnomalyActedAction();
  }
}

// Shows the new countdowns of all dynamite.
void Board::DynamiteTick() {
  StopHelpChain();
  for (const Ref<Cell>& cell : _cells) {
    FigureType type = TypeAt(*cell);
    if (FigureKind::IsDynamite(type)) CreateItemForCell(type, *cell);
  }
}

// ---- Effects

// Returns the pool with the objects of this effect. Creates the pool at the first call.
DestroyBlockEffect::Pool& Board::PoolOf(const Template& effect) {
  auto& pool = _effectPools[&effect];  // `effect` is a field of _settings, so its address never changes
  if (!pool) {
    pool = makeObject<DestroyBlockEffect::Pool>();
    pool->Spawn(effect, _poolEffectContainer);
  }
  return *pool;
}

Ref<DestroyBlockEffect> Board::ShowEffect(const Template& prefab, const Cell& cell) {
  Ref<DestroyBlockEffect> effect = PoolOf(prefab).Single();
  effect->object().setLocalPosition(cell.Place());
  effect->Play();
  return effect;
}
