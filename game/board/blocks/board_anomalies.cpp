// How anomalies change the board. BoardData must already contain the server's new map when these functions are
// called, because they show the change to this map.
#include "engine/motion/changes.h"
#include "game/battle/battle_anomalies.h"
#include "game/board/blocks/anomaly_views.h"
#include "game/board/grid/board.h"
#include "game/core/roll_dice.h"
#include "game/core/sound_manager.h"

namespace {
constexpr float meteorSeconds = 1, droneSeconds = 2;
constexpr double blastSeconds = 0.5, mineSeconds = 0.5;
constexpr float shakeStrength = 20;
constexpr int shakeVibrations = 50;
constexpr int farthestNet = boardSide / 2 - 1;  // the net's largest distance from the middle of the board, in cells

bool Burns(ExtBlockType mark) { return mark == ExtBlockType::lava_crater || mark == ExtBlockType::fire; }
}  // namespace

void Board::SetAnomaly() {
  for (auto [prefab, count] : Anomaly::Of(_anomalyType).effects) PoolOf(_settings.*prefab).WithInitialSize(count);
  if (_anomalyType == AnomalyType::blockage) _blockageAnomaly->Init(_cells, CellSize());
  _volcanoAnomaly->Init(_anomalyType == AnomalyType::volcano);
}

// Shows the net at a random place, or hides it. The place is chosen so that at least one chain stays possible.
void Board::SetLockFieldRandom(bool state) {
  if (!state) {
    _lockField->Init(/*state=*/false, /*isVertical=*/false, /*num=*/0, CellSize());
    return;
  }

  auto pair = FindChainCount(2);
  if (pair.size() < 2) return;

  do {
    bool isVertical = RollDice(2) == 0;
    int cellsFromMiddle = RollDice(2 * farthestNet + 1) - farthestNet;
    _lockField->Init(/*state=*/true, isVertical, cellsFromMiddle, CellSize());
  } while (IsLockForceField(pair[0], pair[1]));
}

bool Board::IsLockForceField(const Ref<Figure>& selected, const Ref<Figure>& check) const {
  return _lockField->IsLock(selected->Cell->Position, check->Cell->Position);
}

bool Board::IsBlockageAnomaly() const { return _blockageAnomaly->IsActive; }

bool Board::IsCovered(CellPosition at) const { return _blockageAnomaly->IsBlockFigure(at.x, at.y); }

// Called when the player has drawn a chain of `count` figures. These anomalies react to it:
// - "Blockage": a sail covers a corner of the board until the player has chained enough figures. It counts them.
// - "Volcano" and "lava": all burning figures stop burning.
void Board::SetAnomalyChainData(FigureType figureType, int count) {
  _blockageAnomaly->SetChainSended(figureType, count);

  for (const auto& figure : Figures())
    if (Burns(figure->ExtItemType)) figure->SetBlockType(ExtBlockType::none);
}

// In the anomaly "blockage", a sail covers a corner of the board. Removes it if the player
// has chained enough figures.
//
// The caller is waiting for `updateBoard`, which is executed when the figures of the last
// chain have been replaced. If the sail is removed, the figures below it must be replaced,
// too. So the caller then waits for the returned command.
Task<Command> Board::SetAnomalyBlockageTask(Ptr<BattleStepPack> pack, Command updateBoard) {
  if (!_blockageAnomaly->IsExplosive) co_return updateBoard;

  _data->ChangeMap(pack->ret_map, pack->ret_map_ext);
  _blockageAnomaly->ShowLockField(false);
  ExplodeCoveredFigures();

  bool isBoardThere = co_await Wait(blastSeconds);
  if (isBoardThere) _blockageAnomaly->DeInit();

  Command allReplaced;
  UpdateBoard(allReplaced);
  co_return allReplaced;
}

void Board::ExplodeCoveredFigures() {
  for (const auto& figure : Figures()) {
    if (!IsCovered(figure->Cell->Position)) continue;
    ShowEffect(_settings.explotionBlockPrefab, *figure->Cell);
    RemoveFigure(figure, /*resetCellContained=*/true);
  }
}

// Shows an attack by meteorites or a drone, which takes `duration` seconds. Calls `strike` for each cell in
// `hits`, one after the other.
Task<> Board::Bombard(Ref<SceneObject> attacker, float duration, List<CellPosition> hits,
                      std::function<void(Cell&)> strike) {
  OnGadget();
  PlayFromStart(*attacker);
  ShakePosition(duration);

  for (auto at : hits) {
    auto cell = GetCell(at);
    if (cell) strike(*cell);

    bool isBoardThere = co_await Wait(duration / hits.size());
    if (!isBoardThere) co_return;
  }
}

// Meteorites destroy the items in the cells `hits`, and leave craters where BoardData contains one.
Task<> Board::MeteoritesTask(List<CellPosition> hits) {
  auto strike = [this](Cell& cell) {
    cell.ClearItem();
    bool leavesCrater = TypeAt(cell) == FigureType::crater;
    if (!leavesCrater) return;

    CreateItemForCell(FigureType::crater, cell);
    SoundManager::PlaySound("Blast");
  };
  return Bombard(_meteoreAnomaly, meteorSeconds, std::move(hits), strike);
}

// A drone attacks the cells `hits`, and leaves craters where BoardData contains one.
Task<> Board::DroneTask(List<CellPosition> hits) {
  auto strike = [this](Cell& cell) {
    bool leavesCrater = TypeAt(cell) == FigureType::crater_drone;
    if (!leavesCrater) return;

    CreateItemForCell(FigureType::crater_drone, cell);
    SoundManager::PlaySound("Stone_break");
  };
  SoundManager::PlaySound("Alarm_bell");
  return Bombard(_securityAnomaly, droneSeconds, std::move(hits), strike);
}

// A drone leaves craters in the board ("TE" in the server's map). Removes the craters that BoardData no longer
// contains. Returns false if there are none.
bool Board::RemoveTE() {
  StopHelpChain();

  bool hasRemoved = false;
  for (const auto& cell : _cells) {
    auto block = cell->Item<HardBlock>();
    bool isDroneCrater = block && block->ItemType == FigureType::crater_drone;
    bool isInData = TypeAt(*cell) == FigureType::crater_drone;
    if (!isDroneCrater || isInData) continue;

    cell->ClearContained();
    block->Dissable();
    hasRemoved = true;
  }
  return hasRemoved;
}

Task<> Board::SetMineBlockTask(List<CellPosition> positions) {
  for (auto at : positions) {
    auto figure = OpenFigureAt(at);
    if (figure) figure->SetBlockType(ExtBlockType::mine);

    bool isBoardThere = co_await Wait(mineSeconds);
    if (!isBoardThere) co_return;
  }
}

// Removes the mines of these figures from BoardData.
void Board::DeleteMines(const FigureChain& figures) {
  for (const auto& figure : figures) {
    if (!figure->IsMine()) continue;
    auto at = figure->Cell->Position;
    ChangeBoardExtType(at.x, at.y, ExtBlockType::none);
  }
}

void Board::Eruption() { _volcanoAnomaly->Eruption(); }

// Shows which items are frozen, according to BoardData.
void Board::ShowFreze() {
  bool hasFrozen = false;
  for (const auto& cell : _cells) {
    auto item = cell->ContainedItem;
    if (!item) continue;

    bool wasFrozen = item->IsFreeze;
    item->ShowFreeze(ExtTypeAt(*cell) == ExtBlockType::freeze);
    if (item->IsFreeze && !wasFrozen) hasFrozen = true;
  }
  if (hasFrozen) SoundManager::PlaySound("Freeze");
}

// Shows which figures are burning, according to BoardData.
void Board::ShowFireBlock() {
  logInfo("ShowFireBlock");
  for (const auto& figure : Figures()) {
    auto mark = ExtTypeAt(*figure->Cell);
    bool concernsFire = Burns(mark) || Burns(figure->ExtItemType);
    if (concernsFire) figure->SetBlockType(mark);
  }
}

void Board::ChangeFigureExtType() {
  for (const auto& figure : Figures()) {
    auto mark = ExtTypeAt(*figure->Cell);
    if (mark != figure->ExtItemType) figure->SetBlockType(mark);
  }
}

// Called after the server has repaired lanterns. Updates all lanterns from BoardData, and
// makes the cells around them light again.
void Board::RefreshFlashlight() {
  StopHelpChain();
  for (const auto& cell : _cells) {
    auto type = TypeAt(*cell);
    bool holdsLantern = FigureKind::IsFlashlight(type) && cell->Item<FlashlightBoardItem>();
    if (!holdsLantern) continue;

    CreateItemForCell(type, *cell);
    SetDarkAround(*cell, false);
  }
}

void Board::ShakePosition(float duration) {
  _doShake.reset();
  _doShake = shake(_shaken, shakeStrength, duration, shakeVibrations);
}
